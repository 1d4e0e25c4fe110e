#pragma once

#include "platform/text/json.h"

#include <QDateTime>

#include <chrono>
#include <map>
#include <memory>
#include <vector>

using std::chrono::milliseconds;

/// How far an episode is. The numbers stand in the files.
enum class DownloadStatus { waiting, downloading, completed, failed, paused, resolving };

/// Still to be done, without anybody doing anything.
bool isActive(DownloadStatus status);

/// One episode that was downloaded, or will be. Whoever downloads it changes it in place.
struct DownloadEpisode {
    int episodeNumber = 0;
    QString episodeName;
    DownloadStatus status = DownloadStatus::waiting;
    double progressPercent = 0; ///< from 0 to 1
    int totalSegments = 0;
    int downloadedSegments = 0;
    QString localFilePath;
    QString downloadDirectory;
    QString networkUrl;
    QDateTime completedAt;
    QString errorMessage;
    qint64 totalBytes = 0;
    /// Where the address was found. Those expire, and then the page is searched again. Empty for an address
    /// that came from elsewhere.
    QString pageUrl;
    /// The machine's run in which its files were written last.
    QString bootId;

    // These are not kept.
    /// What was written before is still there, whatever became of the program.
    bool isSinceBoot = false;
    /// Its files would outlast a power cut. Until then it is kept as one that is still downloaded.
    bool isOnDisk = false;
    /// Somebody has deleted its file.
    bool isLost = false;
    qint64 receivedBytes = 0;
    double speed = 0; ///< bytes per second, over the last three seconds

    /// From time to time while it is downloaded.
    void measureSpeed(milliseconds now);
    void forgetSpeed();

    Json toJson() const;
    /// Throws where a record of another kind stands.
    static DownloadEpisode fromJson(const Json& json);

private:
    /// When so many bytes had come.
    std::vector<std::pair<milliseconds, qint64>> measured_;
};

/// One video, with the episodes that a person wanted to have along.
struct DownloadRecord {
    QString id;
    QString title;
    QString coverUrl;
    QString sourceVideoUrl;
    /// What favourites and history keep of the whole video, as the page wrote it that the episodes were
    /// chosen on. Null in older files.
    Json libraryRecord;
    std::map<int, std::shared_ptr<DownloadEpisode>> episodes;
    QDateTime createdAt;

    Json toJson() const;
    /// Throws like DownloadEpisode::fromJson.
    static DownloadRecord fromJson(const Json& json, const QDateTime& now);
};
