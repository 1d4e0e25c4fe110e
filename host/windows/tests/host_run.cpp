/*
 * Starts the real program as a separate process and watches it through its windows, its exit code
 * and a record file. The file's path travels in the environment, and what a test wants to know is
 * mostly found by polling. The runs share one file, which a new run deletes first, so an older
 * run's record is gone once the next one starts.
 */
#include "host/windows/tests/host_run.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <functional>

namespace {
const std::wstring recordFile = testFolder() + L"\\record.txt";

// Tests first and sleeps afterwards, so a condition already met costs no time. It gives up after
// 1500 rounds of 20 ms, 30 seconds and more.
bool waitFor(const std::function<bool()>& condition) {
    for (int attempt = 0; attempt < 1500; ++attempt) {
        if (condition())
            return true;
        Sleep(20);
    }
    return false;
}
} // namespace

// The path has no separator at its end, so callers add one.
std::wstring testFolder() {
    wchar_t path[MAX_PATH];
    GetModuleFileNameW(nullptr, path, MAX_PATH);
    return std::filesystem::path(path).parent_path().wstring();
}

HostRun::HostRun(const std::wstring& arguments, const std::wstring& folder, bool debugged) {
    // Has to precede the start, or lines of an earlier run would satisfy the waits of this one.
    DeleteFileW(recordFile.c_str());
    // The child inherits this variable, as it is started without an environment block of its own.
    SetEnvironmentVariableW(L"KIVORA_RECORD", recordFile.c_str());
    // The quotes keep a path with spaces in one piece, while the arguments stay as typed. The
    // string is a variable because CreateProcessW may write to the buffer it is given.
    std::wstring line = L"\"" + testFolder() + L"\\" + folder + L"\\kivora.exe\" " + arguments;
    STARTUPINFOW start{};
    start.cb = sizeof start;
    const auto isStarted = [&] {
        return CreateProcessW(nullptr, line.data(), nullptr, nullptr, FALSE,
                              debugged ? DEBUG_ONLY_THIS_PROCESS : 0, nullptr, nullptr, &start,
                              &process_) != 0;
    };
    // Wine now and then says that it has an internal error, and a moment later it works.
    if (!waitFor(isStarted))
        std::printf("The program cannot be started: error %lu\n", GetLastError());
}

HostRun::~HostRun() {
    // Ends a program that a test left running; the code 9 differs from the 0 and 1 it returns
    // itself. The wait keeps the next run from meeting this one's window or open record.
    TerminateProcess(process_.hProcess, 9);
    WaitForSingleObject(process_.hProcess, 5000);
    CloseHandle(process_.hThread);
    CloseHandle(process_.hProcess);
}

HWND HostRun::window() {
    HWND found = nullptr;
    waitFor([&] {
        found = FindWindowW(L"KivoraWindow", L"Kivora");
        DWORD owner = 0;
        GetWindowThreadProcessId(found, &owner);
        // The title alone could match the window of another run, so the owning process must match
        // as well.
        return found && owner == process_.dwProcessId;
    });
    return found;
}

HWND HostRun::view() {
    HWND found = nullptr;
    const HWND parent = window();
    waitFor([&] { return (found = FindWindowExW(parent, nullptr, L"KivoraTestView", nullptr)) != nullptr; });
    return found;
}

void HostRun::order(const std::string& text) {
    // The system carries these bytes over to the other process. They go without a terminator, so
    // the receiver has to use the length.
    COPYDATASTRUCT data{0, DWORD(text.size()), const_cast<char*>(text.data())};
    SendMessageW(view(), WM_COPYDATA, 0, reinterpret_cast<LPARAM>(&data));
}

std::vector<std::string> HostRun::record() const {
    // Reads the whole file anew at each call; while there is none yet, the result is empty.
    std::ifstream file{std::filesystem::path(recordFile)};
    std::vector<std::string> lines;
    for (std::string line; std::getline(file, line);)
        lines.push_back(line);
    return lines;
}

std::string HostRun::lastLine() const {
    const std::vector<std::string> lines = record();
    return lines.empty() ? std::string() : lines.back();
}

bool HostRun::hasRecorded(const std::string& line, int times) {
    return waitFor([&] {
        const std::vector<std::string> lines = record();
        // Whole lines are compared, and more occurrences than asked for are fine as well.
        return std::count(lines.begin(), lines.end(), line) >= times;
    });
}

DWORD HostRun::exitCode() {
    DWORD code = STILL_ACTIVE;
    // After ten seconds without an end the code stays STILL_ACTIVE, which equals neither 0 nor 1
    // and so fails the tests.
    WaitForSingleObject(process_.hProcess, 10000);
    GetExitCodeProcess(process_.hProcess, &code);
    return code;
}

DWORD HostRun::close() {
    PostMessageW(window(), WM_CLOSE, 0, 0);
    return exitCode();
}
