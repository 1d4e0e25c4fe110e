#pragma once

#include "app/core/app_context.h"
#include "app/sources/bilibili/video_info.h"
#include "platform/async/task.h"

/// Rooms that play a video or series of bilibili.

/// What the person has before them.
struct BilibiliFilm {
    BilibiliVideoInfo video;
    /// The link that led there.
    QString link;
    int quality = 0;
};

/// "片名 · 1080P".
QString defaultRoomName(const QString& title, const QString& quality);
/// What a room gets of these parts, whose addresses are known: with where each comes from, so that it can be
/// renewed. `cookies` is empty for nobody's sign-in.
Json roomVideoOf(const BilibiliFilm& film, const QList<int>& chosen, const Json& headers,
                 const QString& cookies);

/// Asks which episodes, finds their addresses and makes the room.
Task<> createBilibiliRoom(AppContext& context, BilibiliFilm film);
