/*
 * Turns what the view has set about a video into a request for a new room or for an import into an
 * existing one. Both go through episodes(), which keeps just the name and url of each entry.
 */
#include "app/room/lobby/playlist/video_room_actions.h"

#include "app/room/lobby/playlist/room_import.h"
#include "app/room/lobby/playlist/source_rooms.h"

Json VideoRoomActions::episodes() const {
    Json episodes = Json::array();
    for (const QVariant& episode : episodes_)
        episodes.push_back(
            {{"name", episode.toMap()["name"].toString()}, {"url", episode.toMap()["url"].toString()}});
    return episodes;
}

void VideoRoomActions::createRoom() {
    createRoomFromVideo(context(),
                        {.title = title_, .coverUrl = coverUrl_, .playingUrl = playingUrl_, .episodes = episodes()});
}

void VideoRoomActions::importToRoom() {
    ImportToRoomRequest request{.videoUrl = playingUrl_, .title = title_, .coverUrl = coverUrl_};
    request.episodes = episodes();
    // Searches the list stored in the request one line above, so that the index fits the episodes
    // sent along.
    request.startIndex = playingEpisode({.playingUrl = playingUrl_, .episodes = request.episodes});
    request.editorEntries = request.episodes;
    // A single film has no episodes, yet the editor needs one entry to show. The episodes
    // themselves stay empty.
    if (request.editorEntries.empty())
        request.editorEntries.push_back({{"name", title_}, {"url", playingUrl_}});
    ::importToRoom(context(), std::move(request));
}
