/*
 * Keeps the room's record and the page's view of it together, and turns changes into signals. The
 * constructor builds view_ from the record; later changes go through update(), which compares the
 * view before and after and emits only for groups that differ. takeVideo() merges a message into
 * the record first and derives the view from it, while takeEpisode() goes the other way. Where an
 * episode comes from stays in the record's "base_url" and is joined to the entries on demand by
 * film() and films().
 */
#include "app/room/session/room_state.h"

#include "app/room/record/room_playlist.h"
#include "platform/text/log.h"

// `room` must be initialised before isOwner_, because ownerName() reads it; the member order in
// the class sees to that. An empty name does not own a room, even one without an owner.
RoomState::RoomState(Json record, const QString& myName)
    : room(std::move(record))
    , myName_(myName)
    , isOwner_(!myName.isEmpty() && ownerName() == myName) {
    view_.memberCount = int(intAt(room, "current_members"));
    view_.videoUrl = textAt(room, "video_url");
    view_.episodes = parseRoomEpisodeList(valueAt(room, "video_urls"), view_.videoUrl);
    if (view_.episodes.empty())
        view_.episodes = Json::array({{{"name", QStringLiteral("第1集")}, {"url", view_.videoUrl}}});
    numbers_ = ::episodeNumbers(view_.episodes);
    // The fallback entry above keeps the upper bound at 0 or more. A saved episode 9 in a list of
    // 5 becomes 4.
    view_.currentEpisode = std::min(savedEpisodeOf(room), int(view_.episodes.size()) - 1);
    view_.savedEpisode = view_.currentEpisode;
    view_.savedPosition = milliseconds(savedPositionOf(room));
    view_.roomName = textAt(room, "name", QStringLiteral("未命名房间"));
    view_.isPrivate = isRoomPrivate(room);
}

// For an empty list this gives 0, which is no valid index, so episode() checks for that first. The
// inner max keeps the bounds of clamp in order.
int RoomState::episodeIndex() const {
    return std::clamp(view_.currentEpisode, 0, std::max(0, int(view_.episodes.size()) - 1));
}

Json RoomState::episode() const {
    if (view_.episodes.empty())
        return {{"name", QStringLiteral("第1集")}, {"url", view_.videoUrl}};
    return view_.episodes[size_t(episodeIndex())];
}

Json RoomState::film() const {
    Json film = episode();
    if (const QString source = baseUrlForEpisode(valueAt(room, "base_url"), episodeIndex());
        !source.isEmpty())
        film["base_url"] = source;
    return film;
}

Json RoomState::films() const { return playlistWithSources(view_.episodes, valueAt(room, "base_url")); }

QString RoomState::filmId() const {
    const QString source = baseUrlForEpisode(valueAt(room, "base_url"), episodeIndex());
    const QString address = textAt(episode(), "url");
    return myName_ + ' ' + (source.isEmpty() ? firstAddresses_.value(address, address) : source);
}

// Leads an address back to the first one: when A becomes B, B is stored with A; when B becomes C,
// B is looked up and C is stored with A too, so filmId() stays the same.
void RoomState::noteRenewal(const Json& before, const Json& after) {
    const QString old = textAt(before, "url");
    const QString address = textAt(after, "url");
    if (address != old)
        firstAddresses_.insert(address, firstAddresses_.value(old, old));
}

Json RoomState::currentRoom() const {
    Json now = room;
    now["name"] = view_.roomName;
    now["is_private"] = view_.isPrivate;
    now["video_urls"] = view_.episodes;
    now["current_episode"] = episodeIndex();
    now["video_url"] = valueAt(episode(), "url");
    return now;
}

// `change` works on view_ itself, so getters called inside it see the new values already. numbers_
// is recomputed before the signals, since their receivers may read episodeNumber(). A change of
// only videoUrl or the saved place emits nothing.
void RoomState::update(const std::function<void(RoomPlaybackState&)>& change) {
    const RoomPlaybackState before = view_;
    change(view_);
    if (before.episodes != view_.episodes)
        numbers_ = ::episodeNumbers(view_.episodes);
    if (before.connectionStatus != view_.connectionStatus || before.showReconnect != view_.showReconnect ||
        before.reconnectAttempts != view_.reconnectAttempts)
        emit connectionChanged();
    if (before.memberCount != view_.memberCount || before.onlineUsers != view_.onlineUsers)
        emit peopleChanged();
    if (before.currentEpisode != view_.currentEpisode || before.episodes != view_.episodes)
        emit episodesChanged();
    if (before.roomName != view_.roomName || before.isPrivate != view_.isPrivate)
        emit detailsChanged();
}

