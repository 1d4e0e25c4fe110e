#pragma once

#include <cstdint>
#include <string>
#include <utility>

/// Keeps a folder for one program. The system itself lets go of it when that program ends, in whatever way,
/// and nothing is written that could outlive it.
class FolderLock {
public:
    /// UTF-8.
    explicit FolderLock(std::string folder)
        : folder_(std::move(folder)) {}
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;

    /// False while another one has it. Throws std::runtime_error where nothing can be locked.
    bool tryLock();

private:
    std::string folder_;
    /// As the system calls it.
    std::intptr_t handle_ = -1;
};
