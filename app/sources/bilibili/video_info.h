#pragma once

#include "platform/text/json.h"

#include <vector>

/// A quality as the site numbers it: 64 is "720P".
struct BilibiliQuality {
    int id = 0;
    QString description;
};

/// Where one part or episode plays now. Empty texts for what there is not: the sound mostly lies in the
/// video.
struct BilibiliStreams {
    QString videoUrl;
    QString audioUrl;
    std::vector<BilibiliQuality> qualities = {};
};

/// A part of a video, or an episode of a series.
struct BilibiliVideoPart {
    QString name;
    int seconds = 0;
    /// "1920x1080"; empty for episodes.
    QString resolution;
    QString videoUrl;
    QString audioUrl;
    /// Those of an episode; 0 for a part.
    qint64 cid = 0;
    qint64 episodeId = 0;
    /// For the site's paying members only.
    bool isLocked = false;

    bool isEpisode() const { return cid > 0 && episodeId > 0; }
};

/// What a link leads to.
struct BilibiliVideoInfo {
    struct Season {
        QString id;
        QString title;
    };

    QString title;
    QString coverUrl;
    QString authorName;
    std::vector<BilibiliVideoPart> parts;
    /// The one that the link means; of a series it alone has addresses.
    int resolvedPart = 0;
    std::vector<BilibiliQuality> qualities;
    /// Of a series, and which of them this is.
    std::vector<Season> seasons;
    QString seasonId;

    bool isMultiPart() const { return parts.size() > 1; }
    bool isBangumi() const {
        return isMultiPart() &&
               std::ranges::any_of(parts, [](const auto& part) { return part.episodeId > 0; });
    }
};
