/*
 * Asks DirectShow for the video input devices and builds an address for the player from the name
 * of each. COM must already be initialised when findCameras() is called, since nothing here does
 * it; if a step fails, the list is empty or lacks that camera.
 */
#include "platform/camera/cameras.h"

#include "platform/windows/utf16.h"

#include <windows.h>

#include <dshow.h>

#include <memory>

namespace {

struct Releaser {
    void operator()(IUnknown* object) const { object->Release(); }
};
template <class Interface> using Owned = std::unique_ptr<Interface, Releaser>;

std::string nameOf(IMoniker& camera) {
    IPropertyBag* found = nullptr;
    if (FAILED(camera.BindToStorage(nullptr, nullptr, IID_IPropertyBag, reinterpret_cast<void**>(&found))))
        return {};
    const Owned<IPropertyBag> properties(found);
    VARIANT name;
    VariantInit(&name);
    std::string text;
    if (SUCCEEDED(properties->Read(L"FriendlyName", &name, nullptr)) && name.vt == VT_BSTR)
        text = ToUtf8(name.bstrVal);
    // Frees the string that Read() allocated, so the text has to be copied out before.
    VariantClear(&name);
    return text;
}

} // namespace

std::vector<std::string> findCameras() {
    std::vector<std::string> addresses;
    ICreateDevEnum* creator = nullptr;
    if (FAILED(CoCreateInstance(CLSID_SystemDeviceEnum, nullptr, CLSCTX_INPROC_SERVER, IID_ICreateDevEnum,
                                reinterpret_cast<void**>(&creator))))
        return addresses;
    const Owned<ICreateDevEnum> devices(creator);
    IEnumMoniker* list = nullptr;
    // Without a camera it gives S_FALSE and no list.
    if (devices->CreateClassEnumerator(CLSID_VideoInputDeviceCategory, &list, 0) != S_OK)
        return addresses;
    const Owned<IEnumMoniker> cameras(list);
    for (IMoniker* next = nullptr; cameras->Next(1, &next, nullptr) == S_OK;) {
        // Next() hands over a reference, which is taken into ownership at once so that each round
        // releases its own.
        const Owned<IMoniker> camera(next);
        // The address consists of the name, so a camera without one cannot be opened and is left
        // out.
        if (const std::string name = nameOf(*camera); !name.empty())
            addresses.push_back("av://dshow:video=" + name);
    }
    return addresses;
}
