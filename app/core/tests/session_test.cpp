#include "service/test_service.h"
#include "tests/support/core_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

struct SessionTest : testing::Test {
    TestService service;
    QTemporaryDir folder;
    SystemClock clock;
    std::unique_ptr<CoreClient> client = start();

    SessionTest() { service.addUser("li", "li@example.com", "secret-1"); }
    std::unique_ptr<CoreClient> start() {
        return std::make_unique<CoreClient>(service.origin(), folder.path());
    }
    void restart() {
        client.reset();
        client = start();
        waitFor(client->session.loadFromPreferences());
    }
    static QString failure(Task<> task) {
        try {
            waitFor(task);
        } catch (const Failure& failure) {
            return failure.message();
        }
        return {};
    }
};

} // namespace

TEST_F(SessionTest, SignsInAndComesBackSignedIn) {
    EXPECT_FALSE(failure(client->session.login("li", "wrong")).isEmpty());
    EXPECT_FALSE(client->session.isSignedIn());
    EXPECT_FALSE(client->session.isLoading());
    service.breakNext({.path = "/token", .status = 502, .body = "<html>bad gateway"});
    EXPECT_EQ(failure(client->session.login("li", "secret-1")), "登录失败");

    EXPECT_EQ(failure(client->session.login("li", "secret-1")), "");
    EXPECT_EQ(client->session.email(), "li@example.com");
    restart();
    EXPECT_TRUE(client->session.isSignedIn());
    EXPECT_EQ(client->session.username(), "li");

    EXPECT_EQ(failure(client->session.requestLoginCode("li@example.com")), "");
    EXPECT_EQ(failure(client->session.loginWithCode("li@example.com", service.mailedCode("li@example.com"))),
              "");

    waitFor(client->session.logout());
    restart();
    EXPECT_FALSE(client->session.isSignedIn());
    EXPECT_EQ(failure([](CoreClient& client) -> Task<> {
                  co_await client.session.sendAuthorized("/users/me");
              }(*client)),
              "未登录");
}

TEST_F(SessionTest, RefreshesTheTokenOnceForAllRequests) {
    service.setAccessTokenSeconds(30);
    waitFor(client->session.login("li", "secret-1"));
    service.setAccessTokenSeconds(3600);
    const int before = service.requestCount("/auth/refresh");
    std::vector<Task<HttpReply>> requests;
    for (int index = 0; index < 20; ++index)
        requests.push_back(client->session.sendAuthorized("/users/me"));
    for (const auto& request : requests)
        EXPECT_EQ(waitFor(request).status, 200);
    EXPECT_EQ(service.requestCount("/auth/refresh") - before, 1);
}

TEST_F(SessionTest, AClockThatIsHoursAheadCostsNoRefreshes) {
    const QTemporaryDir another;
    CoreClient ahead(service.origin(), another.path(),
                     std::make_unique<TestClock>(QDateTime::currentDateTime().addSecs(7200)));
    waitFor(ahead.session.login("li", "secret-1"));
    waitFor(ahead.session.sendAuthorized("/users/me"));
    const int before = service.requestCount("/auth/refresh");
    for (int request = 0; request < 3; ++request)
        EXPECT_EQ(waitFor(ahead.session.sendAuthorized("/users/me")).status, 200);
    EXPECT_EQ(service.requestCount("/auth/refresh"), before);
}

TEST_F(SessionTest, EndsWhenARefreshIsRefusedButNotWhenItFails) {
    int ended = 0;
    QObject::connect(&client->session, &AuthSession::signedOut, [&] { ++ended; });
    waitFor(client->session.login("li", "secret-1"));

    service.breakNext({.path = "/users/me", .status = 401});
    service.breakNext({.path = "/auth/refresh", .status = 500});
    EXPECT_EQ(waitFor(client->api.get("/users/me")).status, 401);
    EXPECT_TRUE(client->session.isSignedIn());

    service.forgetFaults();
    service.breakNext({.path = "/users/me", .status = 401});
    service.breakNext({.path = "/auth/refresh", .status = 401});
    EXPECT_EQ(waitFor(client->api.get("/users/me")).status, 401);
    EXPECT_FALSE(client->session.isSignedIn());
    EXPECT_EQ(ended, 1);
}

