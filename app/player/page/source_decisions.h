#pragma once

#include "app/player/core/base_player_core.h"

class PlayerParameters;

/// What a player page decides before it opens a source, without a player.

/// The core for a source, and what the person is told when it is not the one of the settings.
struct CoreChoice {
    PlayerCore core;
    QString notice;

    bool operator==(const CoreChoice&) const = default;
};
/// Files on this machine and separate sound need the core that can do everything.
CoreChoice choosePlayerCore(PlayerCore wanted, bool isLocal, bool hasSeparateAudio);

/// A source starts where the person left it, or after its opening titles when that is later. None is the very
/// beginning.
std::optional<milliseconds> startOfSource(milliseconds saved, int skipIntroSeconds);

/// "https://name:password@host/…" becomes the address without them, and who signs in there.
MediaSource applyAddressCredentials(MediaSource source);

/// The host's single source, and one episode of its list.
MediaSource singleSource(const PlayerParameters& host, int skipIntroSeconds);
MediaSource episodeSource(const PlayerParameters& host, const QVariantMap& episode, int index,
                          int skipIntroSeconds);

/// A source may be a list of episodes in one text, "线路1集$a#第2集$b$$$…": this is the first address of its
/// last line.
QString firstPlayListUrl(const QString& text);
bool isPlayListLocal(const QString& text);
