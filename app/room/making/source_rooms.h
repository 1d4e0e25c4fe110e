#pragma once

#include "app/core/app_context.h"
#include "platform/async/task.h"
#include "platform/text/json.h"

/// A new room for what a page is playing. The person is asked for its name, how many may come and who may
/// find it.
struct SourceRoom {
    QString name;
    /// What the room plays: "video_url", "video_urls", "current_episode", "video_avatar" and whatever else
    /// the source wants the room to know ("tag", "base_url", "headers", "subtitles").
    Json video;
    /// Stands below the fields.
    QString note;
    QString noteIcon = QStringLiteral("info");
    int maxMembers = 100;
    /// A live stream: it wants a name and a number, and even a small room of one may be open to all.
    bool isLive = false;
    /// Puts the video into a room that exists already; the dialog offers it where it is set.
    std::function<Task<>()> importInstead;
};
/// Gives the record of the room, none when the person has thought better of it.
Task<std::optional<Json>> askToCreateRoom(AppContext& context, SourceRoom room);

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
