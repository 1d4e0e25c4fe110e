#pragma once

#include "app/player/hls/hls_playlist.h"
#include "platform/http/http_client.h"

/// Reads the lists and segments of one film with what its host is to know. A stranger's list may name any number
/// of others: what all of them take in memory has a bound, beyond which nothing more is read.
class HlsReader {
public:
    HlsReader(HttpClient* http, QString address, HttpHeaders headers);

    /// The text of a list, and where it came from.
    Task<std::pair<QString, QString>> list(QString address) const;
    /// What the segments behind it share. Fails where it is anything else.
    Task<QByteArray> mp4Header(HlsMap map) const;
    /// Enough to tell its times.
    Task<QByteArray> start(QString address, std::optional<HlsRange> range) const;
    /// A whole segment with subtitles.
    Task<QByteArray> words(HlsSegment segment, CancelToken cancel) const;

private:
    Task<QByteArray> bytes(QString address, HlsRange range) const;
    Task<HttpReply> whole(QString address, qint64 mostBytes, std::optional<CancelToken> cancel = {}) const;
    HttpRequest requestTo(const QString& address) const;
    void spend(qint64 memory) const;

    HttpClient* http_;
    QString address_;
    HttpHeaders headers_;
    mutable qint64 spent_ = 0;
};
