/*
 * Keeps the list of sources in memory and writes it back as one JSON array under one preferences
 * key. The constructor reads that key once; add, replace, remove, move and merge change sources_
 * and then go through write(), which stores the list and tells the listeners. Ids come from
 * lastId_ and are not written, so they hold for this object alone.
 */
#include "app/sources/cms/search_source_store.h"

#include <QSet>

#include <algorithm>

namespace {
const QString storedAs = QStringLiteral("custom_search_sources");
}

SearchSourceStore::SearchSourceStore(Preferences& preferences)
    : preferences_(preferences) {
    const std::optional<QString> text = preferences_.text(storedAs);
    // A key that is present but yields no text goes on from here and counts as damaged.
    if (!preferences_.contains(storedAs) || text == QString())
        return;
    const Json records = text ? parseJson(*text).value_or(Json()) : Json();
    bool isWhole = records.is_array();
    if (!isWhole)
        problem_ = QStringLiteral("列表已损坏，原来的内容另外保留了一份");
    for (const Json& record : isWhole ? records : Json::array()) {
        if (record.is_object())
            sources_.push_back({.id = ++lastId_, .record = record});
        else
            isWhole = false;
    }
    // One bad entry is enough to set the stored text aside, since the next write() replaces it
    // with the entries that were kept. If the text was an array, problem_ stays empty.
    if (!isWhole)
        preferences_.setAside(storedAs);
}

const SearchSource* SearchSourceStore::find(int id) const {
    const auto found = std::ranges::find(sources_, id, &SearchSource::id);
    return found == sources_.end() ? nullptr : &*found;
}

bool SearchSourceStore::hasName(const QString& name) const {
    return std::ranges::find(sources_, name, &SearchSource::name) != sources_.end();
}

void SearchSourceStore::write() {
    Json records = Json::array();
    for (const SearchSource& source : sources_)
        records.push_back(source.record);
    preferences_.setRecord(storedAs, records);
    problem_.clear();
    emit changed();
}

void SearchSourceStore::add(const Json& record) {
    sources_.push_back({.id = ++lastId_, .record = record});
    write();
}

void SearchSourceStore::replace(int id, const Json& record) {
    const auto found = std::ranges::find(sources_, id, &SearchSource::id);
    if (found == sources_.end())
        return;
    found->record = record;
    write();
}

void SearchSourceStore::remove(const QList<int>& ids) {
    if (std::erase_if(sources_, [&ids](const SearchSource& source) { return ids.contains(source.id); }) > 0)
        write();
}

void SearchSourceStore::move(int from, int to) {
    const int count = int(sources_.size());
    if (from == to || from < 0 || to < 0 || from >= count || to >= count)
        return;
    // The target index counts in the finished list: with A B C, move(0, 2) leaves B C after the
    // erase and inserts at 2, giving B C A.
    SearchSource source = std::move(sources_[size_t(from)]);
    sources_.erase(sources_.begin() + from);
    sources_.insert(sources_.begin() + to, std::move(source));
    write();
}

int SearchSourceStore::merge(const std::vector<Json>& records) {
    const size_t before = sources_.size();
    QSet<QString> names;
    for (const SearchSource& source : sources_)
        names.insert(source.name());
    for (const Json& record : records) {
        const QString name = textAt(record, "name").trimmed();
        if (names.contains(name))
            continue;
        // Noted at once, so of two new records with the same name the first is taken.
        names.insert(name);
        sources_.push_back({.id = ++lastId_, .record = record});
    }
    if (sources_.size() > before)
        write();
    return int(sources_.size() - before);
}
