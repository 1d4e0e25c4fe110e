#include "host/windows/tests/host_run.h"
#include "platform/files/files.h"
#include "platform/keystore/keystore.h"
#include "platform/machine/machine.h"
#include "platform/windows/utf16.h"

#include <gtest/gtest.h>

#include <wincrypt.h>

#include <filesystem>
#include <fstream>
#include <iterator>

namespace fs = std::filesystem;

namespace {
constexpr wchar_t machineKey[] = L"SOFTWARE\\Microsoft\\SQMClient";
constexpr wchar_t versionKey[] = L"SOFTWARE\\Microsoft\\Windows NT\\CurrentVersion";

void setText(const wchar_t* key, const wchar_t* name, const std::wstring& value) {
    RegSetKeyValueW(HKEY_LOCAL_MACHINE, key, name, REG_SZ, value.c_str(),
                    DWORD((value.size() + 1) * sizeof(wchar_t)));
}

std::string contentOf(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

void trustRoot(const std::string& certificate) {
    const HCERTSTORE store = CertOpenSystemStoreW(0, L"ROOT");
    CertAddEncodedCertificateToStore(store, X509_ASN_ENCODING,
                                     reinterpret_cast<const BYTE*>(certificate.data()),
                                     DWORD(certificate.size()), CERT_STORE_ADD_REPLACE_EXISTING, nullptr);
    CertCloseStore(store, 0);
}
} // namespace

TEST(Machine, TellsWhatTheRegistryTells) {
    RegDeleteKeyValueW(HKEY_LOCAL_MACHINE, machineKey, L"MachineId");
    setText(versionKey, L"ProductName", L"Windows 10 Pro");
    setText(versionKey, L"DisplayVersion", L"23H2");
    EXPECT_THROW(readMachineFacts(), std::runtime_error);

    setText(machineKey, L"MachineId", L"{0A1B}");
    const std::pair<const wchar_t*, const char*> systems[] = {{L"21999", "Windows 10 Pro 23H2"},
                                                              {L"22000", "Windows 11 Pro 23H2"}};
    for (const auto& [build, name] : systems) {
        setText(versionKey, L"CurrentBuildNumber", build);
        EXPECT_EQ(readMachineFacts().osText, name);
        EXPECT_EQ(systemVersionText(), std::string(name) + " (" + ToUtf8(build) + ")");
    }
    EXPECT_EQ(readMachineFacts().machineId, "{0A1B}");
    EXPECT_FALSE(readMachineFacts().computerName.empty());
    setText(machineKey, L"MachineId", L"");
    EXPECT_EQ(readMachineFacts().machineId, "");
}

TEST(Keystore, KeepsAKeyThatOnlyThisAccountCanRead) {
    const fs::path file = fs::path(toWide(applicationSupportFolder("Kivora"))) / L"secrets.key";
    fs::remove(file);
    const std::optional<Key> key = loadOrCreateKey("secrets");
    ASSERT_TRUE(key);
    EXPECT_EQ(loadOrCreateKey("secrets"), key);
    const std::string bytes(key->begin(), key->end());
    EXPECT_EQ(contentOf(file).find(bytes), std::string::npos);

    std::ofstream(file, std::ios::binary | std::ios::trunc) << "of another computer";
    const std::optional<Key> next = loadOrCreateKey("secrets");
    ASSERT_TRUE(next);
    EXPECT_NE(next, key);
    EXPECT_EQ(loadOrCreateKey("secrets"), next);
}

TEST(Files, OnlyProgramsOfTrustedPublishersAreTrusted) {
    const fs::path folder = testFolder();
    trustRoot(contentOf(folder / L"known.cer"));
    std::string changed = contentOf(folder / L"known.exe");
    changed[changed.size() / 2] ^= 1;
    std::ofstream(folder / L"changed.exe", std::ios::binary) << changed;

    const std::pair<const wchar_t*, const char*> programs[] = {{L"known.exe", ""},
                                                               {L"unknown.exe", "系统不信任安装包的发布者"},
                                                               {L"changed.exe", "安装包在签名后被修改过"},
                                                               {L"host/kivora.exe", "安装包没有发布者签名"}};
    for (const auto& [name, reason] : programs) {
        const SignatureCheck check = checkPublisherSignature(ToUtf8((folder / name).c_str()));
        EXPECT_EQ(check.reason, reason) << ToUtf8(name);
        EXPECT_EQ(check.trusted, check.reason.empty());
    }
}

TEST(Files, AreOpenedByTheSystem) {
    EXPECT_TRUE(fs::is_directory(toWide(downloadsFolder())));
    EXPECT_TRUE(fs::is_directory(toWide(applicationSupportFolder("Kivora"))));
    HostRun other; // It names the record that the opened program writes to.
    ASSERT_TRUE(other.hasRecorded("redraw"));
    openWithSystem(ToUtf8((testFolder() + L"\\host\\kivora.exe").c_str()));
    EXPECT_TRUE(other.hasRecorded("redraw", 2));
    EXPECT_THROW(openWithSystem("C:\\nothing.exe"), std::runtime_error);
    EXPECT_THROW(showInFolder("C:\\nothing.exe"), std::runtime_error);
}
