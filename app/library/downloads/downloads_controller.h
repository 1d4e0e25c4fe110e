#pragma once

#include "app/library/downloads/download_manager.h"
#include "app/library/downloads/download_record_store.h"

#include <QAbstractListModel>
#include <QQmlEngine>

/// An episode that a person wants to have along.
struct DownloadWish {
    /// These two tell one video from another.
    QString title;
    QString sourceVideoUrl;
    QString coverUrl;
    /// See DownloadRecord.
    Json libraryRecord;
    int episodeNumber = 0;
    QString episodeName;
    QString url;
};

/// What is downloaded, or was: a row for each video, the newest first. The one way for every screen to begin,
/// pause and delete. Nothing goes on by itself after a new start of the program.
class DownloadsController : public QAbstractListModel {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Given by a page")
    Q_PROPERTY(int count READ count NOTIFY changed)

public:
    DownloadsController(HttpClient& http, Clock& clock, PendingWork& pending, const QString& dataFolder);

    /// The address is that of a playlist or a media file. Does nothing for an episode that is there, or on
    /// its way.
    Task<> downloadEpisode(DownloadWish wish) { return add(std::move(wish), false); }
    /// The same for an address that may be a page with the video on it.
    Task<> startEpisodeDownload(DownloadWish wish) { return add(std::move(wish), true); }

    void pauseEpisode(const QString& recordId, int episodeNumber);
    void resumeEpisode(const QString& recordId, int episodeNumber);
    void deleteEpisode(const QString& recordId, int episodeNumber);
    void pauseRecord(const QString& recordId);
    void resumeRecord(const QString& recordId);
    void deleteRecord(const QString& recordId);
    void pauseAll();

    static QString recordIdFor(const QString& title, const QString& sourceVideoUrl);
    const std::vector<DownloadRecord>& records() const { return records_; }
    /// Both null when there is none.
    const DownloadRecord* findRecord(const QString& recordId) const;
    std::shared_ptr<DownloadEpisode> findEpisode(const QString& recordId, int episodeNumber) const;
    bool hasAny(DownloadStatus status) const;
    /// None for one that can be downloaded anew, since its file is gone: see lookForFiles.
    std::optional<DownloadStatus> episodeStatus(const QString& title, const QString& sourceVideoUrl,
                                                int episodeNumber) const;
    /// Which of these are still there, as people delete files, too.
    Task<> lookForFiles(QString recordId);

    /// The file that plays in the place of an address, or as this episode; empty when there is none.
    Task<QString> findCompletedFile(QString address);
    Task<QString> findCompletedLocalFile(QString recordId, int episodeNumber);

    int count() const { return int(records_.size()); }
    int rowCount(const QModelIndex& parent = {}) const override { return parent.isValid() ? 0 : count(); }
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override { return {{Qt::UserRole, "recordId"}}; }

signals:
    /// Anything at all; for progress alone twice a second.
    void changed();

private:
    Task<> initialize();
    Task<> add(DownloadWish wish, bool mayBePage);
    DownloadRecord& recordOf(const DownloadWish& wish);
    void begin(const DownloadRecord& record, const std::shared_ptr<DownloadEpisode>& episode);
    Task<> lookForFilesOf(std::vector<std::shared_ptr<DownloadEpisode>> episodes);
    std::vector<int> episodesOf(const QString& recordId) const;
    /// The record is to be kept as it is now, and told of: once for all that happens to it in one go.
    void noteStatus(const QString& recordId);
    Task<> tellChanges();
    void measureSpeeds();

    Clock& clock_;
    PendingWork& pending_;
    QString folder_;
    DownloadRecordStore store_;
    DownloadManager manager_;
    std::vector<DownloadRecord> records_;
    QSet<QString> changedRecords_;
    Timer speeds_;
    Task<> loaded_;
};
