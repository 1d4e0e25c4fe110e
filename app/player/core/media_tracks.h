#pragma once

#include "app/player/core/base_player_core.h"

#include <QVariantList>

#include <map>

enum class TrackKind { audio, subtitles };

/// The tracks of one kind in mpv's list of all tracks.
std::vector<MediaTrack> mediaTracks(const QVariantList& all, TrackKind kind);
/// Whether there is something to see.
bool hasPicture(const QVariantList& all);

/// Who watches in one language goes on in it: finds what the person chose in one media again in the next.
class TrackChoices {
public:
    void remember(const QVariantList& all, TrackKind kind, const QString& id);
    /// None where the player chooses by itself.
    std::optional<QString> findIn(const QVariantList& all, TrackKind kind) const;
    bool isEmpty() const { return chosen_.empty(); }

private:
    std::map<TrackKind, MediaTrack> chosen_;
};
