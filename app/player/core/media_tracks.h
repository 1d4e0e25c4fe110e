#pragma once

#include "app/player/core/base_player_core.h"

#include <QVariantList>

#include <map>

enum class TrackKind { audio, subtitles };

/// The tracks of one kind in mpv's list of all tracks.
std::vector<MediaTrack> mediaTracks(const QVariantList& all, TrackKind kind);
/// Whether there is something to see.
bool hasPicture(const QVariantList& all);

/// The subtitles that a film begins with: who has put a file of them beside it wants those, then come Chinese
/// ones, simplified before traditional, and any before none. "Forced" ones say only what is foreign to the
/// film itself.
QString firstSubtitles(const QVariantList& all);

/// Who watches in one language goes on in it: finds what the person chose in one media again in the next.
class TrackChoices {
public:
    void remember(const QVariantList& all, TrackKind kind, const QString& id);
    /// What comes nearest to the person's choice; without any, what a film begins with.
    QString findIn(const QVariantList& all, TrackKind kind) const;

private:
    std::map<TrackKind, MediaTrack> chosen_;
};
