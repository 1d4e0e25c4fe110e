#pragma once

#include "platform/media_session/media_session.h"

#include <QDBusAbstractAdaptor>
#include <QDBusObjectPath>

/// The program, as the desktop's own interface for players asks for it.
class MprisProgram : public QDBusAbstractAdaptor {
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "org.mpris.MediaPlayer2")
    Q_PROPERTY(bool CanQuit READ no)
    Q_PROPERTY(bool CanRaise READ no)
    Q_PROPERTY(bool HasTrackList READ no)
    Q_PROPERTY(QString Identity READ name)
    Q_PROPERTY(QString DesktopEntry READ entry)
    Q_PROPERTY(QStringList SupportedUriSchemes READ none)
    Q_PROPERTY(QStringList SupportedMimeTypes READ none)

public:
    explicit MprisProgram(QObject* parent)
        : QDBusAbstractAdaptor(parent) {}

    bool no() const { return false; }
    QString name() const { return QStringLiteral("Kivora"); }
    QString entry() const { return QStringLiteral("kivora"); }
    QStringList none() const { return {}; }

public slots:
    void Raise() {}
    void Quit() {}
};

/// The player itself.
class MprisPlayer : public QDBusAbstractAdaptor {
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "org.mpris.MediaPlayer2.Player")
    Q_PROPERTY(QString PlaybackStatus READ status)
    Q_PROPERTY(double Rate READ rate)
    Q_PROPERTY(double MinimumRate READ rate)
    Q_PROPERTY(double MaximumRate READ rate)
    Q_PROPERTY(QVariantMap Metadata READ metadata)
    Q_PROPERTY(double Volume READ volume)
    Q_PROPERTY(qlonglong Position READ position)
    Q_PROPERTY(bool CanGoNext READ canGoNext)
    Q_PROPERTY(bool CanGoPrevious READ canGoPrevious)
    Q_PROPERTY(bool CanPlay READ yes)
    Q_PROPERTY(bool CanPause READ yes)
    Q_PROPERTY(bool CanSeek READ canSeek)
    Q_PROPERTY(bool CanControl READ yes)

public:
    MprisPlayer(QObject* parent, MediaSession& session, const std::function<milliseconds()>& position)
        : QDBusAbstractAdaptor(parent)
        , session_(session)
        , position_(position) {}

    /// Tells the desktop what has changed.
    void setPlaying(const NowPlaying& playing);

    QString status() const {
        return playing_.isPlaying ? QStringLiteral("Playing") : QStringLiteral("Paused");
    }
    double rate() const { return playing_.rate; }
    QVariantMap metadata() const;
    double volume() const { return 1; }
    qlonglong position() const { return position_().count() * 1000; }
    bool canGoNext() const { return playing_.canPlayNext; }
    bool canGoPrevious() const { return playing_.canPlayPrevious; }
    bool canSeek() const { return playing_.canSeek; }
    bool yes() const { return true; }

public slots:
    void Next() { emit session_.nextWanted(); }
    void Previous() { emit session_.previousWanted(); }
    void Pause() { emit session_.playPauseWanted(false); }
    void PlayPause() { emit session_.playPauseWanted(std::nullopt); }
    void Stop() { emit session_.playPauseWanted(false); }
    void Play() { emit session_.playPauseWanted(true); }
    void Seek(qlonglong microseconds) { seekTo(position_() + milliseconds(microseconds / 1000)); }
    void SetPosition(const QDBusObjectPath& track, qlonglong microseconds) {
        // A late wish for the item before is void.
        if (track.path() == trackPath())
            seekTo(milliseconds(microseconds / 1000));
    }
    void OpenUri(const QString&) {}

signals:
    void Seeked(qlonglong position);

private:
    QString trackPath() const;
    void seekTo(milliseconds position) {
        if (playing_.canSeek)
            emit session_.seekWanted(std::clamp(position, 0ms, playing_.duration));
    }

    MediaSession& session_;
    const std::function<milliseconds()>& position_;
    NowPlaying playing_;
};
