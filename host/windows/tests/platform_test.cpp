/*
 * Tries the platform functions against the real system: registry, key file, signatures, libraries,
 * settings and windows. Each test first brings the system into a known state, then compares what
 * the function tells with it. Several write to the machine's registry or certificate store, so
 * they need an account that may do so, and a machine where that does not matter.
 */
#include "host/windows/tests/host_run.h"
#include "platform/files/files.h"
#include "platform/keep_awake/keep_awake.h"
#include "platform/keystore/keystore.h"
#include "platform/library/shared_library.h"
#include "platform/machine/machine.h"
#include "platform/motion/system_motion.h"
#include "platform/window/host_window.h"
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
    // The size is in bytes and includes the terminator: 23H2 takes (4 + 1) * 2 = 10.
    RegSetKeyValueW(HKEY_LOCAL_MACHINE, key, name, REG_SZ, value.c_str(),
                    DWORD((value.size() + 1) * sizeof(wchar_t)));
}

std::string contentOf(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    // Takes the bytes as they are, blanks and line ends included; a file that cannot be opened
    // gives an empty text.
    return {std::istreambuf_iterator<char>(file), {}};
}

void trustRoot(const std::string& certificate) {
    const HCERTSTORE store = CertOpenSystemStoreW(0, L"ROOT");
    // Replacing an existing entry lets the test run again on a machine that already has the
    // certificate.
    CertAddEncodedCertificateToStore(store, X509_ASN_ENCODING,
                                     reinterpret_cast<const BYTE*>(certificate.data()),
                                     DWORD(certificate.size()), CERT_STORE_ADD_REPLACE_EXISTING, nullptr);
    CertCloseStore(store, 0);
}
} // namespace

TEST(Machine, TellsWhatTheRegistryTells) {
    // Removed first, because a missing id has to throw even when the other values are there.
    RegDeleteKeyValueW(HKEY_LOCAL_MACHINE, machineKey, L"MachineId");
    setText(versionKey, L"ProductName", L"Windows 10 Pro");
    setText(versionKey, L"DisplayVersion", L"23H2");
    EXPECT_THROW(readMachineFacts(), std::runtime_error);

    setText(machineKey, L"MachineId", L"{0A1B}");
    // The product name in the registry stays Windows 10 Pro for both; the build decides. 21999
    // keeps the 10, and 22000 is the first to be told as 11.
    const std::pair<const wchar_t*, const char*> systems[] = {{L"21999", "Windows 10 Pro 23H2"},
                                                              {L"22000", "Windows 11 Pro 23H2"}};
    for (const auto& [build, name] : systems) {
        setText(versionKey, L"CurrentBuildNumber", build);
        EXPECT_EQ(readMachineFacts().osText, name);
        // The long form adds the build in brackets, as in Windows 11 Pro 23H2 (22000).
        EXPECT_EQ(systemVersionText(), std::string(name) + " (" + ToUtf8(build) + ")");
    }
    EXPECT_EQ(readMachineFacts().machineId, "{0A1B}");
    EXPECT_FALSE(readMachineFacts().computerName.empty());
    // An empty id differs from a missing one: it is passed on as empty and does not throw.
    setText(machineKey, L"MachineId", L"");
    EXPECT_EQ(readMachineFacts().machineId, "");
}

TEST(Keystore, KeepsAKeyThatOnlyThisAccountCanRead) {
    const fs::path file = fs::path(toWide(applicationSupportFolder("Kivora"))) / L"secrets.key";
    // Without this a key from an earlier run would be loaded, and creating one would go untested.
    fs::remove(file);
    const std::optional<Key> key = loadOrCreateKey("secrets");
    ASSERT_TRUE(key);
    // The second call has to find the stored key; a fresh one would differ.
    EXPECT_EQ(loadOrCreateKey("secrets"), key);
    const std::string bytes(key->begin(), key->end());
    // The key's bytes must not stand in the file as they are, so it has to be stored in a
    // protected form.
    EXPECT_EQ(contentOf(file).find(bytes), std::string::npos);

    // Stands for a file that this account cannot open. The stream is a temporary, closed at the
    // end of the statement, so the text is on disk before the next call reads it.
    std::ofstream(file, std::ios::binary | std::ios::trunc) << "of another computer";
    const std::optional<Key> next = loadOrCreateKey("secrets");
    ASSERT_TRUE(next);
    // An unreadable file leads to a new key and not to a failure, and that key is kept from then
    // on.
    EXPECT_NE(next, key);
    EXPECT_EQ(loadOrCreateKey("secrets"), next);
}

