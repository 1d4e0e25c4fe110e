/*
 * Checks with tables of literal addresses which ones count as media files, and what
 * normalizeMediaUrl makes of them.
 */
#include "platform/web_view/media_address.h"

#include <gtest/gtest.h>

TEST(MediaAddress, IsToldByTheEndOfItsPath) {
    for (const char* address : {"https://a.example/x/LIST.M3U8?token=1", "film.mkv", "//a.example/a.mpd#t=1"})
        EXPECT_TRUE(isDirectVideoUrl(address)) << address;
    // An ending does not count in the query or before a further path segment, nor without its dot.
    for (const char* address :
         {"https://a.example/play?file=a.mp4", "mp4", "", "https://a.example/a.mp4/page"})
        EXPECT_FALSE(isDirectVideoUrl(address)) << address;
}

TEST(MediaAddress, IsGivenAsPlayersTakeIt) {
    // Among them are a repeated name that keeps its last value, a page address whose space stays,
    // and a part without a value that keeps its plus sign.
    const std::pair<const char*, const char*> cases[] = {
        {"//a.example/l.m3u8?name=a b&x=1&x=~2", "https://a.example/l.m3u8?name=a+b&x=~2"},
        {"//a.example/play?name=a b", "https://a.example/play?name=a b"},
        {"https://A.example/f.mp4?k=%E5%BD%B1%2B#t=1", "https://A.example/f.mp4?k=%E5%BD%B1%2B#t=1"},
        {"https://a.example/f.mp4?1a/b+c%2F&t=1&1a/b+c%2F", "https://a.example/f.mp4?1a/b+c%2F&t=1"},
        {"https://a.example/f.mp4", "https://a.example/f.mp4"},
        {"http://[broken/f.mp4?a=b c", "http://[broken/f.mp4?a=b c"},
    };
    for (const auto& [address, expected] : cases)
        EXPECT_EQ(normalizeMediaUrl(address).toStdString(), expected);
}
