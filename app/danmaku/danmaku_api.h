#pragma once

#include "app/danmaku/danmaku_comment.h"
#include "app/settings/danmaku_server_config.h"
#include "platform/http/http_client.h"

class AppContext;

/// A work that the comment service knows.
struct DanmakuWork {
    Q_GADGET
    Q_PROPERTY(QString id MEMBER id CONSTANT)
    Q_PROPERTY(QString title MEMBER title CONSTANT)
    /// "电影", "12 集" …
    Q_PROPERTY(QString note MEMBER note CONSTANT)

public:
    QString id;
    QString title;
    QString note;
};

struct DanmakuEpisode {
    Q_GADGET
    Q_PROPERTY(QString id MEMBER id CONSTANT)
    Q_PROPERTY(QString title MEMBER title CONSTANT)

public:
    QString id;
    QString title;
    QString workTitle;
};

/// The person's choice; who has made none gets the server that the service names, if it names one.
DanmakuServerConfig danmakuServerInUse(const AppContext& context, DanmakuServerConfig chosen);

/// The language of the comment service. A server that the person has chosen may stand on http, and its token
/// goes to that address only. Failures carry a text for the person.
class DanmakuApi {
public:
    DanmakuApi(HttpClient& http, DanmakuServerConfig server)
        : http_(http)
        , server_(std::move(server)) {}

    const QString& server() const { return server_.baseUrl; }
    /// The episode that a file of this name is; none when the service does not know it.
    Task<std::optional<DanmakuEpisode>> match(QString name, CancelToken cancel);
    Task<std::vector<DanmakuWork>> searchAnime(QString keyword, CancelToken cancel);
    Task<std::vector<DanmakuEpisode>> bangumi(QString workId, CancelToken cancel);
    /// As the service sends them, for parseDanmakuComments.
    Task<Json> comments(QString episodeId, CancelToken cancel);

private:
    Task<Json> ask(HttpRequest request, CancelToken cancel);
    QString address(const QString& path) const;

    HttpClient& http_;
    DanmakuServerConfig server_;
};
