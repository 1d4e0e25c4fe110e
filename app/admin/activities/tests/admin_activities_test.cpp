#include "app/admin/activities/admin_activities.h"
#include "app/admin/activities/dynamic_ui_admin_page.h"
#include "app/admin/activities/dynamic_ui_document.h"
#include "app/admin/activities/dynamic_ui_editor_sheet.h"
#include "app/server_content/activities/activities.h"
#include "app/server_content/activities/dynamic_ui_service.h"
#include "app/server_content/activities/home_promo_banner.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

/// An administrator and a guest.
struct AdminActivitiesTest : testing::Test {
    TestService service{{"--demo"}};
    TestClient client{service.origin(), {addActivities, addAdminActivities}};
    TestClient guest{service.origin(), {addActivities}};
    std::unique_ptr<DynamicUiAdminPage> page;

    AdminActivitiesTest() {
        waitFor(client.session.login("demo", "kivora-demo"));
        page = client.create<DynamicUiAdminPage>("Kivora.AdminActivities");
        page->configs()->loadMore();
        EXPECT_TRUE(waitUntil([this] { return page->configs()->count() == 3; }));
    }
    ~AdminActivitiesTest() override { client.navigator.closeAll(); }

    ListedDynamicUi config(const QString& key) const {
        const PagedListModel& configs = *page->configs();
        return configs.data(configs.index(configs.rowOf(key)), Qt::UserRole).value<ListedDynamicUi>();
    }
    /// What is open on top, for its arguments.
    const Route* opened(const QString& name) {
        waitUntil([&] { return client.navigator.top() && client.navigator.top()->name() == name; }, 3000);
        return client.navigator.top();
    }
    bool says(const QString& text) {
        const bool isSaid = waitUntil([&] { return client.notices.text() == text; }, 5000);
        EXPECT_TRUE(isSaid) << client.notices.text().toStdString();
        return isSaid;
    }
    DynamicUiFetchResult guestSees(const char* key) {
        return waitFor(guest.context.get<DynamicUiService>().fetchSlot(key, true));
    }
};

} // namespace

TEST(ListedDynamicUi, SaysWhatTheServiceLeavesOpen) {
    const auto read = [](const char* text) { return readListedDynamicUi(*parseJson(QByteArray(text))); };
    const ListedDynamicUi bare = read(R"({"config_key": "a"})");
    EXPECT_EQ(bare.name, "未命名配置");
    EXPECT_TRUE(bare.isOnline);
    EXPECT_EQ(bare.createdAt, "未知");
    const ListedDynamicUi odd =
        read(R"({"enabled": "FALSE", "created_at": "2025-03-01T08:05:59Z", "updated_at": "soon"})");
    EXPECT_FALSE(odd.isOnline);
    EXPECT_EQ(odd.createdAt, "2025-03-01 08:05") << "as written, in whatever zone";
    EXPECT_EQ(odd.updatedAt, "格式错误");
}

TEST(DynamicUiDocument, KeepsAllThatWasWrittenAndNamesTheLineThatIsWrong) {
    const Json document = readWrittenJson(R"({"z": 2.0, "_meta": {"revision": 7, "name": "old"}, "a": 1e2})");
    EXPECT_EQ(jsonText(namedDynamicUiDocument(document, " ", "")),
              R"({"z":2.0,"_meta":{"revision":7,"name":" ","description":""},"a":100.0})");
    const std::pair<QString, QString> wrong[] = {
        {"{\n  \"a\": 1\n  \"b\": 2\n}", "第 3 行附近无法解析: \"b\": 2"},
        {"", "第 1 行附近无法解析: "},
        {QString(300, '[') + QString(300, ']'), "嵌套太深"},
    };
    for (const auto& [text, problem] : wrong) {
        try {
            readWrittenJson(text);
            ADD_FAILURE() << text.toStdString();
        } catch (const Failure& failure) {
            EXPECT_EQ(failure.message(), problem);
        }
    }
    EXPECT_THROW(namedDynamicUiDocument(Json::array(), "a", ""), Failure);
    EXPECT_THROW(dynamicUiPath(".."), Failure);
    EXPECT_EQ(dynamicUiPath("a/b"), "/api/dynamic_ui/a%2Fb");
}

