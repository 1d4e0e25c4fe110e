#include "app/sources/bangumi/bangumi_service.h"

#include "app/core/auth_session.h"
#include "platform/saved_file/saved_file.h"
#include "platform/text/date_text.h"
#include "platform/text/log.h"

#include <QDir>

namespace {

template <class Record> struct Kept {
    Record record;
    QDateTime savedAt;
};

/// For workers. Whatever is wrong with the file, there is none then.
template <class Record> std::optional<Kept<Record>> readKept(const QString& path) {
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        return std::nullopt;
    const std::optional<Json> entry = parseJson(file.readAll());
    const auto savedAt = entry ? tryParseDateTime(textAt(*entry, "saved_at")) : std::nullopt;
    if (!savedAt || !valueAt(*entry, "data").is_object())
        return std::nullopt;
    try {
        return Kept<Record>{Record::fromJson((*entry)["data"]), *savedAt};
    } catch (const Failure&) {
        return std::nullopt;
    }
}

/// For workers. Without a copy the service is asked again next time, which is no reason to complain.
void keep(const QString& path, const Json& record, const QDateTime& now) {
    const Json entry{{"saved_at", now.toString(Qt::ISODateWithMs)}, {"data", record}};
    try {
        QDir().mkpath(QFileInfo(path).path());
        saveFile(path, jsonBytes(entry));
    } catch (const Failure& failure) {
        logLine(QStringLiteral("番剧排期缓存写入失败: ") + failure.message());
    }
}

BangumiCalendar asFallback(const BangumiCalendar& calendar) { return calendar.asStale(); }
BangumiSubjectDetail asFallback(BangumiSubjectDetail detail) { return detail; }

} // namespace

Task<BangumiCalendar> BangumiService::fetchBangumiCalendar(QString seasonKey, bool force) {
    const Wanted wanted{.entry = "calendar_" + seasonKey,
                        .address = "/api/bangumi/calendar?season=" + seasonKey,
                        .freshness = 6h,
                        .formProblem = QStringLiteral("排期数据格式不正确"),
                        .problem = QStringLiteral("加载番剧排期失败")};
    return fetch<BangumiCalendar>(wanted, force);
}

Task<BangumiSubjectDetail> BangumiService::fetchBangumiSubject(qint64 subjectId, bool force) {
    const Wanted wanted{.entry = QStringLiteral("detail_%1").arg(subjectId),
                        .address = QStringLiteral("/api/bangumi/subjects/%1").arg(subjectId),
                        .freshness = 24h,
                        .formProblem = QStringLiteral("番剧详情格式不正确"),
                        .problem = QStringLiteral("加载番剧详情失败")};
    return fetch<BangumiSubjectDetail>(wanted, force);
}

template <class Record> Task<Record> BangumiService::fetch(Wanted wanted, bool force) {
    const Task<std::optional<Kept<Record>>> reading =
        inBackground([path = fileOf(wanted)] { return readKept<Record>(path); });
    const std::optional<Kept<Record>> kept = co_await reading;
    if (kept && !force && isRecent(kept->savedAt, clock_.now(), wanted.freshness))
        co_return kept->record;
    try {
        const Record fresh = co_await ask<Record>(wanted);
        co_return fresh;
    } catch (const Failure& failure) {
        if (!kept)
            throw;
        logLine(wanted.problem + QStringLiteral(": ") + failure.message());
    }
    co_return asFallback(kept->record);
}

template <class Record> Task<Record> BangumiService::ask(Wanted wanted) {
    const HttpReply reply = co_await api_.get(wanted.address);
    const Task<Record> reading = inBackground([reply, wanted, path = fileOf(wanted), now = clock_.now()] {
        if (reply.status != 200) {
            const QString detail = extractErrorDetail(reply, {});
            throw BangumiApiException(reply.status, detail.trimmed().isEmpty() ? wanted.problem : detail);
        }
        const Json body = reply.json().value_or(Json());
        const Json& data = valueAt(body, "data");
        if (!data.is_object())
            throw BangumiApiException(0, wanted.formProblem);
        const Record record = Record::fromJson(data);
        keep(path, record.toJson(), now);
        return record;
    });
    co_return co_await reading;
}
