#pragma once

#include "platform/async/task.h"
#include "platform/text/json.h"

enum class RoomImportMode { override, appendPlaylist };

/// The episodes that could be made playable.
struct ResolvedEpisodes {
    Json items = Json::array();
    int failedCount = 0;
};

/// What a page that plays a video offers to put into a room. An entry is an object with "name" and "url"; one
/// that comes from a drive or the like names its source in "base_url".
struct ImportToRoomRequest {
    /// Empty while there is nothing to play yet, and for pages with a `buildPayload`.
    QString videoUrl;
    QString title;
    /// The kind of source: "emby", "live", "webdav".
    std::optional<QString> tag;
    QString coverUrl;
    /// What the addresses are asked with, as the JSON text of an object, and their subtitles. The room keeps
    /// its own where there are none.
    std::optional<Json> headers;
    /// Fails when the episodes that a room has would no longer play with these headers, although they come
    /// from the same source.
    std::function<Task<>(Json room)> checkRoom = {};
    std::optional<Json> subtitles;

    Json episodes = Json::array();
    int startIndex = 0;
    bool allowAppend = true;
    /// Makes them playable before they are appended. None when the person has given up.
    std::function<Task<std::optional<ResolvedEpisodes>>(Json episodes)> resolveEpisodes;

    /// For pages that find out only now what to send: an object like that of `importBody`. None when the
    /// person has given up; the page has said why.
    std::function<Task<std::optional<Json>>(RoomImportMode)> buildPayload;

    /// What the editor of the playlist offers to add; without any the page offers no editing.
    Json editorEntries = Json::array();
    /// The name that the room's video gets when the editor has saved; the title when empty.
    QString editedVideoName;
};