TEST_F(AdminActivitiesTest, WhatIsWrittenReachesAGuestAndARefusalLosesNothing) {
    page->edit(config("film-night-rules"));
    const Route* editor = opened("DynamicUiEditorSheet");
    ASSERT_TRUE(editor);
    QString document = editor->arguments()["document"].toString();
    EXPECT_TRUE(document.startsWith("{\n  \"title\": {\n    \"zh\": \"电影夜的规则\""))
        << document.toStdString();

    const auto sheet = client.create<DynamicUiEditorSheet>("Kivora.AdminActivities");
    bool isSaved = false;
    QObject::connect(sheet.get(), &DynamicUiEditorSheet::saved, [&] { isSaved = true; });
    sheet->save("film-night-rules", "", "", document);
    EXPECT_TRUE(says("请填写所有必填字段"));
    service.breakNext({.path = "/api/dynamic_ui/film-night-rules",
                       .status = 200,
                       .body = R"({"success": false, "message": "已锁定"})"});
    sheet->save("film-night-rules", "规则", "新的", document);
    EXPECT_TRUE(says("保存失败: 已锁定"));
    EXPECT_FALSE(isSaved);
    EXPECT_EQ(guestSees("film-night-rules").config->name, "电影夜的规则");

    sheet->save("film-night-rules", "规则", "新的", document.replace("电影夜的规则", "新规则"));
    EXPECT_TRUE(says("动态UI配置保存成功"));
    EXPECT_TRUE(isSaved);
    client.navigator.top()->close(true);
    EXPECT_TRUE(waitUntil([&] { return config("film-night-rules").description == "新的"; }));
    EXPECT_EQ(guestSees("film-night-rules").config->title->localizedValue("zh"), "新规则");
}

TEST_F(AdminActivitiesTest, ADocumentThatCannotBeHadIsNotEdited) {
    service.breakNext({.path = "/api/dynamic_ui/friday-night", .status = 500});
    page->edit(config("friday-night"));
    EXPECT_TRUE(says("加载配置失败: 500"));
    EXPECT_FALSE(client.navigator.top());

    // The newest wish wins, and none comes over what was opened meanwhile.
    service.breakNext({.path = "/api/dynamic_ui/friday-night", .delayMs = 300});
    page->edit(config("friday-night"));
    page->viewJson(config("home_promo_slot"));
    ASSERT_TRUE(opened("DynamicUiJsonDialog"));
    service.breakNext({.path = "/api/dynamic_ui/friday-night", .delayMs = 200});
    page->edit(config("friday-night"));
    page->preview(config("friday-night"));
    runFor(500);
    EXPECT_EQ(client.navigator.top()->name(), "ActivityPage");
}

TEST_F(AdminActivitiesTest, GoesOfflineAndAwayForEverybody) {
    service.breakNext(
        {.path = "/api/dynamic_ui/friday-night/enabled", .status = 403, .body = R"({"detail": "不行"})"});
    page->setEnabled("friday-night", false);
    EXPECT_TRUE(says("下线失败: 操作失败: 不行"));
    EXPECT_TRUE(guestSees("friday-night").config->enabled);
    page->setEnabled("friday-night", false);
    EXPECT_TRUE(says("配置已下线"));
    EXPECT_TRUE(waitUntil([&] { return !config("friday-night").isOnline; }));
    EXPECT_FALSE(guestSees("friday-night").config->enabled);
    const auto banner = client.create<HomePromoBanner>("Kivora.Activities");
    EXPECT_TRUE(waitUntil([&] { return banner->block().isValid(); }));
    page->setEnabled("home_promo_slot", false);
    EXPECT_TRUE(waitUntil([&] { return !banner->block().isValid(); })) << "one's own lobby follows at once";

    page->remove("friday-night");
    ASSERT_TRUE(opened("ConfirmDialog"));
    client.navigator.top()->close(true);
    EXPECT_TRUE(says("动态UI配置删除成功"));
    EXPECT_TRUE(waitUntil([&] { return page->configs()->count() == 2; }));
    EXPECT_TRUE(guestSees("friday-night").notConfigured);
}
