/*
 * Tests the planning of screenings, from the arithmetic of their times to the dialog working
 * against a test service. The plain test needs no service. The fixture starts one with demo data,
 * logs a client in and creates a navigation host and the page, so that openEditor() can show a
 * real dialog. The tests keep the task of openEditor() to see whether the dialog is still open,
 * and check the outcome through the service's own answers.
 */
#include "app/admin/screenings/admin_screenings.h"
#include "app/admin/screenings/admin_screenings_page.h"
#include "app/admin/screenings/screening_editor_dialog.h"
#include "service/test_service.h"
#include "tests/support/find_in.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QJsonArray>
#include <gtest/gtest.h>

namespace {

struct AdminScreeningsTest : testing::Test {
    // Declared before the client, which needs its origin; members are destroyed in reverse, so the
    // service also outlives the client, the host and the page.
    TestService service{{"--demo"}};
    TestClient client{service.origin(), {addAdminScreenings}};
    std::unique_ptr<QObject> host;
    std::unique_ptr<AdminScreeningsPage> page;

    void SetUp() override {
        waitFor(client.session.login("demo", "kivora-demo"));
        host = client.create("NavigationHost { width: 900; height: 700; root: Item {} }");
        page = client.create<AdminScreeningsPage>("Kivora.AdminScreenings");
    }
    ScreeningEditorDialog* editor() {
        // The dialog appears some time after openEditor() was called. If it never does, the result
        // is null, hence the ASSERT_TRUE in the callers.
        waitUntil([this] { return findIn<ScreeningEditorDialog>(host.get()) != nullptr; });
        return findIn<ScreeningEditorDialog>(host.get());
    }
    QJsonObject plannedAs(const QString& title) {
        // Asks the list that guests see, not the administrators' one, so a match shows that the
        // screening has reached the guests.
        const auto answer = service.get("/api/screenings", client.context.get<ApiClient>().accessToken());
        for (const QJsonValue screening : answer.json()["screenings"].toArray())
            if (screening["title"] == title)
                return screening.toObject();
        return {};
    }
};

} // namespace

TEST(ScreeningTimes, FollowEachOtherWithinADay) {
    const QDate day(2026, 3, 6);
    // An empty record takes the usual times: 19:45, 20:00 and 22:00 on 6 March.
    ScreeningTimes times(Json::object(), day);
    EXPECT_EQ(times.text(ScreeningTimes::Opens), "19:45");
    EXPECT_EQ(times.text(ScreeningTimes::Ends), "22:00");
    // 00:30 is earlier than the start at 20:00, so the end moves to 7 March.
    times.setTime(ScreeningTimes::Ends, {0, 30});
    EXPECT_EQ(times.text(ScreeningTimes::Ends), "次日 00:30");
    // Two days on for the opening means two for the end as well, from 7 to 9 March.
    times.setDay(day.addDays(2));
    EXPECT_EQ(times.at(ScreeningTimes::Ends), QDateTime(QDate(2026, 3, 9), {0, 30}));
    times.setTime(ScreeningTimes::Starts, {19, 45});
    EXPECT_EQ(times.text(ScreeningTimes::Starts), "19:45") << "the film may start as the doors open";

    // Three kinds of input: a time in UTC, a text that is no time and falls back to 20:00, and a
    // time without a zone, which is read as local. The last lies two days after the opening and is
    // therefore shown with its date.
    const ScreeningTimes kept(
        {{"open_at", "2026-03-06T11:00:00Z"}, {"start_at", "soon"}, {"end_at", "2026-03-08T12:00:00"}}, day);
    EXPECT_EQ(kept.at(ScreeningTimes::Opens), QDateTime(day, {11, 0}, Qt::UTC).toLocalTime());
    EXPECT_EQ(kept.text(ScreeningTimes::Starts), "20:00");
    EXPECT_EQ(kept.text(ScreeningTimes::Ends), "3月8日 12:00");
    // All three times are in the record, so the other day passed here must have no effect.
    EXPECT_EQ(ScreeningTimes(kept.record(), day.addDays(9)).record(), kept.record());
}

