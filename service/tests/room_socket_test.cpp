/*
 * Plays out what happens in a room between several people connected by WebSocket to a real
 * service. A Guest signs in, joins over HTTP and opens a socket; what arrives gathers in heard
 * while an event loop runs. next() takes messages from the front and drops those it passes, so a
 * test has to ask for them in the order they come. Over the socket a position is in milliseconds,
 * while the HTTP routes give current_time in seconds.
 */
#include "service/test_service.h"
#include "tests/support/wait_for.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QUrl>
#include <QWebSocket>
#include <gtest/gtest.h>

namespace {

/// Somebody in a room, with all that he has heard.
struct Guest {
    // The order matters: the token is needed to join and to open the socket, and the handler is
    // connected before the socket opens so that the first messages are not lost. The handler keeps
    // a pointer to this guest, who must therefore stay where he was made.
    Guest(TestService& service, const QString& name, const QString& code) {
        const QByteArray fields = "username=" + name.toUtf8() + "&password=secret1";
        token = service.postForm("/token", fields).json()["access_token"].toString();
        QObject::connect(&socket, &QWebSocket::textMessageReceived, &socket, [this](const QString& text) {
            heard.append(QJsonDocument::fromJson(text.toUtf8()).object());
        });
        service.send("POST", "/rooms/" + code + "/join", {}, token);
        socket.open(
            QUrl(QString(service.origin()).replace("http", "ws") + "/ws/room/" + code + "?token=" + token));
        // Goes on after a second even without a connection, which lets a test make a guest who is
        // turned away.
        waitUntil([&] { return socket.isValid(); }, 1000);
        // The name is not his own; the tests still expect the name of the account that the token
        // belongs to.
        say({{"type", "join"}, {"username", "somebody else"}});
    }
    void say(const QJsonObject& message) {
        socket.sendTextMessage(QString::fromUtf8(QJsonDocument(message).toJson()));
    }
    /// The next message of this type, which is then forgotten with all before it.
    QJsonObject next(const QString& type) {
        // Stays empty when nothing fits within 3 seconds. Members read from it are then defaults,
        // so the test fails at its expectation and does not crash.
        QJsonObject found;
        waitUntil(
            [&] {
                // Stops at the first match and leaves later messages for the next call.
                while (!heard.isEmpty() && found.isEmpty())
                    if (const QJsonObject message = heard.takeFirst(); message["type"] == type)
                        found = message;
                return !found.isEmpty();
            },
            3000);
        return found;
    }
    void play(const char* operation, int position) {
        say({{"type", "playback"}, {"op", operation}, {"position", position}});
    }
    // Asks for the current state. Everything heard so far is dropped first, so that an older
    // playback_state is not taken for the answer; take what you still need with next() before
    // this.
    QJsonObject state() {
        heard.clear();
        say({{"type", "playback"}, {"op", "get"}, {"request_id", "mine"}});
        const QJsonObject answer = next("playback_state");
        EXPECT_EQ(answer["request_id"].toString(), "mine");
        return answer["state"].toObject();
    }

    QString token;
    QWebSocket socket;
    QList<QJsonObject> heard;
};

// Each test gets a service, a database and a room of its own, so nothing is carried from one to
// the next.
class RoomSocketTest : public testing::Test {
protected:
    void SetUp() override {
        // The order gives the ids: the owner is 1 and the friend 2, which the voice test relies
        // on.
        for (const char* name : {"owner", "friend"})
            service.addUser(name, QString(name) + "@example.com", "secret1");
        const QString token =
            service.postForm("/token", "username=owner&password=secret1").json()["access_token"].toString();
        // base_url is a JSON array written as text, with one source for the one film.
        const QJsonObject room{
            {"name", "Friday"}, {"video_url", "http://a/1"}, {"base_url", "[\"quark://1\"]"}};
        code = service.send("POST", "/rooms/", room, token).json()["room_code"].toString();
    }

