/*
 * Carries out what a room's controls ask for. A change goes to the service first, and only status
 * 200 lets it into the room state and out to the other members, over the channel or as a line of
 * the owner's. A refusal is thrown as a Failure and ends as a snack bar. Editing the playlist is a
 * loop: the editor's answer is saved, and if that fails the editor opens again with the same
 * entries. The remaining methods only open a panel with data from the state.
 */
#include "app/room/session/room_actions.h"

#include "app/player/core/media_request.h"
#include "app/room/record/public_rooms.h"
#include "app/room/record/room_playlist.h"
#include "app/room/record/room_sources.h"
#include "app/ui/overlays/operation_dialog.h"
#include "app/ui/overlays/text_question.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

// Prefers the detail the service gives in its reply; the text here is the fallback.
Failure refusalOf(const HttpReply& reply) {
    return Failure(extractErrorDetail(reply, QStringLiteral("更新失败，服务器错误")));
}

} // namespace

RoomActions::RoomActions(ApiClient& api, AuthSession& session, Navigator& navigator, Notices& notices,
                         RoomChannel& channel, RoomState& state, RoomPlayer& player, OwnerOperations& owner)
    : api_(api)
    , session_(session)
    , navigator_(navigator)
    , notices_(notices)
    , channel_(channel)
    , state_(state)
    , player_(player)
    , owner_(owner) {}

// Failures end here, because setRoomPrivacy starts this task and does not wait for it, so nobody
// further up could show them.
Task<> RoomActions::changePrivacy(bool isPrivate) {
    if (!isPrivate) {
        // Only opening a room to the public asks for consent. Making it private goes straight to
        // the service.
        const bool isConfirmed = co_await confirmPublicRoom(notices_);
        if (!isConfirmed)
            co_return;
    }
    try {
        co_await savePrivacy(isPrivate);
    } catch (const Failure& error) {
        notices_.showSnackBar(QStringLiteral("房间状态更新失败: ") + error.message());
    }
}

Task<> RoomActions::savePrivacy(bool isPrivate) {
    OperationDialog progress(navigator_, QStringLiteral("正在更新房间状态..."));
    const Json body{{"is_private", isPrivate}};
    const HttpHeaders headers{{"X-Client-Platform", "android"}};
    const HttpReply reply = co_await api_.put("/rooms/" + pathSegment(state_.code()), body, headers);
    progress.close();
    if (reply.status != 200)
        throw refusalOf(reply);
    // The raw record and the view both hold this value. The share panel is given the record, so
    // changing the view alone would leave it with the old one.
    state_.room["is_private"] = isPrivate;
    state_.update([&](RoomPlaybackState& view) { view.isPrivate = isPrivate; });
    const QString state =
        (isPrivate ? QStringLiteral("私密") : QStringLiteral("公开")) + QStringLiteral("状态");
    // A reply without readable JSON counts as empty, and the notice then uses the text built
    // above.
    notices_.showSnackBar(
        textAt(reply.json().value_or(Json()), "message", QStringLiteral("房间已设置为") + state));
    const QString line = QStringLiteral("房主设置房间为") + state;
    // Over the channel the flag travels as 1 or 0, while the request and the record hold a
    // boolean.
    const Json data{{"is_private", isPrivate ? 1 : 0}, {"message", line}};
    channel_.send({{"type", "room_update"}, {"data", data}});
    owner_.say(line);
}

Task<> RoomActions::askForName() {
    TextQuestion question{.title = QStringLiteral("修改房间名称"),
                          .message = QStringLiteral("2-50个字符"),
                          .label = QStringLiteral("房间名称"),
                          .text = state_.view().roomName,
                          .hint = QStringLiteral("请输入新的房间名称"),
                          .maximumLength = 50,
                          .problem = [](const QString& text) {
                              // The check counts the trimmed text, and renameRoom gets it trimmed
                              // too: " a " counts as 1 and is refused. The upper limit is left to
                              // maximumLength.
                              const qsizetype length = text.trimmed().size();
                              return length == 0  ? QStringLiteral("房间名称不能为空")
                                     : length < 2 ? QStringLiteral("房间名称至少需要2个字符")
                                                  : QString();
                          }};
    const std::optional<QString> answer = co_await askForText(navigator_, std::move(question));
    if (answer)
        co_await renameRoom(answer->trimmed());
}

Task<> RoomActions::renameRoom(QString name) {
    try {
        const Json body{{"name", name}};
        const HttpReply reply = co_await api_.put("/rooms/" + pathSegment(state_.code()), body);
        // Nothing has changed locally up to here, so a refused name leaves the record, the view
        // and the other members as they were.
        if (reply.status != 200)
            throw Failure(QStringLiteral("更新房间名称失败: %1").arg(reply.status));
        state_.room["name"] = name;
        state_.update([&](RoomPlaybackState& view) { view.roomName = name; });
        channel_.send({{"type", "room_update"}, {"data", {{"name", name}}}});
        notices_.showSnackBar(QStringLiteral("房间名称已更新"));
    } catch (const Failure& error) {
        notices_.showSnackBar(QStringLiteral("更新失败: ") + error.message());
    }
}

void RoomActions::openReportDialog() {
    navigator_.show(QStringLiteral("ReportRoomDialog"),
                    {{"roomCode", state_.code()}, {"roomName", state_.view().roomName}});
}

void RoomActions::openCastDialog() {
    // Without a player the source is an empty one, and the dialog still opens.
    const MediaSource playing = player_.handle() ? player_.handle()->source() : MediaSource();
    // The television has no other way to say who asks.
    const QString address = playing.signIn ? withSignIn(playing.url, *playing.signIn) : playing.url;
    navigator_.show(QStringLiteral("RoomCastDialog"),
                    {{"room", jsonToVariant(state_.currentRoom())}, {"playingUrl", address}});
}

