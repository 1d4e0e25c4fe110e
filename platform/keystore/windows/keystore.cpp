#include "platform/keystore/keystore.h"

#include "platform/files/files.h"
#include "platform/windows/utf16.h"

#include <windows.h>

#include <dpapi.h>
#include <ntsecapi.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <stdexcept>
#include <vector>

namespace {
namespace fs = std::filesystem;
using Bytes = std::vector<char>;

/// Both directions of the protection that binds data to the person's Windows account.
template <class Function> Bytes convert(Function function, char* data, size_t size) {
    DATA_BLOB in{DWORD(size), reinterpret_cast<BYTE*>(data)};
    DATA_BLOB out{};
    if (!function(&in, nullptr, nullptr, nullptr, nullptr, CRYPTPROTECT_UI_FORBIDDEN, &out))
        throw std::runtime_error("the system refuses: error " + std::to_string(GetLastError()));
    Bytes result(out.pbData, out.pbData + out.cbData);
    SecureZeroMemory(out.pbData, out.cbData);
    LocalFree(out.pbData);
    return result;
}

Bytes readFile(const fs::path& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream)
        throw std::runtime_error("the kept key cannot be read");
    return {std::istreambuf_iterator<char>(stream), {}};
}

/// None for a key of another account or machine: whatever it protected cannot be read here anyway.
std::optional<Key> load(const fs::path& file) {
    Bytes blob = readFile(file);
    try {
        const Bytes bytes = convert(CryptUnprotectData, blob.data(), blob.size());
        Key key;
        if (bytes.size() == key.size()) {
            std::copy(bytes.begin(), bytes.end(), key.begin());
            return key;
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "secret store: %s\n", error.what());
    }
    fs::rename(file, fs::path(file) += L".unreadable");
    return std::nullopt;
}

Key create(const fs::path& file) {
    Key key;
    if (!RtlGenRandom(key.data(), ULONG(key.size())))
        throw std::runtime_error("no random numbers");
    const Bytes blob = convert(CryptProtectData, reinterpret_cast<char*>(key.data()), key.size());
    const fs::path part = fs::path(file) += L".part";
    std::ofstream stream(part, std::ios::binary | std::ios::trunc);
    stream.write(blob.data(), std::streamsize(blob.size()));
    stream.close();
    if (!stream)
        throw std::runtime_error("the key cannot be kept");
    fs::rename(part, file);
    return key;
}
} // namespace

// Here the system never asks.
std::optional<Key> loadOrCreateKey(const std::string& name, std::function<void()>) {
    try {
        const fs::path file = fs::path(toWide(applicationSupportFolder("Kivora"))) / toWide(name + ".key");
        const std::optional<Key> kept = fs::exists(file) ? load(file) : std::nullopt;
        return kept ? kept : create(file);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "secret store: %s\n", error.what());
        return std::nullopt;
    }
}
