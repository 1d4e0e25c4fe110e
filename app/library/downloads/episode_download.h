#pragma once

#include "app/library/downloads/media_fetcher.h"

/// An episode's download: finds out what lies under its address, brings what is missing into its folder and
/// notes in the episode how far it is. When the line breaks it waits and goes on.
class EpisodeDownload : public QObject {
    Q_OBJECT

public:
    EpisodeDownload(HttpClient& http, Clock& clock, const CancelToken& cancel,
                    std::shared_ptr<DownloadEpisode> episode, QString folder)
        : fetcher_(http, clock, cancel, episode)
        , episode_(std::move(episode))
        , folder_(std::move(folder)) {}

    /// Done once the episode can be played from localFilePath. It fails as MediaFetcher does, and nothing of
    /// it is under way any more then.
    Task<> run();

private:
    Task<> runOnce();
    Task<bool> takeWholeFilm();

    /// Picture and sound can have a list each.
    struct Track {
        QString prefix;
        std::vector<HlsSegment> segments;
        double targetDuration = 0;
    };

    Task<> downloadHls(HlsText list);
    Task<HlsText> fetchInnerList(QString address);
    Task<Track> readTrack(HlsText list, QString prefix);
    Task<std::vector<HlsSegment>> expandNested(std::vector<HlsSegment> segments, int depth);
    Task<> fetchTracks(std::vector<Track> tracks);
    Task<bool> isFilmInFolder(std::vector<Track> tracks);
    Task<> fetchSegments(std::vector<OfflineFile> missing);
    Task<bool> fetchSegment(OfflineFile file);
    void noteProgress();

    MediaFetcher fetcher_;
    std::shared_ptr<DownloadEpisode> episode_;
    QString folder_;
    /// What ends the whole run: a full disk, or that nobody wants it any more.
    std::exception_ptr end_;
    /// Why segments cannot be had; the others come all the same.
    struct Misses {
        QSet<QString> reasons;
        bool isRefused = false;
        bool mayPass = true;
    };
    Misses misses_;
};
