#pragma once

#include <windows.h>

#include <string>
#include <vector>

/// One run of kivora.exe with the recording application, seen from outside as a person would.
class HostRun {
public:
    /// Takes the command line behind the program's name.
    explicit HostRun(const std::wstring& arguments = {}, const std::wstring& folder = L"host",
                     bool debugged = false);
    ~HostRun();
    HostRun(const HostRun&) = delete;
    HostRun& operator=(const HostRun&) = delete;

    DWORD id() const { return process_.dwProcessId; }
    HWND window();
    HWND view();
    /// Makes the application do something and returns when that is done.
    void order(const std::string& text);
    /// Waits until the record has a line; false after a few seconds.
    bool hasRecorded(const std::string& line, int times = 1);
    std::vector<std::string> record() const;
    std::string lastLine() const;
    /// Waits for the end by itself, or after the person closed the window.
    DWORD exitCode();
    DWORD close();

private:
    PROCESS_INFORMATION process_{};
};

/// The folder of the test program, where all that it needs lies.
std::wstring testFolder();
