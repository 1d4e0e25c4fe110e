/*
 * Drives a demo service over HTTP as several signed-in accounts and checks what it refuses them.
 * googletest builds a new fixture for each test, so each starts its own TestService and inherits
 * no changes from another. A test gets tokens by posting names to /token, sends requests with them
 * and compares the status, the refusal text or single fields. Within a test the order of requests
 * matters, since earlier ones use up attempts or set the scene for later ones.
 */
#include "service/test_service.h"

#include <QDate>
#include <QJsonArray>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QTest>
#include <gtest/gtest.h>

namespace {

/// What somebody may do to people who only meet him.
class StrangersTest : public testing::Test {
protected:
    StrangersTest()
        : service({"--demo"}) {}

    // Name and password are joined into the form body without escaping, so they must not contain
    // "&", "+" or "%".
    TestService::Answer signIn(const QString& name, const char* password = "kivora-demo") {
        return service.postForm("/token", ("username=" + name + "&password=" + password).toUtf8());
    }
    // A failed sign-in gives an empty token here and shows only in the requests that use it.
    QString tokenOf(const QString& name) { return signIn(name).json()["access_token"].toString(); }

    TestService service;
};

} // namespace

TEST_F(StrangersTest, NobodyTriesOutCodesOrPasswords) {
    const QString demo = tokenOf("demo"), moon = tokenOf("moon");
    // Ten wrong guesses, 000000 to 000009, use up moon's attempts, so they have to come before the
    // checks for 429.
    for (int code = 0; code < 10; ++code)
        EXPECT_EQ(service.get("/rooms/00000" + QString::number(code), moon).status, 404);
    // Even a room that exists now answers 429, so moon can't tell a right code from a wrong one.
    // The demo account made no guesses and still gets in.
    for (const auto& [method, action] : {std::pair("POST", "/join"), {"POST", "/leave"}, {"GET", ""}})
        EXPECT_EQ(service.send(method, QString("/rooms/520520") + action, {}, moon).status, 429) << action;
    EXPECT_EQ(service.get("/rooms/520520", demo).status, 200);

    // The eleventh attempt has the right password and is refused all the same. That moon can still
    // sign in shows that the block doesn't hit everybody.
    for (int i = 0; i < 10; ++i)
        EXPECT_EQ(signIn("xiaoyu", "wrong").status, 400);
    EXPECT_EQ(signIn("xiaoyu").detail().toStdString(), "尝试次数过多，请一分钟后再试");
    EXPECT_EQ(signIn("moon").status, 200);
}

