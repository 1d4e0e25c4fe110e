#include "app/room/making/import_bodies.h"

#include "app/room/record/room_playlist.h"
#include "platform/async/failure.h"

namespace {

Json urlAt(const Json& entries, int index) {
    return index >= 0 && size_t(index) < entries.size() ? valueAt(entries[size_t(index)], "url") : Json("");
}

/// Takes each entry's source out of it and into the list that the service keeps beside the playlist.
void setPlaylist(Json& body, const Json& entries, int episode) {
    const EditedPlaylist split = splitPlaylist(entries);
    const int last = std::max(0, int(split.videoUrls.size()) - 1);
    body["current_episode"] = std::clamp(episode, 0, last);
    body["video_url"] = urlAt(split.videoUrls, body["current_episode"].get<int>());
    body["video_urls"] = split.videoUrls;
    body["base_url"] = split.baseUrl;
}

/// What the page does not say stays as the room has it.
void keepFromRoom(Json& body, const Json& room, std::initializer_list<const char*> keys) {
    for (const char* key : keys)
        if (valueAt(body, key).is_null() || body[key] == "")
            body[key] = valueAt(room, key);
}

/// The page's entries with their sources, whether those stand in them or beside them.
Json entriesIn(const Json& video) {
    const Json& entries = listAt(video, "video_urls");
    return valueAt(video, "base_url").is_null() ? entries : editorPlaylist(entries, video["base_url"]);
}

} // namespace

Json playlistOf(const Json& room) {
    if (!isReadablePlaylist(valueAt(room, "video_urls")))
        throw Failure(QStringLiteral("房间的播放列表无法读取，没有改动任何内容"));
    const Json episodes = parseRoomEpisodeList(valueAt(room, "video_urls"), textAt(room, "video_url"));
    return editorPlaylist(episodes, valueAt(room, "base_url"));
}

Json requestedVideo(const ImportToRoomRequest& request, RoomImportMode mode) {
    Json entries = request.episodes;
    if (mode == RoomImportMode::override || entries.empty()) {
        Json entry{{"name", request.title}, {"url", request.videoUrl}};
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
    Json entries = playlistOf(room);
    const bool wasEmpty = entries.empty();
    for (const Json& entry : entriesIn(video))
        entries.push_back(entry);
    setPlaylist(video, entries, wasEmpty ? int(intAt(video, "current_episode")) : savedEpisodeOf(room));
    if (!wasEmpty)
        for (const char* key : {"video_avatar", "video_name"})
            if (!valueAt(room, key).is_null())
                video[key] = valueAt(room, key);
    keepFromRoom(video, room, {"tag", "headers", "subtitles"});
    return video;
}

Json editedBody(const Json& room, const Json& playlist, const ImportToRoomRequest& request) {
    const Json playing = urlAt(playlistOf(room), savedEpisodeOf(room));
    const auto place = [&playlist](const Json& url) {
        return std::ranges::find_if(playlist,
                                    [&url](const Json& entry) { return valueAt(entry, "url") == url; });
    };
    const auto found = place(playing);
    Json body{{"video_name", request.editedVideoName.isEmpty() ? request.title : request.editedVideoName}};
    setPlaylist(body, playlist, found == playlist.end() ? 0 : int(found - playlist.begin()));
    const bool hasNewOnes = std::ranges::any_of(request.editorEntries, [&](const Json& entry) {
        return place(valueAt(entry, "url")) != playlist.end();
    });
    if (hasNewOnes) {
        if (request.tag)
            body["tag"] = *request.tag;
        body["headers"] = request.headers.value_or(Json());
        // Those of the other episodes stay.
        Json subtitles = decodeSubtitlesValue(valueAt(room, "subtitles"));
        if (request.subtitles && request.subtitles->is_array() && subtitles.is_array()) {
            for (const Json& subtitle : *request.subtitles)
                subtitles.push_back(subtitle);
            body["subtitles"] = subtitles;
        }
    }
    keepFromRoom(body, room, {"video_avatar", "tag", "headers", "subtitles"});
    return body;
}
