#include "host/windows/tests/record.h"

#include <windows.h>

/// Takes the place of the system's library of this name, so that a test sees how the title bar is dressed.
extern "C" __declspec(dllexport) HRESULT WINAPI
    DwmSetWindowAttribute(HWND, DWORD attribute, LPCVOID value, DWORD size) {
    if (attribute == 20 && size == sizeof(BOOL))
        record(*static_cast<const BOOL*>(value) ? "title bar dark" : "title bar light");
    return S_OK;
}
