#include "app/admin/bots/admin_bots.h"
#include "app/admin/bots/bot_account_sheet.h"
#include "app/admin/bots/bot_admin_page.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QJsonArray>
#include <gtest/gtest.h>

namespace {

class AdminBotsTest : public testing::Test {
protected:
    AdminBotsTest() { waitFor(client.session.login("demo", "kivora-demo")); }

    std::unique_ptr<BotAdminPage> open() {
        auto page = client.create<BotAdminPage>("Kivora.AdminBots");
        EXPECT_TRUE(waitUntil([&] { return !page->isLoading(); }));
        return page;
    }
    /// The page with what a service would answer in place of its own configuration.
    std::unique_ptr<BotAdminPage> openWith(const QByteArray& configuration) {
        service.breakNext(
            {.path = address, .status = 200, .body = R"({"code":1,"data":)" + configuration + "}"});
        return open();
    }
    QString tokenOf(const QByteArray& name) {
        return service.postForm("/token", "username=" + name + "&password=kivora-demo")
            .json()["access_token"]
            .toString();
    }
    Json stored() { return valueAt(*parseJson(service.get(address, tokenOf("demo")).body), "data"); }

    const QString address = "/api/admin/room-bot";
    TestService service{{"--demo"}};
    TestClient client{service.origin(), {addAdminBots}};
};

} // namespace

TEST_F(AdminBotsTest, WhatIsLoadedAndSavedUntouchedStaysAsItWas) {
    const QByteArray bot =
        R"({"weight":2.0,"id":"a","enabled":true,"user_id":900001,"aliases":["甲","乙"],"rooms":[],)"
        R"("auto_join_empty_public":true,"default_public":false,"allow_summon":false,"occupy_slot":false,)"
        R"("reply_cooldown_sec":8,"hourly_quota":60,"conversation_window_sec":0,"history_messages":12,)"
        R"("max_reply_runes":60,"persona":""})";
    const QByteArray rest = QByteArray(bot).replace("\"a\"", "\"b\"").replace("900001", "900002");
    const QByteArray configuration =
        R"({"ai":{"zone":"x","base_url":"","model":"","api_key":"","timeout_sec":25},)"
        R"("summon":{"enabled":false,"access_mode":"all","user_ids":[3,7,12],"idle_timeout_sec":900,)"
        R"("max_duration_sec":7200,"empty_timeout_sec":300,"cooldown_sec":300,"max_public_rooms":0},"bots":[)" +
        bot + "," + rest + "]}";
    const auto page = openWith(configuration);
    EXPECT_FALSE(page->isDirty());
    waitFor(page->save());
    EXPECT_EQ(client.notices.text(), "Bot 配置已保存，约 10 秒内生效");
    EXPECT_EQ(jsonBytes(stored()), configuration);
}

TEST_F(AdminBotsTest, OlderAndBrokenConfigurationsAreRead) {
    const struct {
        const char* configuration;
        QStringList ids;
        bool joinsEmptyRooms = true;
    } cases[] = {
        {"{}", {}},
        {R"({"bots":null,"summon":{}})", {}},
        {R"({"ai":{"model":"m"}})", {}},
        {R"({"id":"one","auto_join":false,"ai":{"model":"m"}})", {"one"}, false},
        {R"({"bots":[{"id":" a "},7,{"id":5,"auto_join_empty_public":null}]})", {"a", "5"}},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.configuration);
        service.breakNext({.path = address + "/users", .status = 500});
        const auto page = openWith(one.configuration);
        QStringList ids;
        for (const BotEditor* bot : page->bots()->all())
            ids.append(bot->id());
        EXPECT_EQ(ids, one.ids);
        if (!ids.isEmpty()) {
            EXPECT_EQ(page->bots()->at(0)->property("joinsEmptyRooms").toBool(), one.joinsEmptyRooms);
        }
    }
}

TEST_F(AdminBotsTest, NothingCanBeSavedBeforeItWasRead) {
    const Json before = stored();
    service.breakNext({.path = address, .status = 502});
    const auto page = open();
    EXPECT_FALSE(page->isLoaded());
    EXPECT_EQ(page->property("problem"), "加载 Bot 配置失败：服务器响应错误：502");
    waitFor(page->save());
    EXPECT_EQ(stored(), before);

    waitFor(page->load());
    EXPECT_EQ(page->bots()->count(), 2);
    service.breakNext({.path = address, .status = 200, .body = R"({"code":0,"message":"维护中"})"});
    waitFor(page->load());
    EXPECT_EQ(client.notices.text(), "加载 Bot 配置失败：维护中");
    EXPECT_EQ(page->bots()->count(), 2);
}

