#include "app/core/auth_session.h"
#include "app/core/navigator.h"
#include "app/player/page/vantelo_video_player_state.h"
#include "app/room/session/room_page.h"
#include "app/room/session/room_player.h"
#include "app/startup/startup.h"
#include "service/test_service.h"
#include "tests/support/wait_for.h"

#include <QJsonArray>
#include <QProcess>
#include <QQuickItem>
#include <QQuickWindow>
#include <QTemporaryDir>
#include <gtest/gtest.h>

/// Two whole clients in one room of the local service, with real players.

namespace {

template <class T> T* findIn(QObject* object) {
    if (auto* found = qobject_cast<T*>(object))
        return found;
    QObjectList inside = object->children();
    if (const auto* item = qobject_cast<QQuickItem*>(object))
        for (QQuickItem* child : item->childItems())
            if (!inside.contains(child))
                inside.append(child);
    for (QObject* child : inside)
        if (auto* found = findIn<T>(child))
            return found;
    return nullptr;
}

class Viewer {
public:
    Viewer(TestService& service, const QString& name)
        : name_(name) {
        qputenv("KIVORA_API_ORIGIN", service.origin().toUtf8());
        qputenv("KIVORA_DATA_DIR", profile_.path().toUtf8());
        client_ = std::make_unique<Startup>(QStringList());
        auto& session = client_->context().get<AuthSession>();
        waitUntil([&] { return session.isInitialised(); });
        waitFor(session.login(name, QStringLiteral("kivora-demo")));
    }

    void enter(const QString& code) {
        auto& session = client_->context().get<AuthSession>();
        waitFor(session.sendAuthorized("/rooms/" + code + "/join", QStringLiteral("POST")));
        const HttpReply reply = waitFor(session.sendAuthorized("/rooms/" + code));
        client_->context().get<Navigator>().show(
            QStringLiteral("RoomPage"), {{"room", jsonToVariant(reply.json().value_or(Json()))}});
        ASSERT_TRUE(waitUntil([&] { return page() && page()->isOpen(); })) << name_.toStdString();
    }
    void leave() { client_->context().get<Navigator>().closeAll(); }

    RoomPage* page() const { return findIn<RoomPage>(client_->window()->contentItem()); }
    RoomState& room() const { return *page()->state(); }
    RoomPlayerHandle* player() const { return page()->player()->handle(); }
    VanteloVideoPlayerState* picture() const {
        return findIn<VanteloVideoPlayerState>(client_->window()->contentItem());
    }
    bool isReady() const { return page()->player()->isReady() && player()->hasConfirmedFrame(); }
    Startup& client() { return *client_; }

private:
    QString name_;
    QTemporaryDir profile_;
    std::unique_ptr<Startup> client_;
};

milliseconds apart(const Viewer& a, const Viewer& b) {
    return std::chrono::abs(a.player()->position() - b.player()->position());
}

struct RoomTest : testing::Test {
    TestService service{{"--demo"}};
    QString code;
    Viewer owner{service, "demo"};
    Viewer member{service, "xiaoyu"};

    void SetUp() override {
        // The demo's film ten times over, so that no test reaches its end.
        ASSERT_EQ(QProcess::execute("ffmpeg", {"-v", "error", "-stream_loop", "9", "-i", KIVORA_DEMO_FILM, "-c",
                                               "copy", service.mediaFolder() + "/film.mp4"}),
                  0);
        const QString url = service.origin() + "/media/film.mp4";
        const QJsonArray episodes{QJsonObject{{"name", "黄昏"}, {"url", url + "?1"}},
                                  QJsonObject{{"name", "夜航"}, {"url", url + "?2"}}};
        const QString token = owner.client().context().get<ApiClient>().accessToken();
        code = service
                   .send("POST", "/rooms/",
                         {{"name", "周五"},
                          {"video_urls", episodes},
                          {"base_url", "[\"quark://1\",\"quark://2\"]"}},
                         token)
                   .json()["room_code"]
                   .toString();
        owner.enter(code);
        ASSERT_TRUE(waitUntil([&] { return owner.isReady(); }));
        member.enter(code);
        ASSERT_TRUE(waitUntil([&] { return member.isReady(); }));
    }
};

} // namespace

TEST_F(RoomTest, TheMemberSeesWhatTheOwnerDoes) {
    EXPECT_TRUE(waitUntil([&] { return member.player()->isPlaying() && apart(owner, member) < 500ms; }));
    EXPECT_FALSE(member.room().canSteer());

    waitFor(owner.picture()->setPlaying(false));
    EXPECT_TRUE(waitUntil([&] { return !member.player()->isPlaying(); }, 3000));
    owner.picture()->seeking()->onProgressSeek(20'000);
    EXPECT_TRUE(waitUntil([&] { return apart(owner, member) < 500ms; }, 5000));
    EXPECT_NEAR(double(member.player()->position().count()), 20'000, 500);
    owner.picture()->setSpeed(1.5);
    EXPECT_TRUE(waitUntil([&] { return member.room().player.speed == 1.5; }, 3000));
    waitFor(owner.picture()->setPlaying(true));
    EXPECT_TRUE(waitUntil([&] { return member.player()->isPlaying(); }, 3000));

    waitFor(owner.picture()->jumpToEpisode(1));
    EXPECT_TRUE(waitUntil([&] { return member.room().episodeIndex() == 1 && member.isReady(); }));
    EXPECT_TRUE(member.page()->player()->parameters()["videoUrl"].toString().endsWith("?2"));
    EXPECT_EQ(member.picture()->speed(), 1.5) << "the speed goes along to the next episode";

    member.page()->selectQuality("high");
    EXPECT_TRUE(waitUntil([&] {
        return member.page()->player()->parameters()["videoUrl"].toString().endsWith("quality=high") &&
               member.isReady() && apart(owner, member) < 3s;
    }));
    EXPECT_FALSE(owner.page()->player()->parameters()["videoUrl"].toString().contains("quality"));

    owner.leave();
    EXPECT_TRUE(waitUntil([&] { return member.room().canSteer(); }, 3000));
    EXPECT_TRUE(member.player()->isPlaying()) << "nobody paused";
    waitUntil([&] { return !owner.page(); }, 2000);
    owner.enter(code);
    EXPECT_TRUE(waitUntil([&] { return owner.isReady() && !member.room().canSteer(); }));
    EXPECT_TRUE(waitUntil([&] { return apart(owner, member) < 3s; }));
}
