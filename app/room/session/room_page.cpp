/*
 * Builds the parts of a room, connects them with one another and with the page, and passes each
 * accepted frame to the part it concerns. initRoomPage has to run first; the film, the connection
 * and the extras start in a queued call after it. When the room has to be entered anew,
 * leaveRoomWithCode puts draft, window and call into RoomReturn, and the next page for that code
 * takes them out again. tearDown runs once, when the route begins to close or at the latest in the
 * destructor, and the parts are stopped but not destroyed by it.
 */
#include "app/room/session/room_page.h"

#include "app/core/app_config_provider.h"
#include "app/core/quiet_moments.h"
#include "app/player/page/desktop_mini_window.h"
#include "app/room/record/room_media_item.h"
#include "app/room/session/room_parts.h"
#include "app/settings/player_settings_provider.h"
#include "app/ui/window/desktop_window.h"
#include "platform/text/log.h"

#include <QGuiApplication>

namespace {
const QString bulletsKey = QStringLiteral("bullet_enabled");
}

RoomPage::RoomPage() = default;

RoomPage::~RoomPage() { tearDown(); }

// These accessors give null until initRoomPage has built the parts. tearDown leaves the parts in
// place, so they still answer after it.
RoomState* RoomPage::state() const { return parts_ ? &parts_->state : nullptr; }
RoomPlayer* RoomPage::player() const { return parts_ ? &parts_->player : nullptr; }
RoomActions* RoomPage::actions() const { return parts_ ? &parts_->actions : nullptr; }
RoomChannel* RoomPage::channel() const { return parts_ ? &parts_->socket : nullptr; }
RoomChat* RoomPage::chat() const { return parts_ ? &parts_->chat : nullptr; }
PlaybackQualityState* RoomPage::quality() const { return parts_ ? parts_->quality.state() : nullptr; }

RoomVoice* RoomPage::voice() const { return parts_ ? &parts_->voice : nullptr; }
RoomBot* RoomPage::bot() const { return parts_ ? &parts_->bot : nullptr; }
RoomBackground* RoomPage::background() const { return parts_ ? &parts_->background : nullptr; }
RoomSpeech* RoomPage::speech() const { return parts_ ? &parts_->speech : nullptr; }

// Shown as long as nobody has chosen otherwise.
bool RoomPage::showsBullets() const { return app<Preferences>().boolean(bulletsKey).value_or(true); }

void RoomPage::setShowsBullets(bool shows) {
    app<Preferences>().set(bulletsKey, shows);
    emit showsBulletsChanged();
}

// The first time writing begins after a return, the text that RoomReturn has gathered meanwhile is
// added to the draft, with the cursor behind it: a draft "hel" and a typed "lo" give "hello" with
// the cursor at 5. The flag is cleared by this, so it happens once.
void RoomPage::setWriting(bool isWriting) {
    isWriting_ = isWriting;
    if (!isWriting || !parts_ || !std::exchange(returned_.isWriting, false))
        return;
    ChatDraft& draft = *parts_->chat.draft();
    const QString text = draft.text() + app<RoomReturn>().takeTyped();
    const int end = int(text.size());
    draft.edit(text, end, end);
}

void RoomPage::initRoomPage() {
    parts_ = std::make_unique<RoomParts>(context(), variantToJson(room_));
    // Enters the room into the history without a position; tearDown records it again with the one
    // reached.
    recordRoomHistory({});
    // Needs the parts, because the room's code comes from their state. What was kept is put back
    // before connectParts, so the handlers connected there do not run for it.
    returned_ = app<RoomReturn>().take(parts_->state.code());
    parts_->state.setFullscreen(returned_.isFullscreen);
    const int end = int(returned_.draft.size());
    parts_->chat.draft()->edit(returned_.draft, end, end);
    connectParts();
    // Stops the parts as soon as closing begins, without waiting for the page to be destroyed.
    if (route_)
        connect(route_, &Route::isClosingChanged, this, &RoomPage::tearDown);
    emit isOpenChanged();
    // The page comes first, then the film.
    QMetaObject::invokeMethod(
        this, [this] { afterFirstFrame(); }, Qt::QueuedConnection);
}