TEST_F(AdminBotsTest, ARefusalKeepsWhatWasTyped) {
    const auto page = open();
    BotEditor* bot = page->bots()->at(1);
    bot->aliases()->setText("舟舟，小舟船\n舟舟, ,");
    page->modelService()->apiKey()->setText("sk-1");
    EXPECT_TRUE(page->isDirty());
    service.breakNext({.path = address, .status = 400, .body = R"({"message":"太多了","detail":"no"})"});
    waitFor(page->save());
    EXPECT_EQ(client.notices.text(), "保存 Bot 配置失败：太多了");
    EXPECT_TRUE(page->isDirty());

    waitFor(page->save());
    EXPECT_FALSE(page->isDirty());
    EXPECT_EQ(bot->aliases()->text(), "舟舟, 小舟船");
    EXPECT_EQ(page->modelService()->apiKey()->text(), "********");

    // An answer without a configuration is no reason to forget one.
    bot->persona()->setText("爱笑");
    service.breakNext({.path = address, .status = 200, .body = R"({"code":1,"data":{"saved":true}})"});
    waitFor(page->save());
    EXPECT_EQ(page->bots()->count(), 2);
    EXPECT_EQ(bot->persona()->text(), "爱笑");
}

TEST_F(AdminBotsTest, UnsavedChangesComeBackUnlessOthersHaveChangedSomething) {
    const auto page = open();
    EXPECT_EQ(page->unsaved(), QStringList({"", ""}));
    page->bots()->at(1)->persona()->setText("爱笑");
    page->modelService()->apiKey()->setText("sk-1");
    const QStringList unsaved = page->unsaved();
    EXPECT_FALSE(unsaved.join(' ').contains("sk-1")) << "it would lie open on the disk";

    const auto later = open();
    later->setUnsaved(unsaved);
    EXPECT_EQ(client.notices.text(), "上次没有保存的修改已恢复");
    EXPECT_EQ(later->bots()->at(1)->persona()->text(), "爱笑");
    EXPECT_TRUE(later->holdsEdits());
    waitFor(later->save());
    EXPECT_EQ(later->unsaved(), QStringList({"", ""}));

    const auto latest = open();
    latest->setUnsaved(unsaved);
    EXPECT_FALSE(latest->holdsEdits());
}

TEST_F(AdminBotsTest, AWrongNumberUnfoldsItsSection) {
    const auto page = open();
    const Json before = stored();
    const auto inputOf = [](NumberSection* section, int row) {
        return section->inputs()[row].value<NumberInput*>();
    };
    const struct {
        NumberSection* section;
        int row;
        const char* text;
        const char* problem;
    } cases[] = {
        {page->summon()->stay(), 0, "0", "请输入正整数"},
        {page->summon()->stay(), 3, "-1", "请输入大于等于 0 的整数"},
        {page->bots()->at(1)->limits(), 3, "1.5", "请输入正整数"},
        {page->modelService()->limits(), 0, "", "请输入正整数"},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.text);
        NumberInput* input = inputOf(one.section, one.row);
        const QString good = input->text();
        one.section->setProperty("isOpen", false);
        input->setText(one.text);
        waitFor(page->save());
        EXPECT_EQ(input->problem().chinese, one.problem);
        EXPECT_TRUE(one.section->property("isOpen").toBool());
        input->setText(good);
    }
    EXPECT_EQ(stored(), before);
}

TEST_F(AdminBotsTest, EveryAccountGetsABotWithAnIdOfItsOwn) {
    const auto page = open();
    BotList& bots = *page->bots();
    const QString first = bots.at(0)->id();
    // The second bot takes over the account of the first, which is deleted and comes back.
    bots.remove(bots.at(0));
    bots.at(0)->setId(first);
    bots.at(0)->chooseAccount(0);
    waitFor(page->save());
    waitFor(page->load());
    ASSERT_EQ(bots.count(), 2);
    EXPECT_TRUE(page->isDirty());
    EXPECT_FALSE(page->holdsEdits());
    EXPECT_FALSE(bots.at(1)->isEnabled());

    client.notices.dismiss();
    Task<> adding = page->createBotAccount();
    auto sheet = client.create<BotAccountSheet>("Kivora.AdminBots");
    QObject::connect(sheet.get(), &BotAccountSheet::created,
                     [&](const QVariant& account) { client.navigator.top()->close(account); });
    sheet->name()->setText("  ");
    waitFor(sheet->create());
    EXPECT_EQ(sheet->name()->problem().chinese, "请输入 Bot 名称");
    sheet->name()->setText("小舟");
    waitFor(sheet->create());
    EXPECT_EQ(sheet->property("problem"), "创建 Bot 失败：用户名已被使用");
    sheet->name()->setText(" 小柚 ");
    waitFor(sheet->create());
    waitFor(std::move(adding));
    EXPECT_EQ(client.notices.text(), "Bot 用户「小柚」已创建，请完成配置后保存。");
    ASSERT_EQ(bots.count(), 3);
    EXPECT_EQ(bots.at(2)->accountName(), "小柚");

    // An account may have one bot, and only one bot is the default one.
    bots.at(2)->chooseAccount(0);
    waitFor(page->save());
    EXPECT_EQ(client.notices.text(), "机器人用户不能重复，请修改后再保存。");
    bots.at(0)->setDefault(true);
    bots.at(2)->setDefault(true);
    EXPECT_FALSE(bots.at(0)->isDefault());
}

