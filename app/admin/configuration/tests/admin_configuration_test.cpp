/*
 * Runs the configuration page against a test service in demo mode. keep() writes a document past
 * the page, as another administrator would, and kept() reads back the stored text, so that
 * expectations can compare exact JSON, member order included. open() makes the page alone,
 * openView() shows it through the navigator, and answer() stands in for the person at a dialog or
 * sheet. Faults set with breakNext() bring about failed loads, refused saves and a delayed
 * request.
 */
#include "app/admin/configuration/admin_app_config_page.h"
#include "app/admin/configuration/admin_configuration.h"
#include "app/core/app_config_provider.h"
#include "service/test_service.h"
#include "tests/support/find_in.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

const char* const address = "/api/admin/config";

// GoogleTest builds a new fixture for each test, so stored documents do not carry over from one to
// the next.
class AdminConfigurationTest : public testing::Test {
protected:
    AdminConfigurationTest() { waitFor(client.session.login("demo", "kivora-demo")); }
    // Waits for the end of loading, not for its success, so the test of failed loads can use it
    // too.
    std::unique_ptr<AdminAppConfigPage> open() {
        auto page = client.create<AdminAppConfigPage>("Kivora.AdminConfiguration");
        EXPECT_TRUE(waitUntil([&] { return !page->isBusy(); }));
        return page;
    }
    /// With its view, which replaces an earlier one.
    AdminAppConfigPage* openView() {
        host = client.create("NavigationHost { width: 900; height: 700; root: Item {} }");
        client.navigator.show("AdminAppConfigPage");
        auto* page = findIn<AdminAppConfigPage>(host.get());
        EXPECT_TRUE(page && waitUntil([&] { return page->isLoaded() && !page->isBusy(); }));
        // What somebody has left unsaved is found a moment later.
        QCoreApplication::processEvents();
        return page;
    }
    /// What the service keeps from now on, as if it had been written long ago.
    void keep(const QByteArray& document) {
        const ApiBody body(*parseJson(document));
        waitFor(client.session.sendAuthorized(address, "POST", body));
    }
    QString kept() {
        const HttpReply reply = waitFor(client.session.sendAuthorized(address));
        // Relies on the main entry being the first in the list.
        return textAt(listAt(valueAt(*reply.json(), "data"), "configs")[0], "config_value");
    }
    /// The page of the open dialog or sheet answers.
    void answer(const QVariant& value) {
        ASSERT_TRUE(client.navigator.top());
        client.navigator.top()->close(value);
        // Gives the coroutine that waits for the answer time to go on.
        runFor(10);
    }

    // The order matters: client needs the service's origin, and host, declared last, is destroyed
    // before the client that created it.
    TestService service{{"--demo"}};
    TestClient client{service.origin(), {addAdminConfiguration}};
    std::unique_ptr<QObject> host;
};

} // namespace

TEST_F(AdminConfigurationTest, WhatIsLoadedAndSavedStaysAsItWas) {
    // Unsorted members, a 2.0, a line break and a no-break space would show any reformatting. The
    // null voice_call comes back as false and the missing ios object is added; nothing else
    // changes.
    keep(R"({"zone":2.0,"features":{"video":true,"android":{"voice_call":null}},"area":[1,{"b":1,"a":2}],)"
         R"("maintenance_message":"十点\r\n见\u00a0"})");
    AdminAppConfigPage* page = openView();
    waitFor(page->saveConfig());
    EXPECT_EQ(client.notices.text(), "配置已保存并生效");
    EXPECT_EQ(kept(), R"({"zone":2.0,"features":{"video":true,"android":{"voice_call":false},)"
                      R"("ios":{"voice_call":false}},"area":[1,{"b":1,"a":2}],)"
                      "\"maintenance_message\":\"十点\\r\\n见\u00a0\"}");

    // 3.0 is a fractional number to Json and is stored as 3. The path below area replaces its
    // array with an object.
    page->writePath("features.ios.announcements_count", 3.0);
    page->writePath("area.name", "厅");
    waitFor(page->saveConfig());
    EXPECT_TRUE(
        kept().contains(R"("ios":{"voice_call":false,"announcements_count":3}},"area":{"name":"厅"})"))
        << kept().toStdString();
}

TEST_F(AdminConfigurationTest, SwitchesReachEveryClientOnceTheyAreSaved) {
    auto& config = client.context.get<AppConfigProvider>();
    waitFor(config.fetchFromServer(true));
    const auto page = open();
    page->writePath("features.room", false);
    EXPECT_TRUE(config.isFeatureEnabled("room"));
    waitFor(page->saveConfig());
    EXPECT_FALSE(config.isFeatureEnabled("room")) << "fetched anew although it was fresh";
}

