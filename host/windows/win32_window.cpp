#include "host/windows/win32_window.h"

#include "host/windows/resource.h"
#include "host/windows/title_bar_theme.h"

#include <shellscalingapi.h>

namespace {
constexpr wchar_t className[] = L"KivoraWindow";
int liveWindows = 0;
bool classRegistered = false;

void RegisterWindowClass(WNDPROC procedure) {
    if (classRegistered)
        return;
    WNDCLASSW description{};
    description.style = CS_HREDRAW | CS_VREDRAW;
    description.lpfnWndProc = procedure;
    description.hInstance = GetModuleHandleW(nullptr);
    description.hIcon = LoadIconW(description.hInstance, MAKEINTRESOURCEW(IDI_KIVORA));
    description.hCursor = LoadCursorW(nullptr, IDC_ARROW);
    description.lpszClassName = className;
    RegisterClassW(&description);
    classRegistered = true;
}

/// Calls a function that older systems do not have.
template <class Function, class... Arguments>
bool CallIfExported(const wchar_t* library, const char* name, Arguments... arguments) {
    const HMODULE module = LoadLibraryW(library);
    if (!module)
        return false;
    const FARPROC address = GetProcAddress(module, name);
    if (address)
        reinterpret_cast<Function>(reinterpret_cast<void*>(address))(arguments...);
    FreeLibrary(module);
    return address;
}

double ScaleAt(POINT origin) {
    const HMONITOR monitor = MonitorFromPoint(origin, MONITOR_DEFAULTTONEAREST);
    UINT dpi = USER_DEFAULT_SCREEN_DPI;
    UINT vertical = 0;
    if (!CallIfExported<decltype(&GetDpiForMonitor)>(L"Shcore.dll", "GetDpiForMonitor", monitor,
                                                     MDT_EFFECTIVE_DPI, &dpi, &vertical)) {
        const HDC screen = GetDC(nullptr);
        dpi = UINT(GetDeviceCaps(screen, LOGPIXELSX));
        ReleaseDC(nullptr, screen);
    }
    return dpi / double(USER_DEFAULT_SCREEN_DPI);
}
} // namespace

Win32Window::Win32Window() { ++liveWindows; }

Win32Window::~Win32Window() {
    --liveWindows;
    Teardown();
}

bool Win32Window::Open(const std::wstring& title, POINT origin, SIZE size) {
    Teardown();
    RegisterWindowClass(&Win32Window::ClassWindowProc);
    const double scale = ScaleAt(origin);
    const auto scaled = [scale](LONG value) { return int(value * scale); };
    const HWND window =
        CreateWindowExW(0, className, title.c_str(), WS_OVERLAPPEDWINDOW, scaled(origin.x), scaled(origin.y),
                        scaled(size.cx), scaled(size.cy), nullptr, nullptr, GetModuleHandleW(nullptr), this);
    if (!window)
        return false;
    ApplyTitleBarTheme(window);
    return OnCreate();
}

bool Win32Window::ShowNormal() { return ShowWindow(window_, SW_SHOWNORMAL); }

void Win32Window::Teardown() {
    OnTeardown();
    content_ = nullptr;
    if (window_) {
        DestroyWindow(window_);
        window_ = nullptr;
    }
    if (liveWindows == 0 && classRegistered) {
        UnregisterClassW(className, GetModuleHandleW(nullptr));
        classRegistered = false;
    }
}

RECT Win32Window::ClientRect() const {
    RECT area{};
    GetClientRect(window_, &area);
    return area;
}

void Win32Window::AttachContent(HWND content) {
    content_ = content;
    SetParent(content, window_);
    FillWithContent();
    SetFocus(content);
}

void Win32Window::FillWithContent() {
    const RECT area = ClientRect();
    MoveWindow(content_, area.left, area.top, area.right - area.left, area.bottom - area.top, TRUE);
}

LRESULT CALLBACK Win32Window::ClassWindowProc(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    if (message == WM_NCCREATE) {
        auto* self =
            static_cast<Win32Window*>(reinterpret_cast<const CREATESTRUCTW*>(lParam)->lpCreateParams);
        SetWindowLongPtrW(window, GWLP_USERDATA, reinterpret_cast<LONG_PTR>(self));
        CallIfExported<BOOL(WINAPI*)(HWND)>(L"User32.dll", "EnableNonClientDpiScaling", window);
        self->window_ = window;
    } else if (auto* self = reinterpret_cast<Win32Window*>(GetWindowLongPtrW(window, GWLP_USERDATA))) {
        return self->HandleMessage(window, message, wParam, lParam);
    }
    return DefWindowProcW(window, message, wParam, lParam);
}

LRESULT Win32Window::HandleMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
    case WM_DESTROY:
        window_ = nullptr;
        Teardown();
        if (quitOnDestroy_)
            PostQuitMessage(0);
        return 0;
    case WM_DPICHANGED: {
        const RECT& wanted = *reinterpret_cast<const RECT*>(lParam);
        SetWindowPos(window_, nullptr, wanted.left, wanted.top, wanted.right - wanted.left,
                     wanted.bottom - wanted.top, SWP_NOZORDER | SWP_NOACTIVATE);
        return 0;
    }
    case WM_SIZE:
        if (content_)
            FillWithContent();
        return 0;
    case WM_ACTIVATE:
        if (content_ && LOWORD(wParam) != WA_INACTIVE)
            SetFocus(content_);
        return 0;
    case WM_DWMCOLORIZATIONCOLORCHANGED:
        ApplyTitleBarTheme(window_);
        return 0;
    }
    return DefWindowProcW(window, message, wParam, lParam);
}
