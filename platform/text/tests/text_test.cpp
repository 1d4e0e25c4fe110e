/*
 * Checks the small text helpers one by one: dates, sizes, clock times, names of enumeration
 * members, local paths and the order of names. Most tests walk through a table of inputs with
 * their expected texts. The enumerations need a class with Qt's meta-object data, which the .moc
 * file included further down supplies.
 */
#include "platform/text/amount_text.h"
#include "platform/text/date_text.h"
#include "platform/text/enum_text.h"
#include "platform/text/local_path.h"
#include "platform/text/natural_order.h"

#include <gtest/gtest.h>

namespace {

class Sample {
    Q_GADGET

public:
    // The underscore at the end must vanish from the text, while the one that begins _Sort must
    // stay.
    enum class Visibility { private_, friends };
    Q_ENUM(Visibility)
    enum class _Sort { recent, name };
    Q_ENUM(_Sort)
};

} // namespace

TEST(DateText, ReadsDatesAndRefusesTheRest) {
    // One moment written in five ways: 04:05 at +08:00 on the next day and 16:35 at -0330 are both
    // 20:05 UTC. The text with .123999 must give 123 milliseconds, cut off and not rounded.
    const QDateTime utc(QDate(2026, 3, 6), QTime(20, 5, 7, 123), Qt::UTC);
    for (const char* text :
         {"2026-03-06T20:05:07.123Z", "2026-03-06 20:05:07.123999z", "20260306T200507,123Z",
          "2026-03-07T04:05:07.123+08:00", "2026-03-06T16:35:07.123-0330"})
        EXPECT_EQ(tryParseDateTime(text), utc) << text;
    // QDateTime compares moments and not zones, so the equality above would not notice a result
    // that is kept in another zone.
    EXPECT_EQ(tryParseDateTime("2026-03-07T04:05:07+08:00")->timeSpec(), Qt::UTC);
    EXPECT_EQ(tryParseDateTime("2026-03-06T20:05:07"), QDateTime(QDate(2026, 3, 6), QTime(20, 5, 7)));
    EXPECT_EQ(tryParseDateTime("2026-03-06"), QDateTime(QDate(2026, 3, 6), QTime(0, 0)));
    // Impossible days and hours are refused rather than carried over, and so is a valid time with
    // more text behind it.
    for (const char* text : {"", "yesterday", "2026-02-30", "2026-03-06T25:00", "2026-03-06T20:05:07Z x"})
        EXPECT_FALSE(tryParseDateTime(text)) << text;
}

TEST(DateText, WritesTimesForPeople) {
    // Worked out here rather than written down, so that the test holds in whatever time zone it
    // runs.
    const QString local =
        QDateTime(QDate(2026, 3, 6), QTime(20, 5, 7), Qt::UTC).toLocalTime().toString("yyyy-MM-dd HH:mm:ss");
    EXPECT_EQ(writtenMinute("2026-03-06T20:05:07Z"), "2026-03-06 20:05");
    EXPECT_EQ(writtenMinute("soon"), "");

    const QDateTime now = QDateTime::currentDateTime();
    // The limit itself no longer counts: 59 seconds are recent for one minute, 60 are not.
    EXPECT_TRUE(isRecent(now.addSecs(-59), now, std::chrono::minutes(1)));
    EXPECT_FALSE(isRecent(now.addSecs(-60), now, std::chrono::minutes(1)));
    EXPECT_FALSE(isRecent(now.addSecs(1), now, std::chrono::minutes(1))) << "before the clock was set right";
    EXPECT_EQ(preciseLocalTime("2026-03-06T20:05:07Z"), local + ".000");
    // Microseconds that are all zero are left off; others are filled up to six digits, so .12034
    // becomes .120340.
    EXPECT_EQ(preciseLocalTime("2026-03-06T20:05:07.120000Z"), local + ".120");
    EXPECT_EQ(preciseLocalTime("2026-03-06T20:05:07.12034Z"), local + ".120340");
    EXPECT_EQ(preciseLocalTime(""), "");
}

