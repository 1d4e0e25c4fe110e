/*
 * Checks the parts of the drive code that work on values alone: a JSON literal or plain text goes
 * into a function or a small value type, and what comes out is compared with exact text or
 * numbers. Where a rule has a limit, a table puts values on both sides of it, so a limit that
 * moves by one shows up. The tests share just the parsing helper and keep no state, so their order
 * does not matter. The labels are compared letter by letter, so a change of wording has to be made
 * here too.
 */
#include "app/sources/quark/drive_entries.h"
#include "app/sources/quark/drive_texts.h"
#include "app/sources/quark/play_answers.h"
#include "app/sources/quark/quark_session.h"
#include "app/sources/quark/share_links.h"

#include <gtest/gtest.h>

namespace {
// Takes the value without asking whether there is one, so the literals have to be valid JSON.
Json json(const char* text) { return parseJson(QByteArray(text)).value(); }
} // namespace

TEST(DriveEntriesTest, TellWhatTheyAre) {
    // Being a folder outweighs a name that ends like a video's. Category 1 is enough without an
    // extension, and an extension is enough without a category, in upper case too.
    EXPECT_FALSE(isQuarkVideoEntry(json(R"({"dir": true, "file_name": "a.mp4"})")));
    EXPECT_TRUE(isQuarkVideoEntry(json(R"({"category": 1, "file_name": "a"})")));
    EXPECT_TRUE(isQuarkVideoEntry(json(R"({"file_name": "a.MKV"})")));
    // The limits lie a little under the nominal widths: 3800 is still 4K, 3799 falls to 1080P, and
    // below 1200 there is no label.
    const std::pair<int, const char*> widths[] = {{3800, "4K"},   {3799, "1080P"}, {1900, "1080P"},
                                                  {1899, "720P"}, {1200, "720P"},  {1199, ""}};
    for (const auto& [width, label] : widths)
        EXPECT_EQ(quarkResolutionLabel(Json{{"video_width", width}}), label);

    // There is no "video_width" here, so the 1080P below comes from "super". 45 of 100 seconds
    // make 45%, 1536 / 1024 makes 1.50 KB, and 100 seconds make 1:40.
    const Json half =
        json(R"({"file_name": "雪国特快.S01E03.mp4", "duration": 100, "size": 1536, "category": 1,
                               "video_max_resolution": "super",
                               "last_play_info": {"time": 45, "record_timestamp": 1700000000}})");
    const QuarkEntry entry(half);
    EXPECT_EQ(entry.title(), "雪国特快 S01E03");
    EXPECT_EQ(entry.meta(), "看到 45% · 1080P · 1.50 KB");
    EXPECT_EQ(entry.clock(), "1:40");
    // Taken for milliseconds, 1700000000 would lie in January 1970.
    EXPECT_EQ(quarkLastPlayedAt(half)->date().year(), 2023) << "seconds as well as milliseconds";
    // Nine of ten seconds are enough to count as watched. Without a duration no share can be
    // worked out, so a single second played means in progress.
    EXPECT_TRUE(isQuarkEntryWatched(json(R"({"duration": 10, "last_play_info": {"time": 9}})")));
    EXPECT_TRUE(isQuarkEntryInProgress(json(R"({"last_play_info": {"time": 1}})"))) << "of unknown length";
    EXPECT_EQ(QuarkEntry(json(R"({"dir": true, "include_items": 3, "updated_at": 1701388800000})")).meta(),
              "3 项 · 2023年12月1日");
    // An entry without a record has nothing to tell, and shows no zeros in place of it.
    EXPECT_EQ(QuarkEntry().meta(), "");
}

