/*
 * Runs complete clients inside one test process and gives tests access to their rooms. A Viewer
 * starts and signs in on construction; makeRoom then creates a room in its name and returns the
 * code, and enter() takes any Viewer there. The accessors for room and player go through the open
 * page, so they are for use between enter() and leave().
 */
#pragma once

#include "app/core/auth_session.h"
#include "app/core/navigator.h"
#include "app/player/page/vantelo_video_player_state.h"
#include "app/room/session/room_page.h"
#include "app/room/session/room_player.h"
#include "app/startup/startup.h"
#include "service/test_service.h"
#include "tests/support/find_in.h"
#include "tests/support/wait_for.h"

#include <QJsonArray>
#include <QProcess>
#include <QQuickWindow>
#include <QTemporaryDir>

/// A whole client of one of the demo's people, with a profile of its own.
class Viewer {
public:
    Viewer(TestService& service, const QString& name)
        : name_(name) {
        // The environment belongs to the whole process, so each Viewer overwrites both values, and
        // must do so before its Startup is made.
        qputenv("KIVORA_API_ORIGIN", service.origin().toUtf8());
        qputenv("KIVORA_DATA_DIR", profile_.path().toUtf8());
        client_ = std::make_unique<Startup>(QStringList());
        auto& session = client_->context().get<AuthSession>();
        // Signing in waits until the session has finished its own start.
        waitUntil([&] { return session.isInitialised(); });
        waitFor(session.login(name, QStringLiteral("kivora-demo")));
    }
    ~Viewer() {
        // A page that was closed a moment ago must not outlive its client.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }

    // Joins on the service first, then fetches the room and opens the page with it. Returns once
    // the page is open, and throws Failure if that does not happen in time.
    void enter(const QString& code) {
        auto& session = client_->context().get<AuthSession>();
        waitFor(session.sendAuthorized("/rooms/" + code + "/join", QStringLiteral("POST")));
        const HttpReply reply = waitFor(session.sendAuthorized("/rooms/" + code));
        client_->context().get<Navigator>().show(QStringLiteral("RoomPage"),
                                                 {{"room", jsonToVariant(reply.json().value_or(Json()))}});
        if (!waitUntil([&] { return page() && page()->isOpen(); }))
            throw Failure(name_ + " cannot enter the room");
    }
    void leave() { client_->context().get<Navigator>().closeAll(); }

    RoomPage* page() const { return findIn<RoomPage>(client_->window()->contentItem()); }
    RoomState& room() const { return *page()->state(); }
    RoomPlayerHandle* player() const { return page()->player()->handle(); }
    VanteloVideoPlayerState* picture() const {
        return findIn<VanteloVideoPlayerState>(client_->window()->contentItem());
    }
    // Also asks for a confirmed frame, so a loaded film without a picture does not count.
    bool isReady() const { return page()->player()->isReady() && player()->hasConfirmedFrame(); }
    AppContext& context() const { return client_->context(); }
    QQuickWindow* window() const { return client_->window(); }

private:
    QString name_;
    // Declared before the client, so the folder is removed after the client has gone.
    QTemporaryDir profile_;
    std::unique_ptr<Startup> client_;
};

// The order does not matter: positions of 61 s and 63.5 s are 2.5 s apart either way.
inline milliseconds apart(const Viewer& a, const Viewer& b) {
    return std::chrono::abs(a.player()->position() - b.player()->position());
}

/// A room of "demo" with two episodes that are long enough for any test, on a drive with qualities. Gives its
/// code.
inline QString makeRoom(TestService& service, const Viewer& owner) {
    // The film is repeated nine times after its first run, so 30 seconds become 300. Streams are
    // copied without encoding, and -n keeps a film that an earlier call left in the folder.
    QProcess::execute("ffmpeg", {"-n", "-v", "error", "-stream_loop", "9", "-i", KIVORA_DEMO_FILM, "-c",
                                 "copy", service.mediaFolder() + "/film.mp4"});
    // Both episodes play this one file; the ?1 and ?2 make their addresses differ.
    const QString url = service.origin() + "/media/film.mp4";
    const QJsonArray episodes{QJsonObject{{"name", "黄昏"}, {"url", url + "?1"}},
                              QJsonObject{{"name", "夜航"}, {"url", url + "?2"}}};
    // base_url is a string that itself holds a JSON list, with one entry for each episode.
    const QJsonObject room{{"name", "周五放映室"},
                           {"video_name", "湖上"},
                           {"video_urls", episodes},
                           {"base_url", "[\"quark://1\",\"quark://2\"]"}};
    return service.send("POST", "/rooms/", room, owner.context().get<ApiClient>().accessToken())
        .json()["room_code"]
        .toString();
}
