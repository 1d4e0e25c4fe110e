#include "app/sources/bangumi/bangumi_records.h"
#include "app/sources/bangumi/bangumi_schedule_filters.h"
#include "app/sources/bangumi/bangumi_texts.h"

#include <QTemporaryDir>
#include <gtest/gtest.h>

namespace {

Json read(const char* text) { return parseJson(QByteArray(text)).value(); }

BangumiSubject subject(const char* text) { return BangumiSubject::fromJson(read(text)); }

const QDateTime now(QDate(2025, 8, 15), QTime(20, 0));

} // namespace

TEST(BangumiRecords, ReadWhateverComes) {
    const BangumiSubject bare = subject(R"({"id": "42"})");
    EXPECT_EQ(bare.id, 42);
    EXPECT_EQ(bare.rating, BangumiRating());
    EXPECT_FALSE(bare.eps || bare.totalEpisodes || bare.watchers);
    EXPECT_EQ(bare.status, "finished");

    const BangumiSubject odd = subject(R"({"id": 12.9, "name_cn": " ", "name": " Foo ", "eps": "many",
        "total_episodes": "0", "rating": {"score": "7.5", "count": "1200"}, "status": "",
        "tags": ["原创", {"name": " 奇幻 "}, {}, "", 5], "images": {"grid": "g", "large": "l"}})");
    EXPECT_EQ(odd.id, 12);
    EXPECT_EQ(subject(R"({"id": "12.9"})").id, 0);
    EXPECT_EQ(odd.displayName(), "Foo");
    EXPECT_FALSE(odd.eps);
    EXPECT_EQ(odd.totalEpisodes, 0);
    EXPECT_EQ(odd.rating, (BangumiRating{7.5, 1200, 0}));
    EXPECT_EQ(odd.tags, (QStringList{"原创", "奇幻", "5"}));
    EXPECT_EQ(odd.images.mediumUrl(), "l");
    EXPECT_EQ(subject(R"({"rating": 7, "images": 7})").rating, BangumiRating());
    EXPECT_TRUE(BangumiCalendar::fromJson(read(R"({"days": {}, "stale": "true"})")) ==
                BangumiCalendar::fromJson(Json()));
    EXPECT_THROW(BangumiCalendar::fromJson(read(R"({"season": "2025Q2"})")), Failure);
}

TEST(BangumiRecords, AreTheSameWhenTheyAreReadBack) {
    const BangumiCalendar calendar = BangumiCalendar::fromJson(read(R"({
        "season": {"key": "2025Q2", "year": 2025, "quarter": 2, "label": "2025 春季", "state": "current"},
        "days": [{"weekday": 3, "items": [{"id": 7, "name": "a", "air_time": "23:30", "eps": 3, "tags": ["x"],
                                           "rating": {"score": 8, "count": 3}}, 5]}],
        "fetched_at": "2025-04-06T08:30:00Z", "source": "bangumi"})"))
                                         .asStale();
    EXPECT_EQ(calendar.fetchedAt, QDateTime(QDate(2025, 4, 6), QTime(8, 30), Qt::UTC));
    EXPECT_EQ(BangumiCalendar::fromJson(parseJson(jsonText(calendar.toJson())).value()), calendar);

    const BangumiSubjectDetail detail = BangumiSubjectDetail::fromJson(read(
        R"({"id": 7, "summary": "s", "episodes": [{"id": 1, "sort": 3.5, "airdate": "2025-04-06"}, null]})"));
    ASSERT_EQ(detail.episodes.size(), 1u);
    EXPECT_EQ(BangumiSubjectDetail::fromJson(detail.toJson()), detail);
}