TEST(DriveTextsTest, SaySizesAndTimes) {
    // Nothing is said of zero or less. Three digits are kept as the number grows: 1.00, 10.0, 100.
    // The last factor is 2^40 / 10^12, so the product is 2048 times 2^40 bytes, which stays in TB
    // however large it gets.
    const std::pair<double, const char*> sizes[] = {{0, ""},
                                                    {-1, ""},
                                                    {1023, "1023 B"},
                                                    {1024, "1.00 KB"},
                                                    {10240, "10.0 KB"},
                                                    {102400, "100 KB"},
                                                    {2048e12 * 1.099511627776, "2048 TB"}};
    for (const auto& [bytes, text] : sizes)
        EXPECT_EQ(formatByteSize(bytes), text);
    EXPECT_EQ(formatDurationClock(59), "0:59");
    EXPECT_EQ(formatDurationClock(3600), "1:00:00");
    EXPECT_EQ(formatWatchTimeShort(3660), "1 小时 1 分");
    EXPECT_EQ(formatWatchTimeLong(59), "不到 1 分钟");
    const QDateTime now(QDate(2026, 3, 6), QTime(20, 0));
    // Minutes before `now`. −60 is a time in the future, as from a device whose clock runs ahead,
    // and reads as "just now". From 30 days on there is a date: 30 days before 6 March 2026 is 4
    // February.
    const std::pair<int, const char*> ages[] = {
        {-60, "刚刚"}, {59, "刚刚"}, {60, "1 小时前"}, {24 * 60, "1 天前"}, {30 * 24 * 60, "2月4日"}};
    for (const auto& [minutes, text] : ages)
        EXPECT_EQ(formatPlayedAgo(now.addSecs(-60 * minutes), now), text);
    // A text that names both a computer and a phone counts as the computer.
    EXPECT_EQ(describePlayDevice("PC 和手机"), "在电脑上");

    // 900 of 1000 is 90%, which is already nearly full. A null answer means that nothing is known,
    // not that the drive is empty.
    const QuarkCapacity capacity(
        json(R"({"total_capacity": 1000, "use_capacity": 900, "member_type": "VIP"})"));
    EXPECT_TRUE(capacity.isNearlyFull());
    EXPECT_EQ(capacity.usage(), "已用 90%，还剩 100 B");
    EXPECT_FALSE(QuarkCapacity(Json()).isKnown());
}

TEST(PlayAnswersTest, GiveTheNearestQuality) {
    // Three of these cannot be used: 4k is not accessible, the second "super" repeats a quality,
    // and "low" has no video information. That leaves super and high, and with the file's own
    // address as "original" there are three streams.
    const Json answer = json(R"({"data": {"file_name": "a.mkv", "video_list": [
        {"resolution": "4k", "accessable": false, "video_info": {"url": "http://a/4k"}},
        {"resolution": "high", "video_info": {"url": "http://a/high", "width": 1280}},
        {"resolution": "super", "video_info": {"url": " http://a/super "}},
        {"resolution": "super", "video_info": {"url": "http://a/second"}},
        {"resolution": "low", "video_info": null}], "last_play_info": {"time": 7}}})");
    // A missing quality gives way to the next lower one, so 2k becomes super. When there is
    // nothing lower it goes up, so low becomes high. "auto" takes the best stream, but not the
    // original.
    const std::pair<const char*, const char*> wishes[] = {
        {"2k", "super"}, {"low", "high"}, {"auto", "super"}, {"high", "high"}, {"original", "original"}};
    for (const auto& [wanted, given] : wishes) {
        const auto info = playInfoOf(answer, wanted, "http://a/file").value();
        EXPECT_EQ(info.quality, given) << wanted;
        ASSERT_EQ(info.streams.size(), 3u);
        EXPECT_EQ(info.streams[0].quality, "original");
        // The blanks around the address are gone, and the first of two equal qualities has won.
        EXPECT_EQ(info.streams[1].url, "http://a/super");
        EXPECT_EQ(info.lastPlayTime, 7);
    }
    // The original needs the file's address; without it this wish has no answer, though other
    // streams exist.
    EXPECT_FALSE(playInfoOf(answer, "original", {}));
    // A refused answer gives nothing to play by itself, but the file's address still carries the
    // original.
    const Json refused = json(R"({"status": 500, "data": {"video_list": [{"resolution": "high"}]}})");
    EXPECT_FALSE(playInfoOf(refused, "auto", {}));
    EXPECT_EQ(playInfoOf(refused, "auto", "http://a/file")->quality, "original");
    // Codes are found from a label as well as from an upper-case name. A code that has no label is
    // shown as it stands.
    EXPECT_EQ(quarkQualityCode("超清"), "super");
    EXPECT_EQ(quarkQualityCode("FOUR_K"), "4k");
    EXPECT_EQ(quarkQualityLabel("8k"), "8k");
}

