/*
 * Holds a playlist under edit and shows it as a list model. All changes are made in entries_, and
 * the model then reloads from there: through touched() when the change has to be saved, through
 * refresh() alone when it has not. Ids come from a counter that only grows, so an id is not used
 * again within a draft.
 */
#include "app/room/making/playlist_draft.h"

#include "app/room/record/room_playlist.h"

// The base is constructed before entries_ exists, so the loader must not run until construction is
// over.
PlaylistDraft::PlaylistDraft(QObject* parent)
    : PagedList(
          [this](int) {
              return readyTask(Page{entries_, true});
          },
          [](const PlaylistEntry& entry) { return QString::number(entry.id); }, parent) {}

void PlaylistDraft::start(const Json& playlist) {
    // Adds to what is there, so it belongs on an empty draft. The saved index is the size before
    // the entry is added: 0, 1, 2.
    for (const Json& record : playlist)
        entries_.push_back({.id = ++lastId_, .record = record, .savedIndex = int(entries_.size())});
    refresh();
}

void PlaylistDraft::resume(const Json& edited) {
    // The old entries are kept aside to find out which films the room has, so start() has to come
    // first; otherwise each entry counts as new. All get fresh ids, and ids held from before find
    // nothing.
    const std::vector<PlaylistEntry> saved = std::exchange(entries_, {});
    for (const Json& record : edited) {
        const auto known = std::ranges::find_if(
            saved, [&record](const PlaylistEntry& entry) { return isSameFilm(entry.record, record); });
        entries_.push_back(
            {.id = ++lastId_, .record = record, .savedIndex = known == saved.end() ? -1 : known->savedIndex});
    }
    touched();
}

void PlaylistDraft::append(const Json& entries) {
    for (const Json& record : entries)
        entries_.push_back({.id = ++lastId_, .record = record});
    touched();
}

void PlaylistDraft::move(int from, int to) {
    PlaylistEntry entry = std::move(entries_[size_t(from)]);
    entries_.erase(entries_.begin() + from);
    // The target counts after the removal: moving 0 to 2 in A, B, C gives B, C, A. Neither
    // position is checked, so both must lie within the list.
    entries_.insert(entries_.begin() + to, std::move(entry));
    touched();
}

void PlaylistDraft::remove(const QList<int>& ids) {
    std::erase_if(entries_, [&ids](const PlaylistEntry& entry) { return ids.contains(entry.id); });
    touched();
}

void PlaylistDraft::rename(int id, const QString& name) {
    for (PlaylistEntry& entry : entries_)
        if (entry.id == id)
            entry.record["name"] = name;
    touched();
}

void PlaylistDraft::replaceUrl(int id, const QString& url) {
    for (PlaylistEntry& entry : entries_)
        if (entry.id == id && entry.url() != url) {
            // Where the old one came from, and its sound, say nothing about this one.
            for (const char* key : {"base_url", "audio_url", "audioUrl"})
                entry.record.erase(key);
            entry.record["url"] = url;
        }
    touched();
}

void PlaylistDraft::renew(int id, const Json& record) {
    for (PlaylistEntry& entry : entries_)
        if (entry.id == id)
            for (const char* key : {"url", "audio_url"})
                if (const Json& address = valueAt(record, key); !address.is_null())
                    entry.record[key] = address;
    // Not touched(), so isChanged() stays as it was.
    refresh();
}

const PlaylistEntry& PlaylistDraft::entry(int id) const {
    // Stands in for an unknown id. Its own id is 0, which no entry has, as counting starts at 1. A
    // reference to a real entry holds only until the list changes.
    static const PlaylistEntry none;
    const auto found = std::ranges::find(entries_, id, &PlaylistEntry::id);
    return found == entries_.end() ? none : *found;
}

Json PlaylistDraft::playlist() const {
    Json playlist = Json::array();
    for (const PlaylistEntry& entry : entries_)
        playlist.push_back(entry.record);
    return playlist;
}

void PlaylistDraft::touched() {
    isChanged_ = true;
    refresh();
}