TEST_F(SessionTest, APageInTheServicesPlaceIsNoAnswer) {
    waitFor(client->session.login("li", "secret-1"));
    const QByteArray page = "\n<!DOCTYPE html><p>Welcome to our hotel";
    const auto answer = [&](int status, const HttpHeaders& headers = {}) {
        service.breakNext({.path = "/rooms/", .status = status, .body = page});
        return client->api.post("/rooms/", Json::object(), headers);
    };
    for (const int status : {200, 401, 404})
        EXPECT_THROW(waitFor(answer(status)), ApiNetworkException) << status;
    for (const int status : {413, 502})
        EXPECT_EQ(waitFor(answer(status)).status, status) << "a gateway says what became of it";
    const HttpHeaders pageWanted{{"Accept", "text/html"}};
    EXPECT_EQ(waitFor(answer(200, pageWanted)).body, page);
    EXPECT_THROW(waitFor(answer(401, pageWanted)), ApiNetworkException);

    service.breakNext({.path = "/users/me", .status = 401});
    service.breakNext({.path = "/auth/refresh", .status = 401, .body = page});
    EXPECT_EQ(waitFor(client->api.get("/users/me")).status, 401);
    EXPECT_TRUE(client->session.isSignedIn());
}

TEST_F(SessionTest, AnErrorWithStatus200IsOne) {
    waitFor(client->session.login("li", "secret-1"));
    for (const auto& [body, status] : {std::pair(R"({"code":500,"data":null})", 500),
                                       {R"({"code":401,"data":null})", 401},
                                       {R"({"code":1,"data":[]})", 200}}) {
        service.breakNext({.path = "/users/me", .status = 200, .body = body});
        EXPECT_EQ(waitFor(client->api.get("/users/me")).status, status);
    }
    EXPECT_EQ(service.requestCount("/auth/refresh"), 0);
    EXPECT_TRUE(client->session.isSignedIn());
}

TEST_F(SessionTest, StaysSignedOutWhateverComesBackLate) {
    waitFor(client->session.login("li", "secret-1"));
    service.breakNext({.path = "/users/me", .times = 2, .delayMs = 300});
    const Task<> reload = client->session.refreshUserInfo();
    waitFor(clock.wait(50ms));
    waitFor(client->session.logout());
    waitFor(reload);
    EXPECT_FALSE(client->session.isSignedIn());
    EXPECT_TRUE(client->session.username().isEmpty());
    EXPECT_FALSE(client->preferences.contains("token"));
}

TEST_F(SessionTest, SaysNothingInTheNameOfWhoeverSignsInNext) {
    service.addUser("ann", "ann@example.com", "secret-2");
    waitFor(client->session.login("li", "secret-1"));
    service.breakNext({.path = "/rooms/", .delayMs = 400, .status = 401});
    const Task<HttpReply> review = client->session.sendAuthorized("/rooms/", "POST", Json{{"name", "li's"}});
    waitFor(clock.wait(100ms));
    waitFor(client->session.logout());
    waitFor(client->session.login("ann", "secret-2"));
    EXPECT_THROW(waitFor(review), Failure);
    EXPECT_EQ(service.requestCount("/rooms/"), 1);
    EXPECT_EQ(client->session.username(), "ann");

    service.setAccessTokenSeconds(30);
    waitFor(client->session.login("li", "secret-1"));
    service.breakNext({.path = "/auth/refresh", .delayMs = 300});
    const Task<HttpReply> waiting = client->session.sendAuthorized("/rooms/", "POST", Json{{"name", "li's"}});
    waitFor(clock.wait(100ms));
    waitFor(client->session.logout());
    waitFor(client->session.login("ann", "secret-2"));
    EXPECT_THROW(waitFor(waiting), Cancelled);
    EXPECT_EQ(service.requestCount("/rooms/"), 1);

    service.breakNext({.path = "/rooms/", .delayMs = 300, .status = 200});
    const Task<HttpReply> late = client->session.sendAuthorized("/rooms/");
    waitFor(clock.wait(100ms));
    waitFor(client->session.logout());
    EXPECT_THROW(waitFor(late), Cancelled) << "it is not for the next one either";
}

TEST_F(SessionTest, SignsInWholeOrNotAtAll) {
    service.breakNext({.path = "/users/me", .times = 5, .drop = true});
    EXPECT_NE(failure(client->session.login("li", "secret-1")), "");
    EXPECT_FALSE(client->session.isSignedIn());
    EXPECT_EQ(service.requestCount("/token"), 1);
    service.forgetFaults();

    service.breakNext({.path = "/users/me", .times = 2, .status = 401});
    EXPECT_EQ(failure(client->session.login("li", "secret-1")), "登录已过期，请重新登录");
    EXPECT_FALSE(client->session.isSignedIn());

    service.breakNext({.path = "/users/me", .status = 500});
    EXPECT_EQ(failure(client->session.login("li", "secret-1")), "");
    restart();
    EXPECT_EQ(client->session.username(), "li") << "the token was stored, and the next start knows who it is";

    service.breakNext({.path = "/users/me", .status = 200, .body = "{}"});
    waitFor(client->session.refreshUserInfo());
    EXPECT_EQ(client->session.username(), "li");
    service.breakNext({.path = "/users/me", .status = 200, .body = R"({"id": "7", "username": "ann"})"});
    waitFor(client->session.refreshUserInfo());
    EXPECT_EQ(client->session.userId(), 7);
    EXPECT_EQ(client->session.username(), "ann");
}

