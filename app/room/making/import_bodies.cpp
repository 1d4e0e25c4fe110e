/*
 * Builds the request bodies that put a page's video into a room, by replacing, appending or saving
 * an edited list. Each of the three ends up in setPlaylist(), which splits the entries into
 * addresses and their sources and picks the current one. Appending, and editing that brings in
 * entries of the page, also pass through joinVideo(), which decides whose tag and headers the room
 * gets and throws before anything is returned.
 */
#include "app/room/making/import_bodies.h"

#include "app/room/record/room_playlist.h"
#include "app/room/record/room_sources.h"
#include "platform/async/failure.h"

namespace {

Json urlAt(const Json& entries, int index) {
    return index >= 0 && size_t(index) < entries.size() ? valueAt(entries[size_t(index)], "url") : Json("");
}

/// Takes each entry's source out of it and into the list that the service keeps beside the playlist.
void setPlaylist(Json& body, const Json& entries, int episode) {
    const EditedPlaylist split = splitPlaylist(entries);
    const int last = std::max(0, int(split.videoUrls.size()) - 1);
    // An empty list gives last = 0, so the episode is 0 and urlAt() answers with an empty address.
    // With three entries, episode 7 becomes 2.
    body["current_episode"] = std::clamp(episode, 0, last);
    body["video_url"] = urlAt(split.videoUrls, body["current_episode"].get<int>());
    body["video_urls"] = split.videoUrls;
    body["base_url"] = split.baseUrl;
}

/// The page's entries with their sources, whether those stand in them or beside them.
Json entriesIn(const Json& video) {
    const Json& entries = listAt(video, "video_urls");
    return valueAt(video, "base_url").is_null() ? entries : playlistWithSources(entries, video["base_url"]);
}

bool hasSecrets(const QMap<QString, QString>& headers) {
    for (auto header = headers.begin(); header != headers.end(); ++header)
        if (isSecretHeader(header.key()) && !header.value().isEmpty())
            return true;
    return false;
}

/// Whether the hosts of a room can be asked with the headers of a video that joins the films that it keeps.
bool fitsInto(const Json& room, const Json& kept, const Json& video) {
    const QMap<QString, QString> own = parseHeadersJson(valueAt(video, "headers"));
    const QMap<QString, QString> rooms = parseHeadersJson(valueAt(room, "headers"));
    const QString source = textAt(video, "tag").toLower();
    // True for an empty list as well, so a room without films takes any video. An empty tag
    // matches no film.
    const bool isOwnRoom = std::ranges::all_of(kept, [&source](const Json& entry) {
        return !source.isEmpty() && sourceNameOf(textAt(entry, "base_url")) == source;
    });
    // A room without headers would pass the new ones on to the hosts of its other films. That is
    // accepted only when all films share the video's source or when no secret header has a value.
    if (rooms.isEmpty())
        return isOwnRoom || !hasSecrets(own);
    // A room has one set of headers, and joinVideo() replaces it with the video's. Films of
    // another source would lose theirs, so the tags have to agree.
    return isOwnRoom || (!source.isEmpty() && textAt(room, "tag").toLower() == source);
}

/// The room gets the page's video beside those that it keeps, with what both need to play. Fails where that
/// is not possible.
void joinVideo(Json& body, const Json& room, const Json& kept, const Json& video) {
    const bool hasHeaders = !parseHeadersJson(valueAt(video, "headers")).isEmpty();
    if (hasHeaders && !fitsInto(room, kept, video))
        throw Failure(QStringLiteral(
            "这个房间在播放其他来源的视频，放在一起会有一方无法播放。可以覆盖播放列表，或另建一个房间"));
    // A video without headers leaves the room's tag and headers as they are, unless the room keeps
    // no films; then the video gives both, even if they are empty.
    const Json& giver = hasHeaders || kept.empty() ? video : room;
    for (const char* key : {"tag", "headers"})
        body[key] = valueAt(giver, key).is_null() ? Json("") : giver[key];
    // Both lists are tied to their own films before they are joined, since the entries of the two
    // stand together in one playlist afterwards.
    Json subtitles = kept.empty() ? Json::array() : tiedSubtitles(valueAt(room, "subtitles"), kept);
    const Json more = tiedSubtitles(valueAt(video, "subtitles"), entriesIn(video));
    if (subtitles.is_array() && more.is_array())
        subtitles.insert(subtitles.end(), more.begin(), more.end());
    body["subtitles"] = subtitles;
}

} // namespace

