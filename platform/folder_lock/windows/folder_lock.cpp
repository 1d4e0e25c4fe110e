#include "platform/folder_lock/folder_lock.h"

#include "platform/windows/utf16.h"

#include <windows.h>

#include <system_error>

FolderLock::~FolderLock() {
    if (handle_ != -1)
        CloseHandle(reinterpret_cast<HANDLE>(handle_));
}

bool FolderLock::tryLock() {
    if (handle_ != -1)
        return true;
    // Folders cannot be locked here; the file goes with its last handle.
    const HANDLE file = CreateFileW(toWide(folder_ + "\\in-use").c_str(), GENERIC_WRITE | DELETE, 0, nullptr,
                                    OPEN_ALWAYS, FILE_FLAG_DELETE_ON_CLOSE, nullptr);
    handle_ = reinterpret_cast<std::intptr_t>(file);
    if (file != INVALID_HANDLE_VALUE)
        return true;
    const DWORD error = GetLastError();
    if (error != ERROR_SHARING_VIOLATION && error != ERROR_ACCESS_DENIED)
        throw std::system_error(int(error), std::system_category(), folder_);
    return false;
}
