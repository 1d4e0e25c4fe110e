/*
 * Checks the rules that work on folder contents alone: which kind a folder is, which version or
 * episode is proposed, what its head says, which subtitles fit, how a wall is laid out and how
 * videos are grouped by age. The records are built in memory by the small helpers below. They use
 * the name as fid too, so an expectation can name a file directly.
 */
#include "app/sources/quark/matching_subtitles.h"
#include "app/sources/quark_browser/folder_head.h"
#include "app/sources/quark_browser/video_library.h"

#include <gtest/gtest.h>

namespace {

Json folder(const char* name) { return {{"fid", name}, {"file_name", name}, {"dir", true}}; }
Json video(const char* name, int seconds = 0, int played = 0) {
    return {
        {"fid", name}, {"file_name", name}, {"duration", seconds}, {"last_play_info", {{"time", played}}}};
}
Json version(const char* name, const char* quality, double size) {
    return {{"fid", name}, {"file_name", name}, {"video_max_resolution", quality}, {"size", size}};
}
std::vector<QuarkEntry> entries(const std::vector<Json>& records) {
    std::vector<QuarkEntry> entries;
    for (const Json& record : records)
        entries.emplace_back(record);
    return entries;
}
// `name` is a printf pattern and numbers begin at 1: 7 and "Show.S01E%02d.mkv" give S01E01 to
// S01E07. The text passed to `make` lives only for that call, so `make` must not keep the pointer.
std::vector<Json> many(int count, const char* name, Json (*make)(const char*)) {
    std::vector<Json> made;
    for (int number = 1; number <= count; ++number)
        made.push_back(make(QString::asprintf(name, number).toUtf8().constData()));
    return made;
}

} // namespace

TEST(FolderContentsTest, KnowsTheShapesInWhichPeopleKeepFilms) {
    using enum QuarkFolderKind;
    // Default arguments are lost in a function pointer, so this lambda brings `video` down to the
    // one parameter that `many` expects.
    const auto episode = [](const char* name) { return video(name); };
    // Seven numbered names and three others: 7 of 10, which is enough for episodes, while two of
    // three below is not.
    std::vector<Json> mostlyNumbered = many(7, "Show.S01E%02d.mkv", episode);
    for (const char* name : {"a.mkv", "b.mkv", "c.mkv"})
        mostlyNumbered.push_back(video(name));
    // Six folders, half of them titles, still make a library. Five folders that are all titles do
    // not, so the number counts as well as the share.
    std::vector<Json> titles = many(3, "Film %d (2019) 4K", folder);
    for (const char* name : {"a", "b", "c"})
        titles.push_back(folder(name));
    // The cases lie close to the limits. Lengths of 7000 and 6800 differ by 200, about 3 %, and
    // pass as versions; 7000 and 6500 differ by about 7 % and pass only when both names carry the
    // same year.
    const struct {
        const char* what;
        std::vector<Json> entries;
        QuarkFolderKind kind;
    } cases[] = {
        {"seasons beside one folder", {folder("S01"), folder("第二季"), folder("Extras")}, seasons},
        {"one season", {folder("S01"), folder("a"), folder("b")}, plain},
        {"70 % numbered", mostlyNumbered, episodes},
        {"two of three", {video("S01E01.mkv"), video("S01E02.mkv"), video("a.mkv")}, plain},
        {"3 % apart", {video("a.mkv", 7000), video("b.mkv", 6800)}, versions},
        {"7 % apart", {video("a.mkv", 7000), video("b.mkv", 6500)}, plain},
        {"7 % apart, one year", {video("a 2019.mkv", 7000), video("b 2019.mkv", 6500)}, versions},
        {"no length", {video("a.mkv", 7000), video("b.mkv")}, plain},
        {"versions beside a folder", {video("a.mkv", 70), video("b.mkv", 70), folder("a")}, plain},
        {"half of the folders are titles", titles, library},
        {"five folders", many(5, "Film %d (2019) 4K", folder), plain},
        {"nothing that plays", many(4, "Show.S01E%02d.rmvb", episode), plain},
    };
    for (const auto& [what, listing, kind] : cases) {
        EXPECT_EQ(FolderContents(listing, false).kind, kind) << what;
        // With true as the second argument the same listings are all plain, whatever they hold.
        EXPECT_EQ(FolderContents(listing, true).kind, plain) << what;
    }
    for (const char* name : {"S1E02", "Season1x", "Seasons"})
        EXPECT_FALSE(isSeasonFolderName(name)) << name;
}

TEST(FolderContentsTest, ProposesWhatSuitsBest) {
    const auto versions =
        entries({version("big", "super", 4e9), version("small", "super", 2e9), version("tiny", "high", 1e9)});
    // Quality goes before size: "tiny" is smallest but only "high". Of the two with "super", the
    // smaller wins.
    EXPECT_EQ(pickDefaultVersion(versions).fid(), "small");
    EXPECT_EQ(pickDefaultVersion({versions[0]}).fid(), "big");

    // Each episode lasts 100 seconds. 95 counts as watched, so the next one is proposed, or none
    // after the last. In {40, 0, 10} the later of the two begun episodes wins, and as it is
    // unfinished it is proposed itself.
    const struct {
        std::vector<int> played;
        const char* next;
    } cases[] = {{{0, 0, 0}, "1"}, {{0, 95, 0}, "3"}, {{0, 0, 95}, ""}, {{40, 0, 10}, "3"}};
    for (const auto& [played, next] : cases) {
        const auto episodes =
            entries({video("1", 100, played[0]), video("2", 100, played[1]), video("3", 100, played[2])});
        EXPECT_EQ(findNextEpisode(episodes).value_or(QuarkEntry()).fid(), next);
    }
}

