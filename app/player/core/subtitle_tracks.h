#pragma once

#include "app/player/hls/film_subtitles.h"
#include "platform/mpv/mpv_handle.h"

/// Which subtitles are on: a track of the media, one that lies beside the film and is fetched once somebody
/// wants to read it, or a file. Of several wishes the newest wins, and the others end with Cancelled; until
/// it is there the old subtitles stay. Every player owns one.
class SubtitleTracks : public QObject {
    Q_OBJECT

public:
    SubtitleTracks(Clock& clock, MpvHandle& mpv)
        : clock_(clock)
        , mpv_(mpv) {}

    /// Of each media that is opened.
    void follow(const std::vector<SubtitlesBeside>& beside);
    /// The player's list of all tracks, and what lies beside the film.
    QVariantList withThoseBeside(const QVariantList& tracks);
    /// What that list calls a track of the player.
    QString idOf(const QString& track) const;

    /// What the media begins with, while it is being opened. A host that does not answer is asked again.
    Task<> begin(QString id);
    void mediaIsOpen() { opened_.complete(); }
    Task<> show(QString id);
    Task<> showFile(QString file, QString title, QString language);

private:
    const SubtitlesBeside* findBeside(const QString& id) const;
    Task<> showBeside(SubtitlesBeside subtitles, CancelToken wish);
    Task<> load(QString file, QString title, QString language, CancelToken wish);

    Clock& clock_;
    MpvHandle& mpv_;
    std::vector<SubtitlesBeside> beside_;
    /// As the player names them.
    QVariantList tracks_;
    Completer<> opened_;
    /// The newest.
    CancelSource wish_;
};