TEST(AmountText, WritesSizesInEachStyle) {
    // The steps are 1024. With {2, 3} the decimals shrink as the number grows, 1.50 to 10.0 to
    // 100, which keeps three digits in view. Terabytes are not exceeded: 3e15 bytes stay 2728.5
    // TB.
    const struct {
        double bytes;
        SizeStyle style;
        const char* text;
    } cases[] = {
        {1023, {}, "1023 B"},
        {1536, {}, "1.5 KB"},
        {2621440, {}, "2.5 MB"},
        {1536, {2, 3}, "1.50 KB"},
        {10240, {2, 3}, "10.0 KB"},
        {102400, {2, 3}, "100 KB"},
        {734.4 * 1024 * 1024, {1, 2, false}, "734MB"},
        {1.5 * 1024 * 1024 * 1024, {1, 2, false}, "1.5GB"},
        {3e15, {}, "2728.5 TB"},
    };
    for (const auto& [bytes, style, text] : cases)
        EXPECT_EQ(sizeText(bytes, style), text);
}

TEST(AmountText, WritesTimesAsPlayersDo) {
    // A negative time shows as zero. Hours appear only when there are some: 36125 seconds are 10
    // hours, 2 minutes and 5 seconds.
    for (const auto& [seconds, text] :
         {std::pair(-5, "0:00"), {65, "1:05"}, {754, "12:34"}, {36125, "10:02:05"}})
        EXPECT_EQ(clockText(seconds), text);
    // Padding fills the minutes, not the hours. minutesText has no hours at all, so 3725 seconds
    // are 62 minutes and 5 seconds.
    EXPECT_EQ(paddedClockText(65), "01:05");
    EXPECT_EQ(paddedClockText(3725), "1:02:05");
    EXPECT_EQ(minutesText(3725), "62:05");
}

TEST(EnumText, NamesTheMember) {
    EXPECT_EQ(enumText(Sample::Visibility::private_), "Visibility.private");
    EXPECT_EQ(enumText(Sample::_Sort::name), "_Sort.name");
    EXPECT_EQ(memberText(Sample::Visibility::friends), "friends");
}

// Names with a blank and "#" must be encoded in the address and stay plain in the file. For texts
// that are not local, the expected address is the trimmed text.
TEST(LocalPath, TellsPathsFromAddresses) {
    const struct {
        const char* text;
        bool isLocal;
        QString playable;
        QString file;
    } cases[] = {
        {" /films/第 1 集#.mp4 ", true, "file:///films/%E7%AC%AC%201%20%E9%9B%86%23.mp4",
         "/films/第 1 集#.mp4"},
        {"FILE:///films/a%20b.mp4", true, "FILE:///films/a%20b.mp4", "/films/a b.mp4"},
        {R"(C:\films\a b.mp4)", true, "file:///C:/films/a%20b.mp4", R"(C:\films\a b.mp4)"},
        {"d:/a.mp4", true, "file:///d:/a.mp4", "d:/a.mp4"},
        {R"(\\nas\films\a.mp4)", true, "file://nas/films/a.mp4", R"(\\nas\films\a.mp4)"},
        {R"(\\\nas)", false, R"(\\\nas)", {}},
        {"C:", false, "C:", {}},
        {"//cdn.org/a.mp4", false, "//cdn.org/a.mp4", {}},
        {" https://a.org/a b ", false, "https://a.org/a b", {}},
        {"  ", false, "", {}},
    };
    for (const auto& [text, isLocal, playable, file] : cases) {
        EXPECT_EQ(isLocalFilePath(text), isLocal) << text;
        EXPECT_EQ(toPlayableLocalUri(text), playable) << text;
        // No file becomes an empty QFileInfo, whose path equals the empty text of the table.
        EXPECT_EQ(localFileForPath(text).value_or(QFileInfo()).filePath(), file) << text;
    }
}

#include "text_test.moc"

TEST(NaturalOrder, IsThatInWhichPeopleCount) {
    // In every pair the first name comes first. The twenty-digit numbers are too large for 64
    // bits, and "a1" before "a b" holds only because a number ends the word; by character code the
    // blank would win.
    for (const auto& [one, other] : {std::pair("第2集", "第10集"),
                                     {"a1", "a01"},
                                     {"a", "B"},
                                     {"a", "a1"},
                                     {"Ep 9.mkv", "ep 10.mkv"},
                                     {"2 a", "10 a"},
                                     {"99999999999999999998", "99999999999999999999"},
                                     {"a1", "a b"}}) {
        EXPECT_LT(naturalCompare(QString(one), QString(other)), 0) << one;
        // Sorting needs the mirrored answer as well; a comparison that contradicts itself breaks
        // the sort.
        EXPECT_GT(naturalCompare(QString(other), QString(one)), 0) << one;
    }
    EXPECT_EQ(naturalCompare(u"A1", u"a1"), 0);
}