TEST(Files, OnlyProgramsOfTrustedPublishersAreTrusted) {
    const fs::path folder = testFolder();
    trustRoot(contentOf(folder / L"known.cer"));
    std::string changed = contentOf(folder / L"known.exe");
    // Flips the lowest bit of the byte in the middle. The length stays the same, so the signature
    // is still found but no longer fits the content.
    changed[changed.size() / 2] ^= 1;
    std::ofstream(folder / L"changed.exe", std::ios::binary) << changed;

    // Each program fails for a different reason, except the first, whose root was added above. The
    // last is the program under test, which carries no signature at all.
    const std::pair<const wchar_t*, const char*> programs[] = {{L"known.exe", ""},
                                                               {L"unknown.exe", "系统不信任安装包的发布者"},
                                                               {L"changed.exe", "安装包在签名后被修改过"},
                                                               {L"host/kivora.exe", "安装包没有发布者签名"}};
    for (const auto& [name, reason] : programs) {
        const SignatureCheck check = checkPublisherSignature(ToUtf8((folder / name).c_str()));
        EXPECT_EQ(check.reason, reason) << ToUtf8(name);
        // The two fields must agree: trusted exactly when there is no reason against it.
        EXPECT_EQ(check.trusted, check.reason.empty());
    }
}

TEST(Files, AreOpenedByTheSystem) {
    EXPECT_TRUE(fs::is_directory(toWide(downloadsFolder())));
    EXPECT_TRUE(fs::is_directory(toWide(applicationSupportFolder("Kivora"))));
    HostRun other; // It names the record that the opened program writes to.
    ASSERT_TRUE(other.hasRecorded("redraw"));
    openWithSystem(ToUtf8((testFolder() + L"\\host\\kivora.exe").c_str()));
    // The run above writes this line once, so a second one can only come from the program that was
    // opened.
    EXPECT_TRUE(other.hasRecorded("redraw", 2));
    EXPECT_THROW(openWithSystem("C:\\nothing.exe"), std::runtime_error);
    EXPECT_THROW(showInFolder("C:\\nothing.exe"), std::runtime_error);
}

TEST(SharedLibrary, SaysWhyItCannotBeUsed) {
    void* const library = loadLibrary("kernel32.dll");
    // Shows that the library is good, so the missing function below fails for its name and not for
    // the handle.
    EXPECT_TRUE(libraryFunction(library, "GetTickCount"));
    // Function pointers cannot capture, so the library comes in as a parameter; the first case has
    // no use for it.
    const std::pair<void (*)(void*), const char*> faults[] = {
        {[](void*) { loadLibrary("libmpv-2.dll"); }, "libmpv-2.dll"},
        {[](void* known) { libraryFunction(known, "mpv_create"); }, "mpv_create"}};
    for (const auto& [load, name] : faults)
        try {
            load(library);
            // Reached when nothing was thrown, which would otherwise pass unnoticed.
            ADD_FAILURE() << name;
        } catch (const std::runtime_error& error) {
            // The message has to say more than the name: for libmpv-2.dll, with 12 characters, it
            // needs at least 21.
            EXPECT_GT(std::string(error.what()).size(), std::string(name).size() + 8) << error.what();
        }
}

TEST(Motion, FollowsTheSystem) {
    std::vector<bool> told;
    const auto motion = SystemMotion::watch([&](bool isReduced) { told.push_back(isReduced); });
    // This setting takes its value in the pointer itself, not behind it. Ending with 1 leaves the
    // animations on.
    for (const intptr_t hasAnimations : {0, 1})
        SystemParametersInfoW(SPI_SETCLIENTAREAANIMATION, 0, reinterpret_cast<void*>(hasAnimations),
                              SPIF_UPDATEINIFILE | SPIF_SENDCHANGE);
    // The first entry is the state at the start, told without a change. Then 0 turns animations
    // off, so motion is reduced, and 1 brings it back. The list is complete here only if the
    // watcher has heard both changes by the time the calls return.
    EXPECT_EQ(told, (std::vector<bool>{false, true, false}));
}

