#pragma once

#include "app/core/app_context.h"
#include "app/room/making/import_request.h"

/// The episodes of a title for rooms. A room plays videos, while a title has pages: each page is searched for
/// its video first, one after the other, and those without one are left out.
struct AnimeEpisodes {
    QString title;
    /// Objects with "name" and "url", the address of the episode's page.
    Json episodes = Json::array();
    /// Which of them plays, and from where; -1 for none.
    int current = -1;
    QString currentPage;
    QString currentVideo;
    /// Told of each episode that is left out.
    std::function<void(const QString& line)> log;
};

Task<> createRoomFromAnime(AppContext& context, AnimeEpisodes anime);
Task<> importAnimeToRoom(AppContext& context, AnimeEpisodes anime);
