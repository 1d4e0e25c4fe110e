#pragma once

#include "app/room/making/source_room.h"

struct VideoOfPage {
    QString title;
    QString coverUrl;
    /// What the player has open now.
    QString playingUrl;
    /// Objects with "name" and "url".
    Json episodes = Json::array();
};
/// A room for a video and all its episodes, and into it. Of many episodes the person chooses some first.
Task<> createRoomFromVideo(AppContext& context, VideoOfPage video);
/// A room for a live stream; the person may go there.
Task<> createRoomFromLive(AppContext& context, QString roomName, QString episodeName, QString streamUrl);

/// The position of the episode that is playing, 0 when it is none of them.
int playingEpisode(const VideoOfPage& video);
/// What a room gets of the video when only these episodes go there, in their order. `current` counts among
/// them.
Json videoWithEpisodes(const VideoOfPage& video, const QList<int>& chosen, int current);