TEST(KeepAwake, IsOneWishHoweverManyAsk) {
    // The call returns the state that held before it, which is what the test looks at. That state
    // belongs to the calling thread.
    const auto state = [] { return SetThreadExecutionState(ES_CONTINUOUS); };
    auto first = std::make_unique<KeepAwake>();
    auto second = std::make_unique<KeepAwake>();
    // The second wish still stands, so the end of the first must not let the display sleep.
    first.reset();
    EXPECT_TRUE(state() & ES_DISPLAY_REQUIRED);
    second.reset();
    EXPECT_FALSE(state() & ES_DISPLAY_REQUIRED);
}

TEST(HostWindow, IsDrivenFromTheViewWithin) {
    // Plain system windows do here: the outer one has a title bar to lose, and the other plays the
    // view.
    const HWND window = CreateWindowExW(0, L"STATIC", L"", WS_OVERLAPPEDWINDOW | WS_VISIBLE, 100, 100, 800,
                                        600, nullptr, nullptr, nullptr, nullptr);
    const HWND view =
        CreateWindowExW(0, L"STATIC", L"", WS_POPUP, 0, 0, 10, 10, nullptr, nullptr, nullptr, nullptr);
    const auto id = reinterpret_cast<uintptr_t>(view);
    becomeChildWindow(id);
    // The view has no parent at this point, so there is no window around it to drive.
    EXPECT_FALSE(HostWindow::around(id)) << "nobody has taken it in yet";
    SetParent(view, window);
    const auto area = [&] {
        RECT outer{};
        GetWindowRect(window, &outer);
        return outer;
    };
    const auto hasTitleBar = [&] {
        POINT origin{};
        ClientToScreen(window, &origin);
        // With a title bar the client area begins below the window's top edge; without one both
        // lie at the same height.
        return origin.y > area().top;
    };
    EXPECT_TRUE(hasTitleBar());
    const RECT before = area();
    {
        const auto host = HostWindow::around(id);
        ASSERT_TRUE(host);
        // Finding the window is enough to take its title bar away; nothing else was called in
        // between.
        EXPECT_FALSE(hasTitleBar());
        host->setFullScreen(true);
        const RECT full = area();
        EXPECT_EQ(full.right - full.left, GetSystemMetrics(SM_CXSCREEN));
        EXPECT_EQ(full.bottom - full.top, GetSystemMetrics(SM_CYSCREEN));
        host->setFullScreen(false);
        const RECT after = area();
        // Leaving full screen must bring back the very same rectangle, position included.
        EXPECT_TRUE(EqualRect(&before, &after));
        const HostWindow::Place place = host->place();
        EXPECT_TRUE(host->setOnTop(true));
        // Moves by 20 to the right and shrinks. The new width is checked on the outer rectangle,
        // so a place has to mean the whole window.
        EXPECT_TRUE(host->setPlace({place.x + 20, place.y, 480, 270}));
        // Checked after the move, so that a change of place which drops the window from the top
        // would be noticed.
        EXPECT_TRUE(GetWindowLongPtrW(window, GWL_EXSTYLE) & WS_EX_TOPMOST);
        EXPECT_EQ(area().right - area().left, 480);
        // The order is fixed by &&: first off the top, then back, and the second is tried only if
        // the first worked.
        EXPECT_TRUE(host->setOnTop(false) && host->setPlace(place));
        const RECT back = area();
        EXPECT_TRUE(EqualRect(&before, &back));
        host->setMaximized(true);
        EXPECT_TRUE(host->isMaximized());
        // Undone before minimizing, so that the window goes down from its ordinary state.
        host->setMaximized(false);
        host->minimize();
        EXPECT_TRUE(IsIconic(window));
    }
    // The host has ended with the block above, while its window still existed.
    DestroyWindow(window);
}
