#pragma once

#include "app/sources/media_server/emby_provider.h"

/// What goes from a media server into a room. Its addresses carry the key that the others need to play them.
struct MediaForRoom {
    struct Episode {
        QString id;
        QString name;
    };

    QString name;
    /// The item whose poster the room shows.
    QString posterId;
    std::vector<Episode> episodes;
    /// For a room that exists already, which may hold more; those above when empty.
    std::vector<Episode> allEpisodes;
    /// Where the room begins; the first one when it is not among them.
    QString currentId;
    QString waitingText = QStringLiteral("正在获取播放链接，请稍候...");
};

/// What a room is made of: "video_url", "video_urls", "current_episode", "subtitles" and so on. Leaves out
/// what the server cannot play, and fails when nothing is left.
Task<Json> roomVideoOf(EmbyProvider& provider, MediaForRoom media);

/// Asks for a name and opens a new room, or puts it into one of the person's own. Tells the person what went
/// wrong.
Task<> createMediaRoom(AppContext& context, MediaForRoom media);
Task<> importMediaToRoom(AppContext& context, MediaForRoom media);
