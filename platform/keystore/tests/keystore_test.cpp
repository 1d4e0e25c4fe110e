#include "platform/keystore/keystore.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <thread>

namespace {
using Seconds = std::chrono::duration<double>;

/// A folder and a session bus of the test's own, so that nobody's real key ring is touched.
class Keystore : public testing::Test {
protected:
    Keystore() {
        char pattern[] = "/tmp/keystore_XXXXXX";
        folder_ = mkdtemp(pattern);
        setenv("XDG_DATA_HOME", folder_.c_str(), 1);
        setenv("XDG_RUNTIME_DIR", folder_.c_str(), 1);
    }
    ~Keystore() override { std::filesystem::remove_all(folder_); }

    std::string folder_;
};
} // namespace

TEST_F(Keystore, IsQuicklyNoneWithoutAService) {
    unsetenv("DBUS_SESSION_BUS_ADDRESS");
    EXPECT_FALSE(loadOrCreateKey("secrets"));

    const std::string silent = folder_ + "/bus";
    sockaddr_un address{AF_UNIX, {}};
    silent.copy(address.sun_path, sizeof address.sun_path - 1);
    const int listener = socket(AF_UNIX, SOCK_STREAM, 0);
    ASSERT_EQ(bind(listener, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
    ASSERT_EQ(listen(listener, 4), 0);

    for (const std::string& bus : {folder_ + "/nobody", silent}) {
        setenv("DBUS_SESSION_BUS_ADDRESS", ("unix:path=" + bus).c_str(), 1);
        const auto start = std::chrono::steady_clock::now();
        EXPECT_FALSE(loadOrCreateKey("secrets"));
        EXPECT_LT(Seconds(std::chrono::steady_clock::now() - start).count(), 3) << bus;
    }
    close(listener);
}

TEST_F(Keystore, KeepsOneKeyForEachNameInTheSystemsKeyRing) {
    FILE* bus = popen("dbus-daemon --session --fork --print-address=1 --print-pid=1", "r");
    char address[256] = {};
    int process = 0;
    ASSERT_EQ(fscanf(bus, "%255s %d", address, &process), 2);
    pclose(bus);
    setenv("DBUS_SESSION_BUS_ADDRESS", address, 1);
    ASSERT_EQ(system("printf word | gnome-keyring-daemon --unlock --components=secrets >/dev/null 2>&1"), 0);

    const std::optional<Key> first = loadOrCreateKey("secrets");
    ASSERT_TRUE(first);
    EXPECT_EQ(loadOrCreateKey("secrets"), first);
    EXPECT_NE(loadOrCreateKey("other"), first);

    ASSERT_EQ(
        system("gdbus call --session --dest org.freedesktop.secrets --object-path /org/freedesktop/secrets "
               "--method org.freedesktop.Secret.Service.Lock "
               "\"['/org/freedesktop/secrets/collection/login']\" >/dev/null"),
        0);
    std::atomic<bool> mayAsk = false;
    // Nobody can be asked here, so the answer to the question is none.
    EXPECT_FALSE(loadOrCreateKey("secrets", [&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(2500));
        mayAsk = true;
    }));
    EXPECT_TRUE(mayAsk) << "the question came too early";
    kill(process, SIGTERM); // The key ring's service ends with its bus.
}