void RoomPage::connectParts() {
    RoomParts& parts = *parts_;
    connect(&parts.connection, &RoomConnectionManager::frameReceived, this, &RoomPage::onSocketMessage);
    connect(&parts.connection, &RoomConnectionManager::trusted, &parts.sync, &RoomSync::requestState);
    connect(&parts.connection, &RoomConnectionManager::shutOut, this, [this](const QString& reason) {
        app<Notices>().showErrorToast(reason);
        closeWithAllAbove();
    });
    // Runs for the first connection and again after every reconnect, so whatever may have been
    // missed is told and asked for each time.
    connect(&parts.socket, &RoomChannel::opened, this, [this] {
        // The service takes an episode for its beginning, so the place comes after it.
        parts_->episodes.tellUntoldEpisode();
        parts_->owner.tellState();
        parts_->socket.send({{"type", "get_chat_history"}, {"limit", 50}});
        catchUpWithRoom();
        // Only the first opening rejoins the call that was going on before the page was replaced;
        // a later reconnect finds the flag cleared.
        if (std::exchange(returned_.isInCall, false))
            parts_->voice.joinCall(returned_.isMuted);
    });
    // Queued, so the player is rebuilt from the event loop and not in the middle of the
    // controller's own call.
    connect(&parts.quality, &RoomQualityController::playerChangeWanted, this, &RoomPage::rebuildForQuality,
            Qt::QueuedConnection);
    connect(&parts.quality, &RoomQualityController::failed, this, [this](const QString& text) {
        parts_->state.showRoomNotice(text, QStringLiteral("error"), QStringLiteral("error"));
    });
    connect(&parts.state, &RoomState::modeChanged, &parts.player, [this] { parts_->sync.requestState(); });
    // The chat keeps its own copy of this setting, so it is handed over whenever the details
    // change.
    connect(&parts.state, &RoomState::detailsChanged, &parts.chat,
            [&parts] { parts.chat.setShowsSystemMessages(parts.state.showsSystemMessages()); });
    connect(&parts.owner, &OwnerOperations::positionReached, this, &RoomPage::onWatchTick);
    // The tracker may be absent, and is checked for wherever it is used.
    if (parts.watch)
        connect(parts.watch.get(), &WatchCompletionTracker::finished, this, [this] {
            // Who is busy elsewhere, or writing, sees it on leaving the room; a mini window has no place for
            // it.
            if (app<Navigator>().top() == route_ && !isWriting_ && parts_->chat.draft()->text().isEmpty() &&
                !app<DesktopWindow>().isMini())
                showWatchFinished();
        });
    connect(&app<PlayerSettingsProvider>(), &PlayerSettingsProvider::changed, this,
            [this] { parts_->followSettings(); });
    connect(&parts.player, &RoomPlayer::decoderChanged, this, [this] { parts_->keepPlayer(); });
    connect(qGuiApp, &QGuiApplication::applicationStateChanged, this, [this](Qt::ApplicationState state) {
        const bool wasAway = std::exchange(parts_->state.isInBackground, state == Qt::ApplicationSuspended);
        if (wasAway && state == Qt::ApplicationActive)
            parts_->connection.onAppResumed();
    });
}

void RoomPage::afterFirstFrame() {
    // The page may have begun to close since this call was queued. If it has been destroyed, the
    // call does not come at all, as the page is its context object.
    if (isTornDown_)
        return;
    parts_->player.initPlayerForEpisode();
    if (!returned_.miniPlace.isEmpty())
        becomeMiniAgain();
    parts_->refresher.letServiceCheck();
    parts_->connection.connectRoom();
    loadGlobalAnnouncement();
    parts_->bot.loadBotStatus();
    parts_->speech.initTts();
    parts_->greeting = std::make_unique<FestivalGreeting>(context());
}

Task<> RoomPage::becomeMiniAgain() {
    co_await DesktopMiniWindow::of(context()).enter(returned_.miniShape);
    auto& window = app<DesktopWindow>();
    // Entering may not have led to a mini window, and the kept place is meant for nothing else.
    if (window.isMini())
        window.setPlace(returned_.miniPlace);
}

void RoomPage::rebuildForQuality(bool isRetry) {
    // A seek still waiting is dropped before the player is replaced.
    parts_->seeks.clearPending();
    parts_->player.rebuildPlayer(
        {.reason = QStringLiteral("personal_quality"), .isForced = isRetry, .keepsTracking = true});
}

Task<> RoomPage::catchUpWithRoom() {
    const Task<bool> read = parts_->updates.catchUp();
    const bool isOtherList = co_await read;
    // Its episodes are counted in the new list.
    if (isOtherList)
        parts_->sync.requestStateAnew();
}

