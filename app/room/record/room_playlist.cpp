#include "app/room/record/room_playlist.h"

#include "platform/text/log.h"
#include "platform/text/text_form.h"

#include <QRegularExpression>
#include <QSet>

#include <cmath>

namespace {

QString numberedName(int index) { return QStringLiteral("第%1集").arg(index + 1); }

Json episodeOf(const Json& item, int index) {
    Json episode = item.is_object() ? item : Json::object();
    QString name = textAt(item, "name");
    if (name.isEmpty())
        name = numberedName(index);
    episode["name"] = name;
    if (!item.is_object() || valueAt(item, "url").is_null())
        episode["url"] = textForm(item);
    return episode;
}

/// The sources of all episodes. The list may have been written as text, twice at most.
Json baseUrls(const Json& value) {
    Json result = value;
    for (int round = 0; round < 2 && result.is_string(); ++round) {
        const QString text = result.get<QString>().trimmed();
        if (!text.startsWith('[') && !text.startsWith('"'))
            break;
        result = parseJson(text).value_or(Json());
    }
    return result.is_array() ? result : Json::array({result});
}

} // namespace

Json parseRoomEpisodeList(const Json& videoUrls, const QString& fallbackUrl) {
    Json list = videoUrls;
    if (videoUrls.is_string() && !videoUrls.get<QString>().isEmpty()) {
        const auto parsed = parseJson(videoUrls.get<QString>());
        if (!parsed)
            logLine(QStringLiteral("解析视频剧集失败: ") + QStringLiteral("不是有效的 JSON"));
        list = parsed.value_or(Json());
    }
    Json episodes = Json::array();
    if (list.is_array())
        for (const Json& item : list)
            episodes.push_back(episodeOf(item, int(episodes.size())));
    if (episodes.empty() && !fallbackUrl.isEmpty())
        episodes.push_back({{"name", numberedName(0)}, {"url", fallbackUrl}});
    return episodes;
}

bool isReadablePlaylist(const Json& videoUrls) {
    if (videoUrls.is_null() || videoUrls.is_array() || videoUrls == "")
        return true;
    const auto parsed = videoUrls.is_string() ? parseJson(videoUrls.get<QString>()) : std::nullopt;
    return parsed && (parsed->is_array() || parsed->is_null());
}

QString episodeName(const Json& episodes, int index) {
    const bool isInside = episodes.is_array() && index >= 0 && size_t(index) < episodes.size();
    const QString name = isInside ? textAt(episodes[size_t(index)], "name").trimmed() : QString();
    return name.isEmpty() ? numberedName(index) : name;
}

std::vector<int> episodeNumbers(const Json& episodes) {
    static const QRegularExpression onlyNumber(QStringLiteral("^第\\s*(\\d{1,6})\\s*集$"));
    std::vector<int> places, numbers;
    QSet<int> known;
    for (const Json& episode : episodes) {
        places.push_back(int(places.size()) + 1);
        const auto match = onlyNumber.match(textAt(episode, "name").trimmed());
        const int number = match.captured(1).toInt();
        if (match.hasMatch() && !known.contains(number))
            numbers.push_back(number);
        known.insert(number);
    }
    return numbers.size() == places.size() ? numbers : places;
}

int placeOfEpisode(const Json& episodes, const QString& url, int before) {
    const auto isAt = [&](size_t index) { return textAt(episodes[index], "url") == url; };
    if (size_t(before) < episodes.size() && isAt(size_t(before)))
        return before;
    for (size_t index = 0; index < episodes.size(); ++index)
        if (isAt(index))
            return int(index);
    return before;
}

QMap<QString, QString> parseHeadersJson(const Json& headers) {
    QMap<QString, QString> result;
    if (!headers.is_string() || headers.get<QString>().isEmpty())
        return result;
    const auto parsed = parseJson(headers.get<QString>());
    if (!parsed || !parsed->is_object()) {
        logLine(QStringLiteral("解析headers失败: ") + QStringLiteral("不是 JSON 对象"));
        return result;
    }
    for (const auto& [name, value] : parsed->items())
        result.insert(QString::fromStdString(name), textForm(value));
    return result;
}

QString baseUrlForEpisode(const Json& baseUrl, int index) {
    const Json list = baseUrls(baseUrl);
    return index >= 0 && size_t(index) < list.size() ? textForm(list[size_t(index)]) : QString();
}

QString quarkBaseUrlForEpisode(const Json& baseUrl, int index) {
    const QString source = baseUrlForEpisode(baseUrl, index);
    return source.startsWith(QStringLiteral("quark://")) ? source : QString();
}

bool hasBaseUrls(const Json& baseUrl) {
    const Json list = baseUrls(baseUrl);
    return std::any_of(list.begin(), list.end(), [](const Json& item) { return !textForm(item).isEmpty(); });
}

Json editorPlaylist(const Json& episodes, const Json& baseUrl) {
    Json entries = Json::array();
    for (const Json& episode : episodes) {
        Json entry = episode;
        if (const QString source = baseUrlForEpisode(baseUrl, int(entries.size())); !source.isEmpty())
            entry["base_url"] = source;
        entries.push_back(std::move(entry));
    }
    return entries;
}

EditedPlaylist splitPlaylist(const Json& entries) {
    EditedPlaylist result;
    Json sources = Json::array();
    bool hasSources = false;
    for (const Json& entry : entries) {
        if (!entry.is_object())
            continue;
        Json episode = entry;
        const QString source = textAt(entry, "base_url");
        episode.erase("base_url");
        result.videoUrls.push_back(std::move(episode));
        sources.push_back(source);
        hasSources = hasSources || !source.isEmpty();
    }
    result.baseUrl = hasSources ? jsonText(sources) : QString();
    return result;
}

Json decodeSubtitlesValue(const Json& subtitles) {
    if (subtitles.is_null() || subtitles == "")
        return Json::array();
    if (!subtitles.is_string())
        return subtitles;
    const auto parsed = parseJson(subtitles.get<QString>());
    if (!parsed)
        return subtitles;
    return parsed->is_null() ? Json::array() : *parsed;
}

qint64 savedPositionOf(const Json& room) {
    const double seconds = numberAt(room, "current_time");
    return seconds > 0 && seconds < 1e9 ? std::llround(seconds * 1000) : 0;
}

int savedEpisodeOf(const Json& room) { return int(std::clamp(numberAt(room, "current_episode"), 0.0, 1e6)); }

bool isRoomPrivate(const Json& room) {
    const Json& value = valueAt(room, "is_private");
    return !(value == false || value == 0 || value == "0" || value == "false");
}
