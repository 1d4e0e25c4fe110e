#include "host/windows/console.h"

#include <windows.h>

#include <io.h>

#include <cstdio>
#include <iostream>

namespace {
void ReopenOnConsole(FILE* stream, int descriptor, DWORD standardHandle) {
    if (!_wfreopen(L"CONOUT$", L"w", stream))
        _dup2(_fileno(stdout), descriptor);
    // Libraries with a C runtime of their own find the console here.
    SetStdHandle(standardHandle, reinterpret_cast<HANDLE>(_get_osfhandle(_fileno(stream))));
}

void OpenDebugConsole() {
    if (!AllocConsole())
        return;
    ReopenOnConsole(stdout, 1, STD_OUTPUT_HANDLE);
    ReopenOnConsole(stderr, 2, STD_ERROR_HANDLE);
}
} // namespace

void ConnectConsole() {
    if (AttachConsole(ATTACH_PARENT_PROCESS)) {
        // A program with windows starts without streams, unless whoever started it redirected them.
        if (_fileno(stdout) < 0)
            ReopenOnConsole(stdout, 1, STD_OUTPUT_HANDLE);
        if (_fileno(stderr) < 0)
            ReopenOnConsole(stderr, 2, STD_ERROR_HANDLE);
    } else if (IsDebuggerPresent()) {
        OpenDebugConsole();
    }
    std::ios::sync_with_stdio(true);
}