    TestService service;
    QString code;
};

TEST_F(RoomSocketTest, OnlyTheOwnerMovesTheFilm) {
    Guest owner(service, "owner", code);
    Guest member(service, "friend", code);
    EXPECT_EQ(member.state()["paused_reason"].toString(), "nobody");

    owner.play("play", 60'000);
    // Kept for its version, which is compared further down.
    const QJsonObject played = member.next("playback_state");
    EXPECT_EQ(played["op"].toString(), "play");
    // Neither the seek nor the speed of a member may have an effect.
    member.play("seek", 1);
    member.say({{"type", "speed_change"}, {"speed", 3}});
    // Gives the service time to deal with the two messages, and the film time to move on: 60'000 +
    // 100 is the least that is expected below.
    runFor(100);
    const QJsonObject running = member.state();
    EXPECT_TRUE(running["playing"].toBool());
    EXPECT_EQ(running["speed"].toDouble(), 1);
    EXPECT_GE(running["position"].toDouble(), 60'100) << "it runs on between two reports";

    owner.say({{"type", "switch_episode"}, {"episode_index", 2}});
    EXPECT_EQ(member.next("switch_episode")["episode_index"].toInt(), 2);
    owner.play("pause", 5000);
    EXPECT_EQ(member.next("playback_state").value("state")["paused_reason"].toString(), "owner");
    // The version has grown since the film was started, so a client can tell the later state from
    // the earlier.
    EXPECT_GT(member.state()["version"].toInt(), played["state"]["version"].toInt());

    owner.play("play", 7000);
    // Waits until the film runs again, so that the owner leaves during play and not during the
    // pause.
    member.next("playback_state");
    owner.socket.close();
    // Updates that still name two people are passed over. If none comes at all the size is 0,
    // which ends the loop and fails the expectation after it.
    qsizetype inside;
    do // News of who came may still be on their way.
        inside = member.next("online_users_update")["online_users"].toArray().size();
    while (inside > 1);
    EXPECT_EQ(inside, 1);
    const QJsonObject left = member.state();
    EXPECT_EQ(left["paused_reason"].toString(), "owner_offline");
    EXPECT_EQ(left["episode"].toInt(), 2);
    // The place and the episode are kept with the room and not just in the connections.
    const QJsonObject room = service.get("/rooms/" + code, member.token).json();
    EXPECT_EQ(room["current_episode"].toInt(), 2);
    // Started at 7000 ms, which is 7 seconds; the margin covers the moment it ran before the owner
    // was gone.
    EXPECT_NEAR(room["current_time"].toDouble(), 7, 0.5);
}

// Two connections of the same account: reports of progress count only from the one that last did
// something.
TEST_F(RoomSocketTest, OfTheOwnersMachinesTheOneThatDidSomethingLastTellsThePlace) {
    Guest tablet(service, "owner", code);
    Guest owner(service, "owner", code);
    tablet.play("pause", 5000);
    owner.next("playback_state");
    owner.play("seek", 60'000);
    // The tablet hears of its own pause and of the other's seek, so both are taken before going
    // on.
    tablet.next("playback_state");
    tablet.next("playback_state");
    // The tablet did not act last, so its 6000 is ignored and the place stays at 60'000.
    tablet.play("progress", 6000);
    EXPECT_EQ(tablet.state()["position"].toInt(), 60'000);
    owner.play("progress", 61'000);
    EXPECT_EQ(tablet.next("playback_state").value("state")["position"].toInt(), 61'000);
    // Once the machine that acted last is gone, the progress of the one that remains counts again.
    owner.socket.close();
    runFor(200);
    tablet.play("progress", 7000);
    EXPECT_EQ(tablet.next("playback_state").value("state")["position"].toInt(), 7000);
}

// A machine that has just come takes over the running film and does not impose its own place,
// speed or pause on it. Later the same actions count, once it is no longer new or the others have
// fallen silent.
TEST_F(RoomSocketTest, AFilmThatBeginsOnTheOwnersSecondMachineMovesNobody) {
    Guest laptop(service, "owner", code);
    laptop.play("play", 60'000);
    // 300 ms of play turn 60'000 into at least 60'300, or 60.3 seconds over HTTP; the limits below
    // rest on this.
    runFor(300);
    const auto place = [&] {
        return service.get("/rooms/" + code, laptop.token).json()["current_time"].toDouble();
    };
    EXPECT_GE(place(), 60.3) << "where the film is, not where it was saved";
    Guest tablet(service, "owner", code);
    // The speed of the newcomer must not reach the laptop either, which still has 1 further down.
    tablet.say({{"type", "speed_change"}, {"speed", 2}});
    tablet.play("play", 55'000);
    // The newcomer is answered with the state of the room, marked as coming from another device,
    // and not with its own 55'000.
    const QJsonObject there = tablet.next("playback_state");
    EXPECT_TRUE(there["from_other_device"].toBool());
    EXPECT_GE(there["state"]["position"].toInt(), 60'300) << "it goes to where the film is";
    // Nor does its progress count while the laptop leads: 56'000 would put the film back.
    tablet.play("progress", 56'000);
    EXPECT_GE(laptop.state()["position"].toInt(), 60'300);
    EXPECT_EQ(laptop.state()["speed"].toInt(), 1);
    Guest television(service, "owner", code);
    // A pause from a machine that has only now joined does not stop the film for the rest.
    television.play("pause", 10'000);
    EXPECT_TRUE(television.next("playback_state").value("state")["playing"].toBool())
        << "it was paused before the others went on";
    // Importing a list that still has the same film must not set the place back to the start.
    const QJsonObject list{{"video_urls", QJsonArray{QJsonObject{{"url", "http://a/1"}}}}};
    service.send("PUT", "/rooms/" + code + "/import", list, laptop.token);
    EXPECT_GE(place(), 60.3);

    // The laptop has lost its line, which nobody has noticed yet.
    runFor(3100);
    tablet.heard.clear();
    // The laptop has reported nothing for more than 3 seconds, so the tablet's progress is taken
    // now, although it was ignored before.
    tablet.play("progress", 90'000);
    EXPECT_EQ(tablet.next("playback_state").value("state")["position"].toInt(), 90'000);
    // The laptop's connection is still there, and a deliberate play takes the lead back, even to
    // an earlier place than 90'000.
    laptop.play("play", 60'000);
    EXPECT_EQ(tablet.next("playback_state").value("state")["position"].toInt(), 60'000)
        << "what somebody does later counts";

    // The other way round: the owner's film stands still, and a machine that joins with a running
    // film must not start it.
    laptop.play("pause", 60'000);
    runFor(100);
    Guest phone(service, "owner", code);
    phone.play("play", 90'000);
    EXPECT_FALSE(phone.next("playback_state").value("state")["playing"].toBool())
        << "nor does it end a pause";
}

// News of who is present is gathered and sent at intervals, so many arrivals at once do not flood
// the room.
TEST_F(RoomSocketTest, ACrowdIsToldAFewTimesASecondWhoIsThere) {
    Guest owner(service, "owner", code);
    Guest member(service, "friend", code);
    // Lets the news of both arrivals go out, so that clearing heard leaves only what the crowd
    // below causes.
    runFor(600);
    owner.heard.clear();
    for (int time = 0; time < 50; ++time)
        member.say({{"type", "join"}});
    member.socket.close();
    runFor(600);
    QList<qsizetype> sizes;
    for (const QJsonObject& message : owner.heard)
        if (message["type"] == "online_users_update")
            sizes << message["online_users"].toArray().size();
    // Fifty joins and one departure make two messages: one with both people, and one with the
    // owner alone.
    EXPECT_EQ(sizes, (QList<qsizetype>{2, 1}));
}

TEST_F(RoomSocketTest, ChatLinesCarryTheirTrueSenderAndAreKept) {
    Guest owner(service, "owner", code);
    Guest member(service, "friend", code);
    // Arrivals are announced as chat messages too, which is why lineFrom() has to skip them.
    EXPECT_EQ(owner.next("chat_message").value("message")["content"].toString(), "加入了房间");
    // Sends a line that claims to be a system message by the owner, and returns what the owner
    // hears of it. It clears heard first, so an earlier line cannot be taken for this one.
    const auto lineFrom = [&](Guest& guest, const QJsonValue& line) {
        owner.heard.clear();
        guest.say({{"type", "chat_message"}, {"message", line}, {"is_system", true}, {"username", "owner"}});
        QJsonObject heard;
        do
            heard = owner.next("chat_message")["message"].toObject();
        while (heard["content"] == "加入了房间");
        return heard;
    };
    // The text reads like a notice of the owner, but from a member it stays an ordinary line under
    // his own name.
    const QJsonObject forged = lineFrom(member, "房主更新了播放列表");
    EXPECT_EQ(forged["username"].toString(), "friend");
    EXPECT_FALSE(forged["is_system"].toBool());
    // The owner may send such a notice, and there the mark is kept.
    EXPECT_TRUE(lineFrom(owner, "我切换到第 2 集")["is_system"].toBool());
    // A line can also be an object; the name inside it is replaced by that of the true sender just
    // the same.
    const QJsonObject sticker{{"type", "gif"}, {"url", "https://a/b.gif"}, {"username", "owner"}};
    EXPECT_EQ(lineFrom(member, sticker)["username"].toString(), "friend");

    // Ends every connection but keeps the database, so what comes back below was stored and not
    // just held in memory.
    service.restart();
    Guest again(service, "friend", code);
    again.say({{"type", "get_chat_history"}, {"limit", 2}});
    const QJsonArray history = again.next("chat_history")["messages"].toArray();
    // A limit of 2 gives four lines: the friend's text, the owner's notice, the friend's sticker
    // and one more after them. It is an ASSERT because the lines below read by index.
    ASSERT_EQ(history.size(), 4) << "who comes and goes does not push out what people said";
    EXPECT_EQ(history[0]["content"].toString(), "房主更新了播放列表");
    EXPECT_EQ(history[1]["content"].toString(), "我切换到第 2 集");
    EXPECT_EQ(history[2]["url"].toString(), "https://a/b.gif");
}

TEST_F(RoomSocketTest, TellsWhatIsNewInTheRoomAndKeepsStrangersOut) {
    Guest owner(service, "owner", code);
    Guest member(service, "friend", code);
    // Only the second change may arrive as room_update: had the new name alone sent one, the
    // member would find the old film in it.
    service.send("PUT", "/rooms/" + code, QJsonObject{{"name", "Saturday"}}, owner.token);
    service.send("PUT", "/rooms/" + code, QJsonObject{{"video_url", "http://a/2"}, {"tag", "quark"}},
                 owner.token);
    const QJsonObject update = member.next("room_update");
    EXPECT_EQ(update["video_url"].toString(), "http://a/2");
    EXPECT_EQ(update["tag"].toString(), "quark");

    service.addUser("stranger", "stranger@example.com", "secret1");
    // The owner and the friend fill both places, so the stranger's join is refused, and his socket
    // must close without telling him anything.
    service.send("PUT", "/rooms/" + code, QJsonObject{{"max_members", 2}}, owner.token);
    Guest stranger(service, "stranger", code);
    EXPECT_TRUE(waitUntil([&] { return !stranger.socket.isValid(); }));
    EXPECT_TRUE(stranger.heard.isEmpty());

    // Leaving over HTTP also ends the open socket.
    service.send("POST", "/rooms/" + code + "/leave", {}, member.token);
    EXPECT_TRUE(waitUntil([&] { return !member.socket.isValid(); }));
    // The WebSocket standard leaves the codes from 4000 to 4999 to applications, so a client can
    // tell this close from a lost connection.
    EXPECT_EQ(int(member.socket.closeCode()), 4403);

    // Deleting the room ends the connection of the owner as well, while his token remains good for
    // other requests.
    service.send("DELETE", "/rooms/" + code, {}, owner.token);
    EXPECT_TRUE(waitUntil([&] { return !owner.socket.isValid(); }));
    EXPECT_EQ(service.get("/rooms/", owner.token).status, 200);
}

// Refreshing the address of a film also refreshes the subtitles that belong to it, and leaves
// those from elsewhere alone.
TEST_F(RoomSocketTest, SubtitlesAreRenewedWithTheirFilm) {
    Guest owner(service, "owner", code);
    const QJsonObject found =
        service.get("/quark/1/clouddrive/file/search?q=S01E0&_size=50", {}, {{"Cookie", "__pus=demo-1"}})
            .json();
    const QString fid = found["data"]["list"][0]["fid"].toString();
    // The rest is built on this id, so there is no point in going on without it.
    ASSERT_FALSE(fid.isEmpty());
    const auto subtitle = [&](const QString& source) {
        return QJsonObject{{"fid", fid}, {"url", "http://old"}, {"base_url", source}};
    };
    const QString film = "quark://personal/" + fid;
    // Four cases in the order checked below: the film's own source, an empty source, another
    // source, and an entry without a fid. The first two get a new address, the last two keep
    // theirs.
    const QJsonArray subtitles{subtitle(film), subtitle(""), subtitle("quark://personal/other"),
                               QJsonObject{{"url", "http://old"}}};
    service.send("PUT", "/rooms/" + code,
                 QJsonObject{{"video_urls", QJsonArray{QJsonObject{{"url", "http://old"}}}},
                             {"base_url", QJsonArray{film}},
                             {"subtitles", subtitles}},
                 owner.token);
    // Takes the news of the PUT itself, so that the next room_update is that of the refresh.
    owner.next("room_update");
    const QString address = "/rooms/" + code + "/refresh_quark_url?force=true&target_index=0";
    const QJsonArray renewed = service.send("POST", address, {}, owner.token).json()["subtitles"].toArray();
    const QJsonObject news = owner.next("room_update");
    EXPECT_EQ(news["source"].toString(), "quark_refresh");
    // The others in the room are told the same addresses that the caller got.
    EXPECT_EQ(news["subtitles"].toArray(), renewed);
    for (const auto& [place, isNew] : {std::pair(0, true), {1, true}, {2, false}, {3, false}})
        EXPECT_EQ(renewed[place]["url"].toString().contains("/quark/file/" + fid), isNew) << place;

    // Asks again without force, so the service decides for itself whether the addresses need
    // renewing.
    const auto isRenewedUnasked = [&] {
        const QString check = QString(address).replace("true", "false");
        return service.send("POST", check, {}, owner.token).json()["refreshed"].toBool();
    };
    EXPECT_FALSE(isRenewedUnasked());
    // Makes the addresses run out, so the same question now gets the other answer.
    service.send("POST", "/quark/expire?what=addresses");
    EXPECT_TRUE(isRenewedUnasked());
}

// The service passes voice offers between people who have joined the talk, and tells everybody
// there who takes part.
TEST_F(RoomSocketTest, IntroducesThoseWhoTalk) {
    Guest owner(service, "owner", code);
    Guest member(service, "friend", code);
    // Names in the order they joined, with a space between, such as "owner friend".
    const auto talkers = [](const QJsonObject& message) {
        QStringList names;
        for (const QJsonValue& one : message["members"].toArray())
            names << one["username"].toString();
        return names.join(' ');
    };
    owner.say({{"type", "voice_join"}});
    EXPECT_EQ(talkers(member.next("voice_members")), "owner");
    // The friend has not joined the talk yet, so this offer must be dropped: the first one that
    // the owner hears below is "hello".
    member.say({{"type", "voice_offer"}, {"target_user_id", 1}, {"sdp", "too early"}});
    member.say({{"type", "voice_join"}});
    EXPECT_EQ(talkers(member.next("voice_members")), "owner friend");
    // The sender claims to be 7, and the service puts in his real id.
    member.say({{"type", "voice_offer"}, {"target_user_id", 1}, {"from_user_id", 7}, {"sdp", "hello"}});
    const QJsonObject offer = owner.next("voice_offer");
    EXPECT_EQ(offer["sdp"].toString(), "hello");
    EXPECT_EQ(offer["from_user_id"].toInt(), 2) << "nobody speaks for another";

    // Joining a second time counts as leaving and coming back, so the owner gets two lists: first
    // one without the friend, then one with him.
    member.say({{"type", "voice_join"}});
    owner.next("voice_members");
    EXPECT_EQ(talkers(owner.next("voice_members")), "owner friend")
        << "after the others heard that he was gone";
    // Waits for the news of that second joining and drops it, so that the next list is the one
    // caused by the owner's departure.
    waitUntil([&] { return member.heard.size() >= 2; });
    member.heard.clear();
    // Breaks the connection without a closing handshake, and the owner must still be taken off the
    // list.
    owner.socket.abort();
    EXPECT_EQ(talkers(member.next("voice_members")), "friend");
}

} // namespace

// The bot is summoned and dismissed over HTTP, but speaks and is counted like a person in the
// room.
TEST_F(RoomSocketTest, ABotIsAMemberThatAnswersWhoMentionsIt) {
    Guest owner(service, "owner", code);
    service.addUser("stranger", "stranger@example.com", "secret1");
    const QString stranger =
        service.postForm("/token", "username=stranger&password=secret1").json()["access_token"].toString();
    const QString bot = "/rooms/" + code + "/bot";
    // Somebody who has not joined the room may not summon it.
    EXPECT_EQ(service.send("POST", bot + "/summon", {}, stranger).status, 403);
    const QJsonObject status = service.get(bot, owner.token).json();
    // Picks the second candidate and not the first, which shows that the choice is respected.
    const QJsonValue second = status["data"]["candidates"][1]["id"];
    EXPECT_EQ(service.send("POST", bot + "/summon", {{"bot_id", second}}, owner.token).status, 200);
    // Passes over what others say. When nothing more comes the line is empty, which ends the loop
    // and fails the expectation.
    const auto lineOfBot = [&] {
        QJsonObject line;
        do
            line = owner.next("chat_message")["message"].toObject();
        while (!line.isEmpty() && line["username"] != "小舟");
        return line["content"].toString();
    };
    EXPECT_EQ(lineOfBot(), "加入了房间");
    owner.say({{"type", "chat_message"}, {"message", "@小舟 你在吗"}});
    // The answer begins by mentioning the one who asked, by the name of his account.
    EXPECT_TRUE(lineOfBot().startsWith("@owner "));
    EXPECT_EQ(service.send("POST", bot + "/end", {}, owner.token).status, 200);
    // The bot was among those present, so only the owner is left when it has gone.
    EXPECT_EQ(owner.next("online_users_update")["online_users"].toArray().size(), 1);
}

TEST(GlobalAnnouncement, ReachesRoomsThatAreOpenAndThoseThatOpenLater) {
    TestService service({"--demo"});
    // Guest signs in with this password, so the account must be made with the same one.
    service.addUser("friend", "friend@example.com", "secret1");
    const QString admin =
        service.postForm("/token", "username=demo&password=kivora-demo").json()["access_token"].toString();
    Guest guest(service, "friend", "520520");
    // Makes sure that the guest is known in the room before the announcement is written, or he
    // could miss it.
    guest.next("online_users_update");
    const QString path = "/api/room/global-announcement?platform=android";
    EXPECT_EQ(service.get(path, guest.token).json()["show"], QJsonValue(false));
    // The text is set for android only, the platform that the request above asks about.
    const QJsonObject shown{{"room_global_announcement_enabled", true},
                            {"room_global_announcement_text", "今晚十点维护"}};
    const QJsonObject written{{"features", QJsonObject{{"android", shown}}}};
    service.send("POST", "/api/admin/config", written, admin);
    // Told at once to those connected; who comes later gets the same text over HTTP.
    EXPECT_EQ(guest.next("global_announcement")["text"].toString(), "今晚十点维护");
    EXPECT_EQ(service.get(path, guest.token).json()["text"].toString(), "今晚十点维护");
    service.send("POST", "/api/admin/config", written, admin);
    // Writing the same text again sends nothing, so next() waits out its 3 seconds here and
    // returns an empty object.
    EXPECT_TRUE(guest.next("global_announcement").isEmpty()) << "once is enough";
}
