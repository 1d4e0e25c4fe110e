#include "app/library/playback_progress_store.h"

#include "app/core/user_key.h"
#include "platform/clock/clock.h"
#include "platform/text/log.h"

namespace {

const QString progressStoredAs = QStringLiteral("video_progress");
/// Of the day's counters of each room.
const QString countersStoredAs = QStringLiteral("watch_tracker_v1_");

qint64 timeOf(const Json& entry) { return intAt(entry, "timestamp", -1); }

void dropExpired(Json& entries, qint64 now, int maxAgeDays) {
    constexpr qint64 day = 24 * 60 * 60 * 1000;
    Json kept = Json::object();
    for (auto& [key, entry] : entries.items())
        if (timeOf(entry) < 0 || now - timeOf(entry) <= maxAgeDays * day)
            kept[key] = std::move(entry);
    entries = std::move(kept);
}

void dropOldest(Json& entries, size_t most) {
    if (entries.size() <= most)
        return;
    std::vector<std::pair<qint64, std::string>> newestFirst;
    for (const auto& [key, entry] : entries.items())
        newestFirst.emplace_back(timeOf(entry), key);
    std::stable_sort(newestFirst.begin(), newestFirst.end(),
                     [](const auto& one, const auto& other) { return one.first > other.first; });
    for (size_t index = most; index < newestFirst.size(); ++index)
        entries.erase(newestFirst[index].second);
}

} // namespace

Preferences& PlaybackProgressStore::places() {
    if (!places_) {
        places_ = std::make_unique<Preferences>(file_);
        takeOverFromSettings();
    }
    return *places_;
}

/// Those of every user.
Task<> PlaybackProgressStore::takeOverFromSettings() {
    QStringList old;
    for (const QString& key : settings_.keys())
        if (key == progressStoredAs || key.endsWith(':' + progressStoredAs) || key.contains(countersStoredAs))
            old.append(key);
    if (old.isEmpty())
        co_return;
    for (const QString& key : old)
        if (!places_->contains(key))
            places_->set(key, settings_.value(key));
    try {
        co_await places_->saved();
    } catch (const Failure& failure) {
        // They stay where they are until the next start.
        logLine(failure.message());
        co_return;
    }
    for (const QString& key : old)
        settings_.remove(key);
}

Json PlaybackProgressStore::read() {
    const QString key = userKey(places(), session_, progressStoredAs);
    Json entries = places_->record(key, Json::object());
    if (key != progressStoredAs && places_->contains(progressStoredAs)) {
        const Json others = places_->record(progressStoredAs, Json::object());
        for (const auto& [name, leftBehind] : others.items())
            if (timeOf(leftBehind) > timeOf(valueAt(entries, name.c_str())))
                entries[name] = leftBehind;
        places_->remove(progressStoredAs);
        write(entries);
    }
    return entries;
}

void PlaybackProgressStore::write(const Json& entries) {
    places().setRecord(userKey(places(), session_, progressStoredAs), entries);
}

void PlaybackProgressStore::saveProgress(const QString& key, milliseconds position, const QString& title,
                                         const std::optional<QString>& currentEpisode,
                                         const QString& address) {
    const QDateTime now = clock_.now();
    Json entries = read();
    Json& entry = entries[key.toStdString()];
    entry = Json{{"position", std::chrono::floor<std::chrono::seconds>(position).count()},
                 {"timestamp", now.toMSecsSinceEpoch()},
                 {"currentEpisode", currentEpisode ? Json(*currentEpisode) : Json()},
                 {"title", title},
                 {"lastViewedTime", now.toString(QStringLiteral("yyyy-MM-dd HH:mm"))}};
    if (!address.isEmpty())
        entry["address"] = address;
    dropExpired(entries, now.toMSecsSinceEpoch(), 60);
    dropOldest(entries, 200);
    write(entries);
}

void PlaybackProgressStore::move(const QString& fromKey, const QString& toKey) {
    Json entries = read();
    const Json entry = valueAt(entries, fromKey.toUtf8().constData());
    entries.erase(fromKey.toStdString());
    entries[toKey.toStdString()] = entry;
    write(entries);
}

Json PlaybackProgressStore::loadSavedPlaybackProgress(const QString& key, const QStringList& addresses) {
    const Json entries = read();
    Json newest = valueAt(entries, key.toUtf8().constData());
    const QSet<QString> wanted(addresses.begin(), addresses.end());
    for (const Json& entry : entries)
        if (wanted.contains(textAt(entry, "address")) && timeOf(entry) > timeOf(newest))
            newest = entry;
    return newest;
}

std::vector<Json> PlaybackProgressStore::loadAll() {
    std::vector<Json> all;
    const Json entries = read();
    for (const auto& [key, entry] : entries.items()) {
        if (!entry.is_object())
            continue;
        all.push_back(entry);
        all.back()["url"] = key;
    }
    std::stable_sort(all.begin(), all.end(),
                     [](const Json& one, const Json& other) { return timeOf(one) > timeOf(other); });
    return all;
}

void PlaybackProgressStore::capEntries(int maxEntries) {
    Json entries = read();
    dropOldest(entries, size_t(maxEntries));
    write(entries);
}

void PlaybackProgressStore::purgeExpired(int maxAgeDays) {
    Json entries = read();
    dropExpired(entries, clock_.now().toMSecsSinceEpoch(), maxAgeDays);
    write(entries);
}
