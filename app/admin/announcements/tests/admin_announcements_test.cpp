#include "app/admin/announcements/admin_announcements.h"
#include "app/admin/announcements/announcement_editor_dialog.h"
#include "app/admin/announcements/announcements_admin_page.h"
#include "app/admin/announcements/room_broadcast_sheet.h"
#include "service/test_service.h"
#include "tests/support/find_in.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QWebSocket>
#include <gtest/gtest.h>

namespace {

struct AdminAnnouncementsTest : testing::Test {
    TestService service{{"--demo"}};
    TestClient client{service.origin(), {addAdminAnnouncements}};
    std::unique_ptr<QObject> host;
    std::unique_ptr<AnnouncementsAdminPage> page;

    void SetUp() override {
        waitFor(client.session.login("demo", "kivora-demo"));
        host = client.create("NavigationHost { width: 900; height: 700; root: Item {} }");
        page = client.create<AnnouncementsAdminPage>("Kivora.AdminAnnouncements");
        load();
    }
    void load() {
        page->announcements()->refresh();
        ASSERT_TRUE(waitUntil([this] { return !page->announcements()->isLoading(); }));
    }
    AnnouncementRecord first() const {
        return page->announcements()
            ->data(page->announcements()->index(0), Qt::UserRole)
            .value<AnnouncementRecord>();
    }
    template <class Screen> Screen* opened() {
        waitUntil([this] { return findIn<Screen>(host.get()) != nullptr; });
        return findIn<Screen>(host.get());
    }
    QString tokenOf(const char* name) {
        return service.postForm("/token", QByteArray("username=") + name + "&password=kivora-demo")
            .json()["access_token"]
            .toString();
    }
    QString told() {
        const QString text = client.notices.text();
        client.notices.dismiss();
        return text;
    }
};

} // namespace

TEST(AnnouncementRecord, SaysWhatItIsAndWhen) {
    const AnnouncementRecord odd = readAnnouncementRecord(
        {{"id", 7}, {"type", "Feature"}, {"show_in_home", 1}, {"created_at", "2024-03-05T08:07:00Z"}});
    EXPECT_EQ(odd.id, "7");
    EXPECT_EQ(odd.type, "notice");
    EXPECT_FALSE(odd.isInHome);
    EXPECT_EQ(odd.times, "创建于 2024-03-05 08:07");
    const auto times = [](const char* updated) {
        return readAnnouncementRecord({{"created_at", "2024-03-05T08:07:00Z"}, {"updated_at", updated}})
            .times;
    };
    EXPECT_EQ(times("2024-03-05T08:07:00Z"), "创建于 2024-03-05 08:07");
    EXPECT_EQ(times("2024-03-06T20:00:00Z"), "更新于 2024-03-06 20:00 · 创建于 2024-03-05 08:07");
}

TEST_F(AdminAnnouncementsTest, ARefusalLosesNothingThatWasTyped) {
    const Task<> editing = page->openEditor({});
    auto* editor = opened<AnnouncementEditorDialog>();
    ASSERT_TRUE(editor);
    editor->title()->setText("  ");
    waitFor(editor->save());
    EXPECT_EQ(editor->title()->problem().chinese, "请输入标题");
    EXPECT_EQ(editor->content()->problem().chinese, "请输入内容");
    EXPECT_EQ(service.requestCount("/admin/announcements/"), 1) << "only the list";

    editor->title()->setText(" 今晚停机 ");
    editor->content()->setText("半小时就好");
    editor->setProperty("isInHome", true);
    const struct {
        ServiceFault fault;
        const char* outcome;
    } refusals[] = {
        {{.status = 400, .body = R"({"detail": "标题过长"})"}, "保存失败: 标题过长"},
        {{.status = 500, .body = "<html>"}, "保存失败: 请求失败 (500)"},
        {{.status = 200, .body = R"({"success": false})"}, "保存失败: 请求失败 (200)"},
    };
    for (ServiceFault fault; const auto& refusal : refusals) {
        fault = refusal.fault;
        fault.path = "/admin/announcements/";
        service.breakNext(fault);
        waitFor(editor->save());
        EXPECT_EQ(told(), refusal.outcome);
        EXPECT_FALSE(editing.isDone());
        EXPECT_EQ(editor->title()->text(), " 今晚停机 ");
    }
    waitFor(editor->save());
    waitFor(editing);
    EXPECT_EQ(told(), "保存成功");
    load();
    EXPECT_EQ(first().title, "今晚停机");

    const auto newest = [&] {
        const auto answer = service.get("/announcements/", tokenOf("moon"));
        return QJsonDocument::fromJson(answer.body).array().first()["title"].toString();
    };
    EXPECT_EQ(newest(), "今晚停机") << "a guest reads it";

    const Task<> deleting = page->deleteAnnouncement(first());
    client.navigator.top()->close(true);
    waitFor(deleting);
    EXPECT_EQ(told(), "删除成功");
    EXPECT_NE(newest(), "今晚停机");
}

