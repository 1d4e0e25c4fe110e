#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

/// Whether the person's desktop has a message bus. Asking for it where there is none would start one, with
/// nobody on it, that outlives the program.
inline bool hasSessionBus() {
    if (std::getenv("DBUS_SESSION_BUS_ADDRESS"))
        return true;
    const char* folder = std::getenv("XDG_RUNTIME_DIR");
    std::error_code ignored;
    return folder && std::filesystem::exists(std::string(folder) + "/bus", ignored);
}
