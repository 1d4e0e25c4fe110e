#pragma once

#include "app/sources/bilibili/video_info.h"

/// Which of the offered streams plays.

/// Of a video. `mayUseSeparateSound`: those streams need a sign-in.
BilibiliStreams videoStreams(const Json& playData, int quality, bool mayUseSeparateSound);
/// Of an episode, whose whole files come first.
BilibiliStreams bangumiStreams(const Json& videoInfo, int quality);

/// The qualities to ask for next, best first, while the site cuts the film into pieces.
std::vector<int> lowerQualities(const Json& videoInfo, int quality);
/// In several files one after the other, which no player takes as one film.
bool isInPieces(const Json& videoInfo);
