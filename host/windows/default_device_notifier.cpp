/*
 * Turns the system's report of a new default playback device into a message for one window.
 * Register builds the object and the enumerator that feeds it, the callback posts from whatever
 * thread it is called on, and Unregister ends the flow before it gives up the references.
 */
#include "host/windows/default_device_notifier.h"

#include <utility>

DefaultDeviceNotifier* DefaultDeviceNotifier::Register(HWND window) {
    auto* notifier = new DefaultDeviceNotifier(window);
    HRESULT result =
        CoCreateInstance(__uuidof(MMDeviceEnumerator), nullptr, CLSCTX_ALL, __uuidof(IMMDeviceEnumerator),
                         reinterpret_cast<void**>(&notifier->enumerator_));
    if (SUCCEEDED(result))
        result = notifier->enumerator_->RegisterEndpointNotificationCallback(notifier);
    if (SUCCEEDED(result))
        return notifier;
    // Both failures end here: the count falls from 1 to 0, and the destructor releases the
    // enumerator if it had been created.
    notifier->Release();
    return nullptr;
}

void DefaultDeviceNotifier::Unregister() {
    enumerator_->UnregisterEndpointNotificationCallback(this);
    // The member is null before the last Release, so the destructor does not release the
    // enumerator a second time.
    std::exchange(enumerator_, nullptr)->Release();
    Release();
}

DefaultDeviceNotifier::~DefaultDeviceNotifier() {
    if (enumerator_)
        enumerator_->Release();
}

HRESULT DefaultDeviceNotifier::QueryInterface(REFIID id, void** object) {
    if (id != IID_IUnknown && id != __uuidof(IMMNotificationClient)) {
        *object = nullptr;
        return E_NOINTERFACE;
    }
    AddRef();
    *object = static_cast<IMMNotificationClient*>(this);
    return S_OK;
}

ULONG DefaultDeviceNotifier::Release() {
    // Keeps the result of the atomic decrement, since a later read could see another thread's
    // change or a deleted object.
    const ULONG left = --references_;
    if (left == 0)
        delete this;
    return left;
}

HRESULT DefaultDeviceNotifier::OnDefaultDeviceChanged(EDataFlow flow, ERole role, LPCWSTR) {
    // One new device can be reported once for each role; taking a single role keeps that to one
    // message.
    if (flow == eRender && role == eConsole)
        PostMessageW(window_, kDefaultOutputChangedMessage, 0, 0);
    return S_OK;
}
