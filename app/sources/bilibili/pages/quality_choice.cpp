#include "app/sources/bilibili/pages/quality_choice.h"

int bestQuality(const std::vector<BilibiliQuality>& offered) {
    int best = 0;
    for (const BilibiliQuality& quality : offered)
        best = std::max(best, quality.id);
    return best > 0 ? best : highestUsualQuality;
}

int pickQuality(const std::vector<BilibiliQuality>& offered, int wanted) {
    int nearest = 0;
    for (const BilibiliQuality& quality : offered)
        if (quality.id <= wanted)
            nearest = std::max(nearest, quality.id);
    if (nearest > 0)
        return nearest;
    const bool isAnyOffered =
        std::ranges::any_of(offered, [](const auto& quality) { return quality.id > 0; });
    return isAnyOffered ? bestQuality(offered) : wanted;
}

QString qualityLabel(const std::vector<BilibiliQuality>& offered, int id) {
    for (const BilibiliQuality& quality : offered)
        if (quality.id == id && !quality.description.trimmed().isEmpty())
            return quality.description.trimmed();
    return QString::number(id) + 'P';
}
