#pragma once

#include "app/core/pending_work.h"
#include "app/library/downloads/download_record.h"
#include "app/library/downloads/page_search.h"
#include "platform/http/http_client.h"

#include <system_error>

/// Downloads episodes, two at a time, in the order in which they were asked for. Whatever is done to the
/// files of one episode is done one after the other.
class DownloadManager : public QObject {
    Q_OBJECT

public:
    DownloadManager(HttpClient& http, Clock& clock, PendingWork& pending, QString folder);

    QString episodeDirectory(const QString& recordId, int episodeNumber) const {
        return QStringLiteral("%1/%2/%3").arg(folder_, recordId).arg(episodeNumber);
    }

    /// Goes on with the files that are there. It changes the episode until it is stopped or done.
    void start(const QString& recordId, const std::shared_ptr<DownloadEpisode>& episode);
    /// The episode is left alone from now on.
    void stop(const QString& recordId, int episodeNumber);
    /// The same, and its files go.
    void remove(const QString& recordId, int episodeNumber);

signals:
    /// Its status is another one, or is to be kept now.
    void changed(const QString& recordId, int episodeNumber);

private:
    struct Work {
        CancelSource cancel;
        /// Never fails.
        Task<> done;
    };
    using Key = std::pair<QString, int>;

    Task<> endOf(const Key& key);
    Task<> download(Key key, std::shared_ptr<DownloadEpisode> episode, CancelToken cancel, Task<> earlier);
    Task<> bring(Key key, std::shared_ptr<DownloadEpisode> episode, CancelToken cancel);
    Task<> findVideo(Key key, std::shared_ptr<DownloadEpisode> episode, CancelToken cancel);
    Task<> makeSure(Key key, std::shared_ptr<DownloadEpisode> episode);
    Task<> deleteFiles(Key key, Task<> earlier);
    /// Cancelled when nobody wants it any more.
    void setStatus(const Key& key, DownloadEpisode& episode, const CancelToken& cancel,
                   DownloadStatus status);

    HttpClient& http_;
    Clock& clock_;
    PendingWork& pending_;
    QString folder_;
    Turns turns_{2};
    /// A series has many thousand files, and others wait for the workers, too.
    Turns deletions_{1};
    PageSearch pages_{clock_};
    std::map<Key, Work> works_;
};

/// What a person is told when the disk does not take a file.
QString storageErrorText(const std::system_error& error);
