#include "app/sources/cms/cms_source_client.h"

#include "app/sources/cms/source_exchange.h"
#include "app/sources/cms/source_request.h"
#include "platform/saved_file/saved_file.h"
#include "platform/text/date_text.h"
#include "platform/text/log.h"

#include <QDir>
#include <QDirIterator>

#include <atomic>
#include <mutex>

/// Where the files are. One worker at a time changes something there.
struct CmsSourceClient::Folder {
    QString path;
    std::mutex mutex;
    /// How often it was cleared: what was answered before that is not kept.
    std::atomic<int> clearings = 0;

    QString fileOf(const QString& key) const { return path + '/' + key + QStringLiteral(".json"); }
};

namespace {

bool isFresh(const QFileInfo& file, const QDateTime& now) {
    return file.exists() && isRecent(file.lastModified(), now, 24h);
}

/// "HTTP 404: Not Found".
QString statusText(long status) {
    static const QHash<long, QString> phrases{
        {400, "Bad Request"}, {401, "Unauthorized"},        {403, "Forbidden"},
        {404, "Not Found"},   {429, "Too Many Requests"},   {500, "Internal Server Error"},
        {502, "Bad Gateway"}, {503, "Service Unavailable"}, {504, "Gateway Timeout"}};
    const QString text = QStringLiteral("HTTP %1").arg(status);
    return phrases.contains(status) ? text + ": " + phrases[status] : text;
}

/// Replies name every episode of thirty series, and can be megabytes long. For workers.
CmsReply readReply(const QByteArray& text) {
    const std::optional<Json> answer = parseJson(text);
    return CmsReply::fromJson(answer.value_or(Json()));
}

} // namespace

CmsSourceClient::CmsSourceClient(HttpClient& http, Clock& clock, QString cacheFolder)
    : http_(http)
    , clock_(clock)
    , folder_(std::make_shared<Folder>()) {
    folder_->path = std::move(cacheFolder);
}

Task<CmsReply> CmsSourceClient::fetchInfo(QString address, bool force) {
    return fetch(address, cmsCacheKey(address, QStringLiteral("info")), force);
}

Task<CmsReply> CmsSourceClient::fetchList(QString address, std::optional<qint64> typeId, int page,
                                          bool force) {
    const QString action = typeId ? QStringLiteral("videolist") : QStringLiteral("detail");
    std::vector<std::pair<QString, QString>> query{
        {"ac", action}, {"pg", QString::number(page)}, {"limit", QString::number(pageSize)}};
    if (typeId)
        query.emplace_back("t", QString::number(*typeId));
    return fetch(withParameters(address, query),
                 cmsCacheKey(address, action, listParameters(typeId, page, action)), force);
}

Task<CmsReply> CmsSourceClient::fetch(QString url, QString key, bool force) {
    if (!std::exchange(isTidy_, true))
        removeOldFiles();
    if (!force) {
        std::optional<CmsReply> remembered = co_await readCache(key);
        if (remembered)
            co_return std::move(*remembered);
    }
    QString problem;
    try {
        const HttpReply answer = co_await askSource(http_, url);
        if (answer.status != 200)
            throw Failure(statusText(answer.status));
        const auto inWorker = inBackground([text = answer.body] { return readReply(text); });
        CmsReply reply = co_await inWorker;
        // A source that refuses for a moment answers with nothing, too.
        if (!reply.list.empty() || !reply.classes.empty())
            saveCache(key, reply);
        co_return reply;
    } catch (const SourceProblem&) {
        throw;
    } catch (const Failure& failure) {
        problem = failure.message();
    }
    throw Failure(QStringLiteral("请求失败: ") + problem);
}

Task<std::optional<CmsReply>> CmsSourceClient::readCache(QString key) {
    const CmsCacheEntry* entry = cache_.find(key);
    if (entry && !entry->isExpired(clock_.elapsed()))
        co_return entry->reply;
    const auto reading = [path = folder_->fileOf(key), now = clock_.now()]() -> std::optional<CmsReply> {
        QFile file(path);
        if (!isFresh(QFileInfo(path), now) || !file.open(QIODevice::ReadOnly))
            return std::nullopt;
        return CmsReply::fromJson(valueAt(parseJson(file.readAll()).value_or(Json()), "data"));
    };
    try {
        const auto inWorker = inBackground(reading);
        std::optional<CmsReply> reply = co_await inWorker;
        if (reply)
            cache_.put(key, *reply, clock_.elapsed());
        co_return reply;
    } catch (const Failure& failure) {
        logLine(QStringLiteral("读取缓存失败: ") + failure.message());
    }
    co_return std::nullopt;
}

Task<> CmsSourceClient::saveCache(QString key, CmsReply reply) {
    cache_.put(key, reply, clock_.elapsed());
    const auto writing = [folder = folder_, clearings = folder_->clearings.load(), key,
                          reply = std::move(reply), now = clock_.now()] {
        const QByteArray text = jsonBytes({{"timestamp", now.toSecsSinceEpoch()}, {"data", reply.toJson()}});
        const std::lock_guard lock(folder->mutex);
        if (clearings != folder->clearings)
            return;
        QDir().mkpath(folder->path);
        saveFile(folder->fileOf(key), text);
    };
    try {
        const auto inWorker = inBackground(writing);
        co_await inWorker;
    } catch (const Failure& failure) {
        logLine(QStringLiteral("保存缓存失败: ") + failure.message());
    }
}

Task<> CmsSourceClient::removeOldFiles() {
    const auto inWorker = inBackground([folder = folder_, now = clock_.now()] {
        const std::lock_guard lock(folder->mutex);
        for (const QFileInfo& file : QDir(folder->path).entryInfoList({"*.json"}, QDir::Files))
            if (!isFresh(file, now))
                QFile::remove(file.filePath());
    });
    co_await inWorker;
}

Task<qint64> CmsSourceClient::cacheSize() {
    const auto inWorker = inBackground([folder = folder_] {
        qint64 bytes = 0;
        for (QDirIterator files(folder->path, QDir::Files, QDirIterator::Subdirectories); files.hasNext();) {
            files.next();
            bytes += files.fileInfo().size();
        }
        return bytes;
    });
    const qint64 bytes = co_await inWorker;
    co_return bytes;
}

Task<> CmsSourceClient::clearAllCache() {
    cache_.clear();
    ++folder_->clearings;
    const auto inWorker = inBackground([folder = folder_] {
        const std::lock_guard lock(folder->mutex);
        return QDir(folder->path).removeRecursively();
    });
    const bool isGone = co_await inWorker;
    if (!isGone)
        throw Failure(QStringLiteral("有文件无法删除"));
}
