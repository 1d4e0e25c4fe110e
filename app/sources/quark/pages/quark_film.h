#pragma once

#include "app/core/screen.h"
#include "app/player/page/room_player_handle.h"
#include "app/sources/quark/quark_drive_client.h"

/// The film of a video page: its address in the quality that was chosen, and going on in another one without
/// losing place, speed or pause. Belongs to the page, which gives it the player.
class QuarkFilm : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of the video page")
    /// Empty until the drive has given one.
    Q_PROPERTY(QString url READ url NOTIFY changed)
    Q_PROPERTY(QVariantMap headers READ headers NOTIFY changed)
    /// Where the player is to begin, in milliseconds, and whether it plays then.
    Q_PROPERTY(double startPosition READ startPosition NOTIFY changed)
    Q_PROPERTY(bool isPlayingNext READ isPlayingNext NOTIFY changed)
    /// "code" and "label" of each quality, best first.
    Q_PROPERTY(QVariantList qualities READ qualities NOTIFY changed)
    Q_PROPERTY(QString quality READ quality NOTIFY changed)
    Q_PROPERTY(QString qualityLabel READ qualityLabel NOTIFY changed)
    /// A choice is being carried out, or the list is being read again.
    Q_PROPERTY(bool isBusy READ isBusy NOTIFY changed)

public:
    QuarkFilm(AppContext& context, QObject* parent)
        : QObject(parent)
        , context_(context) {}

    /// Fails when the film cannot be played.
    Task<> load(QString fileId);
    const QuarkPlayInfo& info() const { return info_; }
    /// Before there is a player.
    void startAt(milliseconds position) { start_ = position; }
    /// Where the person stopped on another device, if that was after `since`; an invalid time is before all
    /// others. 0 when there is none, and when the film was over.
    milliseconds placeElsewhere(const QDateTime& since) const;

    const QString& url() const { return info_.url; }
    QVariantMap headers() const;
    double startPosition() const { return double(start_.count()); }
    bool isPlayingNext() const { return !resume_ || resume_->isPlaying; }
    QVariantList qualities() const;
    const QString& quality() const { return quality_; }
    QString qualityLabel() const { return quarkQualityLabel(quality_); }
    bool isBusy() const { return isSwitching_ || isRefreshing_; }
    double speed() const { return speed_; }

    Q_INVOKABLE void chooseQuality(const QString& code) { switchQuality(code); }
    Q_INVOKABLE void refreshQualities() { readQualities(); }

    void setPlayer(RoomPlayerHandle* player) { player_ = player; }
    Q_INVOKABLE void noteSpeed(double speed);
    /// The player has opened the address: it goes on where the one before was.
    Q_INVOKABLE void noteOpened() { resumePlayback(); }
    /// Nothing plays any more. Addresses run out after some hours: then a new one takes over where it broke
    /// off.
    Q_INVOKABLE void noteFailure();

signals:
    void changed();
    /// The film cannot go on without.
    void signInNeeded();

private:
    struct Resume {
        milliseconds position;
        bool isPlaying;
        double speed;
    };

    Task<QuarkPlayInfo> ask(QString code);
    void take(const QuarkPlayInfo& info);
    Task<> switchQuality(QString code);
    Task<> readQualities();
    void goOnAt(milliseconds position, bool isPlaying);
    Task<> renewAddress();
    Task<> resumePlayback();

    AppContext& context_;
    QPointer<RoomPlayerHandle> player_;
    QString fileId_;
    QuarkPlayInfo info_;
    /// When the drive gave it.
    milliseconds givenAt_{};
    QString quality_ = QStringLiteral("super");
    milliseconds start_{};
    /// What the next player is to go on with; none once one has.
    std::optional<Resume> resume_;
    double speed_ = 1;
    bool isSwitching_ = false;
    bool isRefreshing_ = false;
};
