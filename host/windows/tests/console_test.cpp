/*
 * Checks when the program has a console, by attaching this process to it from outside. A process
 * can have one console at a time, so the tests free their own before they attach to another.
 */
#include "host/windows/tests/host_run.h"

#include <gtest/gtest.h>

namespace {
/// What stands in the console that this process is attached to.
std::wstring consoleText() {
    const HANDLE screen = CreateFileW(L"CONOUT$", GENERIC_READ | GENERIC_WRITE,
                                      FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr, OPEN_EXISTING, 0, nullptr);
    // Room for 80 * 25 = 2000 characters, cut to the number read; a failed read leaves an empty
    // text.
    std::wstring text(80 * 25, L' ');
    DWORD size = 0;
    ReadConsoleOutputCharacterW(screen, text.data(), DWORD(text.size()), {0, 0}, &size);
    CloseHandle(screen);
    text.resize(size);
    return text;
}

/// Lets a program run whose debugger this process is, until it has come so far.
void letStart(const HostRun& host) {
    // A debugged program stands still at each event until it is continued. The short wait of 50 ms
    // lets the loop look at the record again even when no event comes, and four lines are what a
    // run has written once both channels are open. Exceptions go back to the program's own
    // handlers.
    DEBUG_EVENT event;
    const ULONGLONG end = GetTickCount64() + 15000;
    while (GetTickCount64() < end && host.record().size() < 4)
        if (WaitForDebugEvent(&event, 50))
            ContinueDebugEvent(event.dwProcessId, event.dwThreadId,
                               event.dwDebugEventCode == EXCEPTION_DEBUG_EVENT ? DBG_EXCEPTION_NOT_HANDLED
                                                                               : DBG_CONTINUE);
}
} // namespace

TEST(Console, ADebuggerGetsAConsoleOfItsOwn) {
    FreeConsole();
    HostRun host({}, L"host", true);
    letStart(host);
    ASSERT_TRUE(AttachConsole(host.id()));
    EXPECT_NE(consoleText().find(L"the application prints"), std::wstring::npos);
    FreeConsole();
}

TEST(Console, EverybodyElseSeesNone) {
    FreeConsole();
    HostRun host;
    // Waits for a line written after the console step, so a failing attach cannot merely mean that
    // the program was not up yet.
    ASSERT_TRUE(host.hasRecorded("redraw"));
    EXPECT_FALSE(AttachConsole(host.id()));
}
