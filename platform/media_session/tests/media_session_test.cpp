/*
 * Plays the desktop's part on a private bus: it finds the player by its MPRIS name, reads its
 * properties, sends it commands and listens to its signals, while the session under test runs in
 * the same thread. The one test follows a session from nothing published, through playing and
 * paused, to its end. What the desktop asks for is collected as texts in the order of arrival, so
 * a single comparison checks both content and order.
 */
#include "platform/media_session/media_session.h"
#include "tests/support/private_bus.h"
#include "tests/support/wait_for.h"

#include <QDBusArgument>
#include <QDBusMessage>
#include <QDBusObjectPath>
#include <QDBusPendingCall>
#include <QDBusReply>

namespace {

const QString playerInterface = QStringLiteral("org.mpris.MediaPlayer2.Player");

/// The desktop's side.
class Desktop : public QObject {
    Q_OBJECT

public:
    /// The name of the one player there is; empty without any.
    QString player() {
        const QDBusReply<QStringList> names =
            call("org.freedesktop.DBus", "/org/freedesktop/DBus", "org.freedesktop.DBus", "ListNames");
        // value(0) of an empty list is an empty string, so a missing player needs no case of its
        // own.
        return names.value().filter("org.mpris.MediaPlayer2.").value(0);
    }
    QDBusMessage command(const QString& name, const QVariantList& arguments = {}) {
        return call(player(), "/org/mpris/MediaPlayer2", playerInterface, name, arguments);
    }
    QVariantMap properties() {
        const QDBusReply<QVariantMap> all =
            call(player(), "/org/mpris/MediaPlayer2", "org.freedesktop.DBus.Properties", "GetAll",
                 {playerInterface});
        return all.value();
    }
    void listen() {
        bus_.connect(player(), "/org/mpris/MediaPlayer2", playerInterface, "Seeked", this,
                     SLOT(seeked(qlonglong)));
        bus_.connect(player(), "/org/mpris/MediaPlayer2", "org.freedesktop.DBus.Properties",
                     "PropertiesChanged", this, SLOT(changed(QString, QVariantMap, QStringList)));
        // The answer is dropped. The bus handles the messages of one connection in order, so the
        // rules for both signals are in place once it has come.
        properties();
    }

    QVariantMap news;
    // In microseconds. It starts at a value that the test never waits for, so only the signal can
    // end the wait.
    qlonglong jumpedTo = -1;

public slots:
    void seeked(qlonglong position) { jumpedTo = position; }
    // Each signal replaces the whole map: what an earlier one told is gone.
    void changed(const QString&, const QVariantMap& changed, const QStringList&) { news = changed; }

private:
    /// The answer comes from this very thread, so nothing may block it.
    QDBusMessage call(const QString& service, const QString& path, const QString& interface,
                      const QString& method, const QVariantList& arguments = {}) {
        QDBusMessage message = QDBusMessage::createMethodCall(service, path, interface, method);
        message.setArguments(arguments);
        const QDBusPendingCall reply = bus_.asyncCall(message);
        waitUntil([&] { return reply.isFinished(); });
        return reply.reply();
    }

    PrivateBus privateBus_;
    // Refers into privateBus_, which therefore has to be declared before it.
    QDBusConnection& bus_ = privateBus_.desktop();
};

TEST(MediaSession, IsAPlayerOfTheDesktop) {
    Desktop desktop;
    // The position stands still at 60 s, so every expected number below can be worked out from it.
    MediaSession session([] { return 60s; });
    QStringList wishes;
    QObject::connect(&session, &MediaSession::playPauseWanted, [&](std::optional<bool> playing) {
        wishes << (playing ? *playing ? "play" : "pause" : "toggle");
    });
    QObject::connect(&session, &MediaSession::nextWanted, [&] { wishes << "next"; });
    QObject::connect(&session, &MediaSession::seekWanted,
                     [&](milliseconds position) { wishes << QStringLiteral("seek %1").arg(position / 1s); });
    EXPECT_EQ(desktop.player(), "");

    NowPlaying playing{
        .id = "1", .title = "大结局", .artist = "第3集", .duration = 90s, .isPlaying = true, .canSeek = true};
    session.publish(playing);
    desktop.listen();
    const QVariantMap shown = desktop.properties();
    EXPECT_EQ(shown["PlaybackStatus"], "Playing");
    EXPECT_EQ(shown["Position"], 60'000'000);
    EXPECT_EQ(shown["CanGoNext"], false);
    const auto item = qdbus_cast<QVariantMap>(shown["Metadata"]);
    EXPECT_EQ(item["xesam:title"], "大结局");
    EXPECT_EQ(item["mpris:length"], 90'000'000);

    const QVariant track = item["mpris:trackid"];
    desktop.command("PlayPause");
    desktop.command("Pause");
    desktop.command("Next");
    // MPRIS counts in microseconds and Seek is relative: 60 s less 10 s gives "seek 50".
    desktop.command("Seek", {qlonglong(-10'000'000)});
    desktop.command("SetPosition", {track, qlonglong(30'000'000)});
    // SetPosition names the track it means. This one is not the current track, so six commands
    // leave only five wishes.
    desktop.command("SetPosition", {QVariant::fromValue(QDBusObjectPath("/another")), qlonglong(5'000'000)});
    EXPECT_EQ(wishes, (QStringList{"toggle", "pause", "next", "seek 50", "seek 30"}));

    playing.isPlaying = false;
    playing.canPlayNext = true;
    session.publish(playing);
    session.tellJump();
    // The two checks after this do not wait themselves; they rely on the signal of publish()
    // arriving before that of tellJump().
    EXPECT_TRUE(waitUntil([&] { return desktop.jumpedTo == 60'000'000; }));
    EXPECT_EQ(desktop.news["PlaybackStatus"], "Paused");
    EXPECT_EQ(desktop.news["CanGoNext"], true);

    session.end();
    EXPECT_EQ(desktop.player(), "");
}

} // namespace

#include "media_session_test.moc"
