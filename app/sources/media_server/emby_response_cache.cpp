/*
 * Keeps each answer twice, in a map and in a preferences file, together with the time it was
 * stored. A read looks in the map first and falls back to the file, whose record it then puts into
 * the map; store() and remove() change both. belongTo() has to run before another account's
 * answers are read or stored, because nothing here adds the account to a key.
 */
#include "app/sources/media_server/emby_response_cache.h"

#include "platform/text/log.h"

namespace {
const QString prefix = QStringLiteral("answer_");
const QString accountKey = QStringLiteral("account");
} // namespace

void EmbyResponseCache::belongTo(const QString& account) {
    if (file_.text(accountKey).value_or(QString()) == account)
        return;
    // Emptied before the new account is written, so its name never stands over the answers of the
    // one before.
    clear();
    file_.set(accountKey, account);
}

std::optional<Json> EmbyResponseCache::read(const QString& key, milliseconds mostAge) {
    auto entry = memory_.find(key);
    if (entry == memory_.end()) {
        std::optional<Entry> stored = load(key);
        if (!stored)
            return std::nullopt;
        entry = memory_.emplace(key, std::move(*stored)).first;
    }
    // A time in the future was written before the clock was set right.
    const qint64 age = entry->second.time.msecsTo(clock_.now());
    // With a `mostAge` of 60000 ms, an age of 60000 still passes; 60001 and -1 do not.
    if (age >= 0 && age <= mostAge.count())
        return entry->second.data;
    remove(key);
    logLine(QStringLiteral("缓存已过期: ") + key);
    return std::nullopt;
}

void EmbyResponseCache::store(const QString& key, const Json& list) {
    memory_.insert_or_assign(key, Entry{list, clock_.now()});
    file_.setRecord(prefix + key, {{"data", list}, {"timestamp", clock_.now().toMSecsSinceEpoch()}});
}

void EmbyResponseCache::remove(const QString& key) {
    memory_.erase(key);
    file_.remove(prefix + key);
}

void EmbyResponseCache::clear() {
    memory_.clear();
    for (const QString& key : file_.keys(prefix))
        file_.remove(key);
}

std::optional<EmbyResponseCache::Entry> EmbyResponseCache::load(const QString& key) {
    const std::optional<Json> stored = file_.record(prefix + key);
    if (!stored || !valueAt(*stored, "data").is_array() || !valueAt(*stored, "timestamp").is_number_integer())
        return std::nullopt;
    return Entry{(*stored)["data"], QDateTime::fromMSecsSinceEpoch(intAt(*stored, "timestamp"))};
}