TEST(BangumiTexts, SayWhenSomethingAirs) {
    const struct {
        const char* record;
        bool isToday;
        const char* line;
    } cases[] = {
        {R"({"status": "upcoming", "air_date": "2025-04-06"})", true, "4 月 6 日 首播"},
        {R"({"status": "upcoming", "air_date": "四月"})", false, "四月 首播"},
        {R"({"total_episodes": 12})", true, "今日更新"},
        {R"({"total_episodes": 12, "info": "1 话 / 台"})", false, "全 12 话"},
        {R"({"total_episodes": 0, "info": " 更新至 3 话 / 台"})", false, "更新至 3 话"},
        {R"({"info": " / 台"})", false, "已完结"},
    };
    for (const auto& each : cases)
        EXPECT_EQ(statusLine(subject(each.record), each.isToday), each.line) << each.record;

    EXPECT_EQ(metaLine({}), "TV");
    EXPECT_EQ(metaLine(subject(R"({"total_episodes": 12, "air_weekday": 7, "air_time": "23:30",
                                   "air_date": "2025-04-06"})")),
              "TV · 全 12 话 · 周日 · 23:30 · 2025-04-06 首播");
    EXPECT_EQ(episodeLabel({.id = 987, .sort = 0}), "EP 987");
    EXPECT_EQ(episodeLabel({.id = 987, .sort = 3.5}), "EP 03");
}

TEST(BangumiTexts, NameSeasonsAndAges) {
    EXPECT_EQ(seasonKeyOf(now.date()), "2025Q3");
    EXPECT_EQ(seasonKeyOf(QDate(2025, 1, 1)), "2025Q1");
    EXPECT_EQ(titleOfSeasonKey("2025Q2", 2026), "2025 春季");
    EXPECT_EQ(titleOfSeasonKey("2025Q7", 2026), "2025 ");
    EXPECT_EQ(titleOfSeasonKey("2025", 2026), "番剧排期");
    const std::pair<int, const char*> ages[] = {
        {-60, "刚刚"}, {59, "刚刚"}, {2 * 60, "2 分钟前"}, {2 * 3600, "2 小时前"}, {26 * 3600, "1 天前"}};
    for (const auto& [seconds, text] : ages)
        EXPECT_EQ(formatUpdatedAgo(now.addSecs(-seconds), now), text);
    EXPECT_EQ(formatUpdatedAgo({}, now), "未知");
}

TEST(BangumiSchedule, ShowsOfADayWhatIsWantedInTheWantedOrder) {
    const QTemporaryDir folder;
    Preferences preferences(folder.filePath("preferences.json"));
    BangumiFollowStore follows(preferences);
    follows.setStatus(1, BangumiFollowStatus::watching);
    follows.setStatus(2, BangumiFollowStatus::watched);
    follows.setStatus(3, BangumiFollowStatus::dropped);
    const BangumiCalendar calendar = BangumiCalendar::fromJson(read(R"({"days": [{"weekday": 2, "items": [
        {"id": 4, "rating": {"score": 8, "count": 5}}, {"id": 3, "rating": {"score": 8, "count": 9}},
        {"id": 2, "rating": {"score": 9, "count": 1}}, {"id": 1, "rating": {"score": 1, "count": 5}}]}]})"));
    const auto shown = [&](const char* filters) {
        QList<qint64> ids;
        for (const BangumiSubject& item :
             itemsForDay(calendar, 2, BangumiScheduleFilters::fromJson(read(filters)), follows))
            ids.append(item.id);
        return ids;
    };
    EXPECT_EQ(shown(R"({"sort": "whatever"})"), (QList<qint64>{3, 1, 4, 2}));
    EXPECT_EQ(shown(R"({"sort": "rating"})"), (QList<qint64>{2, 3, 4, 1}));
    EXPECT_EQ(shown(R"({"sort": "defaultOrder", "hideDropped": true})"), (QList<qint64>{4, 2, 1}));
    EXPECT_EQ(shown(R"({"onlyWatching": true, "hideWatched": true})"), (QList<qint64>{1}));
    EXPECT_TRUE(itemsForDay(calendar, 5, {}, follows).empty());
}

TEST(BangumiFollows, KeepWhatTheyCannotRead) {
    const QTemporaryDir folder;
    Preferences preferences(folder.filePath("preferences.json"));
    const QString stored = R"({"12":"watching","x":"watched","13":"loved"})";
    preferences.set("bangumi_follows_v1", Json(stored));
    BangumiFollowStore follows(preferences);
    EXPECT_EQ(follows.statusOf(12), BangumiFollowStatus::watching);
    EXPECT_EQ(follows.statusOf(13), std::nullopt);
    follows.setStatus(14, BangumiFollowStatus::dropped);
    follows.setStatus(12, {});
    EXPECT_EQ(preferences.text("bangumi_follows_v1"), R"({"14":"dropped"})");
    EXPECT_EQ(preferences.text("damaged:bangumi_follows_v1"), stored);
}
