#include "app/sources/media_server/emby_account_changes.h"
#include "app/sources/media_server/media_server.h"
#include "platform/http/tests/raw_server.h"
#include "service/test_service.h"
#include "tests/support/core_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

struct MediaServerTest : testing::Test {
    TestService service;
    QTemporaryDir folder;
    std::unique_ptr<CoreClient> client;

    MediaServerTest() { start(); }
    /// Again on the same profile: the client after a restart.
    void start() {
        client.reset();
        auto clock = std::make_unique<TestClock>();
        client = std::make_unique<CoreClient>(service.origin(), folder.path(), std::move(clock));
        addMediaServer(client->context);
    }
    template <class T> T& get() { return client->context.get<T>(); }
    EmbyProvider& provider() { return get<EmbyProvider>(); }
    QString server(const QString& name) { return service.origin() + "/media-server/" + name; }
    void add(const QString& name, const QString& user, const QString& password) {
        waitFor(get<EmbyAccountChanges>().addAccount({server(name), user, password}));
    }
    QString accountAt(const QString& name) {
        for (const EmbyAccount& account : get<EmbyAccountStore>().loadAccounts())
            if (account.serverUrl == server(name))
                return account.id;
        return {};
    }
};

template <class T> QString failureOf(Task<T> task) {
    try {
        waitFor(std::move(task));
    } catch (const std::exception& error) {
        return errorText(error);
    }
    return {};
}

} // namespace

TEST_F(MediaServerTest, AccountsAreCheckedBeforeTheyAreSaved) {
    auto& changes = get<EmbyAccountChanges>();
    EXPECT_EQ(failureOf(changes.addAccount({server("home"), "demo", "wrong"})),
              "登录验证失败: 登录失败: 用户名或密码错误。");
    EXPECT_EQ(failureOf(changes.addAccount({"http://127.0.0.1:9", "demo", "x"})),
              "登录验证失败: 网络错误: 无法连接到服务器，请检查网络或服务器地址");
    EXPECT_FALSE(provider().hasAccount());

    add("home/", "demo", "kivora-demo");
    EXPECT_TRUE(provider().isLoggedIn());
    EXPECT_EQ(provider().serverName(), "客厅影院");
    const QString first = provider().accountId();
    for (const auto& [entered, shown] : {std::pair("我的影院", "我的影院"), std::pair("", "客厅影院")}) {
        waitFor(changes.updateAccount(first, {server("home"), "demo", "", entered}));
        EXPECT_EQ(provider().serverName(), shown);
    }
    // This server lets in only clients that it knows.
    add("study", "demo", "kivora-study");
    add("home", "guest", "");
    EXPECT_EQ(provider().accountId(), first);
    EXPECT_EQ(failureOf(changes.addAccount({server("home"), "guest", ""})), "该账号已存在");

    const QString stored = client->preferences.text("emby_accounts").value();
    EXPECT_FALSE(stored.contains("kivora-")) << "passwords lie with the secrets";

    waitFor(changes.deleteAccount(first));
    EXPECT_EQ(provider().serverName(), "书房片库");
    EXPECT_TRUE(provider().isLoggedIn());
}

TEST_F(MediaServerTest, AnAddressThatLeadsOnIsSavedAsTheOneBehindIt) {
    const QByteArray home = server("home").toUtf8();
    RawServer front([home](const QByteArray& request) {
        return answer(301, {}, "Location: " + home + request.split(' ')[1] + "\r\n");
    });
    waitFor(
        get<EmbyAccountChanges>().addAccount({front.url("/web/index.html#!/home"), "demo", "kivora-demo"}));
    EXPECT_TRUE(provider().isLoggedIn());
    EXPECT_EQ(get<EmbyAccountStore>().loadAccounts().front().serverUrl, home);
}

TEST_F(MediaServerTest, AFilmPlaysFromTheAddressThatItsServerKnows) {
    add("home", "demo", "kivora-demo");
    const auto address = [&] {
        return waitFor(provider().getStreamUrl("1000", Json{{"Id", "s1"}})).get<QString>();
    };
    EXPECT_TRUE(address().contains("/emby/videos/1000/original.mkv?MediaSourceId=s1&"));
    service.breakNext({.path = "/media-server/home/emby/videos/1000", .status = 404});
    EXPECT_TRUE(address().contains("/emby/Videos/1000/stream?MediaSourceId=s1&Container=mp4&Static=true&"));
}

TEST_F(MediaServerTest, APasswordThatWasNotKeptIsAskedForAgain) {
    add("home", "demo", "kivora-demo");
    const QString id = provider().accountId();
    // As on a machine without a secret store, after a restart.
    client->secrets.remove("emby_account_password_" + id);
    client->secrets.remove("emby_access_token");
    waitFor(client->preferences.saved());
    start();
    waitFor(provider().initialize());
    EXPECT_TRUE(provider().needsPassword());
    EXPECT_EQ(provider().problem(), "这台电脑没有保存该账号的密码，请重新输入");
    waitFor(get<EmbyAccountChanges>().updateAccount(id, {server("home"), "demo", "kivora-demo"}));
    EXPECT_TRUE(provider().isLoggedIn());
    EXPECT_FALSE(provider().needsPassword());
}