void RoomState::setSync(RoomSyncSettings settings) {
    settings.syncToleranceSeconds = std::clamp(settings.syncToleranceSeconds, 1, 10);
    if (settings == sync_)
        return;
    sync_ = settings;
    emit detailsChanged();
}

void RoomState::setFullscreen(bool isFullscreen) {
    if (player.fullscreen == isFullscreen)
        return;
    player.fullscreen = isFullscreen;
    emit fullscreenChanged();
}

void RoomState::takeVideo(const Json& message) {
    // Taken first, because film() reads the record that the next lines change.
    const Json playing = film();
    for (const char* key : {"video_url", "video_urls", "tag", "headers", "subtitles"})
        if (const Json& value = valueAt(message, key); !value.is_null())
            room[key] = value;
    const bool hasVideo =
        !valueAt(message, "video_url").is_null() || !valueAt(message, "video_urls").is_null();
    Json episodes =
        hasVideo ? parseRoomEpisodeList(valueAt(room, "video_urls"), textAt(room, "video_url")) : Json();
    // By the sources of the old list every film of a new one would be the same. Renewed addresses are no new
    // list.
    const bool isRenewal = textAt(message, "source").endsWith(QLatin1String("_refresh"));
    // A list that differs and is no renewal loses the old sources when the message names none; a
    // renewal keeps them.
    if (message.contains("base_url") || (!isRenewal && !episodes.empty() && episodes != view_.episodes))
        room["base_url"] = valueAt(message, "base_url");
    const Json entries = playlistWithSources(episodes, valueAt(room, "base_url"));
    if (isRenewal && episodes.size() == view_.episodes.size())
        for (size_t index = 0; index < episodes.size(); ++index)
            noteRenewal(view_.episodes[index], episodes[index]);
    // The new list is in place before episodeIndex() is read, so that clamps to it: an old index 7
    // with a list of 3 is passed on as 2.
    update([&](RoomPlaybackState& view) {
        if (!episodes.empty()) {
            view.episodes = std::move(episodes);
            view.currentEpisode = placeOfFilm(entries, playing, episodeIndex());
        }
        view.videoUrl = textAt(message, "video_url", view.videoUrl);
        view.memberCount = int(intAt(message, "current_members", view.memberCount));
    });
}

void RoomState::takeEpisode(int index, const Json& entry) {
    noteRenewal(view_.episodes[size_t(index)], entry);
    update([&](RoomPlaybackState& view) {
        view.episodes[size_t(index)] = entry;
        if (index == episodeIndex())
            view.videoUrl = textAt(entry, "url");
    });
    // takeVideo() parses the record's list even when a message brings only a "video_url", so the
    // new entry must stand there too.
    room["video_urls"] = view_.episodes;
}

void RoomState::takePlaylist(Json episodes, int index, const QString& videoUrl) {
    update([&](RoomPlaybackState& view) {
        view.episodes = std::move(episodes);
        view.currentEpisode = std::clamp(index, 0, std::max(0, int(view.episodes.size()) - 1));
        view.savedEpisode = view.currentEpisode;
        view.savedPosition = 0ms;
        view.videoUrl = videoUrl;
    });
}

bool RoomState::updateRoomMode() {
    const QString owner = ownerName();
    if (owner.isEmpty())
        return false;
    const Json& users = view_.onlineUsers;
    const bool isOwnerOnline = std::any_of(
        users.begin(), users.end(), [&](const Json& user) { return textAt(user, "username") == owner; });
    // An empty list of users counts as the owner being away, so a member goes solo; the owner
    // never does.
    const bool isSolo = !isOwnerOnline && !isOwner_;
    if (isOwnerOnline == isOwnerOnline_ && isSolo == isSoloMode_)
        return false;
    isOwnerOnline_ = isOwnerOnline;
    isSoloMode_ = isSolo;
    logLine(QStringLiteral("房间模式变化: 房主在线: %1, 单人模式: %2").arg(isOwnerOnline).arg(isSolo));
    emit modeChanged();
    return true;
}
