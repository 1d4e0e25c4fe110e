/*
 * Opens files and folders through xdg-open or the file manager's D-Bus interface, and names the
 * person's folders. Opening starts a process and watches it briefly, so that a quick failure
 * becomes an exception while a long run counts as success. Showing a file tries the file manager
 * first and falls back to opening its folder.
 */
#include "platform/files/files.h"

#include "platform/linux/session_bus.h"

#include <fcntl.h>
#include <gio/gio.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <memory>
#include <stdexcept>
#include <thread>

namespace {
namespace fs = std::filesystem;
using namespace std::chrono_literals;
// Limits both the wait for the opener and the D-Bus call, so showInFolder can take about twice as
// long when the first way fails late.
constexpr auto verdictLimit = 3s;

/// The opener answers at once on a desktop; elsewhere it stays until the opened program ends, which is a
/// success too.
void waitForVerdict(pid_t process) {
    const auto end = std::chrono::steady_clock::now() + verdictLimit;
    int status = 0;
    while (waitpid(process, &status, WNOHANG) == 0) {
        if (std::chrono::steady_clock::now() > end) {
            // Someone has to collect the exit status, or the ended opener would stay as a zombie
            // for as long as this program runs.
            std::thread([process] { waitpid(process, nullptr, 0); }).detach();
            return;
        }
        std::this_thread::sleep_for(20ms);
    }
    // An opener killed by a signal counts as a failure, like one with an exit code other than 0.
    if (!WIFEXITED(status) || WEXITSTATUS(status) != 0)
        throw std::runtime_error("系统没有可以打开它的程序");
}

// The argument is a copy because the argument list wants writable text. No shell is involved, so
// spaces and quotes in a path need no escaping.
void run(const char* program, std::string argument) {
    char* arguments[] = {const_cast<char*>(program), argument.data(), nullptr};
    pid_t process = 0;
    // posix_spawnp returns the error number itself and does not promise to set errno.
    if (const int error = posix_spawnp(&process, program, nullptr, nullptr, arguments, environ))
        throw std::runtime_error(std::string(program) + ": " + std::strerror(error));
    waitForVerdict(process);
}

// False means that the file manager did not confirm, whether for want of a bus, an error or
// lateness; the caller then has to open the folder another way.
bool selectInFileManager(const std::string& path) {
    if (!hasSessionBus())
        return false;
    const std::unique_ptr<char, decltype(&g_free)> address(g_filename_to_uri(path.c_str(), nullptr, nullptr),
                                                           &g_free);
    const std::unique_ptr<GDBusConnection, decltype(&g_object_unref)> bus(
        g_bus_get_sync(G_BUS_TYPE_SESSION, nullptr, nullptr), &g_object_unref);
    if (!address || !bus)
        return false;
    // Otherwise GLib would end this program when the shared session bus connection closes.
    g_dbus_connection_set_exit_on_close(bus.get(), FALSE);
    const char* addresses[] = {address.get(), nullptr};
    GVariant* answer = g_dbus_connection_call_sync(
        bus.get(), "org.freedesktop.FileManager1", "/org/freedesktop/FileManager1",
        "org.freedesktop.FileManager1", "ShowItems", g_variant_new("(^ass)", addresses, ""), nullptr,
        G_DBUS_CALL_FLAGS_NONE, int(std::chrono::milliseconds(verdictLimit).count()), nullptr, nullptr);
    if (answer)
        g_variant_unref(answer);
    return answer;
}

fs::path home() { return g_get_home_dir(); }
} // namespace

void openWithSystem(const std::string& path) {
    // A relative path could start with a dash and be taken for an option.
    const bool isAddress = path.find("://") != std::string::npos || path.rfind("mailto:", 0) == 0;
    // An address must stay as it is: fs::absolute would put the current folder in front of it.
    run("xdg-open", isAddress ? path : fs::absolute(path).string());
}

void showInFolder(const std::string& path) {
    const fs::path file = fs::absolute(path);
    if (!fs::exists(file))
        throw std::runtime_error("文件已不存在");
    if (!selectInFileManager(file.string()))
        run("xdg-open", file.parent_path().string());
}

std::string downloadsFolder() {
    // Null when the person's settings name no such folder; the usual name in the home folder then
    // serves.
    const char* folder = g_get_user_special_dir(G_USER_DIRECTORY_DOWNLOAD);
    return folder ? folder : (home() / "Downloads").string();
}

std::string picturesFolder() {
    const char* folder = g_get_user_special_dir(G_USER_DIRECTORY_PICTURES);
    return folder ? folder : (home() / "Pictures").string();
}

std::string applicationSupportFolder(const std::string& name) {
    const char* data = std::getenv("XDG_DATA_HOME");
    // A relative XDG_DATA_HOME is passed over like a missing one. With /data and the name app the
    // folder is /data/app.
    const fs::path folder =
        (data && fs::path(data).is_absolute() ? fs::path(data) : home() / ".local/share") / name;
    std::error_code ignored;
    fs::create_directories(folder, ignored);
    return folder.string();
}

// Gives the same answer for any path, without reading the file, so callers must be ready for
// untrusted with a reason to show.
SignatureCheck checkPublisherSignature(const std::string&) {
    return {false, "此系统的安装包没有可供验证的发布者签名"};
}
