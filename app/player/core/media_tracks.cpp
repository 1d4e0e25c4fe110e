#include "app/player/core/media_tracks.h"

std::vector<MediaTrack> mediaTracks(const QVariantList& all, TrackKind kind) {
    std::vector<MediaTrack> tracks;
    const QString type = kind == TrackKind::audio ? "audio" : "sub";
    bool hasNameless = false;
    for (const QVariant& item : all) {
        const QVariantMap track = item.toMap();
        if (track["type"] != type)
            continue;
        // A stream in several qualities brings the same sound with each of them.
        const bool isVariant = track["hls-bitrate"].toInt() > 0 && track["title"].toString().isEmpty() &&
                               track["lang"].toString().isEmpty();
        if (isVariant && std::exchange(hasNameless, true)) {
            if (track["selected"].toBool())
                tracks.back().id = track["id"].toString();
            continue;
        }
        tracks.push_back({.id = track["id"].toString(),
                          .title = track["title"].toString(),
                          .language = track["lang"].toString(),
                          .file = track["external-filename"].toString()});
    }
    return tracks;
}

bool hasPicture(const QVariantList& all) {
    return all.isEmpty() || std::any_of(all.begin(), all.end(), [](const QVariant& item) {
               const QVariantMap track = item.toMap();
               return track["type"] == "video" && !track["albumart"].toBool();
           });
}

void TrackChoices::remember(const QVariantList& all, TrackKind kind, const QString& id) {
    chosen_.erase(kind);
    if (id == "no")
        chosen_[kind] = {.id = id};
    for (const MediaTrack& track : mediaTracks(all, kind))
        if (track.id == id)
            chosen_[kind] = track;
}

std::optional<QString> TrackChoices::findIn(const QVariantList& all, TrackKind kind) const {
    const auto chosen = chosen_.find(kind);
    if (chosen == chosen_.end())
        return {};
    const MediaTrack& wanted = chosen->second;
    if (!wanted.isReal())
        return wanted.id;
    std::optional<QString> found;
    for (const MediaTrack& track : mediaTracks(all, kind))
        // Where several are called the same, their order tells them apart.
        if (track.title == wanted.title && track.language == wanted.language &&
            (!found || track.id == wanted.id))
            found = track.id;
    return found;
}
