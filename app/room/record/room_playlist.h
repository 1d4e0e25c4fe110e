#pragma once

#include "platform/text/json.h"

#include <QMap>

#include <vector>

/// How the record of a room describes what is played. Everyone who reads a room's playlist uses these.

/// The episodes of "video_urls", a list or its JSON text, each with a "name" and a "url"; other members stay
/// as they are. With none, the fallback address ("video_url") is the one episode, if there is one.
Json parseRoomEpisodeList(const Json& videoUrls, const QString& fallbackUrl = {});

/// False for a "video_urls" that holds something, but no list.
bool isReadablePlaylist(const Json& videoUrls);

/// The name to show: "第3集" for an episode without one.
QString episodeName(const Json& episodes, int index);

/// What each episode is called by: the number in its name where all are named "第5集" and none twice, else
/// its place in the list, counted from 1. Clients tell each other the place.
std::vector<int> episodeNumbers(const Json& episodes);

/// Whether two entries of playlistWithSources() are one film. Its addresses run out and are renewed, so where
/// it comes from decides; only where an entry does not say that, the addresses do.
bool isSameFilm(const Json& entry, const Json& other);
/// Where a film stands in a list that has changed. When it is gone, what has taken its place plays instead.
int placeOfFilm(const Json& entries, const Json& film, int before);

/// Request headers, which a room keeps as the JSON text of an object. Nothing for anything else.
QMap<QString, QString> parseHeadersJson(const Json& headers);

/// Where the episodes come from, as the room's "base_url" says: a text, a list, or a list as JSON text,
/// written once or twice over.
QStringList baseUrlsOf(const Json& baseUrl);
/// Empty when the episode has none.
QString baseUrlForEpisode(const Json& baseUrl, int index);
/// The same for a source on the Quark drive, "quark://…"; empty for any other.
QString quarkBaseUrlForEpisode(const Json& baseUrl, int index);
/// Whether any episode of the room comes from such a source.
bool hasBaseUrls(const Json& baseUrl);

/// The playlist with a "base_url" in each entry that has one, which it keeps wherever it moves.
Json playlistWithSources(const Json& episodes, const Json& baseUrl);
/// The same of a room's record.
Json playlistOfRoom(const Json& room);
/// The entries with the addresses that their films have in another list, which is newer.
Json withAddressesOf(const Json& newer, Json entries);
/// The way back: the entries without their sources, and the room's "base_url" that belongs to them.
struct EditedPlaylist {
    Json videoUrls = Json::array();
    Json baseUrl;
};
EditedPlaylist splitPlaylist(const Json& entries);

/// A room's "subtitles": the list, also when it came as JSON text; what cannot be read stays as it is.
Json decodeSubtitlesValue(const Json& subtitles);

/// A room's "current_time" in milliseconds and its "current_episode": numbers or their texts.
qint64 savedPositionOf(const Json& room);
int savedEpisodeOf(const Json& room);
/// Public only when the room says so; false and 0 both do.
bool isRoomPrivate(const Json& room);
