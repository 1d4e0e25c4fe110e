/*
 * Checks the text helpers of announcements against small tables, then drives one signed-in client
 * against a demo service. The second test is a single sequence: its steps work on the list and the
 * seen mark that earlier steps left, so their order matters. Replies are replaced by breakNext
 * just before the refresh that is to receive them.
 */
#include "app/server_content/announcements/announcement.h"
#include "app/server_content/announcements/announcement_popups.h"
#include "app/server_content/announcements/announcements.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

TEST(Announcement, HasAKindAPreviewAndADay) {
    // The type is matched in its exact case: "Feature" gets the general label 通知, while a record
    // without a type counts as 活动.
    const std::pair<const char*, const char*> kinds[] = {
        {R"({"type": "feature", "title": "活动"})", "新功能"},
        {R"({"type": "update"})", "更新"},
        {R"({"type": "Feature"})", "通知"},
        {R"({"title": "限时优惠"})", "活动"}};
    for (const auto& [record, label] : kinds)
        EXPECT_EQ(announcementTypeLabel(*parseJson(QByteArray(record))), label) << record;

    // Markdown signs go and lines are joined by a space. "1. " at the start of a line is dropped
    // as a list mark, but the number in "3.5 版本" stays.
    const std::pair<const char*, const char*> previews[] = {
        {"# 标题\n\n- **新**功能\n1. `代码`", "标题 新功能 代码"},
        {"3.5 版本", "3.5 版本"},
        {"**语音**来了", "语音来了"},
        {" \n\n", ""}};
    for (const auto& [markdown, preview] : previews)
        EXPECT_EQ(announcementPreviewText(markdown), preview) << markdown;

    // A fixed day keeps the results independent of the clock. The year is left out only for dates
    // in the year of this day, unless the last argument asks for it.
    const QDate today(2025, 6, 1);
    EXPECT_EQ(formatAnnouncementDate("2025-03-07T10:00:00", today), "3月7日");
    EXPECT_EQ(formatAnnouncementDate("2024-12-31T10:00:00", today), "2024/12/31");
    EXPECT_EQ(formatAnnouncementDate("2025-03-07T10:00:00", today, true), "2025年3月7日");
    EXPECT_EQ(formatAnnouncementDate("昨天", today), "");
    // No time zone is applied: 20:00 UTC is already 6 March at UTC+4, yet the 5th is expected.
    EXPECT_EQ(formatAnnouncementDay("2024-03-05T20:00:00Z"), "2024-03-05") << "the day that is written";
    EXPECT_EQ(formatAnnouncementDay("soon"), "");
}

TEST(Announcements, TheNewestStandsOutUntilItIsOpened) {
    TestService service({"--demo"});
    TestClient client{service.origin(), {addAnnouncements}};
    waitFor(client.session.login("xiaoyu", "kivora-demo"));
    auto& announcements = client.context.get<Announcements>();
    EXPECT_FALSE(announcements.latestUnseen().isValid());
    waitFor(announcements.refresh());
    ASSERT_EQ(announcements.all().size(), 5);
    const auto newest = announcements.latestUnseen().value<Announcement>();
    EXPECT_EQ(newest.title, "周五电影夜：湖上的夜晚");
    EXPECT_EQ(announcements.recent().size(), 3);

    const QVariant second = announcements.all()[1];
    announcements.openAnnouncementViewer(second);
    EXPECT_EQ(client.navigator.top()->arguments()["start"].toInt(), 1);
    // An announcement whose id the list does not hold is shown alone, so the viewer gets a list of
    // one.
    Announcement withdrawn = newest;
    withdrawn.id = 1000;
    announcements.openAnnouncementViewer(QVariant::fromValue(withdrawn));
    EXPECT_EQ(client.navigator.top()->arguments()["announcements"].toList().size(), 1);
    announcements.markAnnouncementSeen(newest.id);
    announcements.markAnnouncementSeen(1);
    EXPECT_EQ(announcements.seenId(), newest.id) << "an older one takes nothing back";
    EXPECT_FALSE(announcements.latestUnseen().isValid());
    // The seen mark does not filter recent(): it still begins with the newest.
    EXPECT_EQ(announcements.recent().first().value<Announcement>().id, newest.id);

    // Of three records, no count gives two headlines, 5 gives all three, and 0 or less gives none.
    // Four records with a count of 1 are expected to give three.
    const struct {
        int held;
        QJsonValue count;
        int headlines;
    } cases[] = {{3, QJsonValue::Null, 2}, {3, 5, 3}, {3, 0, 0}, {3, -1, 0}, {4, 1, 3}, {4, 0, 0}, {0, 2, 0}};
    for (const auto& [held, count, headlines] : cases) {
        service.changeConfiguration(
            {{"features", QJsonObject{{"android", QJsonObject{{"announcements_count", count}}}}}});
        waitFor(client.context.get<AppConfigProvider>().fetchFromServer(true));
        // Three records are built as "{},{},{}," less the last comma. With none there is no comma
        // to chop, so the chop is 0 and the body is "[]".
        service.breakNext({.path = "/announcements/",
                           .status = 200,
                           .body = "[" + QByteArray("{},").repeated(held).chopped(held > 0) + "]"});
        waitFor(announcements.refresh());
        EXPECT_EQ(announcements.headlines().size(), headlines)
            << held << " of which are wanted: " << count.toInt(2);
        EXPECT_EQ(announcements.hasMore(), held == 4);
    }
    waitFor(announcements.refresh());

    service.breakNext({.path = "/announcements/", .status = 500});
    waitFor(announcements.refresh());
    EXPECT_EQ(announcements.all().size(), 5) << "the last good list stays";
    client.navigator.closeAll();
}
