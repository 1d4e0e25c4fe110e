/*
 * Runs each text through all three functions and checks that they agree: a text has a file exactly
 * when it counts as local. The cases cover both kinds of slashes, network shares, characters that
 * need encoding, and near misses such as "C:".
 */
#include "platform/text/local_path.h"

#include <gtest/gtest.h>

TEST(LocalPath, TellsLocalFilesFromAddresses) {
    const struct {
        const char* text;
        const char* uri;
        std::optional<const char*> file;
    } cases[] = {
        {" /films/片 1.mp4 ", "file:///films/%E7%89%87%201.mp4", "/films/片 1.mp4"},
        {"/films/100%#?.mp4", "file:///films/100%25%23%3F.mp4", "/films/100%#?.mp4"},
        {R"(C:\films\a.mp4)", "file:///C:/films/a.mp4", R"(C:\films\a.mp4)"},
        {"d:/a.mp4", "file:///d:/a.mp4", "d:/a.mp4"},
        {R"(\\nas\films\a.mp4)", "file://nas/films/a.mp4", R"(\\nas\films\a.mp4)"},
        {"file:///films/a%20b.mp4", "file:///films/a%20b.mp4", "/films/a b.mp4"},
        {"FILE:///C:/a%23.mp4", "FILE:///C:/a%23.mp4", "C:/a#.mp4"},
        {"file://nas/films/a.mp4", "file://nas/films/a.mp4", "//nas/films/a.mp4"},
        {"C:", "C:", std::nullopt},
        {R"(\\\a)", R"(\\\a)", std::nullopt},
        {"//host/a.mp4", "//host/a.mp4", std::nullopt},
        {" https://host/a b.mp4 ", "https://host/a b.mp4", std::nullopt},
        {"  ", "", std::nullopt},
    };
    for (const auto& [text, uri, file] : cases) {
        EXPECT_EQ(toPlayableLocalUri(text), QString(uri)) << text;
        EXPECT_EQ(isLocalFilePath(text), file.has_value()) << text;
        EXPECT_EQ(localFileForPath(text), file ? std::optional(QString(*file)) : std::nullopt) << text;
    }
}
