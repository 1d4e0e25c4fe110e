#pragma once

#include <windows.h>

#include <mmdeviceapi.h>

#include <atomic>

/// Posted to the top-level window when the system has a new default playback device.
constexpr UINT kDefaultOutputChangedMessage = WM_APP + 0x51;

/// Hears of the system's audio devices, on a thread of the system's own, and does nothing there but post a
/// message to the window. Counted by COM references.
class DefaultDeviceNotifier : public IMMNotificationClient {
public:
    /// A notifier that hears, with one reference for the caller; null when the system offers none.
    static DefaultDeviceNotifier* Register(HWND window);
    /// Ends the notifications and gives the caller's reference back.
    void Unregister();

    HRESULT STDMETHODCALLTYPE QueryInterface(REFIID id, void** object) override;
    ULONG STDMETHODCALLTYPE AddRef() override { return ++references_; }
    ULONG STDMETHODCALLTYPE Release() override;
    HRESULT STDMETHODCALLTYPE OnDeviceStateChanged(LPCWSTR, DWORD) override { return S_OK; }
    HRESULT STDMETHODCALLTYPE OnDeviceAdded(LPCWSTR) override { return S_OK; }
    HRESULT STDMETHODCALLTYPE OnDeviceRemoved(LPCWSTR) override { return S_OK; }
    HRESULT STDMETHODCALLTYPE OnDefaultDeviceChanged(EDataFlow flow, ERole role, LPCWSTR) override;
    HRESULT STDMETHODCALLTYPE OnPropertyValueChanged(LPCWSTR, const PROPERTYKEY) override { return S_OK; }

private:
    explicit DefaultDeviceNotifier(HWND window)
        : window_(window) {}
    virtual ~DefaultDeviceNotifier();

    HWND window_;
    std::atomic<ULONG> references_ = 1;
    IMMDeviceEnumerator* enumerator_ = nullptr;
};
