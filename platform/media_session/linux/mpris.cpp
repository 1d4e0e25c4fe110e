#include "platform/media_session/linux/mpris.h"

#include "platform/linux/session_bus.h"
#include "platform/text/log.h"

#include <QCoreApplication>
#include <QDBusConnection>
#include <QDBusMessage>

namespace {

const QString objectPath = QStringLiteral("/org/mpris/MediaPlayer2");

} // namespace

struct MediaSession::Service {
    Service(MediaSession& session, const std::function<milliseconds()>& position)
        : player(new MprisPlayer(&object, session, position)) {
        new MprisProgram(&object);
        // Several clients may run, each with a name of its own.
        name = QStringLiteral("org.mpris.MediaPlayer2.kivora.instance%1")
                   .arg(QCoreApplication::applicationPid());
        QDBusConnection bus = QDBusConnection::sessionBus();
        if (!bus.registerObject(objectPath, &object) || !bus.registerService(name))
            logLine(QStringLiteral("系统媒体控制不可用: ") + bus.lastError().message());
    }
    ~Service() {
        QDBusConnection bus = QDBusConnection::sessionBus();
        bus.unregisterService(name);
        bus.unregisterObject(objectPath);
    }

    QObject object;
    MprisPlayer* player;
    QString name;
};

MediaSession::MediaSession(std::function<milliseconds()> position)
    : position_(std::move(position)) {}

MediaSession::~MediaSession() = default;

void MediaSession::publish(const NowPlaying& playing) {
    if (!hasSessionBus())
        return;
    if (!service_)
        service_ = std::make_unique<Service>(*this, position_);
    service_->player->setPlaying(playing);
}

void MediaSession::tellJump() {
    if (service_)
        emit service_->player->Seeked(service_->player->position());
}

void MediaSession::end() { service_.reset(); }

void MprisPlayer::setPlaying(const NowPlaying& playing) {
    if (playing == playing_)
        return;
    playing_ = playing;
    const QVariantMap changed{{"PlaybackStatus", status()},       {"Rate", rate()},
                              {"Metadata", metadata()},           {"CanGoNext", canGoNext()},
                              {"CanGoPrevious", canGoPrevious()}, {"CanSeek", canSeek()}};
    QDBusMessage message =
        QDBusMessage::createSignal(objectPath, "org.freedesktop.DBus.Properties", "PropertiesChanged");
    message << QStringLiteral("org.mpris.MediaPlayer2.Player") << changed << QStringList();
    QDBusConnection::sessionBus().send(message);
}

QString MprisPlayer::trackPath() const {
    return QStringLiteral("/kivora/track/") + QString::number(qHash(playing_.id), 16);
}

QVariantMap MprisPlayer::metadata() const {
    QVariantMap metadata{{"mpris:trackid", QVariant::fromValue(QDBusObjectPath(trackPath()))},
                         {"xesam:title", playing_.title},
                         {"xesam:album", playing_.album}};
    if (playing_.duration > 0ms)
        metadata["mpris:length"] = qlonglong(playing_.duration.count() * 1000);
    if (!playing_.artist.isEmpty())
        metadata["xesam:artist"] = QStringList{playing_.artist};
    return metadata;
}