TEST(FolderContentsTest, SaysHowFarThePersonHasCome) {
    const auto headOf = [](int first, int second) {
        // The second episode stands before the first on purpose: the head has to go by the episode
        // numbers, not by the order of the listing.
        const std::vector<Json> episodes{video("Show.S01E02.mkv", 3600, second),
                                         video("Show.S01E01.mkv", 3600, first),
                                         video("Show.S01E03.mkv", 3600)};
        return folderHeadOf(FolderContents(episodes, false), {"根目录", "Some Show 2019 1080p", "Season 1"},
                            {});
    };
    // The first is seen to its end and the second up to 1800 of 3600 seconds, which leaves 30
    // minutes.
    const FolderHead begun = headOf(3600, 1800);
    EXPECT_EQ(begun.title, "Some Show · Season 1");
    EXPECT_EQ(begun.status, "上次看到 S01E02 · 还剩 30 分钟");
    EXPECT_EQ(begun.focusLabel, "继续看 S01E02");
    EXPECT_EQ(headOf(3600, 0).status, "上次看到 S01E01 · 下一集 S01E02");
    EXPECT_EQ(headOf(0, 0).status, "还没看过，从 S01E01 开始");
}

TEST(MatchingSubtitlesTest, ComparesTheWordsOfNames) {
    const QuarkEntry film(video("Show.S01E03.mkv"));
    auto subtitles = entries({video("Show.S01E03.chs.ass"), video("Show.S01E04.chs.ass")});
    const auto found = findMatchingSubtitles(film, subtitles);
    ASSERT_EQ(found.size(), 1U);
    EXPECT_EQ(found[0].fid(), "Show.S01E03.chs.ass");
    // Nothing remains of this name to compare, so both subtitles are returned.
    EXPECT_EQ(findMatchingSubtitles(QuarkEntry(video("[].mkv")), subtitles).size(), 2U);
    // The second pattern has a bare number without S or E, beside a 1080 that is in each name.
    // Only the part that differs may decide.
    for (const QString release : {"雪国特快.S01E%1.1080p.WEB-DL.H264.%2", "[Group] Title - %1 [1080p].%2"}) {
        subtitles.clear();
        for (int episode = 1; episode <= 12; ++episode)
            subtitles.emplace_back(video(release.arg(episode, 2, 10, QChar('0')).arg("sc.ass").toUtf8()));
        const QuarkEntry seventh(video(release.arg("07", "mkv").toUtf8()));
        const auto ofOne = findMatchingSubtitles(seventh, subtitles);
        ASSERT_EQ(ofOne.size(), 1U) << "the rest of the name is the same in all of them";
        EXPECT_EQ(ofOne[0].fid(), release.arg("07", "sc.ass"));
    }
    // Brackets, underscores and dashes become spaces, the extension goes, and the letters are made
    // small.
    EXPECT_EQ(normalizeMediaName("【Group】 Some_Film-2019.MKV"), "group some film 2019");
}

TEST(DriveRowsTest, AFileIsFoundAgainInANarrowerWall) {
    DriveRows::Section wall{.look = DriveRows::Poster};
    for (const char* fid : {"0", "1", "2", "3", "4", "5", "6"})
        wall.entries.emplace_back(Json{{"fid", fid}});
    DriveRows rows;
    rows.show({wall});
    // Seven files in four columns: row 0 holds 0 to 3 and row 1 holds 4 to 6, so column 3 of row 1
    // falls back to "6".
    rows.setColumns(DriveRows::Poster, 4);
    EXPECT_EQ(rows.fileAt(1, 1), "5");
    EXPECT_EQ(rows.fileAt(1, 3), "6") << "the last one of a short row";
    EXPECT_EQ(rows.fileAt(2, 0), "");
    rows.setColumns(DriveRows::Poster, 3);
    // In three columns "5" is at 5 / 3 = 1 and 5 % 3 = 2. A fid that is not there gives -1.
    EXPECT_EQ(rows.rowOf("5"), 1);
    EXPECT_EQ(rows.columnOf("5"), 2);
    EXPECT_EQ(rows.columnOf("7"), -1);
}

TEST(VideosByAgeTest, WeeksBeginOnMonday) {
    const QDate wednesday(2025, 10, 1);
    std::vector<QuarkEntry> videos;
    for (const int daysAgo : {0, 1, 2, 3})
        videos.emplace_back(
            Json{{"fid", "a"}, {"updated_at", wednesday.addDays(-daysAgo).startOfDay().toMSecsSinceEpoch()}});
    std::vector<size_t> counts;
    for (const DriveRows::Section& section : videosByAge(videos, wednesday))
        counts.push_back(section.entries.size());
    // Tuesday and Monday share the second section. Sunday lies in the week before and also in
    // September, so it goes to the fourth. The third is returned although it is empty.
    EXPECT_EQ(counts, (std::vector<size_t>{1, 2, 0, 1}));
}
