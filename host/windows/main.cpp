/*
 * Starts the program: it prepares console and COM, hands the command line to the engine's project,
 * registers the link scheme, opens the window and pumps messages until that is gone. The exit code
 * is 0 after an ordinary close and 1 when the window cannot open or the message loop fails.
 */
#include "host/windows/console.h"
#include "host/windows/engine_host_window.h"
#include "platform/link_scheme/link_scheme.h"
#include "platform/windows/utf16.h"

#include <objbase.h>
#include <shellapi.h>

#include <cstdio>
#include <exception>

namespace {
std::vector<std::string> CollectCommandLineArguments() {
    int count = 0;
    wchar_t** texts = CommandLineToArgvW(GetCommandLineW(), &count);
    if (!texts)
        return {};
    std::vector<std::string> arguments;
    // Starts at 1 because the first text is the program itself; kivora.exe a "b c" yields a and b
    // c.
    for (int index = 1; index < count; ++index)
        arguments.push_back(ToUtf8(texts[index]));
    LocalFree(texts);
    return arguments;
}

void TakeLinks() {
    std::wstring program(32768, L'\0');
    // The call returns the length without the terminator, so the buffer shrinks to the path alone.
    program.resize(GetModuleFileNameW(nullptr, program.data(), DWORD(program.size())));
    try {
        // A failure here is printed and no more: the program still starts, just without its links.
        registerLinkScheme("kivora", {ToUtf8(program.c_str())}, {});
    } catch (const std::exception& error) {
        std::fprintf(stderr, "Links to the client will not open it: %s\n", error.what());
    }
}

/// True when the loop ended because the window is gone.
bool RunMessageLoop() {
    MSG message;
    BOOL result;
    while ((result = GetMessageW(&message, nullptr, 0, 0)) > 0) {
        TranslateMessage(&message);
        DispatchMessageW(&message);
    }
    // GetMessageW gives 0 for WM_QUIT and -1 for an error. Both end the loop, but 0 alone counts
    // as a proper end.
    return result == 0;
}
} // namespace

int WINAPI wWinMain(HINSTANCE, HINSTANCE, wchar_t*, int) {
    ConnectConsole();
    CoInitializeEx(nullptr, COINIT_APARTMENTTHREADED);
    EngineProject project;
    project.arguments = CollectCommandLineArguments();
    TakeLinks();
    EngineHostWindow window(std::move(project));
    if (!window.Open(L"Kivora", {10, 10}, {1280, 720}))
        return 1;
    window.SetQuitOnDestroy(true);
    const bool closed = RunMessageLoop();
    CoUninitialize();
    return closed ? 0 : 1;
}
