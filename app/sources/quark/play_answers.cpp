#include "app/sources/quark/play_answers.h"

#include "app/sources/quark/drive_entries.h"

#include <algorithm>

namespace {

const QString original = QStringLiteral("original");

QString urlOf(const Json& variant) { return textAt(valueAt(variant, "video_info"), "url").trimmed(); }

} // namespace

const QStringList& quarkQualityLadder() {
    static const QStringList ladder{"4k", "2k", "super", "high", "normal", "low"};
    return ladder;
}

int quarkQualityRank(const QString& quality) {
    const qsizetype place = quarkQualityLadder().indexOf(quality);
    return place < 0 ? -1 : int(quarkQualityLadder().size() - 1 - place);
}

QString quarkQualityLabel(const QString& quality) {
    static const QHash<QString, QString> labels{{"original", QStringLiteral("原画")},
                                                {"4k", "4K"},
                                                {"2k", "2K"},
                                                {"super", QStringLiteral("超清")},
                                                {"high", QStringLiteral("高清")},
                                                {"normal", QStringLiteral("标清")},
                                                {"low", QStringLiteral("流畅")},
                                                {"FOUR_K", "4K"}};
    return labels.value(quality, quality);
}

QString quarkQualityCode(const QString& label) {
    static const QHash<QString, QString> codes{{"FOUR_K", "4k"},
                                               {QStringLiteral("超清"), "super"},
                                               {QStringLiteral("高清"), "high"},
                                               {QStringLiteral("标清"), "normal"},
                                               {QStringLiteral("流畅"), "low"},
                                               {QStringLiteral("普画"), "low"}};
    return codes.value(label, label.toLower());
}

QString qualityOf(const Json& variant) { return textAt(variant, "resolution"); }

bool isOriginalVariant(const Json& variant) { return qualityOf(variant) == original; }

std::vector<Json> usablePlayVariants(const Json& videoList) {
    std::vector<Json> usable;
    QStringList seen;
    for (const Json& variant : videoList.is_array() ? videoList : Json::array()) {
        const QString quality = qualityOf(variant);
        if (!flagAt(variant, "accessable", true) || urlOf(variant).isEmpty() || quality.isEmpty() ||
            seen.contains(quality))
            continue;
        seen.append(quality);
        usable.push_back(variant);
    }
    return usable;
}

int comparePlayVariantsByRank(const Json& one, const Json& other) {
    return quarkQualityRank(qualityOf(other)) - quarkQualityRank(qualityOf(one));
}

Json pickPlayVariant(const std::vector<Json>& variants, const QString& wanted) {
    const int wantedRank = quarkQualityRank(wanted);
    const Json* below = nullptr;
    const Json* above = nullptr;
    for (const Json& variant : variants) {
        const int rank = quarkQualityRank(qualityOf(variant));
        if (rank < 0)
            continue;
        if (rank == wantedRank)
            return variant;
        const bool isBelow = wanted == QLatin1String("auto") || rank < wantedRank;
        const Json*& best = isBelow ? below : above;
        const int bestRank = best ? quarkQualityRank(qualityOf(*best)) : -1;
        if (!best || (isBelow ? rank > bestRank : rank < bestRank))
            best = &variant;
    }
    const bool isOnLadder = wantedRank >= 0 || wanted == QLatin1String("auto");
    const Json* found = below ? below : above;
    if (found && isOnLadder)
        return *found;
    return variants.empty() ? Json() : variants.front();
}

std::optional<QuarkPlayInfo> playInfoOf(const Json& answer, const QString& wanted,
                                        const QString& originalUrl) {
    const Json& data = valueAt(answer, "data");
    const Json& meta = valueAt(data, "meta");
    std::vector<Json> variants;
    if (intAt(answer, "status", 200) == 200)
        variants = usablePlayVariants(valueAt(data, "video_list"));

    QuarkPlayInfo info;
    info.fileName = textAt(data, "file_name");
    info.lastPlayTime = quarkLastPlayTime(data);
    info.lastPlayedAt = quarkLastPlayedAt(data);
    const Json chosen = wanted == original ? Json() : pickPlayVariant(variants, wanted);
    const Json& video = valueAt(chosen, "video_info");
    info.url = chosen.is_null() ? originalUrl : urlOf(chosen);
    info.quality = chosen.is_null() ? original : qualityOf(chosen);
    if (info.url.isEmpty())
        return std::nullopt;

    std::stable_sort(variants.begin(), variants.end(), [](const Json& one, const Json& other) {
        return comparePlayVariantsByRank(one, other) < 0;
    });
    if (!originalUrl.isEmpty())
        info.streams.push_back({original, originalUrl});
    for (const Json& variant : variants)
        if (originalUrl.isEmpty() || !isOriginalVariant(variant))
            info.streams.push_back({qualityOf(variant), urlOf(variant)});

    const auto number = [&](const char* key) { return numberAt(video, key, numberAt(meta, key)); };
    const auto text = [&](const char* key) { return textAt(video, key, textAt(meta, key)); };
    info.width = int(number("width"));
    info.height = int(number("height"));
    info.duration = qint64(number("duration"));
    info.size = qint64(number("size"));
    info.format = text("format");
    info.codec = text("codec");
    info.fps = number("fps");
    info.bitrate = number("bitrate");
    info.audio = objectAt(video, "audio");
    return info;
}
