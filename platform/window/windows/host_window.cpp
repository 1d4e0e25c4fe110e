/*
 * Drives the top-level window that a host has put around the view. HostWindow::around finds that
 * window and wraps it in a Win32HostWindow, whose constructor subclasses it so that
 * withoutTitleBar answers for the size of its client area. The window's style is the state they
 * share: full screen takes WS_CAPTION away, and withoutTitleBar then leaves the calculation to the
 * system. A change of style or subclass shows only after the frame is calculated anew, which
 * frameChanged asks for.
 */
#include "platform/window/host_window.h"

#include <windows.h>

#include <commctrl.h>

namespace {

// Together with the function it identifies the subclass, so setting and removing must use the same
// one.
constexpr UINT_PTR frameId = 1;
constexpr LONG_PTR frameStyle = WS_OVERLAPPEDWINDOW;

/// A maximised window hangs over the screen by the width of its frame.
int hiddenFrame(HWND window) {
    // The frame grows with the scaling of the screen, so it is measured for this window's DPI.
    const UINT dpi = GetDpiForWindow(window);
    return GetSystemMetricsForDpi(SM_CYSIZEFRAME, dpi) + GetSystemMetricsForDpi(SM_CXPADDEDBORDER, dpi);
}

/// The client area begins where the title bar would; the other edges stay, so that the system still resizes
/// the window by them.
LRESULT CALLBACK withoutTitleBar(HWND window, UINT message, WPARAM wParam, LPARAM lParam, UINT_PTR,
                                 DWORD_PTR) {
    // A subclass has to be removed before its window is gone. The message itself still goes on
    // below.
    if (message == WM_NCDESTROY)
        RemoveWindowSubclass(window, withoutTitleBar, frameId);
    const bool hasTitleBar = GetWindowLongPtrW(window, GWL_STYLE) & WS_CAPTION;
    // With a wParam of zero, lParam points to a plain RECT and must not be read as
    // NCCALCSIZE_PARAMS.
    if (message != WM_NCCALCSIZE || !wParam || !hasTitleBar)
        return DefSubclassProc(window, message, wParam, lParam);
    RECT& area = reinterpret_cast<NCCALCSIZE_PARAMS*>(lParam)->rgrc[0];
    // Kept now, because the default procedure overwrites the window's area with the client area.
    // If it moves the top from 100 to 131, 100 is put back; a maximised window at -8 with a hidden
    // frame of 8 begins at 0.
    const LONG top = area.top;
    const LRESULT result = DefSubclassProc(window, message, wParam, lParam);
    area.top = IsZoomed(window) ? top + hiddenFrame(window) : top;
    return result;
}

// Makes the system send WM_NCCALCSIZE at once, without touching place, size, order or focus.
void frameChanged(HWND window) {
    SetWindowPos(window, nullptr, 0, 0, 0, 0,
                 SWP_FRAMECHANGED | SWP_NOMOVE | SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
}

// A corner is the sum of its two edges: 3 is top 1 and left 2. Sums that name no corner, such as 9
// for top and bottom, hit nothing.
WPARAM hitTest(int edges) {
    switch (edges) {
    case 1:
        return HTTOP;
    case 2:
        return HTLEFT;
    case 3:
        return HTTOPLEFT;
    case 4:
        return HTRIGHT;
    case 5:
        return HTTOPRIGHT;
    case 8:
        return HTBOTTOM;
    case 10:
        return HTBOTTOMLEFT;
    case 12:
        return HTBOTTOMRIGHT;
    default:
        return HTNOWHERE;
    }
}

class Win32HostWindow : public HostWindow {
public:
    explicit Win32HostWindow(HWND window)
        : window_(window) {
        // The subclass has to be in place before the frame is calculated, or the title bar would
        // stay until the next change of size.
        SetWindowSubclass(window_, withoutTitleBar, frameId, 0);
        frameChanged(window_);
    }

    void startMove() override { press(HTCAPTION); }
    void startResize(int edges) override { press(hitTest(edges)); }
    void minimize() override { ShowWindow(window_, SW_MINIMIZE); }
    void setMaximized(bool isMaximized) override {
        ShowWindow(window_, isMaximized ? SW_MAXIMIZE : SW_RESTORE);
    }
    bool isMaximized() const override { return IsZoomed(window_); }
    bool isFullScreen() const override { return isFullScreen_; }

    Place place() const override {
        RECT area{};
        GetWindowRect(window_, &area);
        return {int(area.left), int(area.top), int(area.right - area.left), int(area.bottom - area.top)};
    }
    bool setPlace(const Place& place) override {
        return SetWindowPos(window_, nullptr, place.x, place.y, place.width, place.height,
                            SWP_NOZORDER | SWP_NOACTIVATE);
    }
    bool setOnTop(bool isOnTop) override {
        return SetWindowPos(window_, isOnTop ? HWND_TOPMOST : HWND_NOTOPMOST, 0, 0, 0, 0,
                            SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE);
    }

    void setFullScreen(bool isFullScreen) override {
        // Entering twice would store the full-screen place as the one to return to.
        if (isFullScreen == isFullScreen_)
            return;
        isFullScreen_ = isFullScreen;
        const LONG_PTR style = GetWindowLongPtrW(window_, GWL_STYLE);
        if (!isFullScreen) {
            // The frame comes back before the placement, which was taken with it. The placement
            // also holds whether the window was maximised, so WS_MAXIMIZE is not set by hand.
            SetWindowLongPtrW(window_, GWL_STYLE, style | frameStyle);
            SetWindowPlacement(window_, &before_);
            frameChanged(window_);
            return;
        }
        // Has to be read before the style and size change below.
        GetWindowPlacement(window_, &before_);
        MONITORINFO screen{};
        screen.cbSize = sizeof screen;
        GetMonitorInfoW(MonitorFromWindow(window_, MONITOR_DEFAULTTONEAREST), &screen);
        // The whole screen with the taskbar's part, unlike rcWork.
        const RECT& area = screen.rcMonitor;
        // Without WS_MAXIMIZE, isMaximized gives false during full screen.
        SetWindowLongPtrW(window_, GWL_STYLE, style & ~(frameStyle | WS_MAXIMIZE));
        SetWindowPos(window_, HWND_TOP, area.left, area.top, area.right - area.left, area.bottom - area.top,
                     SWP_FRAMECHANGED | SWP_NOOWNERZORDER);
    }

private:
    /// As if the pointer had gone down there; the system does the rest.
    void press(WPARAM place) {
        // The view can hold the mouse since the button went down, and the system's own loop for
        // moving and sizing needs it.
        ReleaseCapture();
        // Posted, so the caller returns before that loop begins.
        PostMessageW(window_, WM_NCLBUTTONDOWN, place, 0);
    }

    HWND window_;
    // The first field is the length, which the placement calls require to be set.
    WINDOWPLACEMENT before_{sizeof(WINDOWPLACEMENT)};
    bool isFullScreen_ = false;
};

} // namespace

std::unique_ptr<HostWindow> HostWindow::around(uintptr_t view) {
    // A view that no host has taken is its own root; it is turned away below when it has no title
    // bar.
    const HWND window = GetAncestor(reinterpret_cast<HWND>(view), GA_ROOT);
    if (!window || !(GetWindowLongPtrW(window, GWL_STYLE) & WS_CAPTION))
        return nullptr;
    return std::make_unique<Win32HostWindow>(window);
}

void becomeChildWindow(uintptr_t view) {
    const HWND window = reinterpret_cast<HWND>(view);
    // WS_POPUP and WS_CHILD exclude each other, so the first has to go.
    const LONG_PTR others = GetWindowLongPtrW(window, GWL_STYLE) & ~(LONG_PTR(WS_POPUP) | frameStyle);
    SetWindowLongPtrW(window, GWL_STYLE, others | WS_CHILD | WS_CLIPCHILDREN | WS_CLIPSIBLINGS);
}