void RoomActions::openMembersPage() {
    navigator_.show(QStringLiteral("RoomMembersPanel"),
                    {{"roomCode", state_.code()}, {"roomName", state_.view().roomName}});
}

void RoomActions::openSharePanel() {
    navigator_.show(QStringLiteral("RoomSharePanel"), {{"room", jsonToVariant(state_.room)}});
}

// Lets the owner edit the list and acts on the shape of the answer. An object with a "room" is
// taken over as it stands, without a request from here. A bare list, or an object with a
// "playlist", is saved. Any other answer changes nothing.
Task<> RoomActions::editPlaylist(Json unsaved) {
    if (!state_.isOwner())
        co_return;
    if (!isReadablePlaylist(valueAt(state_.room, "video_urls"))) {
        // Saving what is shown in its place would lose what the room has.
        notices_.showErrorToast(QStringLiteral("播放列表无法读取，暂时不能编辑"));
        co_return;
    }
    const Json playlist = state_.films();
    const QVariantMap arguments{{"title", state_.view().roomName},
                                {"playlist", jsonToVariant(playlist)},
                                {"unsaved", jsonToVariant(unsaved)},
                                {"roomCode", state_.code()}};
    const QVariant answer = co_await navigator_.open(QStringLiteral("RoomPlaylistEditor"), arguments);
    const Json edited = variantToJson(answer);
    const Json entries = edited.is_array() ? edited : listAt(edited, "playlist");
    // The film that plays is looked up in the edited list once the editor has answered, so
    // playback can follow it to its new position. A "refreshedIndex" in the answer takes
    // precedence.
    const int current = placeOfFilm(entries, state_.film(), state_.episodeIndex());
    const int index = int(intAt(edited, "refreshedIndex", current));
    if (valueAt(edited, "room").is_object())
        takeRefreshedRoom(edited["room"], index);
    else if (edited.is_array() || edited.contains("playlist"))
        co_await savePlaylist(entries, index);
}

// With the index unchanged the player is rebuilt in place. Another index is only signalled through
// episodeWanted, and the switch is left to whoever listens.
void RoomActions::takeRefreshedRoom(const Json& room, int index) {
    state_.takeVideo(room);
    index = std::clamp(index, 0, int(state_.view().episodes.size()) - 1);
    // The others go along to another episode, and the one that plays goes on from where it is.
    if (index == state_.episodeIndex())
        player_.rebuildPlayer({.reason = QStringLiteral("playlist_editor_refresh"), .playing = true});
    else
        emit player_.episodeWanted(index);
}

Task<> RoomActions::savePlaylist(Json entries, int wantedIndex) {
    // They may have been renewed while the list was edited.
    const Json before = state_.films();
    const EditedPlaylist edited = splitPlaylist(withAddressesOf(before, entries));
    // Never below 0, so that the clamp keeps a valid range for an empty list. With 3 films last is
    // 2 and a wanted 5 becomes 2; with none, every index becomes 0.
    const int last = std::max(0, int(edited.videoUrls.size()) - 1);
    const int index = std::clamp(wantedIndex, 0, last);
    const QString first =
        edited.videoUrls.empty() ? state_.view().videoUrl : textAt(edited.videoUrls[0], "url");
    // Comments are found by the film's name, which the room's own must not replace.
    const QString film = textAt(state_.room, "video_name");
    // Used twice: as the request, and after success as the update of the room's own record. A key
    // added here therefore ends up in both.
    const Json body{{"video_url", first},
                    {"video_urls", edited.videoUrls},
                    {"video_avatar", valueAt(state_.room, "video_avatar")},
                    {"video_name", film.isEmpty() ? state_.view().roomName : film},
                    {"current_episode", index},
                    {"headers", headersForPlaylist(state_.room, entries)},
                    {"tag", valueAt(state_.room, "tag")},
                    {"base_url", edited.baseUrl},
                    {"subtitles", tiedSubtitles(valueAt(state_.room, "subtitles"), before)}};
    try {
        OperationDialog progress(navigator_, QStringLiteral("正在更新播放列表..."));
        const HttpReply reply = co_await session_.sendAuthorized(
            "/rooms/" + pathSegment(state_.code()) + "/import", QStringLiteral("PUT"), body);
        progress.close();
        if (reply.status != 200)
            throw refusalOf(reply);
    } catch (const Failure& error) {
        notices_.showSnackBar(QStringLiteral("更新播放列表失败: ") + error.message());
        // Opens the editor again as a task of its own, with what could not be saved. The entries
        // may be moved away now, since the body has already been built from them.
        editPlaylist(std::move(entries));
        co_return;
    }
    notices_.showSnackBar(QStringLiteral("播放列表已更新"));
    // Has to be read before takePlaylist, after which the state's film is the one from the new
    // list.
    const Json playing = state_.film();
    state_.room.update(body);
    state_.room["current_time"] = 0;
    state_.takePlaylist(edited.videoUrls, index, first);
    // Whoever only adds episodes or puts them in order goes on watching.
    const bool goesOn = player_.hasPlayer() && isSameFilm(state_.film(), playing);
    if (edited.videoUrls.empty())
        player_.applyRemotePlaying(false);
    else
        player_.initPlayerForEpisode({.start = goesOn ? player_.place() : 0ms,
                                      .playing = !goesOn || player_.isToPlay(),
                                      .isSameFilm = goesOn});
    // RoomPage::onOwnersLine looks for these very words. Changing them here alone would keep the
    // other members from reacting to the new list.
    owner_.say(QStringLiteral("房主更新了播放列表"));
}
