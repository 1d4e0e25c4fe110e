#pragma once

#include <windows.h>

/// Gives the native title bar the system's dark or light look, or the one that the application chose.
void ApplyTitleBarTheme(HWND window);

/// From now on the application decides instead of the system, for as long as the program runs.
void SetTitleBarDarkOverride(bool dark, HWND window);
