#pragma once

#include <string>

/// What the client tells the service about the computer it runs on. UTF-8.
struct MachineFacts {
    std::string machineId; ///< empty: the system has none
    std::string computerName;
    std::string osText; ///< the system's name and version, as people know it
};

/// Throws std::runtime_error when one of the facts cannot be read.
MachineFacts readMachineFacts();

/// The exact version of the system, for the log that developers read.
std::string systemVersionText();
