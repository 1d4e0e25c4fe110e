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
    takeFilms(message, true);
}

void RoomUpdates::takeFilms(const Json& room, bool isMessage) {
    if (refresher_.onRefreshBroadcast(room))
        return;
    const bool isRefresh = textAt(room, "source").endsWith(QLatin1String("_refresh"));
    const bool hasNewList = isNews(room, state_.room, "video_urls");
    const bool hasNewVideo =
        hasNewList || (valueAt(room, "video_urls").is_null() && isNews(room, state_.room, "video_url"));
    const bool hasNewResources =
        isNews(room, state_.room, "headers") || isNews(room, state_.room, "subtitles");
    const Json playing = state_.film();
    const int before = state_.episodeIndex();
    state_.takeVideo(room);
    refresher_.restoreFound();
    bool isEpisodeKnown = true;
    if (!isRefresh)
        isEpisodeKnown = openNamedEpisode(room, playing, isMessage);
    if ((hasNewVideo && !isRefresh) || !isEpisodeKnown) {
        state_.isSourcePending = state_.isSourcePending || hasNewVideo;
        fetchRoomSource();
    }
    if (!hasNewVideo && !hasNewResources && state_.episodeIndex() == before)
        return;
    // The same film goes on, also at a new address; another film begins. One that is found after a break began long
    // ago, and somebody may have paused it since.
    const bool isStillOn = isRefresh || isSameFilm(state_.film(), playing);
    const bool hasJustBegun = !isStillOn && isMessage;
    player_.initPlayerForEpisode({.start = isStillOn ? player_.place() : 0ms,
                                  .playing = hasJustBegun || !player_.hasPlayer() || player_.isToPlay(),
                                  .isSameFilm = isStillOn});
}

bool RoomUpdates::openNamedEpisode(const Json& room, const Json& playing, bool isMessage) {
    if (valueAt(room, "video_urls").is_null())
        return true;
    guessedEpisode_.reset();
    // Who watches alone, or has just chosen another one himself, stays with a film that is still there.
    const bool isOnHisOwn = state_.isOwner() ? episodes_.hasUntoldEpisode() : state_.canSteer();
    const bool isGone = !isSameFilm(state_.film(), playing);
    if (!isGone && (isOnHisOwn || !isMessage))
        return true;
    if (valueAt(room, "current_episode").is_null()) {
        guessedEpisode_ = state_.episodeIndex();
        return false;
    }
    if (const int index = namedEpisode(room); index != state_.episodeIndex())
        episodes_.moveTo(index);
    return true;
}

int RoomUpdates::namedEpisode(const Json& room) const {
    return std::min(savedEpisodeOf(room), int(state_.view().episodes.size()) - 1);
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
            takeFilms(room, false);
        }
    } catch (const Failure& error) {
        logLine(QStringLiteral("获取房间信息失败: ") + error.message());
    }
    refresher_.onReconnected();
    co_return !state_.isOwner() && state_.episodes() != before;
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
        openGuessedEpisode(room);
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

void RoomUpdates::openGuessedEpisode(const Json& room) {
    const auto guessed = std::exchange(guessedEpisode_, std::nullopt);
    const int index = namedEpisode(room);
    if (guessed != state_.episodeIndex() || guessed == index)
        return;
    episodes_.moveTo(index);
    player_.initPlayerForEpisode({.start = 0ms, .playing = player_.isToPlay()});
}