TEST(ShareLinksTest, LeadToAFolderWithItsPassCode) {
    const QString folder(32, 'f');
    const QString origin = "https://drive.example";
    // Joins the three parts with blanks: a share without a pass code ends in a blank, and a link
    // to no share gives an empty string. The matching origin is the second one, so more than the
    // first has to be tried.
    const auto share = [&](const QString& rest, const QString& passcode = {}) {
        const auto found = parseQuarkShareLink({"https://other.example", origin}, origin + rest, passcode);
        return found ? found->shareId + ' ' + found->folderId + ' ' + found->passcode : QString();
    };
    EXPECT_EQ(share("/s/1a2b?pwd=abcd"), "1a2b 0 abcd");
    EXPECT_EQ(share("/s/1a2b?pwd=abcd", " wxyz "), "1a2b 0 wxyz");
    // The folder may stand at the end of the fragment or in the query. Without one it is "0", as
    // in the lines above.
    EXPECT_EQ(share("/s/1a2b#/list/share/" + folder), "1a2b " + folder + ' ');
    EXPECT_EQ(share("/s/1a2b?pdir_fid=" + folder), "1a2b " + folder + ' ');
    EXPECT_EQ(share("/s/"), "");
    EXPECT_EQ(share("/list"), "");
    EXPECT_EQ(normalizeDriveRelativePath(" a \\ . \\ b/"), "a/b");
}

TEST(ShareLinksTest, SubtitlesGoToTheVideoWithTheNearestName) {
    // The run is "Show.S01E02." with its last dot: 4 + 1 + 6 + 1 = 12.
    EXPECT_EQ(longestCommonSubstringLength("Show.S01E02.mkv", "Show.S01E02.chs.ass"), 12);
    EXPECT_EQ(longestCommonSubstringLength("", "a"), 0);
    QuarkShareContents contents;
    // An item and its video carry the same "fid". The sub-titles come in the opposite order to the
    // videos, so pairing by position would fail. "Show.E1." has 8 characters in common with the
    // right file, "Show.E" only 6 with the wrong one.
    for (const char* name : {"Show.E1.mkv", "Show.E2.mkv", "xyz"}) {
        contents.videos.push_back({.fid = name, .fileName = name});
        contents.items.push_back(Json{{"fid", name}});
    }
    for (const char* name : {"Show.E2.ass", "Show.E1.ass"})
        contents.subtitles.push_back({.fileName = name});
    contents = withMatchedSubtitles(contents);
    EXPECT_EQ(textAt(contents.items[0], "subtitle"), "Show.E1.ass");
    EXPECT_EQ(textAt(contents.items[1], "subtitle"), "Show.E2.ass");
    EXPECT_EQ(textAt(contents.items[2], "subtitle"), "Show.E2.ass") << "the first of those that fit as badly";
}

TEST(QuarkCookieTest, IsRenewedInPlace) {
    HttpReply reply;
    // Two cookies in one header, with a comma inside the date as well: cutting at every comma
    // would make a third part out of the date. Attributes are left out, and so is a header without
    // "=".
    reply.headers.add("Set-Cookie", "a=1; Path=/; Expires=Fri, 06 Mar 2026 20:00:00 GMT, b=2; Secure");
    reply.headers.add("set-cookie", "broken");
    EXPECT_EQ(readSetCookies(reply).join(' '), "a=1 b=2");
    // Only the value of `__puus` changes; its neighbours and their order stay. Where it is
    // missing, it is put at the end.
    EXPECT_EQ(withRenewedPart("__pus=1; __puus=A; c=3", "B"), "__pus=1; __puus=B; c=3");
    EXPECT_EQ(withRenewedPart("__pus=1", "B"), "__pus=1;__puus=B");
    // The whole name has to be `__pus`; `__puus` alone signs nobody in.
    EXPECT_TRUE(isSignInCookie("a=1; __pus=2"));
    EXPECT_FALSE(isSignInCookie("__puus=2"));
}
