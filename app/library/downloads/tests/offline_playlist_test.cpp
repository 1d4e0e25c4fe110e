/*
 * Checks by example how HLS segments are freed of advertising, written as a playlist of local
 * files and turned into a fingerprint, and how the references of a playlist become whole paths.
 * The tests hand small input made by hand to free functions and share no state. Playlists are
 * compared as text, so a tag in another place or spelling fails.
 */
#include "app/library/downloads/offline_playlist.h"

#include <gtest/gtest.h>

namespace {

/// A film of parts between borders, each of so many seconds.
std::vector<HlsSegment> filmOf(const std::vector<double>& groups) {
    std::vector<HlsSegment> segments;
    // Each group becomes two segments with the same discontinuity number, a quarter and three
    // quarters of its length: 20 seconds give 5 and 15. What judges a group therefore has to add
    // up its segments.
    for (size_t group = 0; group < groups.size(); ++group)
        for (const double part : {0.25, 0.75})
            segments.push_back({.duration = groups[group] * part,
                                .uri = QStringLiteral("http://a/%1-%2.ts").arg(group).arg(part),
                                .discontinuity = int(group)});
    return segments;
}

} // namespace

TEST(OfflinePlaylist, AdvertisingIsLeftOutAndFilmIsNot) {
    struct Case {
        const char* what;
        std::vector<double> groups;
        std::vector<int> kept;
    };
    // The numbers to keep are positions in `groups`. A length alone decides nothing: 100 seconds
    // stay in the middle of the third case, where only the 9 go, but are left out at the end of
    // the fourth beside 1200.
    const std::vector<Case> cases{
        {"short ones at both ends", {15, 1200, 20}, {1}},
        {"short films have short ends", {25, 60, 12}, {0, 1}},
        {"in the middle only the shortest", {1200, 100, 9, 1200}, {0, 1, 3}},
        {"at an end also what is short beside the film", {100, 1200}, {1}},
        {"three minutes are film", {180, 1200, 185}, {0, 1, 2}},
        {"a single one is the film", {5}, {0}},
        {"so are equal ones", {20, 20}, {0, 1}},
    };
    for (const Case& one : cases) {
        std::vector<int> kept;
        // Neighbours with the same number count once, so the two segments of group 1 in the first
        // case give a single 1.
        for (const HlsSegment& segment : filterHlsAdBreaks(filmOf(one.groups)))
            if (kept.empty() || kept.back() != segment.discontinuity)
                kept.push_back(segment.discontinuity);
        EXPECT_EQ(kept, one.kept) << one.what;
    }
}

TEST(OfflinePlaylist, NamesTheFilesInItsFolder) {
    // The 9.2 handed in is expected as a target of 10, a whole number that also covers the two
    // segments of 10 seconds.
    EXPECT_EQ(buildLocalHlsPlaylist({{.duration = 10, .uri = "http://a/x"}, {.duration = 10}}, "", "/d", 9.2),
              "#EXTM3U\n#EXT-X-VERSION:3\n#EXT-X-TARGETDURATION:10\n#EXT-X-MEDIA-SEQUENCE:0\n"
              "#EXTINF:10.000000,\n/d/seg_00000.ts\n#EXTINF:10.000000,\n/d/seg_00001.ts\n#EXT-X-ENDLIST\n");

    const HlsKey key{"AES-128", "http://a/k", "0x1"};
    // The same key file with another IV: the file is listed once, yet each of the two segments
    // needs its own key tag.
    const HlsKey other{"AES-128", "http://a/k", "0x2"};
    const HlsMap map{"http://a/film.mp4", HlsRange{0, 700}, {}};
    const std::vector<HlsSegment> segments{
        {.duration = 1, .uri = "http://a/1", .discontinuity = 3, .key = key, .map = map},
        {.duration = 1, .uri = "http://a/2", .discontinuity = 3, .key = other, .map = map},
        {.duration = 1, .uri = "http://a/3", .discontinuity = 4}};
    const std::vector<OfflineFile> files{{"s_map_0.mp4", "http://a/film.mp4", HlsRange{0, 700}},
                                         {"s_key_0.key", "http://a/k", {}}};
    EXPECT_EQ(keyAndMapFiles(segments, "s_"), files);
    // The first four lines are the header that the test above covers. The first segment gets no
    // discontinuity tag although its number is 3, since only a change of the number counts. The
    // third has no key, so METHOD=NONE has to end the encryption, or a player would go on
    // decrypting with the key before.
    EXPECT_EQ(
        buildLocalHlsPlaylist(segments, "s_", "/d", 1).section('\n', 4),
        "#EXT-X-MAP:URI=\"/d/s_map_0.mp4\"\n"
        "#EXT-X-KEY:METHOD=AES-128,URI=\"/d/s_key_0.key\",IV=0x1\n#EXTINF:1.000000,\n/d/s_seg_00000.ts\n"
        "#EXT-X-KEY:METHOD=AES-128,URI=\"/d/s_key_0.key\",IV=0x2\n#EXTINF:1.000000,\n/d/s_seg_00001.ts\n"
        "#EXT-X-DISCONTINUITY\n#EXT-X-KEY:METHOD=NONE\n#EXTINF:1.000000,\n/d/s_seg_00002.ts\n"
        "#EXT-X-ENDLIST\n");
}

TEST(OfflinePlaylist, AFilmIsKnownAgainUnderANewSignature) {
    const auto print = [](const char* first, const char* second, double duration = 4) {
        return hlsFingerprint({{.duration = duration, .uri = first}, {.duration = 4, .uri = second}});
    };
    // Neither the host nor the signature counts, so a link that was renewed still belongs to the
    // same film.
    EXPECT_EQ(print("http://a/1.ts?sign=1", "http://a/2.ts?sign=1"), print("http://b/1.ts", "http://b/2.ts"));
    EXPECT_NE(print("http://a/1.ts", "http://a/2.ts"), print("http://a/1.ts", "http://a/3.ts"));
    EXPECT_NE(print("http://a/1.ts", "http://a/2.ts"), print("http://a/1.ts", "http://a/2.ts", 5));
    // The rest of the query does count: here the path is the same and only the film number tells
    // the two apart.
    EXPECT_NE(print("http://a/get?film=1", "http://a/get?film=1&part=2"),
              print("http://a/get?film=2", "http://a/get?film=2&part=2"));
}

TEST(OfflinePlaylist, ReferencesBecomeWholePaths) {
    // Covers a quoted URI, a bare name with a space, a file address with encoded characters, which
    // becomes a plain path, and a web address, which stays.
    const QString whole = withWholePaths("#EXTM3U\n#EXT-X-KEY:METHOD=AES-128,URI=\"key_0.key\",IV=0x1\n"
                                         "seg 1.ts\nfile:///d/%E6%B9%96.ts\nhttp://a/3.ts\n",
                                         "/d");
    EXPECT_EQ(whole, "#EXTM3U\n#EXT-X-KEY:METHOD=AES-128,URI=\"/d/key_0.key\",IV=0x1\n"
                     "/d/seg 1.ts\n/d/湖.ts\nhttp://a/3.ts\n");
    // A second pass changes nothing, even with another folder.
    EXPECT_EQ(withWholePaths(whole, "/elsewhere"), whole);
}
