#include "app/library/watch_history_store.h"

#include "app/core/user_key.h"
#include "platform/clock/clock.h"

namespace {

constexpr size_t mostEntries = 100;
const QString historyStoredAs = QStringLiteral("watch_history_v2");
const QString formerlyStoredAs = QStringLiteral("watch_history");

} // namespace

QStringList WatchHistoryStore::storedKeys() {
    QStringList keys{userKey(preferences_, session_, historyStoredAs),
                     userKey(preferences_, session_, formerlyStoredAs)};
    for (const QString& leftBehind : {historyStoredAs, formerlyStoredAs})
        if (!keys.contains(leftBehind) && preferences_.contains(leftBehind))
            keys.append(leftBehind);
    return keys;
}

std::vector<LibraryItem> WatchHistoryStore::load() {
    const QStringList keys = storedKeys();
    std::vector<LibraryItem> entries;
    QHash<QString, size_t> byContent;
    for (const QString& key : keys) {
        const Json texts = preferences_.value(key);
        if (!texts.is_null() && !texts.is_array())
            preferences_.setAside(key);
        for (const Json& stored : texts) {
            std::optional<LibraryItem> entry = parseEntry(stored);
            if (!entry)
                continue;
            const auto known = byContent.constFind(entry->contentKey());
            if (known == byContent.cend()) {
                byContent.insert(entry->contentKey(), entries.size());
                entries.push_back(std::move(*entry));
            } else if (entry->updatedAt() > entries[*known].updatedAt()) {
                entries[*known] = std::move(*entry);
            }
        }
    }
    std::stable_sort(entries.begin(), entries.end(), [](const LibraryItem& one, const LibraryItem& other) {
        return one.updatedAt() > other.updatedAt();
    });
    if (entries.size() > mostEntries)
        entries.erase(entries.begin() + mostEntries, entries.end());

    if (keys.size() > 2 || preferences_.contains(keys[1])) {
        save(entries);
        for (const QString& key : keys.mid(1))
            preferences_.remove(key);
    }
    return entries;
}

std::optional<LibraryItem> WatchHistoryStore::parseEntry(const Json& stored) const {
    const auto record = stored.is_string() ? parseJson(stored.get<QString>()) : std::nullopt;
    return record && record->is_object() ? std::optional(LibraryItem::fromJson(*record, clock_.now()))
                                         : std::nullopt;
}

void WatchHistoryStore::save(const std::vector<LibraryItem>& entries) {
    Json texts = Json::array();
    for (const LibraryItem& entry : entries)
        texts.push_back(jsonText(entry.record()));
    preferences_.set(userKey(preferences_, session_, historyStoredAs), texts);
    emit changed();
}

void WatchHistoryStore::addEntry(Json entry) {
    entry["viewTime"] = clock_.now().toString(Qt::ISODateWithMs);
    const LibraryItem added = LibraryItem::fromJson(std::move(entry), clock_.now());
    std::vector<LibraryItem> entries = load();
    std::erase_if(entries,
                  [&](const LibraryItem& older) { return older.contentKey() == added.contentKey(); });
    entries.insert(entries.begin(), added);
    if (entries.size() > mostEntries)
        entries.pop_back();
    save(entries);
}

void WatchHistoryStore::removeGroup(const QString& groupKey) {
    std::vector<LibraryItem> entries = load();
    if (std::erase_if(entries, [&](const LibraryItem& entry) { return entry.groupKey() == groupKey; }) > 0)
        save(entries);
}

void WatchHistoryStore::clear() {
    for (const QString& key : storedKeys())
        preferences_.remove(key);
    emit changed();
}
