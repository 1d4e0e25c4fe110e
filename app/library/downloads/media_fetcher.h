#pragma once

#include "app/library/downloads/download_record.h"
#include "app/library/downloads/offline_playlist.h"
#include "platform/clock/retries.h"
#include "platform/http/http_client.h"
#include "platform/saved_file/growing_file.h"

/// How long a download waits for a line that is away before it fails.
constexpr milliseconds patienceWithLine = 104s;

/// The host does not give it out under this address, or not any more.
class AddressRefused : public Failure {
public:
    AddressRefused(long status, QString message)
        : Failure(std::move(message))
        , status(status) {}
    long status;
};

/// The line broke, or the host is in trouble: after a while the same may come.
class LineBroken : public Failure {
public:
    using Failure::Failure;
};

/// A page of the web in the place of a film: that on which one signs in to a hotel's network, or what an
/// address that has expired leads to.
class PageInstead : public LineBroken {
public:
    using LineBroken::LineBroken;
};

/// A list in HLS, and where it came from in the end.
struct HlsText {
    QString text;
    QString address;
};

/// Brings the files of one download. Every call ends with Cancelled as soon as its token is cancelled, with
/// std::system_error when the disk does not take them, else with a text for the person.
class MediaFetcher : public QObject {
    Q_OBJECT

public:
    MediaFetcher(HttpClient& http, Clock& clock, CancelToken cancel, std::shared_ptr<DownloadEpisode> episode)
        : http_(http)
        , clock_(clock)
        , cancel_(std::move(cancel))
        , episode_(std::move(episode)) {}

    /// None when something else lies there; no more of that is read than it takes to see it.
    Task<std::optional<HlsText>> fetchList(QString address);
    /// Gives the file's size.
    Task<qint64> fetchFile(OfflineFile wanted, QString folder);
    /// The same, with two more attempts after a while.
    Task<qint64> fetchPatiently(OfflineFile wanted, QString folder);

    /// A whole film in one file, in as many pieces as the host makes of it. What came stays when it ends
    /// early, and the next call goes on there, provided that the host still has the same film.
    Task<> fetchFilm(QString address, QString folder);

    Task<> pause(Retries& retries) { return retries.pause(clock_, cancel_); }

private:
    HttpRequest request(const QString& address) const;
    Task<HttpReply> receive(HttpRequest request, HttpSink sink);

    HttpClient& http_;
    Clock& clock_;
    CancelToken cancel_;
    std::shared_ptr<DownloadEpisode> episode_;
};