TEST_F(AdminScreeningsTest, WhatIsMissingIsToldAndKept) {
    // No record means a new screening, which repeats daily unless told otherwise. The task stays
    // suspended until the dialog closes.
    const Task<> editing = page->openEditor({});
    ScreeningEditorDialog* sheet = editor();
    ASSERT_TRUE(sheet);
    EXPECT_TRUE(sheet->property("isDaily").toBool());
    waitFor(sheet->save());
    EXPECT_EQ(client.notices.text(), "请填写放映标题与视频链接");
    sheet->setProperty("isFromRoom", true);
    waitFor(sheet->save());
    EXPECT_EQ(client.notices.text(), "请填写来源房间码");

    sheet->title()->setText("今晚的湖");
    // A well-formed code passes the dialog's own check, so the refusal has to come from the
    // service.
    sheet->sourceRoomCode()->setText("000000");
    waitFor(sheet->save());
    EXPECT_EQ(client.notices.text(), "保存失败: 来源房间不存在");
    // A refused save must leave the dialog open, with the title still there for the next try.
    EXPECT_FALSE(editing.isDone());
    sheet->sourceRoomCode()->setText("520520");
    waitFor(sheet->save());
    waitFor(editing);
    EXPECT_EQ(client.notices.text(), "保存成功");
    EXPECT_FALSE(plannedAs("今晚的湖").isEmpty());
}

TEST_F(AdminScreeningsTest, AScreeningGetsItsRoomWhenItOpens) {
    const QString token = client.context.get<ApiClient>().accessToken();
    const QDateTime now = QDateTime::currentDateTimeUtc();
    // Times relative to now put the screening in its middle: doors opened 60 seconds ago, the film
    // began 30 seconds ago and ends in an hour.
    const auto at = [&now](int seconds) { return now.addSecs(seconds).toString(Qt::ISODate); };
    const QJsonObject bot = service.get("/api/admin/room-bot/users", token).json()["data"][0].toObject();
    const QJsonObject body{{"title", "正在放映"},     {"source_room_code", "520520"}, {"open_at", at(-60)},
                           {"start_at", at(-30)},     {"end_at", at(3600)},           {"daily_repeat", false},
                           {"bot_user_id", bot["id"]}};
    const auto created = service.send("POST", "/api/admin/screenings", body, token);
    ASSERT_EQ(created.status, 200) << created.body.toStdString();
    const QJsonObject running = plannedAs("正在放映");
    const QString code = running["room_code"].toString();
    ASSERT_FALSE(code.isEmpty()) << "its doors are open";
    EXPECT_FALSE(running.contains("source_room_code")) << "nobody else's room is told";
    service.send("POST", "/rooms/" + code + "/join", {}, token);
    const QJsonObject room = service.get("/rooms/" + code, token).json();
    EXPECT_TRUE(room["video_url"].toString().endsWith("/media/lake-long.mp4"));
    EXPECT_TRUE(room["is_online"].toBool()) << "somebody shows the film";
    const QJsonObject company = service.get("/rooms/" + code + "/bot", token).json()["data"].toObject();
    EXPECT_EQ(company["bot_name"], bot["username"]);

    QVariantMap record = running.toVariantMap();
    // The guests' list leaves the source room out, so it is put back by hand to make the dialog
    // open in room mode.
    record["source_room_code"] = "520520";
    const Task<> editing = page->openEditor(record);
    ScreeningEditorDialog* sheet = editor();
    ASSERT_TRUE(sheet);
    EXPECT_TRUE(sheet->property("isFromRoom").toBool());
    // Switching the source makes save() send the video and an empty room code, although the code
    // is still in its field.
    sheet->setProperty("isFromRoom", false);
    sheet->videoUrl()->setText("BV1Lake00001");
    waitFor(sheet->save());
    waitFor(editing);
    // The room that is already open must take over the new video, without a new code.
    const QJsonObject changed = service.get("/rooms/" + code, token).json();
    EXPECT_EQ(changed["base_url"].toArray().first(), "https://www.bilibili.com/video/BV1Lake00001");
    // The time went through the dialog as local time and came back as UTC. Both texts are ISO
    // dates in whole seconds, so they can be compared directly.
    EXPECT_EQ(plannedAs("正在放映")["start_at"], body["start_at"]) << "local on screen, UTC in the record";
}