// Parses a frame, has it classified and gives it first to the page's own dispatch, then to those
// who listen to the channel. A frame that is no JSON becomes an empty message without a type and
// is dropped as unknown.
void RoomPage::onSocketMessage(const QString& frame) {
    const Json message = parseJson(frame).value_or(Json());
    const bool isVoiceEnabled =
        app<AppConfigProvider>().isFeatureEnabled(QStringLiteral("voice_call"), false);
    const RoomMessageDecision decision =
        classifyRoomMessage(message, parts_->state.myName(), parts_->state.isInBackground, isVoiceEnabled);
    if (decision.dropReason == RoomMessageDropReason::unknownType)
        logLine(QStringLiteral("🔍 收到未知WebSocket消息类型: ") + textAt(message, "type"));
    if (!decision.isAccepted())
        return;
    // An exception from one handler ends in the log, so the message still reaches the listeners
    // below and the next frames are handled as usual.
    try {
        dispatch(decision.kind, message);
    } catch (const std::exception& error) {
        logLine(QStringLiteral("处理WebSocket消息时出错: ") + errorText(error));
    }
    // The voice and others pick out what is theirs.
    if (!isTornDown_)
        emit parts_->socket.received(message);
}

void RoomPage::dispatch(RoomMessageKind kind, const Json& message) {
    RoomParts& parts = *parts_;
    switch (kind) {
    case RoomMessageKind::playbackState:
        // The episode is dealt with before the position, since a place only means something within
        // its episode.
        parts.episodes.joinRoom(message);
        return parts.sync.applyPlaybackSnapshot(message, parts.owner.follow(message));
    case RoomMessageKind::videoControl:
        return parts.sync.onVideoControl(message);
    case RoomMessageKind::speedChange:
        return parts.sync.onSpeedSync(message);
    case RoomMessageKind::switchEpisode:
        return parts.episodes.onSwitchEpisodeMessage(message);
    case RoomMessageKind::roomUpdate:
        return parts.updates.onRoomUpdate(message);
    case RoomMessageKind::onlineUsersUpdate:
        parts.updates.onOnlineUsersUpdate(message);
        // Reads the view, so it has to come after the update that writes the members into it.
        return parts.chat.setMembers(parts.state.view().onlineUsers);
    case RoomMessageKind::chatMessage:
        // The line is shown first and then read for what the owner has done, which may close the
        // page.
        parts.chat.onChatMessage(message);
        return onOwnersLine(message);
    case RoomMessageKind::chatHistory:
        return parts.chat.onChatHistory(message);
    case RoomMessageKind::reaction:
        return parts.chat.onReaction(message);
    case RoomMessageKind::globalAnnouncement:
        if (const QString text = textAt(message, "text"); !text.isEmpty())
            setAnnouncement(text);
        return;
    case RoomMessageKind::bullet:
        if (valueAt(message, "is_system") != true)
            emit bulletArrived(textAt(message, "message"));
        return;
    // The voice kinds end up here on purpose: their listeners get them through the channel's
    // received signal.
    default:
        return;
    }
}

// Lets a member's client act on what the owner's client writes into the chat: an episode switch, a
// changed position or a new playlist. Lines from anybody else are ignored, and so are all of them
// on the owner's own page.
void RoomPage::onOwnersLine(const Json& message) {
    const RoomState& state = parts_->state;
    // A line may also come as a bare text, with its sender beside it.
    const bool isBare = valueAt(message, "message").is_string();
    // The sender is under "username" in both forms, but the words are under "message" beside a
    // bare text and under "content" inside an object.
    const Json& line = isBare ? message : valueAt(message, "message");
    // An unknown owner has to be ruled out first: an empty name would match a line that carries no
    // sender.
    if (state.isOwner() || state.ownerName().isEmpty() || textAt(line, "username") != state.ownerName())
        return;
    const QString text = textAt(line, isBare ? "message" : "content");
    if (const auto episode = parseEpisodeSwitchLine(text))
        parts_->episodes.onOwnersEpisodeLine(*episode);
    // The offer to jump is only for those who do not follow automatically.
    if (isProgressLine(text) && !state.sync().autoSyncEnabled)
        showProgressNotice(text);
    // Only a system line counts, so the owner can type the same words in the chat without sending
    // everybody out. It comes last because it closes this page.
    if (valueAt(line, "is_system") == true && text.contains(QStringLiteral("房主更新了播放列表")))
        leaveRoomWithCode();
}

