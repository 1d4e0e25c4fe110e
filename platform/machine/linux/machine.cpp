#include "platform/machine/machine.h"

#include <malloc.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <fstream>
#include <stdexcept>

namespace {
utsname readSystemName() {
    utsname name{};
    if (uname(&name) != 0)
        throw std::runtime_error("the system does not tell its name");
    return name;
}

/// The system's identifier must not leave the machine, so the service gets one that is made from it and
/// means nothing to other programs.
std::string readMachineId() {
    std::ifstream file("/etc/machine-id");
    std::string id;
    if (!file)
        throw std::runtime_error("/etc/machine-id cannot be read");
    if (!(file >> id))
        return {};
    static constexpr unsigned char purpose[] = "kivora device id";
    unsigned char digest[EVP_MAX_MD_SIZE];
    if (!HMAC(EVP_sha256(), id.data(), int(id.size()), purpose, sizeof purpose - 1, digest, nullptr))
        throw std::runtime_error("the machine id cannot be hashed");
    std::string text;
    for (int index = 0; index < 16; ++index) {
        text += "0123456789abcdef"[digest[index] >> 4];
        text += "0123456789abcdef"[digest[index] & 15];
    }
    return text;
}

std::string readPrettyName() {
    std::ifstream file("/etc/os-release");
    const std::string key = "PRETTY_NAME=";
    for (std::string line; std::getline(file, line);) {
        if (!line.starts_with(key))
            continue;
        std::string value = line.substr(key.size());
        if (value.size() >= 2 && (value.front() == '"' || value.front() == '\''))
            value = value.substr(1, value.size() - 2);
        return value;
    }
    throw std::runtime_error("/etc/os-release does not name the system");
}
} // namespace

MachineFacts readMachineFacts() { return {readMachineId(), readSystemName().nodename, readPrettyName()}; }

std::string systemVersionText() {
    const utsname name = readSystemName();
    return readPrettyName() + " (" + name.sysname + " " + name.release + ")";
}

std::int64_t memoryInUse() {
    std::int64_t reserved = 0;
    std::int64_t inMemory = 0;
    std::ifstream("/proc/self/statm") >> reserved >> inMemory;
    return inMemory * sysconf(_SC_PAGESIZE);
}

void returnFreeMemory() { malloc_trim(0); }
