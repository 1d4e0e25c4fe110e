/*
 * Checks anniversaries, grouped moments, ticket ages and check-in times through the functions that
 * compute them. Where a result depends on the present, a fixed day or time is handed in, so the
 * day of the run does not matter. Records enter as JSON text, some with unreadable or missing
 * fields, which must end in fallback texts.
 */
#include "app/social/couple/check_in_ranking_page.h"
#include "app/social/couple/couple_moment.h"
#include "app/social/couple/couple_state.h"
#include "app/social/couple/shared_ticket.h"

#include <gtest/gtest.h>

TEST(Couple, CountsTheDaysToTheNextAnniversary) {
    // An anniversary today is 0 days away, and the first day itself has ordinal 0. One that was
    // yesterday moves on a year: 2026-03-06 to 2027-03-05 makes 364 days. February 29 falls on
    // March 1 in a year without it.
    const struct {
        QDate since, today, next;
        int days, ordinal;
    } cases[] = {{{2025, 3, 6}, {2026, 3, 6}, {2026, 3, 6}, 0, 1},
                 {{2026, 3, 6}, {2026, 3, 6}, {2026, 3, 6}, 0, 0},
                 {{2024, 3, 5}, {2026, 3, 6}, {2027, 3, 5}, 364, 3},
                 // The clocks change in between.
                 {{2024, 4, 2}, {2026, 3, 26}, {2026, 4, 2}, 7, 2},
                 {{2024, 2, 29}, {2026, 2, 27}, {2026, 3, 1}, 2, 2},
                 {{2024, 2, 29}, {2028, 2, 1}, {2028, 2, 29}, 28, 4}};
    for (const auto& [since, today, date, days, ordinal] : cases) {
        const auto next = nextAnniversary(since, today);
        ASSERT_TRUE(next);
        EXPECT_EQ(next->date, date);
        EXPECT_EQ(next->days, days);
        EXPECT_EQ(next->ordinal, ordinal);
    }
    EXPECT_FALSE(nextAnniversary({}, {2026, 3, 6}));
    const auto read = [](const char* record) {
        return readBoundCouple(parseJson(QByteArray(record)).value(), "me", {2026, 3, 6});
    };
    const BoundCouple bare = read(R"({"anniversary_date": "soon", "partner": {"nickname": ""}})");
    EXPECT_EQ(bare.countdown() + bare.anniversaryText(), "") << "a day that cannot be read";
    EXPECT_EQ(bare.ownName + bare.partnerName, "meTA");
    // Seven days ahead of 2026-03-06 is still near, eight are not.
    EXPECT_TRUE(read(R"({"anniversary_date": "2025-03-13"})").isNear());
    EXPECT_FALSE(read(R"({"anniversary_date": "2025-03-14"})").isNear());
}

TEST(Couple, KnowsTheAddressOfADeletedAccount) {
    EXPECT_TRUE(isDeletedAccountEmail("deleted_7@deleted.kivora.example"));
    for (const char* other :
         {"deleted_7@example.com", "li@deleted.kivora.example", "", " deleted_7@deleted.kivora.example",
          "deleted_7@not.deleted.kivora.example.com"})
        EXPECT_FALSE(isDeletedAccountEmail(other)) << other;
}

TEST(Couple, PutsMomentsUnderTheirMonths) {
    // Records of one month come together in their given order, so "2024-03" moves ahead of the
    // film. Neither the film nor the moment without an id can be deleted, whatever can_delete
    // says.
    const Json records = *parseJson(QByteArray(R"([
        {"type": "moment", "id": 1, "date": "2024-03-15", "can_delete": true},
        {"type": "film", "date": "2024-02-01", "caption": "b", "can_delete": true},
        {"type": "moment", "id": 3, "date": "2024-03"}, {"date": "2024-3"}, {}, 7,
        {"type": "moment", "date": "2024-02-09", "can_delete": true}])"));
    QStringList order;
    for (const CoupleMoment& moment : groupByMonth(records))
        order.append(moment.section() + ' ' + moment.date + (moment.canDelete ? " x" : ""));
    EXPECT_EQ(order, QStringList({"2024年3月 2024-03-15 x", "2024年3月 2024-03", "2024年2月 2024-02-01",
                                  "2024年2月 2024-02-09"}));
    EXPECT_EQ(monthLabel("2024-ab"), "2024年0月");
    EXPECT_EQ(monthLabel("15/03/2"), "15/03/2");
}

TEST(SharedTicket, TellsWhatItIsAndHowOld) {
    const QDateTime now(QDate(2026, 3, 6), QTime(20, 0));
    // Age counts in full spans of 24 hours, not calendar days: 23 hours before 20:00 is the
    // evening before, yet "今天". 167 hours are 6 full days, 29 days are 29 / 7 = 4 weeks.
    const struct {
        int hoursAgo;
        const char* label;
    } cases[] = {{-72, "今天"},  {23, "今天"},   {25, "昨天"},       {47, "昨天"},
                 {167, "6天前"}, {168, "1周前"}, {29 * 24, "4周前"}, {30 * 24, "2026-02-04"}};
    for (const auto& [hoursAgo, label] : cases)
        EXPECT_EQ(formatCoupleListDate(now.addSecs(-3600 * hoursAgo).toString(Qt::ISODate), now), label);
    EXPECT_EQ(formatCoupleListDate("gestern", now), "未知");
    const auto movie = [&](const char* record) {
        return readSharedMovie(parseJson(QByteArray(record)).value(), now);
    };
    // Episodes count from 0, so 1 is shown as the second.
    EXPECT_EQ(movie(R"({"name": "湖", "current_episode": 0})").title, "湖");
    EXPECT_EQ(movie(R"({"name": "湖", "current_episode": 1})").title, "湖 · 第 2 集");
    const SharedTicket bare = movie("{}");
    EXPECT_EQ(bare.title + bare.tag, "未知标题TA创建");
}

TEST(CheckInRanking, ShowsTheTimeAsItIsWritten) {
    // The Z causes no conversion to local time.
    EXPECT_EQ(formatCheckInTime("2026-03-06T08:05:09Z"), "08:05:09");
    EXPECT_EQ(formatCheckInTime("early"), "early");
}
