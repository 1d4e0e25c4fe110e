#pragma once

#include <cstdint>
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

/// How much memory this program takes, in bytes. 0 when the system does not tell.
std::int64_t memoryInUse();
/// Gives the system back what was freed: many small pieces would stay with the program.
void returnFreeMemory();
