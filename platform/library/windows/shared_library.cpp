#include "platform/library/shared_library.h"

#include "platform/windows/utf16.h"

#include <windows.h>

#include <stdexcept>

namespace {

std::runtime_error systemError(const std::string& what) {
    const DWORD code = GetLastError();
    wchar_t* text = nullptr;
    FormatMessageW(FORMAT_MESSAGE_ALLOCATE_BUFFER | FORMAT_MESSAGE_FROM_SYSTEM |
                       FORMAT_MESSAGE_IGNORE_INSERTS,
                   nullptr, code, 0, reinterpret_cast<wchar_t*>(&text), 0, nullptr);
    std::string reason = text ? ToUtf8(text) : std::string();
    LocalFree(text);
    while (!reason.empty() && (reason.back() == '\n' || reason.back() == '\r'))
        reason.pop_back();
    return std::runtime_error(what + ": " + reason + " (" + std::to_string(code) + ")");
}

} // namespace

void* loadLibrary(const std::string& name) {
    // What a library needs itself lies beside it, which the system searches only for a full path.
    const bool isPath = name.find_first_of("/\\") != std::string::npos;
    const DWORD folders =
        LOAD_LIBRARY_SEARCH_DEFAULT_DIRS | (isPath ? DWORD(LOAD_LIBRARY_SEARCH_DLL_LOAD_DIR) : 0);
    const HMODULE library = LoadLibraryExW(toWide(name).c_str(), nullptr, folders);
    if (!library)
        throw systemError(name);
    return library;
}

void* libraryFunction(void* library, const char* name) {
    const FARPROC function = GetProcAddress(static_cast<HMODULE>(library), name);
    if (!function)
        throw systemError(name);
    return reinterpret_cast<void*>(function);
}
