/*
 * Answers a request for a slot from the copy in memory or in the preferences while it is fresh,
 * and otherwise from the service. A good reply is stored in both places, and a failed one falls
 * back to the last good copy with the error beside it. A 404 is an answer, not a failure, and
 * removes the copy.
 */
#include "app/server_content/activities/dynamic_ui_service.h"

#include "platform/text/date_text.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

constexpr qint64 freshSeconds = 600;

QString cacheKey(const QString& slot) { return QStringLiteral("dynamic_ui_cache:") + slot; }

std::optional<DynamicUiConfig> configIn(const Json& reply, const QString& slot) {
    return DynamicUiConfig::fromJson(valueAt(reply, "data"), slot, valueAt(reply, "meta"));
}

} // namespace

Task<DynamicUiFetchResult> DynamicUiService::fetchSlot(QString slot, bool forceRefresh) {
    // A malformed key is answered like an unknown one, without a request.
    if (!isPageKey(slot))
        co_return DynamicUiFetchResult{.notConfigured = true};
    // At 599 seconds the copy still serves; at 600 it is fetched again.
    if (!forceRefresh)
        if (const CacheEntry* entry = readCache(slot);
            entry && entry->savedAt.secsTo(clock_.now()) < freshSeconds)
            co_return DynamicUiFetchResult{.config = entry->config};
    QString error;
    try {
        co_return co_await fetch(slot);
    } catch (const Failure& failure) {
        error = failure.message();
    }
    logLine(QStringLiteral("获取动态UI配置失败[%1]: %2").arg(slot, error));
    co_return DynamicUiFetchResult{.config = lastGood(slot), .error = error};
}

std::optional<DynamicUiConfig> DynamicUiService::lastGood(const QString& slot) {
    const CacheEntry* entry = readCache(slot);
    return entry ? std::optional(entry->config) : std::nullopt;
}

Task<DynamicUiFetchResult> DynamicUiService::fetch(QString slot) {
    const HttpReply reply = co_await api_.get("/api/dynamic_ui/" + pathSegment(slot), {}, 8s);
    if (reply.status == 404) {
        // Otherwise a later failure would bring the removed screen back through lastGood().
        forget(slot);
        co_return DynamicUiFetchResult{.notConfigured = true};
    }
    if (reply.status != 200)
        throw Failure(QStringLiteral("获取动态UI失败: %1").arg(reply.status));
    const Json answer = reply.json().value_or(Json());
    if (valueAt(answer, "success") != Json(true))
        throw Failure(QStringLiteral("动态UI响应格式异常"));
    const auto config = configIn(answer, slot);
    if (!config)
        throw Failure(QStringLiteral("动态UI配置无法解析"));
    // Reached only once the reply has been parsed, so a broken one never replaces the last good
    // copy.
    writeCache(slot, answer, *config);
    co_return DynamicUiFetchResult{.config = config};
}

const DynamicUiService::CacheEntry* DynamicUiService::readCache(const QString& slot) {
    // Entries of a std::map stay where they are, so the pointer holds until this slot is erased.
    if (const auto known = cache_.find(slot); known != cache_.end())
        return &known->second;
    const Json record = preferences_.record(cacheKey(slot)).value_or(Json());
    const auto savedAt = tryParseDateTime(textAt(record, "saved_at"));
    const auto config = configIn(valueAt(record, "body"), slot);
    return savedAt && config ? &(cache_[slot] = {*savedAt, *config}) : nullptr;
}

void DynamicUiService::writeCache(const QString& slot, const Json& reply, const DynamicUiConfig& config) {
    const QDateTime now = clock_.now();
    cache_[slot] = {now, config};
    // The whole reply is stored, not the parsed form, so readCache() can pass it through
    // configIn() again after a restart.
    preferences_.setRecord(cacheKey(slot), {{"saved_at", now.toString(Qt::ISODateWithMs)}, {"body", reply}});
}

void DynamicUiService::clearCache(const QString& slot) {
    // Before the signal, so that a listener who fetches at once does not get the old copy.
    forget(slot);
    emit changed(slot);
}

void DynamicUiService::forget(const QString& slot) {
    cache_.erase(slot);
    preferences_.remove(cacheKey(slot));
}