Json playlistOf(const Json& room) {
    if (!isReadablePlaylist(valueAt(room, "video_urls")))
        throw Failure(QStringLiteral("房间的播放列表无法读取，没有改动任何内容"));
    return playlistOfRoom(room);
}

Json requestedVideo(const ImportToRoomRequest& request, RoomImportMode mode) {
    Json entries = request.episodes;
    if (mode == RoomImportMode::override || entries.empty()) {
        Json entry{{"name", request.title}, {"url", request.videoUrl}};
        // A negative startIndex turns into a huge number here and fails the test, as does any
        // index when there are no episodes. The single entry then has no source.
        if (size_t(request.startIndex) < request.episodes.size())
            if (const Json& source = valueAt(request.episodes[size_t(request.startIndex)], "base_url");
                !source.is_null())
                entry["base_url"] = source;
        entries = Json::array({entry});
    }
    Json video{{"video_urls", entries}, {"video_avatar", request.coverUrl}, {"video_name", request.title}};
    if (request.tag)
        video["tag"] = *request.tag;
    if (request.headers)
        video["headers"] = *request.headers;
    if (request.subtitles)
        video["subtitles"] = *request.subtitles;
    return video;
}

Json overrideBody(Json video) {
    // Read before setPlaylist() writes over it: an address that the page names itself wins over
    // the one from the list.
    const QString address = textAt(video, "video_url");
    setPlaylist(video, entriesIn(video), int(intAt(video, "current_episode")));
    if (!address.isEmpty())
        video["video_url"] = address;
    for (const char* key : {"tag", "headers", "subtitles"})
        if (valueAt(video, key).is_null())
            video[key] = "";
    return video;
}

Json appendBody(const Json& room, Json video) {
    const Json kept = playlistOf(room);
    Json entries = kept;
    for (const Json& entry : entriesIn(video))
        entries.push_back(entry);
    Json body = video;
    joinVideo(body, room, kept, video);
    // The kept entries come first, so the room's index still points at the same film: with three
    // kept and two new, episode 1 stays episode 1. Only a room without films starts at the video's
    // own episode.
    setPlaylist(body, entries, kept.empty() ? int(intAt(video, "current_episode")) : savedEpisodeOf(room));
    if (!kept.empty())
        for (const char* key : {"video_avatar", "video_name"})
            if (!valueAt(room, key).is_null())
                body[key] = valueAt(room, key);
    return body;
}

Json editedBody(const Json& room, const Json& playlist, const ImportToRoomRequest& request) {
    const Json before = playlistOf(room);
    const Json entries = withAddressesOf(before, playlist);
    const int playing = savedEpisodeOf(room);
    const Json film = size_t(playing) < before.size() ? before[size_t(playing)] : Json::object();
    // Looks for the playing film itself, as its index may have changed. If it was removed, the
    // result is -1 and the room starts at 0.
    const int place = placeOfFilm(entries, film, -1);
    Json body{{"video_name", request.editedVideoName.isEmpty() ? request.title : request.editedVideoName}};
    setPlaylist(body, entries, std::max(0, place));

    Json kept = Json::array();
    Json joining = Json::array();
    for (const Json& entry : entries) {
        // An entry counts as new only if the page offered it and the room lacked it. An address
        // typed by hand is in neither list, so it lands in kept and has no claim to the page's
        // headers.
        const bool isNew =
            placeOfFilm(before, entry, -1) < 0 && placeOfFilm(request.editorEntries, entry, -1) >= 0;
        (isNew ? joining : kept).push_back(entry);
    }
    body["video_avatar"] = valueAt(room, "video_avatar");
    if (joining.empty()) {
        body["tag"] = valueAt(room, "tag");
        body["headers"] = headersForPlaylist(room, entries);
        body["subtitles"] = tiedSubtitles(valueAt(room, "subtitles"), before);
    } else {
        // Used for its tag, headers and subtitles; its entries are replaced, so that only
        // subtitles of films that really join are taken.
        Json video = requestedVideo(request, RoomImportMode::appendPlaylist);
        video["video_urls"] = joining;
        joinVideo(body, room, kept, video);
    }
    return body;
}
