/*
 * Speaks to a danmaku server over HTTP and turns its JSON into works and episodes. A request
 * method builds its URL with address() and hands the request to ask(), which sets the limits and
 * turns an unusable reply into a Failure; then it reads the records. Works and episodes without an
 * id are left out, since nothing more could be asked about them. Comments go back unparsed.
 */
#include "app/danmaku/danmaku_api.h"

#include "app/core/app_config_provider.h"
#include "platform/text/url_text.h"

namespace {

/// Ids are numbers with some servers and texts with others.
QString idAt(const Json& record, const char* key) {
    return valueAt(record, key).is_number_integer() ? QString::number(intAt(record, key))
                                                    : textAt(record, key);
}

constexpr qint64 mostBytes = 32 * 1024 * 1024;

} // namespace

DanmakuServerConfig danmakuServerInUse(const AppContext& context, DanmakuServerConfig chosen) {
    const QString named = context.get<AppConfigProvider>().value("danmaku_server").toString();
    // The configured name steps in for a default choice alone and replaces just the address; the
    // rest of `chosen` stays.
    if (chosen.isDefault() && !named.isEmpty())
        chosen.baseUrl = named;
    return chosen;
}

// Expects `path` to be encoded already, which is why callers pass ids through pathSegment(). With
// base "host//", token "abc" and path "match" the result is "host/abc/api/v2/match"; without a
// token that segment is missing altogether.
QString DanmakuApi::address(const QString& path) const {
    QString base = server_.baseUrl.trimmed();
    while (base.endsWith('/'))
        base.chop(1);
    const QString token = server_.token.trimmed();
    return base + (token.isEmpty() ? QString() : '/' + pathSegment(token)) + QStringLiteral("/api/v2/") +
           path;
}

Task<Json> DanmakuApi::ask(HttpRequest request, CancelToken cancel) {
    request.headers.set("Accept", "application/json");
    request.timeout = 20s;
    request.maxBytes = mostBytes;
    // The token is part of the address, and no business of another one.
    request.maxRedirects = 0;
    request.cancel = std::move(cancel);
    const HttpReply reply = co_await http_.send(std::move(request));
    const auto answer = reply.json();
    // A body that is no JSON object fails even with a good status, so the callers can look up
    // their keys without checking the type.
    if (!reply.isSuccess() || !answer || !answer->is_object())
        throw Failure(QStringLiteral("弹幕服务器返回 %1").arg(reply.status));
    co_return *answer;
}

Task<std::optional<DanmakuEpisode>> DanmakuApi::match(QString name, CancelToken cancel) {
    HttpRequest request{.method = "POST", .url = address(QStringLiteral("match"))};
    request.headers.set("Content-Type", "application/json");
    request.body = jsonBytes(Json{{"fileName", name}});
    const Json answer = co_await ask(std::move(request), std::move(cancel));
    const Json& matches = listAt(answer, "matches");
    // Without a clear match the rest is a guess, and a wrong one spoils the film.
    if (!flagAt(answer, "isMatched") || matches.empty())
        co_return std::nullopt;
    const Json& best = matches.front();
    DanmakuEpisode episode{idAt(best, "episodeId"), textAt(best, "episodeTitle"), textAt(best, "animeTitle")};
    // Comments are asked for by episode id, so a match without one counts as no match.
    co_return episode.id.isEmpty() ? std::nullopt : std::optional(episode);
}

Task<std::vector<DanmakuWork>> DanmakuApi::searchAnime(QString keyword, CancelToken cancel) {
    HttpRequest request{.url = address(QStringLiteral("search/anime?keyword=")) + queryComponent(keyword)};
    const Json answer = co_await ask(std::move(request), std::move(cancel));
    std::vector<DanmakuWork> works;
    for (const Json& record : listAt(answer, "animes")) {
        DanmakuWork work{idAt(record, "animeId"), oneLine(textAt(record, "animeTitle")),
                         oneLine(textAt(record, "typeDescription"))};
        // Type "TV" and count 12 give "TV · 12 集", a count without a type gives "12 集", and a
        // missing count or 0 leaves the note as it was.
        const QString count = idAt(record, "episodeCount");
        if (!count.isEmpty() && count != QLatin1String("0"))
            work.note = work.note.isEmpty()
                            ? count + QStringLiteral(" 集")
                            : work.note + QStringLiteral(" · ") + count + QStringLiteral(" 集");
        if (!work.id.isEmpty() && !work.title.isEmpty())
            works.push_back(std::move(work));
    }
    co_return works;
}

Task<std::vector<DanmakuEpisode>> DanmakuApi::bangumi(QString workId, CancelToken cancel) {
    HttpRequest request{.url = address(QStringLiteral("bangumi/")) + pathSegment(workId)};
    const Json answer = co_await ask(std::move(request), std::move(cancel));
    const Json& work = valueAt(answer, "bangumi");
    std::vector<DanmakuEpisode> episodes;
    for (const Json& record : listAt(work, "episodes")) {
        DanmakuEpisode episode{idAt(record, "episodeId"), oneLine(textAt(record, "episodeTitle")),
                               textAt(work, "animeTitle")};
        if (!episode.id.isEmpty())
            episodes.push_back(std::move(episode));
    }
    co_return episodes;
}

Task<Json> DanmakuApi::comments(QString episodeId, CancelToken cancel) {
    HttpRequest request{.url = address(QStringLiteral("comment/")) + pathSegment(episodeId) +
                               QStringLiteral("?withRelated=true")};
    // Not a coroutine itself: request and token move into parameters that ask() takes by value, so
    // the task needs no local of this call. The DanmakuApi must outlive it, though, for ask()
    // sends through http_.
    return ask(std::move(request), std::move(cancel));
}