// Takes the line by value, because it is still needed when the answer comes, long after the
// caller's text is gone.
Task<> RoomPage::showProgressNotice(QString line) {
    const Task<bool> answer = app<Notices>().showToastWithAction(QStringLiteral("房主调整了进度\n") + line,
                                                                 SnackTone::info, QStringLiteral("同步"));
    const bool isWanted = co_await answer;
    if (isWanted)
        parts_->sync.syncToTypedPosition(line);
}

Task<> RoomPage::loadGlobalAnnouncement() {
    try {
        const HttpReply reply = co_await app<AuthSession>().sendAuthorized(
            QStringLiteral("/api/room/global-announcement?platform=android"));
        const Json answer = reply.json().value_or(Json());
        // Both fields must be exactly true; one that is missing means there is nothing to show. A
        // failed request is only logged and leaves the present announcement alone.
        if (reply.status == 200 && valueAt(answer, "success") == true && valueAt(answer, "show") == true)
            setAnnouncement(textAt(answer, "text"));
    } catch (const Failure& error) {
        logLine(QStringLiteral("加载全局公告失败: ") + error.message());
    }
}

void RoomPage::setAnnouncement(const QString& text) {
    announcement_ = text;
    emit announcementChanged();
}

void RoomPage::onWatchTick(milliseconds position) {
    const RoomState& state = parts_->state;
    const RoomPlayerHandle* handle = parts_->player.handle();
    // Without a tracker or a player there is nothing to count, and the tick is passed over.
    if (parts_->watch && handle)
        parts_->watch->onTick({.position = position,
                               .duration = handle->duration(),
                               .episode = state.episodeIndex(),
                               .number = state.episodeNumber(),
                               .memberCount = int(state.view().onlineUsers.size()),
                               .playing = state.player.playing,
                               .speed = state.player.speed,
                               .film = parts_->player.film()});
}

// Shows the report on the finished film if one is waiting and returns only when its card is
// closed, so that leave can wait for it. Without a tracker, a card known to the navigator or a
// waiting report it returns at once.
Task<> RoomPage::showWatchFinished() {
    auto& navigator = app<Navigator>();
    const QString card = QStringLiteral("WatchSettlementCard");
    if (!parts_->watch || !navigator.knows(card))
        co_return;
    if (const auto report = parts_->watch->takePendingResult()) {
        const QVariantMap arguments{{"report", report->toVariant()}};
        // The task is kept and awaited only at the end. Awaiting it here would put off the
        // connections below until the card had closed, when they are of no more use.
        const Task<QVariant> closed = navigator.open(card, arguments);
        app<QuietMoments>().holdHandsBack();
        // It would lie over the next episode.
        const RoomState& state = parts_->state;
        // The card is on top now and is the context of both connections, so they end together with
        // it.
        connect(&state, &RoomState::episodesChanged, navigator.top(),
                [&state, route = navigator.top(), episode = state.episodeIndex()] {
                    if (state.episodeIndex() != episode)
                        route->close();
                });
        // The film has begun anew.
        const auto isAtEnd = [this] {
            const RoomPlayerHandle* film = parts_->player.handle();
            // The last 10 s count as the end: with 5 s left this holds, and after a jump back to
            // the beginning it no longer does.
            return film && film->duration() - film->position() < 10s;
        };
        // wasAtEnd is taken once, as the card opens. A card opened in the middle of a film is
        // therefore not closed by this.
        connect(&parts_->owner, &OwnerOperations::positionReached, navigator.top(),
                [isAtEnd, wasAtEnd = isAtEnd(), route = navigator.top()] {
                    if (wasAtEnd && !isAtEnd())
                        route->close();
                });
        co_await closed;
    }
}

Task<> RoomPage::leave() {
    co_await showWatchFinished();
    // Checked only now, since the route may have gone while the card was open.
    if (route_)
        route_->close();
}

void RoomPage::closeWithAllAbove(const QVariant& answer) {
    // A route that is already closing keeps its first answer.
    if (!route_ || route_->isClosing())
        return;
    auto& navigator = app<Navigator>();
    // Removes what lies above, from the top down. This page's route must still be among the open
    // ones, or the loop would not find its end.
    while (navigator.top() != route_)
        navigator.top()->takeAway();
    route_->close(answer);
}

