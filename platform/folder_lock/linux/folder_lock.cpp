#include "platform/folder_lock/folder_lock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>

FolderLock::~FolderLock() {
    if (handle_ >= 0)
        close(int(handle_));
}

bool FolderLock::tryLock() {
    // Programs that this one starts must not keep it.
    if (handle_ < 0)
        handle_ = open(folder_.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (handle_ >= 0 && flock(int(handle_), LOCK_EX | LOCK_NB) == 0)
        return true;
    if (errno != EWOULDBLOCK)
        throw std::system_error(errno, std::generic_category(), folder_);
    return false;
}
