/*
 * Answers getDefaultOutput with the id and name of the system's default playback device and
 * registers the window for notices of a change. Each query asks the system afresh and keeps
 * nothing. COM must already be initialized on the calling thread.
 */
#include "host/windows/audio_output_channel.h"

#include "platform/windows/utf16.h"

#include <propsys.h>

#include <memory>

namespace {
// {A45C254E-DF1C-4EFD-8020-67D146A850E0}, 14
constexpr PROPERTYKEY friendlyName{
    {0xa45c254e, 0xdf1c, 0x4efd, {0x80, 0x20, 0x67, 0xd1, 0x46, 0xa8, 0x50, 0xe0}}, 14};

// Lets a unique_ptr give back its one COM reference; it is not called for null.
struct Releaser {
    void operator()(IUnknown* object) const { object->Release(); }
};
template <class T> using ComPointer = std::unique_ptr<T, Releaser>;

ComPointer<IMMDevice> FindDefaultOutput() {
    IMMDeviceEnumerator* enumerator = nullptr;
    if (FAILED(CoCreateInstance(__uuidof(MMDeviceEnumerator), nullptr, CLSCTX_ALL,
                                __uuidof(IMMDeviceEnumerator), reinterpret_cast<void**>(&enumerator))))
        return nullptr;
    // Owns the enumerator from here on, so it is released on both outcomes below.
    const ComPointer<IMMDeviceEnumerator> owned(enumerator);
    IMMDevice* device = nullptr;
    return ComPointer<IMMDevice>(
        SUCCEEDED(enumerator->GetDefaultAudioEndpoint(eRender, eConsole, &device)) ? device : nullptr);
}

void AddId(IMMDevice& device, MessageValue& result) {
    wchar_t* id = nullptr;
    if (FAILED(device.GetId(&id)) || !id)
        return;
    // Copied first, because the string belongs to the caller and is freed on the next line.
    result["id"] = ToUtf8(id);
    CoTaskMemFree(id);
}

void AddName(IMMDevice& device, MessageValue& result) {
    IPropertyStore* store = nullptr;
    if (FAILED(device.OpenPropertyStore(STGM_READ, &store)))
        return;
    const ComPointer<IPropertyStore> owned(store);
    PROPVARIANT value;
    PropVariantInit(&value);
    // A device without this property can succeed with an empty value, so the type is checked too;
    // the name is then left out.
    if (SUCCEEDED(store->GetValue(friendlyName, &value)) && value.vt == VT_LPWSTR)
        result["name"] = ToUtf8(value.pwszVal);
    // Frees the string inside the value, which has been copied by now.
    PropVariantClear(&value);
}

/// Null when there is no playback device.
MessageValue QueryDefaultOutput() {
    const ComPointer<IMMDevice> device = FindDefaultOutput();
    if (!device)
        return nullptr;
    // A device whose id or name cannot be read still gives an object, just without that member,
    // and so differs from no device.
    MessageValue result = MessageValue::object();
    AddId(*device, result);
    AddName(*device, result);
    return result;
}
} // namespace

AudioOutputChannel::AudioOutputChannel(const KivoraEngineApi& api, KivoraEngine* engine, HWND window)
    : channel_(api, engine, "kivora/audio_output", &AudioOutputChannel::HandleCall)
    , notifier_(DefaultDeviceNotifier::Register(window)) {}

AudioOutputChannel::~AudioOutputChannel() {
    // Null when registering failed, and then there is nothing to undo.
    if (notifier_)
        notifier_->Unregister();
}

MethodReply AudioOutputChannel::HandleCall(const MethodCall& call) {
    return call.method == "getDefaultOutput" ? MethodReply::success(QueryDefaultOutput())
                                             : MethodReply::notImplemented();
}
