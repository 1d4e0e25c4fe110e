/*
 * Exercises a service from outside, over HTTP and WebSocket, and compares statuses, JSON and raw
 * bodies with what clients may rely on. A test adds accounts or starts with demo content, signs in
 * for a token, and passes that token along with its later requests. Codes sent by mail are read
 * back through the TestService object, which also shortens lifetimes, restarts the service and
 * injects faults. State builds up inside a test, so the order of requests matters: a code, session
 * or room made early is often used up, replaced or deleted further down.
 */
#include "service/test_service.h"

#include <QElapsedTimer>
#include <QFile>
#include <QJsonArray>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QTest>
#include <QWebSocket>
#include <gtest/gtest.h>

namespace {

// GoogleTest builds a new fixture for each TEST_F, so accounts and rooms from one test don't reach
// the next, and tests can reuse names such as "li". Tests that need command-line options use plain
// TEST and make their own TestService.
class ServiceTest : public testing::Test {
protected:
    // The form body is joined as it stands, without percent-encoding, so names and passwords
    // passed here must not contain characters such as "&", "+" or "%". The JSON comes back
    // whatever the status, which lets callers read "detail" after a refused sign-in.
    QJsonObject signIn(const QString& name, const QString& password = "secret1") {
        return service.postForm("/token", ("username=" + name + "&password=" + password).toUtf8()).json();
    }
    // Signs in anew on each call with the default password, so it gives an empty string once the
    // account's password is no longer "secret1". Keep the result in a variable where a test needs
    // one particular session.
    QString tokenOf(const QString& name) { return signIn(name)["access_token"].toString(); }
    // Takes the whole answer of a sign-in or of an earlier refresh and picks the refresh token out
    // of it, so answers can be chained from one call to the next.
    TestService::Answer refresh(const QJsonObject& session) {
        return service.send("POST", "/auth/refresh",
                            QJsonObject{{"refresh_token", session["refresh_token"]}});
    }

