/*
 * Finds the comments of a video by its name. load() uses the episode kept for that name or asks
 * the server for a match; loadEpisode() keeps a choice for next time, and both end in fetch().
 * That takes the reply from a file while it is fresh, otherwise from the server, and parses it in
 * the background. Kept episodes and files are bound to the server's address, so after a change of
 * server neither is mistaken for the new one's.
 */
#include "app/danmaku/danmaku_loader.h"

#include "app/core/process_settings.h"
#include "app/settings/player_settings_provider.h"
#include "platform/saved_file/saved_file.h"
#include "platform/text/log.h"

#include <QCryptographicHash>
#include <QDateTime>
#include <QDir>
#include <QFileInfo>
#include <QRegularExpression>

namespace {

/// New comments come mostly in the first days of an episode.
constexpr qint64 freshSeconds = 24 * 3600;
/// Of some hundred episodes.
constexpr qint64 mostKeptBytes = 64 << 20;

QString matchKey(const QString& name) { return QStringLiteral("danmu_match_") + name; }

// An old reply is handed over too, marked as not fresh, because fetch() falls back on it. `reply`
// is empty when there is no file or no readable JSON in it.
struct KeptReply {
    std::optional<Json> reply;
    bool isFresh = false;
};

KeptReply readKept(const QString& path) {
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        return {};
    const qint64 age = QFileInfo(file).lastModified().secsTo(QDateTime::currentDateTime());
    // A negative age means that the clock was set back. It counts as old, or the file would pass
    // for fresh until the clock had caught up.
    return {parseJson(file.readAll()), age >= 0 && age < freshSeconds};
}

} // namespace

// An episode name that is a mere number or label says nothing without the title: "湖上的夜晚" and "第3集"
// give "湖上的夜晚 第3集", and "EP 03" or "HD" are joined likewise. Any other name stands alone, for it
// may contain the title already.
QString danmakuName(const QString& title, const QString& episodeName) {
    static const QRegularExpression onlyNumber(
        QStringLiteral(R"(^\s*(?:第\s*\d+\s*[集话話期]|(?:EP?|S\d+E)?\s*\d+|正片|全集|HD|\d+P)\s*$)"),
        QRegularExpression::CaseInsensitiveOption);
    const QString name = episodeName.trimmed();
    if (name.isEmpty() || name == title.trimmed())
        return title.trimmed();
    return title.trimmed().isEmpty() || !onlyNumber.match(name).hasMatch() ? name
                                                                           : title.trimmed() + ' ' + name;
}

Task<DanmakuApi> DanmakuLoader::api() {
    auto& settings = context_.get<PlayerSettingsProvider>();
    // Until the settings are loaded, the person's own choice of server is not known here.
    co_await settings.whenLoaded();
    co_return DanmakuApi(context_.get<HttpClient>(), danmakuServerInUse(context_, settings.danmakuServer()));
}

Task<std::vector<DanmakuComment>> DanmakuLoader::load(QString name) {
    const CancelToken cancel = cancel_.token();
    DanmakuApi service = co_await api();
    if (const auto kept = context_.get<Preferences>().record(matchKey(name))) {
        DanmakuEpisode episode{textAt(*kept, "episodeId"), textAt(*kept, "episodeTitle"),
                               textAt(*kept, "animeTitle")};
        // To another server the same id is another film.
        if (!episode.id.isEmpty() && textAt(*kept, "server") == service.server())
            co_return co_await fetch(std::move(service), std::move(episode));
    }
    const std::optional<DanmakuEpisode> match = co_await service.match(name, cancel);
    // Thrown rather than answered with an empty list, so that the caller can tell an unknown name
    // from an episode without comments.
    if (!match)
        throw NoDanmakuMatch();
    co_return co_await loadEpisode(name, *match);
}

Task<std::vector<DanmakuComment>> DanmakuLoader::loadEpisode(QString name, DanmakuEpisode episode) {
    DanmakuApi service = co_await api();
    const Json record{{"episodeId", episode.id},
                      {"episodeTitle", episode.title},
                      {"animeTitle", episode.workTitle},
                      {"server", service.server()}};
    // Kept before the comments are fetched, so the choice outlasts a failed download and load()
    // finds it the next time. The server goes along because load() compares it.
    context_.get<Preferences>().setRecord(matchKey(name), record);
    co_return co_await fetch(std::move(service), std::move(episode));
}

Task<std::vector<DanmakuComment>> DanmakuLoader::fetch(DanmakuApi service, DanmakuEpisode episode) {
    const CancelToken cancel = cancel_.token();
    // The id comes from outside and names no file by itself.
    const QByteArray fileName =
        QCryptographicHash::hash((service.server() + ' ' + episode.id).toUtf8(), QCryptographicHash::Sha256)
            .toHex();
    const QString folder = context_.get<ProcessSettings>().dataFolder + QStringLiteral("/danmu_cache");
    const QString path = folder + '/' + QString::fromLatin1(fileName) + QStringLiteral(".json");
    const Task<KeptReply> reading = inBackground([path] { return readKept(path); });
    KeptReply kept = co_await reading;
    // A fresh file that cannot be parsed is fetched again like a missing one.
    if (!kept.reply || !kept.isFresh) {
        try {
            kept.reply = co_await service.comments(episode.id, cancel);
            const Task<> saving = inBackground([folder, path, reply = jsonBytes(*kept.reply)] {
                QDir().mkpath(folder);
                saveFile(path, reply);
                keepNewestFiles(folder, mostKeptBytes);
            });
            // kept.reply is the new one by now, so if saving ends in a Failure it is logged below
            // and the comments still appear.
            co_await saving;
        } catch (const Failure& failure) {
            // Yesterday's comments are better than none.
            logLine(QStringLiteral("弹幕未能更新: ") + failure.message());
            // An old reply hides the failure; without one the person has to learn of it.
            if (!kept.reply)
                throw;
        }
    }
    // There is a reply at this point, from the file or from the server; otherwise the failure has
    // already left this method.
    const Task<std::vector<DanmakuComment>> parsing =
        inBackground([reply = std::move(*kept.reply)] { return parseDanmakuComments(reply); });
    co_return co_await parsing;
}

// Begins a choice by hand: the id of a work found here goes to episodes(), and one of those
// episodes to loadEpisode().
Task<std::vector<DanmakuWork>> DanmakuLoader::search(QString keyword) {
    const CancelToken cancel = cancel_.token();
    DanmakuApi service = co_await api();
    co_return co_await service.searchAnime(keyword, cancel);
}

Task<std::vector<DanmakuEpisode>> DanmakuLoader::episodes(QString workId) {
    const CancelToken cancel = cancel_.token();
    DanmakuApi service = co_await api();
    co_return co_await service.bangumi(workId, cancel);
}