TEST_F(StrangersTest, TextsAndAddressesForOthersHaveLimits) {
    const QString demo = tokenOf("demo"), moon = tokenOf("moon");
    const QString name200(200, 'a'), text10000(10'000, 'a');
    // Lengths are tried at the limit and one above it. The family emoji takes 8 UTF-16 units, so
    // 500 of them are 4000 units yet count as 500 characters. The "a" with 10'000 combining
    // accents is the opposite case: one visible character, which must still be refused.
    const struct {
        const char* path;
        QJsonObject body;
        const char* refusal;
    } cases[] = {
        {"/api/reviews", {{"title", name200}, {"content", text10000}}, ""},
        {"/api/reviews", {{"title", name200 + 'a'}, {"content", "a"}}, "标题不能超过200个字符"},
        {"/api/reviews", {{"title", "a"}, {"content", text10000 + 'a'}}, "内容不能超过10000个字符"},
        {"/api/reviews/1/comments", {{"content", QString("👩‍👩‍👧").repeated(500)}}, ""},
        {"/api/reviews/1/comments", {{"content", QString(501, 'a')}}, "评论不能超过500个字符"},
        {"/api/reviews/1/comments",
         {{"content", "a" + QString(10'000, QChar(0x301))}},
         "评论不能超过500个字符"},
        {"/admin/announcements/",
         {{"title", "a"}, {"content", text10000 + 'a'}, {"type", "notice"}},
         "内容不能超过10000个字符"},
        {"/rooms/", {{"name", name200 + 'a'}}, "房间名称不能超过200个字符"},
    };
    for (const auto& one : cases)
        EXPECT_EQ(service.send("POST", one.path, one.body, demo).detail().toStdString(), one.refusal)
            << one.path;

    // An address naming a device on the server's own machine must not come back in a room or a
    // profile; a missing field fails the comparison too.
    const char* const device = "file:///dev/zero";
    const QJsonObject room =
        service.send("POST", "/rooms/", {{"name", "a"}, {"video_avatar", device}}, moon).json();
    EXPECT_EQ(room["video_avatar"], QJsonValue(""));
    const QJsonObject profile =
        service.send("PUT", "/users/me/profile", {{"username", "moon"}, {"avatar_url", device}}, moon).json();
    EXPECT_EQ(profile["avatar_url"], QJsonValue(""));
}

TEST_F(StrangersTest, NamesShowAllTheirLetters) {
    const QString moon = tokenOf("moon");
    // The token is fetched once, before the first renaming, and has to outlast the changes of
    // name.
    const auto rename = [&](const QString& name) {
        return service.send("PUT", "/users/me/profile", {{"username", name}}, moon).status;
    };
    for (const char* name : {"de\u200Bmo", "demo\u200D", "demo\uFE0F", "\u3164", "demo\u202E", "de\u00ADmo"})
        EXPECT_EQ(rename(QString::fromUtf8(name)), 400) << name;
    // Joiners and variation selectors belong to these emoji, so banning the characters everywhere
    // would fail here.
    for (const char* name : {"一家👩‍👩‍👧", "月亮❤️", "第1️⃣名", "👩🏽‍🚀"})
        EXPECT_EQ(rename(QString::fromUtf8(name)), 200) << name;
}

TEST_F(StrangersTest, WhoWantsNoChatsIsLeftAlone) {
    const QString demo = tokenOf("demo"), moon = tokenOf("moon"), may = tokenOf("阿may");
    const QJsonValue id = service.get("/users/me", moon).json()["id"];
    const auto chat = [&](const QString& token) {
        return service.send("POST", "/api/social/chat/create", {{"other_user_id", id}}, token).status;
    };
    EXPECT_EQ(chat(demo), 200);
    // The demo account opens its chat before this setting changes, while 阿may has none yet and so
    // meets the refusal.
    service.send("PUT", "/api/social/users/config", {{"allow_private_chat", false}}, moon);
    EXPECT_EQ(chat(demo), 200) << "they have a chat already";
    EXPECT_EQ(chat(may), 403);
}

TEST_F(StrangersTest, DeletedAccountsAreNotMet) {
    const QString demo = tokenOf("demo");
    // Checking in puts the account on the leaderboard; without that, its absence at the end would
    // prove nothing.
    EXPECT_EQ(service.send("POST", "/api/check_in/daily", {}, tokenOf("前排靠左")).status, 200);
    const auto isListed = [&](const QString& name) {
        return service.get("/api/check_in/leaderboard", demo).body.contains(name.toUtf8());
    };
    EXPECT_TRUE(isListed("前排靠左"));
    EXPECT_EQ(
        service.send("POST", "/admin/deletion-requests/1/process", {{"action", "approve"}}, demo).status,
        200);
    const QJsonArray gone = service.get("/admin/users?search=deleted_", demo).json()["data"].toArray();
    // Stops the test here if the list is empty, because gone[0] is read below.
    ASSERT_EQ(gone.size(), 1);
    const QString path = "/api/social/users/" + QString::number(gone[0]["id"].toInt()) + "/follow";
    EXPECT_EQ(service.send("POST", path, {}, demo).status, 404);
    // Searches for the new name, since the old one would vanish through the renaming alone.
    EXPECT_FALSE(isListed(gone[0]["username"].toString()));
}

TEST_F(StrangersTest, AnUnreadableReportSpoilsNoFigures) {
    const QString demo = tokenOf("demo");
    QNetworkAccessManager network;
    QNetworkRequest request(QUrl(service.origin() + "/api/usage/record"));
    request.setRawHeader("Authorization", "Bearer " + tokenOf("moon").toUtf8());
    request.setHeader(QNetworkRequest::ContentTypeHeader, "application/json");
    // The body has a raw control character and a line break inside a string, which JSON forbids,
    // so it is posted as bytes. Only the arrival of an answer matters, not its status.
    const std::unique_ptr<QNetworkReply> reply(network.post(request, "{\"device_info\":\"a\x01\nb\"}"));
    ASSERT_TRUE(QTest::qWaitFor([&] { return reply->isFinished(); }));
    const QString today = QDate::currentDate().toString(Qt::ISODate);
    // Both dates are today, so the figures cover the moment of the broken report.
    for (const char* page : {"/api/usage/stats", "/api/admin/observability"})
        EXPECT_EQ(service.get(QStringLiteral("%1?start_date=%2&end_date=%2").arg(page, today), demo).status,
                  200)
            << page;
}

TEST_F(StrangersTest, AnAnswerCountsEachOptionOnce) {
    // A repeated option, four options and the option 9 are refused. The accepted answer comes
    // last, so the refusals before it must not count as moon's answer to the survey.
    const struct {
        QJsonArray chosen;
        int status;
    } cases[] = {{{1, 1}, 422}, {{1, 2, 3, 4}, 422}, {{1, 9}, 422}, {{1, 2, 3}, 200}};
    const QString moon = tokenOf("moon");
    for (const auto& [chosen, status] : cases)
        EXPECT_EQ(
            service.send("POST", "/api/survey_answers", {{"survey_id", "2"}, {"option_ids", chosen}}, moon)
                .status,
            status)
            << chosen.size();
}
