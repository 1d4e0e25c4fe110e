#include "app/sources/bilibili/play_streams.h"

namespace {

QString addressOf(const Json& stream) { return textAt(stream, "baseUrl", textAt(stream, "base_url")); }

/// Best first.
std::vector<Json> sorted(const Json& streams) {
    std::vector<Json> list(streams.begin(), streams.end());
    std::ranges::stable_sort(list, std::greater(), [](const Json& stream) { return intAt(stream, "id"); });
    return list;
}

QString videoAddress(const Json& dash, int quality) {
    const std::vector<Json> streams = sorted(listAt(dash, "video"));
    for (const Json& stream : streams)
        if (intAt(stream, "id") <= quality)
            return addressOf(stream);
    return streams.empty() ? QString() : addressOf(streams.back());
}

QString soundAddress(const Json& dash) {
    const std::vector<Json> streams = sorted(listAt(dash, "audio"));
    return streams.empty() ? QString() : addressOf(streams.front());
}

QString fileAddress(const Json& data) {
    const Json& files = listAt(data, "durl");
    return files.empty() ? QString() : textAt(files.front(), "url");
}

std::vector<BilibiliQuality> qualitiesOf(const Json& data) {
    const Json& ids = listAt(data, "accept_quality");
    const Json& names = listAt(data, "accept_description");
    std::vector<BilibiliQuality> qualities;
    for (size_t index = 0; index < ids.size(); ++index) {
        const bool isNamed = index < names.size() && names[index].is_string();
        if (ids[index].is_number())
            qualities.push_back(
                {ids[index].get<int>(), isNamed ? names[index].get<QString>() : QStringLiteral("未知")});
    }
    return qualities;
}

} // namespace

BilibiliStreams videoStreams(const Json& playData, int quality, bool mayUseSeparateSound) {
    const Json& dash = objectAt(playData, "dash");
    const QString video = mayUseSeparateSound ? videoAddress(dash, quality) : QString();
    return video.isEmpty() ? BilibiliStreams{fileAddress(playData), {}, qualitiesOf(playData)}
                           : BilibiliStreams{video, soundAddress(dash), qualitiesOf(playData)};
}

BilibiliStreams bangumiStreams(const Json& videoInfo, int quality) {
    const QString file = fileAddress(videoInfo);
    const Json& dash = objectAt(videoInfo, "dash");
    return file.isEmpty()
               ? BilibiliStreams{videoAddress(dash, quality), soundAddress(dash), qualitiesOf(videoInfo)}
               : BilibiliStreams{file, {}, qualitiesOf(videoInfo)};
}

std::vector<int> lowerQualities(const Json& videoInfo, int quality) {
    const auto delivered = int(intAt(videoInfo, "quality", quality));
    std::vector<int> lower;
    for (const BilibiliQuality& offered : qualitiesOf(videoInfo))
        if (offered.id < delivered)
            lower.push_back(offered.id);
    std::ranges::sort(lower, std::greater());
    return lower;
}

bool isInPieces(const Json& videoInfo) {
    return valueAt(videoInfo, "dash").is_null() && listAt(videoInfo, "durl").size() > 1;
}