TEST_F(AdminAnnouncementsTest, AnInterruptedEditNeverReplacesWhatWasSavedSince) {
    using Texts = std::pair<QString, QString>;
    AnnouncementEditorDialog* editor = nullptr;
    const auto open = [&](const QString& id, const Texts& saved) {
        page->openEditor({.id = id, .title = saved.first, .content = saved.second});
        editor = opened<AnnouncementEditorDialog>();
        // What is found comes a moment after the sheet.
        QCoreApplication::processEvents();
        return Texts(editor->title()->text(), editor->content()->text());
    };
    const auto interrupt = [&] {
        client.navigator.closeAll();
        client.clock.advance(1s);
        EXPECT_TRUE(waitUntil([&] { return !findIn<AnnouncementEditorDialog>(host.get()); }));
    };
    const QString newer = "这里已有新的改动，上次没有保存的修改未恢复";
    const Texts first("湖", "八点");
    const struct {
        /// Says what was saved since.
        const char* id;
        Texts written, savedSince, found;
        QString said;
    } cases[] = {
        {"by nobody", {"湖", "九点"}, first, {"湖", "九点"}, ""},
        {"the same text", {"湖", "九点"}, {"湖", "十点"}, {"湖", "十点"}, newer},
        {"another text", {"湖", "九点"}, {"山", "八点"}, {"山", "八点"}, newer},
        {"what was written", {"湖", "九点"}, {"湖", "九点"}, {"湖", "九点"}, ""},
        // A new one has none, and may begin otherwise.
        {"", {"湖", "九点"}, {"山", "十点"}, {"湖", "九点"}, ""},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.id);
        EXPECT_EQ(open(one.id, first), first);
        editor->title()->setText(one.written.first);
        editor->content()->setText(one.written.second);
        for (const QString& said : {one.said, QString()}) {
            interrupt();
            EXPECT_EQ(open(one.id, one.savedSince), one.found);
            EXPECT_EQ(told(), said);
        }
        interrupt();
    }
}

TEST_F(AdminAnnouncementsTest, ABroadcastReachesTheRoomsThatAreInUse) {
    QStringList heard;
    QWebSocket guest;
    QObject::connect(&guest, &QWebSocket::connected, [&] { guest.sendTextMessage(R"({"type":"join"})"); });
    QObject::connect(&guest, &QWebSocket::textMessageReceived, [&](const QString& text) {
        heard.append(QJsonDocument::fromJson(text.toUtf8())["type"].toString() + ' ' +
                     QJsonDocument::fromJson(text.toUtf8())["text"].toString());
    });
    guest.open(QUrl(service.origin().replace("http", "ws") + "/ws/room/520520?token=" + tokenOf("xiaoyu")));
    ASSERT_TRUE(waitUntil([&] { return !heard.isEmpty(); }));

    const Task<> broadcasting = page->broadcastToRooms();
    opened<RoomBroadcastSheet>()->submit(" 开播啦 ");
    waitFor(broadcasting);
    EXPECT_EQ(told(), "广播已发送，覆盖 1 个活跃房间");
    EXPECT_TRUE(waitUntil([&] { return heard.contains("global_announcement 开播啦"); }));
}
