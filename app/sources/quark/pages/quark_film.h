#pragma once

#include "app/player/video_page/continued_film.h"
#include "app/sources/quark/quark_drive_client.h"

/// The film of a video page: its address in the quality that was chosen. Belongs to the page, which gives it
/// the player.
class QuarkFilm : public ContinuedFilm {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of the video page")
    /// Empty until the drive has given one.
    Q_PROPERTY(QString url READ url NOTIFY changed)
    Q_PROPERTY(QVariantMap headers READ headers NOTIFY changed)
    /// "code" and "label" of each quality, best first.
    Q_PROPERTY(QVariantList qualities READ qualities NOTIFY changed)
    Q_PROPERTY(QString quality READ quality NOTIFY changed)
    Q_PROPERTY(QString qualityLabel READ qualityLabel NOTIFY changed)
    /// A choice is being carried out, or the list is being read again.
    Q_PROPERTY(bool isBusy READ isBusy NOTIFY changed)

public:
    explicit QuarkFilm(const Screen& page, QObject* parent = nullptr);

    /// Fails when the film cannot be played.
    Task<> load(QString fileId);
    const QuarkPlayInfo& info() const { return info_; }
    /// Where the person stopped on another device, if that was after `since`; an invalid time is before all
    /// others. 0 when there is none, and when the film was over.
    milliseconds placeElsewhere(const QDateTime& since) const;

    const QString& url() const { return info_.url; }
    QVariantMap headers() const;
    QVariantList qualities() const;
    const QString& quality() const { return quality_; }
    QString qualityLabel() const { return quarkQualityLabel(quality_); }
    bool isBusy() const { return isSwitching_ || isRefreshing_; }

    Q_INVOKABLE void chooseQuality(const QString& code) { switchQuality(code); }
    Q_INVOKABLE void refreshQualities() { readQualities(); }

signals:
    /// The film cannot go on without.
    void signInNeeded();

private:
    Task<QuarkPlayInfo> ask(QString code, QuarkPlayWish::Original original = QuarkPlayWish::Original::soon);
    void take(const QuarkPlayInfo& info);
    Task<> switchQuality(QString code);
    Task<> readQualities();
    Task<> renewAddress();

    QString fileId_;
    QuarkPlayInfo info_;
    QString quality_ = QStringLiteral("super");
    bool isSwitching_ = false;
    bool isRefreshing_ = false;
};
