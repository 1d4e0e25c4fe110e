/*
 * Simulates one playback device behind COM's own activation, so code under test can go on calling
 * CoCreateInstance. The factory hands out the enumerator, that the device, and the device its
 * properties, all of them static objects. A client that registers is kept as the listener, and
 * changeDefaultDevice calls it, so registration has to come first. Watching and unwatching leave
 * lines in the record.
 */
#include "host/windows/tests/audio_devices.h"

#include "host/windows/tests/record.h"

#include <mmdeviceapi.h>
#include <propsys.h>

#include <atomic>
#include <thread>

namespace {
// Set while a client is registered and null otherwise; one client at a time is kept.
IMMNotificationClient* listener = nullptr;

/// The parts of COM that the stand-ins share. They live as long as the process.
template <class Interface> struct Standin : Interface {
    // Answers whatever interface is asked for with the object itself and counts no reference, as
    // the counts here are fixed.
    HRESULT STDMETHODCALLTYPE QueryInterface(REFIID, void** object) override {
        *object = this;
        return S_OK;
    }
    // Constant counts suit static objects: no Release reports 0, and nothing gets deleted.
    ULONG STDMETHODCALLTYPE AddRef() override { return 2; }
    ULONG STDMETHODCALLTYPE Release() override { return 1; }
};

// Callers free such texts with COM's allocator, so a literal cannot be handed out. The terminator
// is copied too: three characters take (3 + 1) * 2 = 8 bytes.
wchar_t* copyText(const wchar_t* text) {
    const size_t size = (wcslen(text) + 1) * sizeof(wchar_t);
    return static_cast<wchar_t*>(memcpy(CoTaskMemAlloc(size), text, size));
}

struct Properties : Standin<IPropertyStore> {
    HRESULT STDMETHODCALLTYPE GetCount(DWORD*) override { return E_NOTIMPL; }
    HRESULT STDMETHODCALLTYPE GetAt(DWORD, PROPERTYKEY*) override { return E_NOTIMPL; }
    HRESULT STDMETHODCALLTYPE GetValue(REFPROPERTYKEY key, PROPVARIANT* value) override {
        // Compares the property's number and not its format id; other numbers fail.
        if (key.pid != 14)
            return E_FAIL;
        value->vt = VT_LPWSTR;
        value->pwszVal = copyText(L"扬声器");
        return S_OK;
    }
    HRESULT STDMETHODCALLTYPE SetValue(REFPROPERTYKEY, REFPROPVARIANT) override { return E_NOTIMPL; }
    HRESULT STDMETHODCALLTYPE Commit() override { return E_NOTIMPL; }
} properties;

struct Device : Standin<IMMDevice> {
    HRESULT STDMETHODCALLTYPE Activate(REFIID, DWORD, PROPVARIANT*, void**) override { return E_NOTIMPL; }
    HRESULT STDMETHODCALLTYPE OpenPropertyStore(DWORD, IPropertyStore** store) override {
        *store = &properties;
        return S_OK;
    }
    HRESULT STDMETHODCALLTYPE GetId(LPWSTR* id) override {
        *id = copyText(L"{0.0.0.00000000}.{1}");
        return S_OK;
    }
    HRESULT STDMETHODCALLTYPE GetState(DWORD*) override { return E_NOTIMPL; }
} device;

struct Enumerator : Standin<IMMDeviceEnumerator> {
    HRESULT STDMETHODCALLTYPE EnumAudioEndpoints(EDataFlow, DWORD, IMMDeviceCollection**) override {
        return E_NOTIMPL;
    }
    HRESULT STDMETHODCALLTYPE GetDefaultAudioEndpoint(EDataFlow flow, ERole role,
                                                      IMMDevice** found) override {
        *found = &device;
        // The device is written in either case, so the result alone tells: playback with the
        // console role succeeds, any other pair fails.
        return flow == eRender && role == eConsole ? S_OK : E_FAIL;
    }
    HRESULT STDMETHODCALLTYPE GetDevice(LPCWSTR, IMMDevice**) override { return E_NOTIMPL; }
    HRESULT STDMETHODCALLTYPE RegisterEndpointNotificationCallback(IMMNotificationClient* client) override {
        record("devices watched");
        listener = client;
        // Holds a reference of its own until unregistering. A notifier goes from 1 to 2 here, back
        // to 1 there, and to 0 with its own Release.
        listener->AddRef();
        return S_OK;
    }
    HRESULT STDMETHODCALLTYPE UnregisterEndpointNotificationCallback(IMMNotificationClient* client) override {
        record("devices unwatched");
        client->Release();
        listener = nullptr;
        return S_OK;
    }
} enumerator;

struct Factory : Standin<IClassFactory> {
    // CoCreateInstance ends up here once the factory is registered, and gets the same enumerator
    // each time.
    HRESULT STDMETHODCALLTYPE CreateInstance(IUnknown*, REFIID, void** object) override {
        *object = &enumerator;
        return S_OK;
    }
    HRESULT STDMETHODCALLTYPE LockServer(BOOL) override { return S_OK; }
} factory;
} // namespace

void installAudioDevices() {
    DWORD registration = 0;
    // Registered for use within the process, so later activations of this class find the factory
    // first. Multiple use lets it serve more than one of them. COM must already be initialized on
    // the calling thread.
    CoRegisterClassObject(__uuidof(MMDeviceEnumerator), &factory, CLSCTX_INPROC_SERVER, REGCLS_MULTIPLEUSE,
                          &registration);
}

void changeDefaultDevice(int flow, int role) {
    // Joining makes the call return after the listener has, so what it posted is in the queue by
    // then. The pair 0 and 0 means playback and console, 1 and 0 recording.
    std::thread([=] { listener->OnDefaultDeviceChanged(EDataFlow(flow), ERole(role), L"any"); }).join();
}
