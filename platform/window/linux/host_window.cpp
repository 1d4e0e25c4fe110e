#include "platform/window/host_window.h"

// Here the client runs in a window of its own.

std::unique_ptr<HostWindow> HostWindow::around(uintptr_t) { return nullptr; }

void becomeChildWindow(uintptr_t) {}
