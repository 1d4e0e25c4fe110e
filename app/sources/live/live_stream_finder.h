#pragma once

#include "app/sources/bilibili/bilibili_parser.h"

/// A live stream that was found.
struct LiveStream {
    QString url;
    /// What bilibili says of it: "durl", "current_qn" and the names of the qualities. Null for Douyin.
    Json playData;
};

/// Finds live streams by a room's number or a link that somebody sent. App-wide. Everything fails with a text
/// for the person.
class LiveStreamFinder : public QObject {
    Q_OBJECT

public:
    LiveStreamFinder(AppContext& context, HttpClient& http, BilibiliParser& bilibili)
        : context_(context)
        , http_(http)
        , bilibili_(bilibili) {}

    Task<LiveStream> findBilibili(QString input);
    /// `format` is "flv" or "hls", where both exist.
    Task<LiveStream> findDouyin(QString input, QString format);

private:
    Task<QString> resolveBilibiliLiveShareLink(QString text);

    Task<QString> roomIdFromLink(QString link);
    /// Where a short link leads; empty when that cannot be found out.
    Task<QString> followShortLink(QString link);
    /// What the site wants to see again from a visitor; may be empty.
    Task<QString> fetchCookies(QString room);
    /// In one of the forms that extractStreams reads.
    Task<Json> fetchRoomDetails(QString room);
    Task<Json> fetchRoomViaApi(QString room, QString cookies);
    Task<Json> fetchRoomViaPage(QString room, QString cookies);
    Task<HttpReply> get(QString url, HttpHeaders headers);

    AppContext& context_;
    HttpClient& http_;
    BilibiliParser& bilibili_;
};
