#include "platform/machine/machine.h"

#include "platform/windows/utf16.h"

#include <windows.h>
// Needs the one before.
#include <psapi.h>

#include <cstdlib>
#include <stdexcept>

namespace {
constexpr wchar_t versionKey[] = L"SOFTWARE\\Microsoft\\Windows NT\\CurrentVersion";

std::string readText(const wchar_t* key, const wchar_t* name) {
    DWORD size = 0;
    LSTATUS status = RegGetValueW(HKEY_LOCAL_MACHINE, key, name, RRF_RT_REG_SZ, nullptr, nullptr, &size);
    std::wstring text(size / sizeof(wchar_t) + 1, L'\0');
    if (status == ERROR_SUCCESS)
        status = RegGetValueW(HKEY_LOCAL_MACHINE, key, name, RRF_RT_REG_SZ, nullptr, text.data(), &size);
    if (status != ERROR_SUCCESS)
        throw std::runtime_error("registry value " + ToUtf8(name) + " cannot be read: error " +
                                 std::to_string(status));
    return ToUtf8(text.c_str());
}

std::string readComputerName() {
    wchar_t name[MAX_COMPUTERNAME_LENGTH + 1];
    DWORD size = MAX_COMPUTERNAME_LENGTH + 1;
    if (!GetComputerNameW(name, &size))
        throw std::runtime_error("the computer's name cannot be read: error " +
                                 std::to_string(GetLastError()));
    return ToUtf8(name);
}

/// Windows 11 still calls itself 10 in the registry; only its build number gives it away.
std::string readOsText() {
    std::string product = readText(versionKey, L"ProductName");
    const size_t ten = product.find("10");
    if (std::atoi(readText(versionKey, L"CurrentBuildNumber").c_str()) > 21999 && ten != std::string::npos)
        product.replace(ten, 2, "11");
    return product + " " + readText(versionKey, L"DisplayVersion");
}
} // namespace

MachineFacts readMachineFacts() {
    return {readText(L"SOFTWARE\\Microsoft\\SQMClient", L"MachineId"), readComputerName(), readOsText()};
}

std::string systemVersionText() {
    return readOsText() + " (" + readText(versionKey, L"CurrentBuildNumber") + ")";
}

std::int64_t memoryInUse() {
    PROCESS_MEMORY_COUNTERS counters{};
    GetProcessMemoryInfo(GetCurrentProcess(), &counters, sizeof counters);
    return std::int64_t(counters.PagefileUsage);
}

void returnFreeMemory() { HeapCompact(GetProcessHeap(), 0); }
