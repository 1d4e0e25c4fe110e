/*
 * Collects the pictures of all features. Each ScreensOfFeature registers its function while
 * globals are being built; the first call of shots() runs them all and keeps the result, so a
 * later registration is not seen.
 */
#include "tests/shots/shots.h"

namespace {

std::vector<std::vector<Shot> (*)()>& features() {
    // Made on first use, so it exists whichever file's global comes first.
    static std::vector<std::vector<Shot> (*)()> features;
    return features;
}

} // namespace

ScreensOfFeature::ScreensOfFeature(std::vector<Shot> (*make)()) { features().push_back(make); }

const std::vector<Shot>& shots() {
    static const std::vector<Shot> all = [] {
        std::vector<Shot> all;
        for (const auto& make : features())
            for (Shot& shot : make())
                all.push_back(std::move(shot));
        return all;
    }();
    return all;
}

QString demoMedia(const char* file) {
    return qEnvironmentVariable("KIVORA_API_ORIGIN") + "/media/" + QLatin1String(file);
}

QVariantMap demoRoom() {
    const QVariantList episodes{QVariantMap{{"name", "湖上的夜晚"}, {"url", demoMedia("lake.mp4")}}};
    return {{"room_code", "520520"}, {"name", "周末放映室"},       {"owner_username", "demo"},
            {"is_private", false},   {"video_name", "湖上的夜晚"}, {"video_urls", episodes}};
}