TEST_F(SessionTest, ARefreshWithoutAnAnswerHoldsUpOnlyOneClick) {
    service.setAccessTokenSeconds(30);
    waitFor(client->session.login("li", "secret-1"));
    service.breakNext({.path = "/auth/refresh", .status = 500});
    waitFor(client->api.get("/users/me"));
    service.breakNext({.path = "/auth/refresh", .delayMs = 3000});
    const milliseconds start = clock.elapsed();
    EXPECT_EQ(waitFor(client->api.get("/users/me")).status, 200);
    EXPECT_LT(clock.elapsed() - start, 2s);
}

TEST_F(SessionTest, TellsWhyNoAnswerCame) {
    service.breakNext({.path = "/users/me", .delayMs = 2000});
    EXPECT_THROW(waitFor(client->api.get("/users/me", HttpHeaders(), 50ms)), ApiTimeoutException);
    service.stop();
    EXPECT_THROW(waitFor(client->api.get("/users/me")), ApiNetworkException);
    EXPECT_THROW(waitFor(client->api.request("patch", "/users/me")), Failure);
}

TEST_F(SessionTest, AnAnswerWithoutEndIsNotReadToItsEnd) {
    QDir().mkpath(service.mediaFolder());
    QFile file(service.mediaFolder() + "/endless");
    ASSERT_TRUE(file.open(QIODevice::WriteOnly) && file.resize(1 << 30));
    EXPECT_EQ(failure([](ApiClient& api) -> Task<> { co_await api.get("/media/endless"); }(client->api)),
              "内容过大");
}

TEST_F(SessionTest, KeepsTheLastConfiguration) {
    const QJsonObject features{{"android", QJsonObject{{"room", false}}},
                               {"room", true},
                               {"emby", "true"},
                               {"resource_hall", QJsonValue::Null}};
    service.changeConfiguration({{"features", features}});
    const Task<bool> second = client->config.ensureInitialized();
    EXPECT_TRUE(waitFor(client->config.ensureInitialized()));
    EXPECT_TRUE(waitFor(second));
    EXPECT_TRUE(waitFor(client->config.fetchFromServer()));
    EXPECT_EQ(service.requestCount("/api/config"), 1);
    service.breakNext({.path = "/api/config", .status = 200, .body = R"({"maintenance_mode": true})"});
    EXPECT_FALSE(waitFor(client->config.fetchFromServer(true)));
    service.stop();
    client.reset();
    client = start();
    EXPECT_TRUE(waitFor(client->config.ensureInitialized()));
    EXPECT_FALSE(client->config.isFeatureEnabled("room"));
    EXPECT_FALSE(client->config.isFeatureEnabled("emby")) << "a text is not the truth value true";
    EXPECT_FALSE(client->config.isFeatureEnabled("resource_hall", false));
    client->config.enableFeatureOnAllPlatforms("room");
    EXPECT_TRUE(client->config.isFeatureEnabled("room"));
}

TEST_F(SessionTest, AnOlderConfigurationThatComesLateIsDropped) {
    service.breakNext(
        {.path = "/api/config", .delayMs = 400, .status = 200, .body = R"({"features": {"room": false}})"});
    const Task<bool> forNobody = client->config.fetchFromServer();
    waitFor(clock.wait(100ms));
    EXPECT_TRUE(waitFor(client->config.fetchFromServer(true)));
    EXPECT_TRUE(waitFor(forNobody));
    EXPECT_TRUE(client->config.isFeatureEnabled("room"));
}

TEST_F(SessionTest, LinksWaitUntilSomebodyIsSignedIn) {
    QStringList joined;
    client->links.add("room", [&](const QString& code) { joined << code; });
    client->links.handleLink("kivora://room/000000");
    client->links.handleLink("kivora://room/123456");
    EXPECT_EQ(joined, QStringList());
    waitFor(client->session.login("li", "secret-1"));
    client->links.processPending();
    client->links.processPending();
    EXPECT_TRUE(client->links.handleAppLink(service.origin() + "/r/654321/extra"));
    EXPECT_EQ(joined, QStringList({"123456", "654321"}));
    EXPECT_FALSE(client->links.handleAppLink("https://example.org/r/654321"));
    client->links.handleLink("kivora://dynamic/summer");
    EXPECT_TRUE(client->notices.isShown()) << "nothing opens it yet";

    service.breakNext({.path = "/users/me", .status = 401});
    service.breakNext({.path = "/auth/refresh", .status = 401});
    client->links.handleLink("kivora://room/111111");
    ASSERT_TRUE(waitUntil([&] { return !client->session.isSignedIn(); }));
    waitFor(client->session.login("li", "secret-1"));
    client->links.processPending();
    EXPECT_EQ(joined.mid(2), QStringList({"111111", "111111"})) << "its first session was over";
}
