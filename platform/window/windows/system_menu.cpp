/*
 * Shows the system menu of the top-level window around the view, and posts the chosen command
 * itself because TPM_RETURNCMD only returns it; zero means nothing was chosen.
 */
#include "platform/window/system_menu.h"

#include <windows.h>

void openSystemMenu(uintptr_t view, int x, int y) {
    const HWND window = GetAncestor(reinterpret_cast<HWND>(view), GA_ROOT);
    const HMENU menu = GetSystemMenu(window, FALSE);
    if (!menu)
        return;
    const UINT command = TrackPopupMenu(menu, TPM_RETURNCMD | TPM_RIGHTBUTTON, x, y, 0, window, nullptr);
    if (command)
        PostMessageW(window, WM_SYSCOMMAND, command, MAKELPARAM(x, y));
}
