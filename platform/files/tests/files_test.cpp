#include "platform/files/files.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {
/// A home of the test's own with an opener that notes what it was given.
class Files : public testing::Test {
protected:
    Files() {
        char pattern[] = "/tmp/files_XXXXXX";
        home_ = mkdtemp(pattern);
        setenv("HOME", home_.c_str(), 1);
        setenv("PATH", (home_.string() + ":/usr/bin:/bin").c_str(), 1);
        setenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/nobody", 1);
        unsetenv("XDG_DATA_HOME");
        setOpener("printf '%s|' \"$#\" \"$1\" >> \"$HOME/opened\"");
    }
    ~Files() override { fs::remove_all(home_); }

    void setOpener(const std::string& commands) {
        std::ofstream(home_ / "xdg-open") << "#!/bin/sh\n" << commands << "\n";
        fs::permissions(home_ / "xdg-open", fs::perms::owner_all);
    }
    std::string opened() {
        std::ifstream file(home_ / "opened");
        return {std::istreambuf_iterator<char>(file), {}};
    }

    fs::path home_;
};
} // namespace

TEST_F(Files, AreOpenedByTheSystemUnderTheirExactNames) {
    const std::string file = (home_ / "-a b;$(touch x)'.mp4").string();
    std::ofstream(file) << "film";
    openWithSystem(file);
    openWithSystem("https://example.org/?a=1&b=2");
    openWithSystem("mailto:li@example.org");
    showInFolder(file);
    EXPECT_EQ(opened(), "1|" + file + "|1|https://example.org/?a=1&b=2|1|mailto:li@example.org|1|" +
                            home_.string() + "|");

    EXPECT_THROW(showInFolder(file + "x"), std::runtime_error);
    setOpener("exit 3");
    EXPECT_THROW(openWithSystem(file), std::runtime_error);
    setenv("PATH", "/nowhere", 1);
    EXPECT_THROW(openWithSystem(file), std::runtime_error);
}

TEST_F(Files, FoldersOfTheProfileAreFound) {
    EXPECT_EQ(downloadsFolder(), home_ / "Downloads");
    EXPECT_EQ(applicationSupportFolder("Kivora"), home_ / ".local/share/Kivora");
    EXPECT_TRUE(fs::is_directory(home_ / ".local/share/Kivora"));
    setenv("XDG_DATA_HOME", (home_ / "data").c_str(), 1);
    EXPECT_EQ(applicationSupportFolder("Kivora"), home_ / "data/Kivora");
    setenv("XDG_DATA_HOME", "/dev/null", 1);
    EXPECT_EQ(applicationSupportFolder("Kivora"), "/dev/null/Kivora") << "where none can be made";
}

TEST_F(Files, NoPublisherSignatureMeansNoTrust) {
    const SignatureCheck check = checkPublisherSignature("/bin/sh");
    EXPECT_FALSE(check.trusted);
    EXPECT_FALSE(check.reason.empty());
}
