/*
 * Reads the Windows setting for animations and tells the callback its opposite, first during
 * construction and then whenever a hidden window hears of changed settings. The thread that
 * creates the watcher has to run a message loop for that.
 */
#include "platform/motion/system_motion.h"

#include <windows.h>

namespace {

constexpr wchar_t className[] = L"KivoraMotion";

bool isReduced() {
    // Stays TRUE when the query fails, so motion is then not reduced.
    BOOL hasAnimations = TRUE;
    SystemParametersInfoW(SPI_GETCLIENTAREAANIMATION, 0, &hasAnimations, 0);
    return !hasAnimations;
}

/// A window that nobody sees: only top-level windows are told of changed settings.
class Win32Motion : public SystemMotion {
public:
    explicit Win32Motion(Told told)
        : told_(std::move(told)) {
        WNDCLASSW description{};
        description.lpfnWndProc = receive;
        description.hInstance = GetModuleHandleW(nullptr);
        description.lpszClassName = className;
        RegisterClassW(&description);
        window_ = CreateWindowExW(0, className, L"", WS_POPUP, 0, 0, 0, 0, nullptr, nullptr,
                                  description.hInstance, nullptr);
        SetWindowLongPtrW(window_, GWLP_USERDATA, reinterpret_cast<LONG_PTR>(this));
        told_(isReduced());
    }
    // Windows lets only the thread that created a window destroy it.
    ~Win32Motion() override { DestroyWindow(window_); }

private:
    static LRESULT CALLBACK receive(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
        auto* self = reinterpret_cast<Win32Motion*>(GetWindowLongPtrW(window, GWLP_USERDATA));
        // Messages during CreateWindowExW come before the pointer is stored, hence the check. Any
        // changed setting gets here, so the same value may be told repeatedly.
        if (message == WM_SETTINGCHANGE && self)
            self->told_(isReduced());
        return DefWindowProcW(window, message, wParam, lParam);
    }

    Told told_;
    HWND window_ = nullptr;
};

} // namespace

std::unique_ptr<SystemMotion> SystemMotion::watch(Told told) {
    return std::make_unique<Win32Motion>(std::move(told));
}
