#pragma once

#include "app/sources/bilibili/video_info.h"

/// What is asked for when nobody has chosen.
constexpr int highestUsualQuality = 120;

int bestQuality(const std::vector<BilibiliQuality>& offered);
/// The wanted one, else the next lower; the best when all are higher.
int pickQuality(const std::vector<BilibiliQuality>& offered, int wanted);
/// "1080P 高清"; the number with a "P" for one without a name.
QString qualityLabel(const std::vector<BilibiliQuality>& offered, int id);
