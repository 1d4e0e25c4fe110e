#include "host/windows/title_bar_theme.h"

#include <dwmapi.h>

#include <optional>

namespace {
std::optional<bool> chosenDark;

/// None when the system does not say; the title bar then keeps its looks.
std::optional<bool> SystemIsDark() {
    DWORD light = 0;
    DWORD size = sizeof light;
    const LSTATUS status =
        RegGetValueW(HKEY_CURRENT_USER, L"Software\\Microsoft\\Windows\\CurrentVersion\\Themes\\Personalize",
                     L"AppsUseLightTheme", RRF_RT_REG_DWORD, nullptr, &light, &size);
    return status == ERROR_SUCCESS ? std::optional(light == 0) : std::nullopt;
}
} // namespace

void ApplyTitleBarTheme(HWND window) {
    const std::optional<bool> dark = chosenDark ? chosenDark : SystemIsDark();
    if (!dark)
        return;
    constexpr DWORD useImmersiveDarkMode = 20;
    const BOOL value = *dark;
    DwmSetWindowAttribute(window, useImmersiveDarkMode, &value, sizeof value);
}

void SetTitleBarDarkOverride(bool dark, HWND window) {
    chosenDark = dark;
    if (window)
        ApplyTitleBarTheme(window);
}