TEST_F(AdminConfigurationTest, WhatAnotherAdministratorHasChangedStays) {
    keep(R"({"maintenance_mode":false,"features":{"room":true}})");
    const auto page = open();
    // Changes maintenance_mode behind the page, which still holds false. The save may set
    // features.room alone, or it would put that false back.
    keep(R"({"maintenance_mode":true,"features":{"room":true}})");
    page->writePath("features.room", false);
    EXPECT_TRUE(page->holdsEdits());
    page->writePath("features.room", true);
    EXPECT_FALSE(page->holdsEdits());
    page->writePath("features.room", false);
    waitFor(page->saveConfig());
    EXPECT_TRUE(kept().startsWith(R"({"maintenance_mode":true,"features":{"room":false)"))
        << kept().toStdString();
    // The page takes over the merged result, not just its own edit.
    EXPECT_EQ(page->readPath("maintenance_mode", false), true);
    EXPECT_FALSE(page->holdsEdits());
}

TEST_F(AdminConfigurationTest, WhatWasChangedOutlivesItsSession) {
    keep(R"({"maintenance_mode":false,"features":{"room":true,"video":true}})");
    AdminAppConfigPage* page = openView();
    page->writePath("features.room", false);
    // features.room stays true, the value the edit started from, so the edit can return although
    // maintenance_mode has changed.
    keep(R"({"maintenance_mode":true,"features":{"room":true,"video":true}})");
    waitFor(client.session.clearLocalSession());
    client.clock.advance(1s);
    EXPECT_TRUE(waitUntil([&] { return client.navigator.rowCount() == 0; }));

    waitFor(client.session.login("demo", "kivora-demo"));
    page = openView();
    EXPECT_EQ(client.notices.text(), "上次没有保存的修改已恢复");
    EXPECT_TRUE(page->holdsEdits());
    waitFor(page->saveConfig());
    EXPECT_TRUE(kept().startsWith(R"({"maintenance_mode":true,"features":{"room":false,"video":true)"))
        << kept().toStdString();
    EXPECT_EQ(page->unsaved(), "");
}

TEST_F(AdminConfigurationTest, WhatComesBackUndoesNothingThatOthersHaveSaved) {
    keep(R"({"starter_playlist":[{"name":"湖"}]})");
    const auto interrupted = open();
    interrupted->removeStarter(0);
    interrupted->writePath("allow_registration", false);
    const QString unsaved = interrupted->unsaved();
    // The list no longer equals the one noted as "before", so the removal is dropped.
    // allow_registration is missing then and now, so that edit returns.
    keep(R"({"starter_playlist":[{"name":"湖"},{"name":"山"}]})");

    const auto later = open();
    later->setUnsaved(unsaved);
    EXPECT_EQ(client.notices.text(), "这里已有新的改动，上次没有保存的修改只恢复了一部分");
    EXPECT_EQ(later->starters().size(), 2);
    EXPECT_EQ(later->readPath("allow_registration", true), false);
    client.notices.dismiss();
    waitFor(later->saveConfig());
    client.notices.dismiss();
    // By now allow_registration is false, which equals the edit and counts as nothing lost. The
    // list still differs and nothing is written, hence the other message.
    later->setUnsaved(unsaved);
    EXPECT_EQ(client.notices.text(), "这里已有新的改动，上次没有保存的修改未恢复");
    EXPECT_FALSE(later->holdsEdits());
}