TEST_F(MediaServerTest, OnlyARefusalEndsASession) {
    add("home", "demo", "kivora-demo");
    service.stop();
    start();
    EXPECT_TRUE(waitUntil([&] { return !provider().problem().isEmpty(); }));
    EXPECT_TRUE(provider().isLoggedIn()) << "the server may be back in a minute";

    // The service has forgotten its tokens: the saved password opens a new session by itself.
    service.restart();
    waitFor(provider().refreshLoginState());
    EXPECT_EQ(provider().problem(), "");
    EXPECT_EQ(waitFor(provider().getLibraries()).size(), 3u) << "no music";
    service.restart();
    EXPECT_EQ(waitFor(provider().getNextUp()).size(), 3u);
}

TEST_F(MediaServerTest, AnswersOfOneAccountNeverReachAnother) {
    add("home", "demo", "kivora-demo");
    add("study", "demo", "kivora-study");
    service.breakNext({.path = "/media-server/home/Users/demo/Items/Latest", .delayMs = 300});
    const Task<Json> late = provider().getLatestItems(false, 16);
    const Task<> away = get<EmbyAccountChanges>().switchToAccount(accountAt("study"));
    waitFor(away);
    EXPECT_THROW(waitFor(late), Cancelled);
    EXPECT_EQ(waitFor(provider().getLatestItems(false, 16)).size(), 5u);
    EXPECT_TRUE(provider().addresses().server.endsWith("/study"));

    // Back and away again, while the first sign-in is still under way.
    service.breakNext({.path = "/media-server/home/Users/AuthenticateByName", .delayMs = 300});
    const Task<> back = get<EmbyAccountChanges>().switchToAccount(accountAt("home"));
    waitFor(get<EmbyAccountChanges>().switchToAccount(accountAt("study")));
    runFor(400);
    EXPECT_EQ(provider().serverName(), "书房片库");
    EXPECT_EQ(client->preferences.text("emby_server_url"), server("study"));
    EXPECT_EQ(waitFor(provider().getLatestItems(true, 16)).size(), 5u);
}

TEST_F(MediaServerTest, WhatNoPageCanShowIsNoNews) {
    add("home", "demo", "kivora-demo");
    service.breakNext({.path = "/media-server/home/Users/demo/Items/Latest",
                       .status = 200,
                       .body = R"([{"Type": "Photo", "Id": "1"}, {"Type": "Movie", "Id": "2"}])"});
    const Json latest = waitFor(provider().getLatestItems(true, 16));
    ASSERT_EQ(latest.size(), 1u);
    EXPECT_EQ(latest[0]["Id"], "2");
}

TEST_F(MediaServerTest, WhatWasAskedLatelyComesFromTheCache) {
    add("home", "demo", "kivora-demo");
    const QString path = "/media-server/home/Users/demo/Items/Latest";
    const Task<Json> one = provider().getLatestItems(false, 16);
    const Task<Json> two = provider().getLatestItems(false, 16);
    EXPECT_EQ(waitFor(one), waitFor(two));
    EXPECT_EQ(service.requestCount(path), 1) << "both wait for the same answer";
    waitFor(client->preferences.saved());
    start();
    EXPECT_EQ(waitFor(provider().getLatestItems(false, 16)).size(), 16u);
    EXPECT_EQ(service.requestCount(path), 1) << "also after a restart";
    static_cast<TestClock&>(client->clock).advance(5min + 1ms);
    waitFor(provider().getLatestItems(false, 16));
    EXPECT_EQ(service.requestCount(path), 2);
    provider().setCacheEnabled(false);
    waitFor(provider().getLatestItems(false, 16));
    waitFor(provider().getLatestItems(false, 16));
    EXPECT_EQ(service.requestCount(path), 4);
}

TEST_F(MediaServerTest, TakesOverWhatOlderVersionsLeft) {
    client->preferences.set("emby_server_url", server("home"));
    client->preferences.set("emby_username", QString("demo"));
    client->preferences.set("emby_password", QString("kivora-demo"));
    waitFor(provider().initialize());
    EXPECT_TRUE(provider().isLoggedIn());
    EXPECT_EQ(get<EmbyAccountStore>().loadAccounts().size(), 1u);

    const Json good{{"id", "a"},         {"serverUrl", server("home")}, {"username", "guest"},
                    {"password", "old"}, {"createdAt", "2024"},         {"lastUsedAt", "2024"}};
    client->preferences.setRecord("emby_accounts", Json::array({{{"id", "no server"}}, good}));
    waitFor(get<EmbyAccountStore>().ready());
    EXPECT_EQ(get<EmbyAccountStore>().loadAccounts().size(), 1u) << "a bad record costs only itself";
    EXPECT_EQ(get<EmbyAccountStore>().passwordOf("a"), "old");
    EXPECT_FALSE(client->preferences.text("emby_accounts")->contains("old"));
}
