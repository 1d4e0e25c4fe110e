/*
 * Brings the playlist fields of a room's record, which come in several forms, into one shape and
 * takes them apart again. parseRoomEpisodeList() makes the episodes, baseUrlsOf() the sources, and
 * playlistWithSources() joins the two by position, so that an entry can then be moved without
 * losing its source. isSameFilm() compares such entries and is what placeOfFilm() and
 * withAddressesOf() search with; splitPlaylist() undoes the join for saving. The functions keep no
 * state between calls and return new values instead of changing the caller's.
 */
#include "app/room/record/room_playlist.h"

#include "platform/text/log.h"
#include "platform/text/text_form.h"

#include <QRegularExpression>
#include <QSet>

#include <cmath>

namespace {

// The index counts from 0, the name from 1: index 2 gives "第3集".
QString numberedName(int index) { return QStringLiteral("第%1集").arg(index + 1); }

// Ensures that both "name" and "url" are there. An item that is no object becomes the "url" of a
// new one, so the text "a.mp4" at index 1 turns into an episode "第2集" with that address.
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

} // namespace

Json parseRoomEpisodeList(const Json& videoUrls, const QString& fallbackUrl) {
    Json list = videoUrls;
    if (videoUrls.is_string() && !videoUrls.get<QString>().isEmpty()) {
        const auto parsed = parseJson(videoUrls.get<QString>());
        if (!parsed)
            logLine(QStringLiteral("解析视频剧集失败: ") + QStringLiteral("不是有效的 JSON"));
        // Unreadable text is logged and becomes null, which gives no episodes and so leads to the
        // fallback address.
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

// Tells an empty playlist from a broken one, which parseRoomEpisodeList() both gives as no
// episodes: the text "[]" is readable, the text "{}" is not.
bool isReadablePlaylist(const Json& videoUrls) {
    if (videoUrls.is_null() || videoUrls.is_array() || videoUrls == "")
        return true;
    const auto parsed = videoUrls.is_string() ? parseJson(videoUrls.get<QString>()) : std::nullopt;
    return parsed && (parsed->is_array() || parsed->is_null());
}

// An index outside the list still gets a name, so 7 gives "第8集" even for an empty list.
QString episodeName(const Json& episodes, int index) {
    const bool isInside = episodes.is_array() && index >= 0 && size_t(index) < episodes.size();
    const QString name = isInside ? textAt(episodes[size_t(index)], "name").trimmed() : QString();
    return name.isEmpty() ? numberedName(index) : name;
}

std::vector<int> episodeNumbers(const Json& episodes) {
    // Six digits at most, so that toInt() cannot overflow.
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
    // All or nothing: one name that does not match or repeats a number leaves `numbers` shorter,
    // and then the places are used. "第5集", "第7集" give 5 and 7; "第5集", "第5集" give 1 and 2.
    return numbers.size() == places.size() ? numbers : places;
}

bool isSameFilm(const Json& entry, const Json& other) {
    const QString source = textAt(entry, "base_url");
    const QString otherSource = textAt(other, "base_url");
    return source.isEmpty() || otherSource.isEmpty() ? textAt(entry, "url") == textAt(other, "url")
                                                     : source == otherSource;
}

// The old place is tried first: in A, B, A with `before` at 2, film A stays at 2 and does not jump
// to 0. When the film is gone `before` comes back unchanged, and it may lie past the end of a list
// that has become shorter.
int placeOfFilm(const Json& entries, const Json& film, int before) {
    // The same film may stand there twice.
    if (size_t(before) < entries.size() && isSameFilm(entries[size_t(before)], film))
        return before;
    const auto found =
        std::ranges::find_if(entries, [&film](const Json& entry) { return isSameFilm(entry, film); });
    return found == entries.end() ? before : int(found - entries.begin());
}

// Only text is read; headers that already are an object give an empty map. Empty text is passed
// over silently, unreadable text is logged.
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

QStringList baseUrlsOf(const Json& baseUrl) {
    Json list = baseUrl;
    // Each round removes one layer of JSON text. A list written twice over starts with a quote,
    // becomes the text of a list in the first round and the list in the second. Text that starts
    // with neither sign is a plain source and is kept as it is.
    for (int round = 0; round < 2 && list.is_string(); ++round) {
        const QString text = list.get<QString>().trimmed();
        if (!text.startsWith('[') && !text.startsWith('"'))
            break;
        list = parseJson(text).value_or(Json());
    }
    // A single source belongs to the first episode only; baseUrlForEpisode() gives nothing for the
    // others.
    if (!list.is_array())
        return {textForm(list)};
    QStringList sources;
    for (const Json& source : list)
        sources.append(textForm(source));
    return sources;
}

// value() gives an empty text for an index outside the list, so no range check is needed.
QString baseUrlForEpisode(const Json& baseUrl, int index) { return baseUrlsOf(baseUrl).value(index); }

QString quarkBaseUrlForEpisode(const Json& baseUrl, int index) {
    const QString source = baseUrlForEpisode(baseUrl, index);
    return source.startsWith(QStringLiteral("quark://")) ? source : QString();
}

// The number of sources proves nothing, since a value that is no list still gives one entry, which
// may be empty.
bool hasBaseUrls(const Json& baseUrl) {
    return std::ranges::any_of(baseUrlsOf(baseUrl), [](const QString& source) { return !source.isEmpty(); });
}

// The episodes must be objects, as parseRoomEpisodeList() makes them. Sources beyond the last
// episode are ignored, and an empty one adds no "base_url".
Json playlistWithSources(const Json& episodes, const Json& baseUrl) {
    const QStringList sources = baseUrlsOf(baseUrl);
    Json entries = episodes;
    for (size_t index = 0; index < entries.size(); ++index)
        if (const QString source = sources.value(qsizetype(index)); !source.isEmpty())
            entries[index]["base_url"] = source;
    return entries;
}

Json playlistOfRoom(const Json& room) {
    return playlistWithSources(parseRoomEpisodeList(valueAt(room, "video_urls"), textAt(room, "video_url")),
                               valueAt(room, "base_url"));
}

Json withAddressesOf(const Json& newer, Json entries) {
    for (Json& entry : entries) {
        const auto found =
            std::ranges::find_if(newer, [&entry](const Json& other) { return isSameFilm(entry, other); });
        // A match without an address would only take away the one that the entry has.
        if (found == newer.end() || textAt(*found, "url").isEmpty())
            continue;
        // A sound of its own belongs to the video that it came with.
        for (const char* key : {"url", "audio_url", "audioUrl"}) {
            // Erased even when the newer entry lacks the key: an old "audio_url" must not stay
            // beside a new "url".
            entry.erase(key);
            if (const Json& address = valueAt(*found, key); !address.is_null())
                entry[key] = address;
        }
    }
    return entries;
}

EditedPlaylist splitPlaylist(const Json& entries) {
    EditedPlaylist result;
    Json sources = Json::array();
    bool hasSources = false;
    for (const Json& entry : entries) {
        // Skipped before either list grows, so the two stay equally long.
        if (!entry.is_object())
            continue;
        Json episode = entry;
        const QString source = textAt(entry, "base_url");
        episode.erase("base_url");
        result.videoUrls.push_back(std::move(episode));
        // Empty sources are kept as well, because position is what ties a source to its episode:
        // only the second of two having "b" gives ["","b"]. When none has a source, the result is
        // empty text, not a list of empty ones.
        sources.push_back(source);
        hasSources = hasSources || !source.isEmpty();
    }
    result.baseUrl = hasSources ? jsonText(sources) : QString();
    return result;
}

// The result need not be a list: text that is no JSON comes back unchanged, and JSON of another
// type is given as parsed.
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
    // Values outside the range become 0 instead of the nearest limit, and the upper bound keeps
    // the product well within 64 bits. 12.3456 gives 12346.
    return seconds > 0 && seconds < 1e9 ? std::llround(seconds * 1000) : 0;
}

// Clamped before the conversion, as a double too large for int has no defined result: -1 gives 0,
// 2.9 gives 2.
int savedEpisodeOf(const Json& room) { return int(std::clamp(numberAt(room, "current_episode"), 0.0, 1e6)); }

bool isRoomPrivate(const Json& room) {
    const Json& value = valueAt(room, "is_private");
    // A missing or unknown value counts as private, so a room is not taken for public by mistake.
    return !(value == false || value == 0 || value == "0" || value == "false");
}
