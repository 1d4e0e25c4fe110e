#pragma once

#include "app/player/video_page/continued_film.h"
#include "app/player/video_page/watched_video.h"
#include "app/sources/netdisk/share_files.h"
#include "platform/async/latest_run.h"

/// One file of a drive's share: its player, and rooms made of it. Owned by its view.
class ShareFilePlayerPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Set once, before the page opens.
    Q_PROPERTY(QString drive MEMBER drive_)
    Q_PROPERTY(ShareFileEntry file MEMBER file_)
    Q_PROPERTY(NetdiskPlaySource source MEMBER source_)

    Q_PROPERTY(WatchedVideo* watched READ watched CONSTANT)
    /// The player may begin, where the person stopped.
    Q_PROPERTY(bool isReady READ isReady NOTIFY changed)
    Q_PROPERTY(ContinuedFilm* film READ film CONSTANT)
    Q_PROPERTY(QString title READ title NOTIFY changed)
    Q_PROPERTY(QString driveName READ driveName NOTIFY changed)
    Q_PROPERTY(QString sizeLabel READ sizeLabel NOTIFY changed)
    Q_PROPERTY(QString url READ url NOTIFY changed)
    Q_PROPERTY(QVariantMap headers READ headers NOTIFY changed)
    /// The drive has made more than one quality of it.
    Q_PROPERTY(bool canSwitchQuality READ canSwitchQuality NOTIFY changed)

public:
    WatchedVideo* watched() { return &watched_; }
    bool isReady() const { return isReady_; }
    ContinuedFilm* film() { return &film_; }
    const QString& title() const { return file_.fileName; }
    QString driveName() const;
    QString sizeLabel() const { return file_.sizeLabel(); }
    const QString& url() const { return source_.url; }
    const QVariantMap& headers() const { return source_.headers; }
    bool canSwitchQuality() const { return source_.variants.size() > 1; }

    Q_INVOKABLE void copyAddress();
    Q_INVOKABLE void switchQuality() { askForQuality(); }
    Q_INVOKABLE void createRoom() { makeRoom(); }
    Q_INVOKABLE void importRoom() { importIntoRoom(); }

    Task<> askForQuality();
    Task<> makeRoom();
    Task<> importIntoRoom();

signals:
    void changed();

private:
    void opened() override;
    /// The quality stays.
    Task<> renewAddress();
    /// What favourites and the history keep; enough to find the file again.
    Json record() const;
    /// What a room gets. None when the drive's credentials do not serve, which the person has been told.
    Task<std::optional<Json>> buildRoomFields();

    QString drive_;
    ShareFileEntry file_;
    NetdiskPlaySource source_;
    WatchedVideo watched_{*this};
    ContinuedFilm film_{*this};
    bool isReady_ = false;
    LatestRun latest_;
};