TEST_F(AdminConfigurationTest, NothingIsReplacedByWhatCouldNotBeRead) {
    const struct {
        ServiceFault fault;
        const char* reason;
    } failures[] = {
        {{.path = address, .status = 500}, "获取配置失败: 500"},
        {{.path = address, .status = 200, .body = R"({"code": "1"})"}, R"(获取配置失败: 响应码不为1: "1")"},
        {{.path = address, .status = 200, .body = R"({"code": 1, "data": {}})"}, "服务器返回的数据无法读取"},
        {{.path = address,
          .status = 200,
          .body =
              R"({"code": 1, "data": {"configs": [{"config_key": "app_config", "config_value": "[1"}]}})"},
         "服务器返回的数据无法读取"},
    };
    const QString before = kept();
    for (const auto& [fault, reason] : failures) {
        service.breakNext(fault);
        const auto page = open();
        EXPECT_EQ(client.notices.text(), QStringLiteral("加载配置失败: ") + reason);
        EXPECT_FALSE(page->isLoaded());
        // Both calls do nothing without a loaded configuration: the write is ignored and the save
        // returns before it sends a request.
        page->writePath("maintenance_mode", true);
        waitFor(page->saveConfig());
    }
    EXPECT_EQ(kept(), before);

    const auto page = open();
    page->writePath("app_download_url", "https://kivora.example");
    // Limited to POST, since a save first loads the configuration and that request has to succeed.
    service.breakNext(
        {.path = address, .method = "POST", .status = 200, .body = R"({"code": 0, "message": "只读"})"});
    waitFor(page->saveConfig());
    // The first prefix comes from saveConfiguration(), the second from the request's refusedText.
    EXPECT_EQ(client.notices.text(), "保存失败: 保存配置失败: 只读");
    EXPECT_EQ(page->readPath("app_download_url", ""), "https://kivora.example") << "to be saved once more";
}

TEST_F(AdminConfigurationTest, MaintenanceAsksFirst) {
    const auto page = open();
    for (const bool isSure : {false, true}) {
        page->switchMaintenance(true);
        answer(isSure);
        EXPECT_EQ(page->readPath("maintenance_mode", false), isSure);
    }
    page->switchMaintenance(false);
    EXPECT_EQ(page->readPath("maintenance_mode", true), false);
}

TEST_F(AdminConfigurationTest, TheLastNumberOfPointsStaysAlthoughThePageCloses) {
    auto page = open();
    EXPECT_EQ(page->points(), 10);
    // Delays the request for 5. Without the queue in savePoints(), 50 could overtake it and 5
    // would be stored last.
    service.breakNext({.path = "/api/admin/config/set", .delayMs = 200});
    page->setPoints(5);
    page->setPoints(50);
    page.reset();
    EXPECT_TRUE(waitUntil([&] { return service.requestCount("/api/admin/config/set") == 2; }));
    EXPECT_EQ(open()->points(), 50);
}

TEST_F(AdminConfigurationTest, PointsThatWereRefusedGoOutAgain) {
    const auto page = open();
    for (const bool isSaved : {false, true}) {
        service.breakNext({.path = "/api/admin/config/set", .status = 500});
        page->setPoints(isSaved ? 8 : 7);
        EXPECT_TRUE(waitUntil([&] { return client.notices.text() == "保存配置失败: 500"; }));
        // The first round enters the same 7 again, which goes out only because it was refused; the
        // second relies on saveConfig() to send 8 once more.
        isSaved ? page->save() : page->setPoints(7);
        EXPECT_TRUE(waitUntil([&] { return open()->points() == page->points(); }));
        // Another notice replaces the error, or the second round's wait would end at once on the
        // first round's text.
        client.notices.showSuccessToast("");
    }
}

TEST_F(AdminConfigurationTest, EditsTheFilmsForNewcomers) {
    // The 7 is no entry, so it vanishes with the first write, and index 1 then means the added
    // film.
    keep(R"({"starter_playlist": [{"name": "湖", "url": "https://a/1", "minutes": 10}, 7]})");
    const auto page = open();
    page->editStarter();
    answer(QVariantMap{{"name", "海"}, {"url", "https://a/2"}, {"desc", ""}, {"cover", ""}});
    page->editStarter(0);
    answer(QVariantMap{{"name", "大湖"}, {"url", "https://a/1"}, {"desc", ""}, {"cover", ""}});
    page->editStarter(1);
    answer({});
    waitFor(page->saveConfig());
    EXPECT_TRUE(kept().startsWith(
        R"({"starter_playlist":[{"name":"大湖","url":"https://a/1","minutes":10,"desc":"","cover":""},)"
        R"({"name":"海","desc":"","url":"https://a/2","cover":""}],)"))
        << kept().toStdString();
    // Goes from the end, as removing 0 first would move the other entry to 0.
    page->removeStarter(1);
    page->removeStarter(0);
    waitFor(page->saveConfig());
    EXPECT_TRUE(kept().startsWith(R"({"starter_playlist":[],)"));
}

TEST_F(AdminConfigurationTest, ThePromotionHallIsReadInItsOldForm) {
    // promotion() reads the value as a boolean and then as text: true has no text and falls back
    // to "highlight", and null fails both reads with the same result.
    const struct {
        const char* stored;
        const char* shown;
    } cases[] = {
        {"true", "highlight"}, {"false", "hidden"}, {"null", "highlight"}, {R"("normal")", "normal"}};
    for (const auto& [stored, shown] : cases) {
        keep(QByteArray(R"({"features": {"promotion": )") + stored + "}}");
        EXPECT_EQ(open()->promotion(), shown) << stored;
    }
}