// Closes the page with the room's code as the answer and keeps what the next page needs to go on.
// Everything is read before the closing, because that starts tearDown, which takes the window out
// of full screen and stops the parts.
void RoomPage::leaveRoomWithCode() {
    const QString code = parts_->state.code();
    const VoiceBarState& call = *parts_->voice.barState();
    auto& window = app<DesktopWindow>();
    app<RoomReturn>().keep(code, {.draft = parts_->chat.draft()->text(),
                                  .isWriting = isWriting_,
                                  .isFullscreen = parts_->state.isFullscreen(),
                                  .miniPlace = window.isMini() ? window.place() : QRect(),
                                  .miniShape = DesktopMiniWindow::of(context()).shape(),
                                  .isChatOpen = isChatOpen_,
                                  .isInCall = call.isInCall(),
                                  .isMuted = call.isMuted()});
    closeWithAllAbove(code);
}

void RoomPage::recordRoomHistory(std::optional<milliseconds> position) {
    if (!parts_->state.code().isEmpty())
        parts_->history.addEntry(nowPlayingMediaItem(parts_->state.room, position));
}

void RoomPage::tearDown() {
    // Both the closing route and the destructor come here, and the flag lets only the first of
    // them through. Without parts there is nothing to undo.
    if (!parts_ || std::exchange(isTornDown_, true))
        return;
    const milliseconds position = parts_->state.player.position;
    // Less than a second counts as no position: 0.8 s is left out, 1.0 s is recorded.
    recordRoomHistory(position >= 1s ? std::optional(position) : std::nullopt);
    logLine(QStringLiteral("房间页面开始销毁，释放播放器资源"));
    restoreDefaultRoomOrientation();
    parts_->stop();
}

void RoomPage::restoreDefaultRoomOrientation() {
    if (!parts_->state.isFullscreen())
        return;
    // Each of its players leaves full screen to the next one; now there is none.
    auto& window = app<DesktopWindow>();
    window.setFullscreenFlag(false);
    window.setFullScreen(false);
}

Task<> RoomPage::pickEpisode() {
    const RoomState& state = parts_->state;
    QVariantList episodes;
    for (const QVariant& episode : state.episodes()) {
        QVariantMap entry = episode.toMap();
        // The size before the append is the index of the current entry, 0 for the first. The state
        // must therefore have a number for every episode.
        entry["number"] = state.episodeNumbers()[size_t(episodes.size())];
        episodes.append(entry);
    }
    const QVariantMap arguments{
        {"episodes", episodes}, {"currentEpisode", state.episodeIndex()}, {"canSwitch", state.canSteer()}};
    const QVariant index = co_await app<Navigator>().open(QStringLiteral("EpisodePickerSheet"), arguments);
    // Tested for validity and not for its value, because 0 is the first episode and a real choice.
    if (index.isValid())
        parts_->episodes.switchEpisodeByUser(index.toInt());
}

Task<> RoomPage::pickSubtitle() {
    const QVariantMap arguments{{"videoTitle", parts_->state.view().roomName}};
    const QVariant answer = co_await app<Navigator>().open(QStringLiteral("QuarkSubtitlePicker"), arguments);
    // Fetched after the answer, since the player may have been replaced while the picker was open.
    RoomPlayerHandle* const player = parts_->player.handle();
    if (player && answer.isValid())
        co_await player->addDriveSubtitle(answer.toMap());
}

// Changes one field in a copy of the settings and saves the whole, so the others stay as they are;
// the next two setters work the same way. Switching on then asks for the owner's state anew, after
// saving, so that the answer already meets the new setting.
void RoomPage::setAutoSync(bool isOn) {
    RoomSyncSettings settings = parts_->state.sync();
    settings.autoSyncEnabled = isOn;
    parts_->saveSyncSettings(settings);
    if (isOn)
        parts_->sync.requestStateAnew();
}

void RoomPage::setShowsSystemMessages(bool isOn) {
    RoomSyncSettings settings = parts_->state.sync();
    settings.showSystemMessages = isOn;
    parts_->saveSyncSettings(settings);
}

void RoomPage::setSyncTolerance(int seconds) {
    RoomSyncSettings settings = parts_->state.sync();
    settings.syncToleranceSeconds = seconds;
    parts_->saveSyncSettings(settings);
}

void RoomPage::retryConnection() { parts_->connection.retryConnection(); }
void RoomPage::forceSyncToOwner() { parts_->sync.forceSyncToOwner(); }
void RoomPage::selectQuality(const QString& quality) { parts_->quality.selectQuality(quality); }
void RoomPage::refreshQualities() { parts_->quality.refreshOptions(); }

void RoomPage::setFullscreen(bool isFullscreen) { parts_->state.setFullscreen(isFullscreen); }
