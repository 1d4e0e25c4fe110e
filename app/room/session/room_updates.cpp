#include "app/room/session/room_updates.h"

#include "app/room/record/room_playlist.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

/// The message carries it, and it is another one. The order of an object's members tells nothing.
bool isNews(const Json& message, const Json& before, const char* key) {
    const Json& value = valueAt(message, key);
    return !value.is_null() && jsonToVariant(value) != jsonToVariant(valueAt(before, key));
}

} // namespace

void RoomUpdates::onOnlineUsersUpdate(const Json& message) {
    const Json& users = valueAt(message, "online_users");
    if (!users.is_array())
        return;
    state_.update([&](RoomPlaybackState& view) { view.onlineUsers = users; });
    state_.updateRoomMode();
}

void RoomUpdates::onRoomUpdate(const Json& message) {
    ++heard_;
    // What the owner's client says itself, while the service tells of the film.
    takeDetails(valueAt(message, "data"));
    if (refresher_.onRefreshBroadcast(message))
        return;
    const bool isRefresh = textAt(message, "source").endsWith(QLatin1String("_refresh"));
    const bool hasNewList = isNews(message, state_.room, "video_urls");
    const bool hasNewVideo =
        hasNewList || (valueAt(message, "video_urls").is_null() && isNews(message, state_.room, "video_url"));
    const bool hasNewResources =
        isNews(message, state_.room, "headers") || isNews(message, state_.room, "subtitles");
    const Json playing = state_.film();
    state_.takeVideo(message);
    refresher_.restoreFound();
    if (hasNewVideo && !isRefresh) {
        state_.isSourcePending = true;
        fetchRoomSource();
    }
    if (!hasNewVideo && !hasNewResources)
        return;
    // The same film goes on, also at a new address; another film begins.
    const bool isStillOn = isRefresh || isSameFilm(state_.film(), playing);
    player_.initPlayerForEpisode({.start = isStillOn ? player_.place() : 0ms,
                                  .playing = !player_.hasPlayer() || player_.isToPlay(),
                                  .isSameFilm = isStillOn});
}

Task<Json> RoomUpdates::readRoom() {
    const HttpReply reply = co_await session_.sendAuthorized("/rooms/" + pathSegment(state_.code()));
    if (reply.status != 200)
        throw Failure(QStringLiteral("HTTP %1").arg(reply.status));
    co_return reply.json().value_or(Json());
}

void RoomUpdates::takeDetails(const Json& room) {
    for (const char* key : {"name", "is_private"})
        if (const Json& value = valueAt(room, key); !value.is_null())
            state_.room[key] = value;
    state_.update([&](RoomPlaybackState& view) {
        view.roomName = textAt(room, "name", view.roomName);
        view.isPrivate = isRoomPrivate(state_.room);
    });
}

Task<bool> RoomUpdates::catchUp() {
    const int mine = heard_;
    const QVariantList before = state_.episodes();
    try {
        const Json room = co_await readRoom();
        if (mine == heard_) {
            takeDetails(room);
            onRoomUpdate(state_.isOwner() ? ownListWithAddressesOf(room) : room);
        }
    } catch (const Failure& error) {
        logLine(QStringLiteral("获取房间信息失败: ") + error.message());
    }
    refresher_.onReconnected();
    co_return !state_.isOwner() && state_.episodes() != before;
}

Json RoomUpdates::ownListWithAddressesOf(const Json& room) const {
    const Json films = withAddressesOf(playlistOfRoom(room), state_.films());
    return {{"video_urls", splitPlaylist(films).videoUrls}, {"base_url", valueAt(state_.room, "base_url")}};
}

Task<> RoomUpdates::fetchRoomSource() {
    const int mine = ++fetches_;
    try {
        const Json room = co_await readRoom();
        if (mine != fetches_)
            co_return;
        state_.room["base_url"] = valueAt(room, "base_url");
        if (const Json& tag = valueAt(room, "tag"); !tag.is_null())
            state_.room["tag"] = tag;
    } catch (const Failure& error) {
        if (mine != fetches_)
            co_return;
        logLine(QStringLiteral("获取视频来源失败: ") + error.message());
        state_.room["base_url"] = nullptr;
        state_.showRoomNotice(QStringLiteral("获取视频来源失败，请重新进入房间后重试"),
                              QStringLiteral("error"), QStringLiteral("error"));
    }
    state_.isSourcePending = false;
    const int episode = state_.episodeIndex();
    quality_.setSource(episode, quarkBaseUrlForEpisode(valueAt(state_.room, "base_url"), episode));
}