TEST_F(AdminBotsTest, AnAccountThatIsGoneIsStillShown) {
    const auto page = openWith(R"({"bots":[{"id":"a","user_id":5},{"id":"b"}]})");
    BotEditor* bot = page->bots()->at(0);
    EXPECT_EQ(bot->accountName(), "已配置 Bot 用户");
    EXPECT_EQ(bot->accountOptions().value(bot->accountIndex()), "当前配置用户 · 已停用");
    EXPECT_EQ(page->bots()->at(1)->accountName(), "未选择 Bot 用户");
    EXPECT_EQ(page->bots()->at(1)->accountIndex(), -1);
}

TEST_F(AdminBotsTest, SaysWhoCanCallWhichBot) {
    const auto page = open();
    SummonSettings& summon = *page->summon();
    BotEditor* bot = page->bots()->at(0);
    const auto markOf = [&] { return bot->marks()[1].toMap()["label"].toString(); };
    EXPECT_EQ(page->outlook(), "召唤功能已开启，可召唤 2 个 Bot；全体用户可在房间内使用。");
    EXPECT_EQ(markOf(), "可召唤");
    bot->setProperty("allowsSummon", false);
    EXPECT_EQ(markOf(), "不可召唤");
    page->bots()->at(1)->setProperty("isEnabled", false);
    EXPECT_EQ(page->outlook(), "召唤功能已开启，但目前没有“已启用 + 允许召唤”的 Bot。");
    bot->setProperty("allowsSummon", true);
    summon.setProperty("isEnabled", false);
    EXPECT_EQ(page->outlook(), "用户召唤未开启，房间内不会出现“召唤 Bot”入口。");
    EXPECT_EQ(markOf(), "已允许 · 全局关闭");

    waitFor(page->searchSummonUsers(" XIAOYU "));
    ASSERT_EQ(summon.found()->rowCount(), 1);
    const auto nameAt = [](QAbstractListModel* users, int row) {
        return users->index(row).data(Qt::UserRole).value<SummonUser>().name;
    };
    const qint64 found = summon.found()->index(0).data(Qt::UserRole).value<SummonUser>().id;
    summon.toggle(1000);
    summon.toggle(found);
    // Another search does not make the chosen ones nameless.
    waitFor(page->searchSummonUsers("nobody"));
    EXPECT_EQ(nameAt(summon.chosen(), 0), "用户 1000");
    EXPECT_EQ(nameAt(summon.chosen(), 1), "xiaoyu");
    EXPECT_EQ(summon.written()["user_ids"], Json({found, 1000}));
}

TEST_F(AdminBotsTest, WhatIsSavedReachesTheRooms) {
    const auto page = open();
    const QString guest = tokenOf("xiaoyu");
    const QString room = "/rooms/520520/bot";
    const auto status = [&] { return service.get(room, guest).json()["data"].toObject(); };
    EXPECT_EQ(service.send("POST", room + "/summon", {{"from", "panel"}}, guest).status, 200);
    EXPECT_EQ(status()["bot_name"].toString(), "影评人老周");

    page->bots()->at(0)->setProperty("isEnabled", false);
    waitFor(page->save());
    EXPECT_FALSE(status()["occupied"].toBool());
    EXPECT_EQ(status()["candidates"].toArray().size(), 1);

    page->summon()->setProperty("accessMode", "allowlist");
    waitFor(page->save());
    EXPECT_FALSE(status()["can_summon"].toBool());
    EXPECT_EQ(service.send("POST", room + "/summon", {{"from", "panel"}}, guest).status, 403);
    EXPECT_EQ(service.send("POST", room + "/summon", {{"from", "panel"}}, tokenOf("demo")).status, 200);
}