    TestService service;
};

// The detail is compared as std::string so that a mismatch prints as readable text. A failure is
// reported at the lines in here and doesn't stop the test, so loops should add a trace that names
// their case.
void expectRefused(const TestService::Answer& answer, int status, const char* detail) {
    EXPECT_EQ(answer.status, status);
    EXPECT_EQ(answer.detail().toStdString(), detail);
}

TEST_F(ServiceTest, RegistersOnlyWithAWorkingCodeAndFreeNames) {
    service.addUser("li", "li@example.com", "secret1");
    service.send("POST", "/send-verify-code", QJsonObject{{"email", "new@example.com"}});
    // This one code serves the whole table below and the successful registration after it, so a
    // refused registration must not use it up, and the single wrong guess in the last row must not
    // spoil it.
    const QString code = service.mailedCode("new@example.com");
    const QString inviter =
        service.get("/api/promotion/info", tokenOf("li")).json()["promotion_code"].toString();

    // A null code stands for the code that was really mailed, which isn't known when the table is
    // written. The detail is the refusal expected for that row.
    struct Case {
        const char *username, *email, *password, *code, *invitation, *detail;
    };
    const Case refused[] = {
        {"LI", "new@example.com", "secret1", nullptr, "", "用户名已被使用"},
        {"wang", "LI@example.com", "secret1", nullptr, "", "该邮箱已被注册"},
        {"wang", "new@example", "secret1", nullptr, "", "邮箱格式不正确"},
        {"wang", "new@example.com", "12345", nullptr, "", "密码长度至少6位"},
        {"li@example.com", "new@example.com", "secret1", nullptr, "", "用户名不能包含@"},
        {"wang", "new@example.com", "secret1", nullptr, "nobody", "邀请码无效"},
        {"wang", "new@example.com", "secret1", "wrong", "", "验证码错误"},
    };
    for (const Case& one : refused)
        expectRefused(service.send("POST", "/register",
                                   QJsonObject{{"username", one.username},
                                               {"email", one.email},
                                               {"password", one.password},
                                               {"verification_code", one.code ? one.code : code},
                                               {"invite_code", one.invitation}}),
                      400, one.detail);

    // The blanks around the name are deliberate: the account must come out as "wang".
    const QJsonObject good{{"username", " wang "},
                           {"email", "new@example.com"},
                           {"password", "secret1"},
                           {"verification_code", code},
                           {"invite_code", inviter}};
    EXPECT_EQ(service.send("POST", "/register", good).status, 200);
    // Signs in with the address in place of the name, which the token request accepts as well.
    // That is also why a name containing "@" is refused above.
    const QJsonObject me = service.get("/users/me", tokenOf("new@example.com")).json();
    EXPECT_EQ(me["username"].toString(), "wang");
    EXPECT_EQ(me["is_admin"], QJsonValue(false));
    EXPECT_TRUE(me["avatar_url"].isNull());
    // The invitation has to show up on the inviter's side, not just be accepted at registration.
    const QJsonValue invited = service.get("/api/promotion/info", tokenOf("li")).json()["invited_users"];
    EXPECT_EQ(invited[0]["username"].toString(), "wang");
}

TEST_F(ServiceTest, ACodeWearsOutAndExpires) {
    service.addUser("li", "li@example.com", "secret1");
    const auto ask = [&] {
        service.send("POST", "/login-with-code-request", QJsonObject{{"email", "li@example.com"}});
    };
    const auto use = [&](const QString& code) {
        return service.send("POST", "/login-with-code",
                            QJsonObject{{"email", "li@example.com"}, {"verification_code", code}});
    };

    ask();
    EXPECT_EQ(use(service.mailedCode("li@example.com")).status, 200);
    // Nothing new was requested since the successful login, so this is a second use of a spent
    // code. It gets the same message as a code that ran out.
    expectRefused(use(service.mailedCode("li@example.com")), 400, "验证码已过期，请重新获取");

    ask();
    // Five wrong guesses get the ordinary message. The sixth attempt carries the mailed code and
    // is still refused, because the guesses have worn it out.
    for (int i = 0; i < 5; ++i)
        expectRefused(use("no"), 400, "验证码错误");
    expectRefused(use(service.mailedCode("li@example.com")), 400, "验证码错误次数过多，请重新获取");

    // A lifetime of zero makes the next code too old by the time it is used, so nothing has to
    // wait. The new request also replaces the worn-out code: the message changes from too many
    // attempts to expired.
    service.setMailedCodeSeconds(0);
    ask();
    expectRefused(use(service.mailedCode("li@example.com")), 400, "验证码已过期，请重新获取");
    expectRefused(service.send("POST", "/login-with-code-request", QJsonObject{{"email", "no@example.com"}}),
                  404, "该邮箱未注册");
}

TEST_F(ServiceTest, SessionsEndRefreshAndSurviveALostAnswer) {
    service.addUser("li", "li@example.com", "secret1");
    EXPECT_EQ(signIn("li", "wrong")["detail"].toString(), "用户名或密码错误");
    // Taken while tokens still have their usual lifetime. The refresh chain further down starts
    // from this session.
    const QJsonObject first = signIn("li");

    // tokenOf() signs in after the change, so its token has run out on arrival. The lifetime must
    // go back up before the rest, which needs access tokens that work.
    service.setAccessTokenSeconds(0);
    expectRefused(service.get("/users/me", tokenOf("li")), 401, "登录已过期，请重新登录");
    service.setAccessTokenSeconds(600);
    expectRefused(service.get("/users/me"), 401, "未登录");
    expectRefused(service.get("/users/me", first["access_token"].toString() + "x"), 401,
                  "登录已过期，请重新登录");

    // The first refresh loses its answer, so the client still holds only the old refresh token and
    // has to be able to use it again. Once the session from the second try has itself been
    // refreshed, the old token is finished: first gives second, second gives third, and then first
    // is refused. The restart in between shows that sessions are not kept in memory alone.
    service.breakNext({.path = "/auth/refresh", .loseReply = true});
    refresh(first);
    const QJsonObject second = refresh(first).json();
    service.restart();
    const QJsonObject third = refresh(second).json();
    EXPECT_EQ(service.get("/users/me", third["access_token"].toString()).status, 200);
    expectRefused(refresh(first), 401, "登录已过期，请重新登录");

    // Logging out names just the refresh token, but the access token of the same session has to
    // stop working too, even though its 600 seconds are not over.
    service.send("POST", "/auth/logout", QJsonObject{{"refresh_token", third["refresh_token"]}});
    EXPECT_EQ(refresh(third).status, 401);
    EXPECT_EQ(service.get("/users/me", third["access_token"].toString()).status, 401);
}

TEST_F(ServiceTest, ANewPasswordSignsOutEverywhereAndANewAddressReplacesTheOld) {
    service.addUser("li", "li@example.com", "secret1");
    service.addUser("wang", "wang@example.com", "secret1");
    // Must be fetched before the reset, as it stands for a device that was signed in with the old
    // password.
    const QString old = tokenOf("li");
    service.send("POST", "/reset-password-request", QJsonObject{{"email", "li@example.com"}});
    EXPECT_EQ(service
                  .send("POST", "/reset-password",
                        QJsonObject{{"email", "li@example.com"},
                                    {"verification_code", service.mailedCode("li@example.com")},
                                    {"new_password", "secret2"}})
                  .status,
              200);
    EXPECT_EQ(service.get("/users/me", old).status, 401);
    const QString token = signIn("li", "secret2")["access_token"].toString();

    // Uses the token from the sign-in with the new password. The current password is asked for as
    // well, so a valid token alone can't move the account to another address.
    const auto ask = [&](const char* email, const char* password) {
        return service.send("POST", "/users/me/email/change-request",
                            QJsonObject{{"new_email", email}, {"password", password}}, token);
    };
    expectRefused(ask("li@new.com", "secret1"), 400, "密码错误");
    expectRefused(ask("wang@example.com", "secret2"), 400, "该邮箱已被注册");
    EXPECT_EQ(ask("li@new.com", "secret2").status, 200);
    // The code belongs to li's request. Sent with wang's token it is refused, and that attempt
    // must leave it usable for li on the next line.
    const QJsonObject change{{"new_email", "li@new.com"},
                             {"verification_code", service.mailedCode("li@new.com")}};
    EXPECT_EQ(service.send("POST", "/users/me/email/change", change, tokenOf("wang")).status, 400);
    // The answer brings an access token of its own, and that is the one checked afterwards. The
    // old address then fails with the same message as a wrong password, so it doesn't reveal that
    // it was once in use.
    const QJsonObject changed = service.send("POST", "/users/me/email/change", change, token).json();
    EXPECT_EQ(changed["email"].toString(), "li@new.com");
    EXPECT_EQ(service.get("/users/me", changed["access_token"].toString()).status, 200);
    EXPECT_EQ(signIn("li@example.com", "secret2")["detail"].toString(), "用户名或密码错误");
}

TEST_F(ServiceTest, TheAdministrationIsForAdministrators) {
    service.addUser("li", "li@example.com", "secret1");
    // A new address for administrators is covered only once it has a row here. The requests carry
    // no useful body, and ids such as 1 may belong to nothing, so permission has to be checked
    // before the body is validated or the item looked up. Otherwise a 422 or 404 would come back
    // in place of the refusal.
    const struct {
        const char* method;
        const char* path;
    } addresses[] = {
        {"GET", "/api/admin/config"},
        {"POST", "/api/admin/config/set"},
        {"GET", "/room/active"},
        {"POST", "/api/app/versions"},
        {"DELETE", "/admin/rooms/1"},
        {"GET", "/admin/stickers/gif-store"},
        {"DELETE", "/admin/stickers/gif-store/1"},
        {"POST", "/api/dynamic_ui/friday-night"},
        {"GET", "/api/surveys/1/answers"},
        {"POST", "/admin/announcements/"},
        {"POST", "/admin/rooms/broadcast"},
        {"PUT", "/api/admin/screenings/1"},
        {"PUT", "/api/admin/reports/1"},
        {"POST", "/api/social/admin/reported-users/1/ban"},
        {"POST", "/admin/deletion-requests/1/process"},
        {"POST", "/api/admin/room-bot"},
        {"GET", "/api/usage/stats"},
        {"GET", "/api/admin/observability"},
        {"PUT", "/admin/users/1"},
        {"POST", "/api/admin/device/ban"},
        {"PUT", "/api/social/users/title"},
    };
    for (const auto& one : addresses) {
        // Names the path in a failure, since expectRefused() reports its own lines for each of the
        // rows.
        SCOPED_TRACE(one.path);
        // No token means 401, while a valid token of an ordinary user means 403.
        expectRefused(service.send(one.method, one.path), 401, "未登录");
        expectRefused(service.send(one.method, one.path, {}, tokenOf("li")), 403, "需要管理员权限");
    }
}

TEST(ServiceDemo, WhoeverIsDisabledStaysOutsideUntilEnabled) {
    // The second option sets the password that an administrator's reset gives to an account. The
    // sign-in near the end depends on it being "246810".
    TestService service({"--demo", "--reset-password", "246810"});
    const auto signIn = [&](const char* name, const char* password = "kivora-demo") {
        return service.postForm("/token", QByteArray("username=") + name + "&password=" + password);
    };
    const QString admin = signIn("demo").json()["access_token"].toString();
    // Takes the first match of the search, so the name has to be distinctive enough to come first.
    // With no match the id becomes "0". Searching for "XIAOYU" below also shows that case is
    // ignored.
    const auto idOf = [&](const char* name) {
        const QJsonObject found = service.get(QString("/admin/users?search=") + name, admin).json();
        return QString::number(found["data"][0]["id"].toInt());
    };
    const auto change = [&](const QString& id, const QJsonObject& changes) {
        return service.send("PUT", "/admin/users/" + id, changes, admin);
    };
    const QString xiaoyu = idOf("XIAOYU");
    const QJsonObject session = signIn("xiaoyu").json();
    const QString token = session["access_token"].toString();
    // Two on one machine, and the administrator on it, too.
    for (const QString& user : {token, signIn("moon").json()["access_token"].toString(), admin})
        service.get("/users/me", user, {{"X-Device-Id", "laptop"}});

    // An administrator who could disable the account in use might leave nobody able to undo it.
    expectRefused(change(idOf("demo"), {{"is_active", false}}), 400, "不能禁用自己的账号");
    // Disabling has to close each way in: the access token, the refresh token, the password and a
    // mailed code. The two tokens were issued beforehand, so they must be ended and not merely no
    // longer handed out.
    EXPECT_EQ(change(xiaoyu, {{"is_active", false}}).json()["is_active"], QJsonValue(false));
    expectRefused(service.get("/users/me", token), 401, "登录已过期，请重新登录");
    EXPECT_EQ(service.send("POST", "/auth/refresh", {{"refresh_token", session["refresh_token"]}}).status,
              401);
    expectRefused(signIn("xiaoyu"), 403, "账号已被禁用");
    service.send("POST", "/login-with-code-request", {{"email", "xiaoyu@example.com"}});
    expectRefused(service.send("POST", "/login-with-code",
                               {{"email", "xiaoyu@example.com"},
                                {"verification_code", service.mailedCode("xiaoyu@example.com")}}),
                  403, "账号已被禁用");
    // Sharing the laptop has no effect yet, as this change disabled the account without banning
    // the device.
    EXPECT_EQ(signIn("moon").status, 200);

    change(xiaoyu, {{"is_active", true}});
    EXPECT_EQ(signIn("xiaoyu").status, 200);
    // With the device banned as well, moon is shut out for having been seen on the same laptop.
    // The administrator was seen there too and must keep access, or the ban could not be lifted.
    change(xiaoyu, {{"is_active", false}, {"ban_device", true}});
    expectRefused(signIn("moon"), 403, "账号已被禁用");
    EXPECT_EQ(service.get("/users/me", admin).status, 200);
    const QJsonValue ban = service.get("/api/admin/device/bans?page=1&page_size=20", admin).json()["data"][0];
    EXPECT_EQ(ban["device_id"].toString(), "laptop");
    EXPECT_EQ(ban["reason"].toString(), "违规行为");
    // Three accounts used the laptop, but the administrator isn't counted, which leaves xiaoyu and
    // moon.
    EXPECT_EQ(ban["affected_users_count"].toInt(), 2);

    // The account has to be enabled again first, because a disabled one is refused with 403 and
    // the two passwords could not be told apart.
    change(xiaoyu, {{"is_active", true}});
    EXPECT_EQ(service.send("POST", "/admin/users/" + xiaoyu + "/reset-password", {}, admin).status, 200);
    EXPECT_EQ(signIn("xiaoyu").status, 400);
    EXPECT_EQ(signIn("xiaoyu", "246810").status, 200);
    // One acceptable change and one clashing change are sent together, and the clash refuses the
    // request.
    expectRefused(change(xiaoyu, {{"username", "小雨"}, {"email", "moon@example.com"}}), 400,
                  "该邮箱已被注册");
    // Sends the address the account already has, and its own name in another case. Neither may
    // count as taken by someone else.
    EXPECT_EQ(change(xiaoyu, {{"username", "Xiaoyu"}, {"email", "xiaoyu@example.com"}}).json()["username"],
              QJsonValue("Xiaoyu"));
}

TEST_F(ServiceTest, RoomsBelongToTheirOwner) {
    for (const char* name : {"li", "wang", "chen"})
        service.addUser(name, QString(name) + "@example.com", "secret1");
    const QString li = tokenOf("li"), wang = tokenOf("wang"), chen = tokenOf("chen");
    // Compared as a whole with the created room, so the owner must get each field back unchanged,
    // including "audio_url", which only the first episode has.
    const QJsonArray episodes{
        QJsonObject{{"name", "第1集"}, {"url", "http://a/1"}, {"audio_url", "http://a/2"}},
        QJsonObject{{"name", "第2集"}, {"url", "http://a/3"}}};
    // The "owner_id" of 99 must have no effect: the owner comes from the token, as the check on
    // "owner_username" shows. A null "video_avatar" has to be accepted.
    const QJsonObject room = service
                                 .send("POST", "/rooms/",
                                       QJsonObject{{"name", "夜场"},
                                                   {"video_urls", episodes},
                                                   {"max_members", 2},
                                                   {"is_private", true},
                                                   {"video_avatar", QJsonValue()},
                                                   {"headers", "{\"Cookie\":\"drive=1\"}"},
                                                   {"owner_id", 99}},
                                       li)
                                 .json();
    const QString path = "/rooms/" + room["room_code"].toString();
    EXPECT_EQ(room["room_code"].toString().size(), 6);
    EXPECT_EQ(room["owner_username"].toString(), "li");
    EXPECT_EQ(room["video_urls"].toArray(), episodes);

    expectRefused(service.get(path, wang), 403, "您不在该房间中");
    EXPECT_EQ(service.send("POST", path + "/join", {}, wang).status, 200);
    // The owner counts as a member, so wang is the second of two and chen finds the room full.
    // Members receive the headers, cookie included, because they need them to play the video.
    const QJsonObject joined = service.get(path, wang).json();
    EXPECT_EQ(joined["current_members"].toInt(), 2);
    EXPECT_EQ(joined["headers"].toString(), "{\"Cookie\":\"drive=1\"}");
    expectRefused(service.send("POST", path + "/join", {}, chen), 403, "房间已满");
    expectRefused(service.send("POST", "/rooms/000000/join", {}, chen), 404, "房间不存在");
    expectRefused(service.send("PUT", path, QJsonObject{{"name", "我的"}}, wang), 403,
                  "只有房主可以执行此操作");
    expectRefused(service.send("DELETE", path, {}, wang), 403, "只有房主可以执行此操作");
    expectRefused(service.send("POST", path + "/leave", {}, chen), 400, "您不在该房间中");

    // Opens the room to everybody's list, which the checks on what an outsider sees depend on.
    EXPECT_EQ(
        service.send("PUT", path, QJsonObject{{"is_private", false}, {"current_episode", 1}}, li).status,
        200);
    const QJsonObject forChen = service.get("/rooms_new/?slim=1", chen).json();
    EXPECT_TRUE(forChen["private_rooms"].toArray().isEmpty());
    EXPECT_EQ(forChen["public_rooms"][0]["episode_count"].toInt(), 2);
    const QString ofLi = "/api/social/users/" + QString::number(room["owner_id"].toInt()) + "/rooms";
    // Searches the raw bodies, so a cookie or video address is caught in whatever field it turns
    // up. The episode name must be there, which rules out passing with an empty answer.
    for (const QString& address : {QString("/rooms_new/"), QString("/rooms/"), path, ofLi}) {
        const QByteArray seen = service.get(address, chen).body;
        EXPECT_TRUE(seen.contains("第2集")) << address.toStdString();
        EXPECT_FALSE(seen.contains("drive=1") || seen.contains("http://a/")) << address.toStdString();
    }
    // The room is public now, yet wang finds it under "private_rooms" and chen under
    // "public_rooms". For a member it goes into the former and is not listed twice.
    const QJsonObject forWang = service.get("/rooms/", wang).json();
    EXPECT_EQ(forWang["private_rooms"][0]["current_episode"].toInt(), 1);
    EXPECT_TRUE(forWang["public_rooms"].toArray().isEmpty());

    EXPECT_EQ(service.send("POST", path + "/leave", {}, wang).status, 200);
    EXPECT_EQ(service.send("DELETE", path, {}, li).status, 200);
    EXPECT_EQ(service.get(path, li).status, 404);
}

TEST_F(ServiceTest, NoStrangerFillsTheListOfRooms) {
    for (const char* name : {"li", "wang", "chen"})
        service.addUser(name, QString(name) + "@example.com", "secret1");
    // Each room carries 70,000 characters of subtitles. Three of them make 210,000, so the limit
    // of 100,000 bytes below can't be met if the list includes subtitles.
    const auto open = [&](const QString& owner, const QString& episode, int episodes) {
        QJsonArray list;
        for (int i = 0; i < episodes; ++i)
            list.append(QJsonObject{{"name", episode}, {"url", "http://a/1"}});
        const QJsonObject room{{"name", owner}, {"video_urls", list}, {"subtitles", QString(70'000, 'x')}};
        EXPECT_EQ(service.send("POST", "/rooms/", room, tokenOf(owner)).status, 200);
    };
    // The control character has to be gone from the listed name, which is expected as "第1集".
    open("li", QString("第\u0001") + "1集", 2);
    // A thousand names of 200 characters are 200,000 characters for a single room, and "长" takes
    // three bytes in UTF-8. The list therefore has to shorten what it shows, while "episode_count"
    // still gives the full 1000.
    for (const QString& episode : {QString(200, QChar(1)), QString(200, u'长')})
        open("wang", episode, 1000);
    const QByteArray seen = service.get("/rooms_new/?slim=1", tokenOf("chen")).body;
    EXPECT_LT(seen.size(), 100'000);
    const QJsonArray rooms = QJsonDocument::fromJson(seen)["public_rooms"].toArray();
    ASSERT_EQ(rooms.size(), 3);
    EXPECT_EQ(rooms[0]["episode_count"].toInt(), 1000);
    // li's room was opened first and is expected last, so the list runs from newest to oldest.
    EXPECT_EQ(rooms[2]["video_urls"][0]["name"].toString(), "第1集");
    // The 2 is wang's id, which follows from being the second account added above. Changing the
    // order of the names there breaks this line.
    const QJsonObject own = service.get("/api/social/users/2/rooms", tokenOf("wang")).json();
    EXPECT_EQ(own["rooms"].toArray().size(), 2) << "his own, too, whatever else they hold";
}

TEST_F(ServiceTest, GivesOutMediaByRanges) {
    QFile file(service.mediaFolder() + "/clip.mp4");
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    QByteArray content;
    // The byte at offset n is the digit n % 10, so an expected range can be worked out by hand.
    for (int i = 0; i < 300000; ++i)
        content += QByteArray::number(i % 10);
    file.write(content);
    // Closing writes out what is still buffered. Without it the service could read a shorter file.
    file.close();

    struct Case {
        const char* range;
        int status;
        QByteArray body;
    };
    // Offsets run from 0 to 299999 and both ends of a range are included: 2-5 gives "2345",
    // 299998- gives the last two digits "89", and -3 means the final three, "789". An end beyond
    // the file is cut to its size, but a start at 300000 is already past the last byte and gives
    // 416.
    const Case cases[] = {{"", 200, content},
                          {"bytes=2-5", 206, "2345"},
                          {"bytes=299998-", 206, "89"},
                          {"bytes=-3", 206, "789"},
                          {"bytes=10-999999999", 206, content.mid(10)},
                          {"bytes=300000-", 416, {}}};
    for (const Case& one : cases) {
        const auto answer = service.get("/media/clip.mp4", {}, {{"Range", one.range}});
        EXPECT_EQ(answer.status, one.status) << one.range;
        // The body of a 416 is left open, so just its status is checked.
        EXPECT_TRUE(one.status == 416 || answer.body == one.body) << one.range;
    }
    ASSERT_TRUE(QDir(service.mediaFolder()).mkpath("series/01") &&
                file.copy(service.mediaFolder() + "/series/01/#1.mp4"));
    // "#" would begin the fragment of a URL and never reach the service, hence %23.
    EXPECT_EQ(service.get("/media/series/01/%231.mp4").body, content);
    // Paths that lead out of the media folder, plainly or percent-encoded, must answer just as a
    // missing file does.
    for (const char* outside :
         {"/media/..%2Fservice.sqlite", "/media/%2e%2e", "/media/series/../../service.sqlite",
          "/media//etc/passwd", "/media/", "/media/missing.mp4"})
        EXPECT_EQ(service.get(outside).status, 404) << outside;
}

TEST_F(ServiceTest, BreaksOnDemandAndStaysResponsive) {
    service.addUser("li", "li@example.com", "secret1");
    service.breakNext({.path = "/api/config", .status = 503, .body = "<html>"});
    EXPECT_EQ(service.get("/api/config").status, 503);
    // Ten failures are ordered and one is used, so the next request succeeds only if
    // forgetFaults() drops the other nine. Status 0 means that no HTTP answer arrived.
    service.breakNext({.path = "/api/app/latest", .times = 10, .drop = true});
    EXPECT_EQ(service.get("/api/app/latest").status, 0);
    service.forgetFaults();
    EXPECT_EQ(service.get("/api/app/latest").status, 200);
    service.breakNext({.path = "/api/config", .cutAfter = 5});
    EXPECT_LE(service.get("/api/config").body.size(), 5);
    // Only "room" is given, and "emby" must keep its value: nested objects are merged, not
    // replaced.
    service.changeConfiguration({{"features", QJsonObject{{"room", false}}}});
    const QJsonValue features = service.get("/api/config").json()["features"];
    EXPECT_EQ(features["room"], QJsonValue(false));
    EXPECT_EQ(features["emby"], QJsonValue(true));
    // Counts the 503, the answer cut short and the complete one, so requests that hit a fault are
    // included. It has to stay ahead of the further request for the same path below.
    EXPECT_EQ(service.requestCount("/api/config"), 3);

    // Passwords are slow to check, which must hold nobody else up.
    QNetworkAccessManager network;
    QList<QNetworkReply*> slow;
    // These requests are started without waiting, so several password checks are pending together.
    // The replies belong to the manager and are deleted with it.
    for (int i = 0; i < 6; ++i) {
        QNetworkRequest request{QUrl(service.origin() + "/token")};
        request.setHeader(QNetworkRequest::ContentTypeHeader, "application/x-www-form-urlencoded");
        slow.append(network.post(request, "username=li&password=secret1"));
    }
    EXPECT_EQ(service.get("/api/config").status, 200);
    // At least one sign-in still being open shows that the configuration was answered without
    // waiting for them all.
    EXPECT_TRUE(std::any_of(slow.begin(), slow.end(), [](auto* reply) { return !reply->isFinished(); }));
}

TEST_F(ServiceTest, OpensSocketsBesideRequests) {
    QWebSocket socket;
    QString echo;
    // Both handlers are connected before open(), and the text is sent from the connected signal,
    // since nothing can be sent before the handshake is done.
    QObject::connect(&socket, &QWebSocket::connected, &socket, [&] { socket.sendTextMessage("你好"); });
    QObject::connect(&socket, &QWebSocket::textMessageReceived, &socket,
                     [&](const QString& text) { echo = text; });
    const QString address = service.origin().replace("http", "ws");
    socket.open(QUrl(address + "/test/echo"));
    // qWaitFor() keeps the event loop running, without which neither signal would arrive, and
    // gives up after its default timeout.
    EXPECT_TRUE(QTest::qWaitFor([&] { return echo == "你好"; }));
    EXPECT_EQ(service.get("/api/config").status, 200);

    QWebSocket lost;
    lost.open(QUrl(address + "/rooms/123456/nothing"));
    // UnknownSocketError is also what a socket reports before anything has gone wrong, so the wait
    // ends on a specific error.
    EXPECT_TRUE(QTest::qWaitFor([&] { return lost.error() != QAbstractSocket::UnknownSocketError; }));
}

TEST(ServiceDemo, IsAddedOnceAndFollowsThePort) {
    TestService service({"--demo"});
    // Signs in each time, so the comparison after the restart doesn't depend on an earlier token.
    const auto rooms = [&] {
        const auto session =
            service.postForm("/token", "username=demo@example.com&password=kivora-demo").json();
        return service.get("/rooms/", session["access_token"].toString()).json();
    };
    const QJsonObject first = rooms();
    EXPECT_GE(first["private_rooms"].toArray().size(), 1);
    EXPECT_TRUE(first["private_rooms"][0]["video_url"].toString().startsWith(service.origin() + "/media/"));
    service.restart();
    // Comparing the whole answer catches demo rooms added a second time as well as ids or
    // addresses that changed over the restart.
    EXPECT_EQ(rooms(), first);
}

TEST(ServiceDemo, WhatAdministratorsConfigureTakesEffectAndStays) {
    TestService service({"--demo"});
    const auto token = [&](const char* name) {
        return service.postForm("/token", QByteArray("username=") + name + "&password=kivora-demo")
            .json()["access_token"]
            .toString();
    };
    const QString admin = token("demo");
    // The value is sent as text even for a number, so the service has to check it against the key:
    // "many" is refused with 422 and "25" is taken.
    const auto setPoints = [&](const char* points) {
        const QJsonObject entry{{"key", "points_per_check_in"}, {"value", points}};
        return service.send("POST", "/api/admin/config/set", entry, admin).status;
    };
    EXPECT_EQ(setPoints("many"), 422);
    EXPECT_EQ(setPoints("25"), 200);
    // Comes after the setting was changed, as the points are read from this very check-in.
    service.send("POST", "/api/check_in/daily", {}, admin);
    const QJsonObject checkIns = service.get("/api/check_in/status", admin).json()["data"].toObject();
    EXPECT_EQ(checkIns["recent_check_ins"][0]["points"].toInt(), 25);

    const QJsonObject written{{"allow_registration", false}, {"starter_playlist", QJsonArray()}};
    EXPECT_EQ(service.send("POST", "/api/admin/config", written, admin).status, 200);
    // With registration closed, the refusal already comes when a code is requested.
    expectRefused(service.send("POST", "/send-verify-code", QJsonObject{{"email", "new@example.com"}}), 403,
                  "暂未开放注册");
    // Starting again with demo content must not overwrite what was stored. An empty playlist is a
    // choice to be kept, not a gap to be filled.
    service.restart();
    const QJsonObject published = service.get("/api/config").json();
    EXPECT_EQ(published["allow_registration"], QJsonValue(false));
    EXPECT_EQ(published["starter_playlist"], QJsonArray()) << "the demo must not bring its films back";
}

TEST_F(ServiceTest, KeepsFavouritesAndWatchRecordsForEachUser) {
    service.addUser("li", "li@example.com", "secret1");
    service.addUser("wang", "wang@example.com", "secret1");
    const QString li = tokenOf("li");
    const QString wang = tokenOf("wang");
    const auto favourites = [&](const QString& token) {
        return service.get("/api/favorites", token).json()["data"].toArray();
    };
    // "mine" stands for a field the service doesn't know, and it has to come back untouched.
    service.send("POST", "/api/favorites/add", QJsonObject{{"videoUrl", "https://a/1 2"}, {"mine", 7}}, li);
    EXPECT_EQ(favourites(li)[0].toObject()["mine"].toInt(), 7);
    EXPECT_TRUE(favourites(wang).isEmpty());
    service.send("DELETE", "/api/favorites/remove?video_url=https%3A%2F%2Fa%2F1+2", {}, li);
    EXPECT_TRUE(favourites(li).isEmpty());

    QJsonObject report{{"room_code", "123456"}, {"episode", 0},         {"video_name", "湖上的夜晚"},
                       {"watch_seconds", 60},   {"companion_count", 2}, {"completed", false}};
    service.send("POST", "/api/watch/complete", report, li);
    // The same episode is reported again on the same day, and the later report replaces the
    // earlier one. The total is therefore 5400 seconds, not 60 + 5400 = 5460, and today's count
    // stays at 1.
    report["completed"] = true;
    report["watch_seconds"] = 5400;
    EXPECT_EQ(service.send("POST", "/api/watch/complete", report, li).json()["today_count"].toInt(), 1);
    const QJsonObject stats = service.get("/api/watch/stats", li).json();
    EXPECT_EQ(stats["total_seconds"].toInt(), 5400);
    // Counts viewings in company, not companions: two companions in one viewing give 1.
    EXPECT_EQ(stats["together_count"].toInt(), 1);
    ASSERT_EQ(stats["records"].toArray().size(), 1) << "one for each episode and day";
    EXPECT_TRUE(service.get("/api/reports/annual", li).body.contains("湖上的夜晚"));
    EXPECT_FALSE(service.get("/api/reports/annual", wang).body.contains("湖上的夜晚"));
    const QString record =
        "/api/watch/records/" + QString::number(stats["records"].toArray()[0].toObject()["id"].toInt());
    // Someone else's record answers as if it didn't exist. The owner's deletion succeeding
    // afterwards shows that the refused attempt removed nothing.
    expectRefused(service.send("DELETE", record, {}, wang), 404, "记录不存在");
    EXPECT_EQ(service.send("DELETE", record, {}, li).status, 200);
}

} // namespace
