#include "app/room/session/room_parts.h"

#include "app/library/playback_progress_store.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

/// The address of an episode in a quality, from the service. When the room plays something else by now, that
/// is read anew.
Task<Json> fetchQuality(RoomUpdates& updates, AuthSession* session, QString address, Json body) {
    const HttpReply reply =
        co_await session->sendAuthorized(address, QStringLiteral("POST"), body, milliseconds(30s));
    if (reply.status == 409)
        updates.fetchRoomSource();
    if (reply.status != 200)
        throw Failure(QStringLiteral("取流失败"));
    co_return reply.json().value_or(Json());
}

Task<bool> isServiceThere(RoomApi& api, QString code) {
    try {
        co_await api.fetchRoom(code);
    } catch (const RoomRefusal&) {
        // It answers.
    } catch (const Failure&) {
        co_return false;
    }
    co_return true;
}

RoomSyncSettings loadSyncSettings(const Preferences& preferences) {
    return {.autoSyncEnabled = preferences.boolean("auto_sync_enabled_new").value_or(true),
            .showSystemMessages = preferences.boolean("show_system_messages").value_or(true),
            .syncToleranceSeconds = int(preferences.integer("sync_tolerance_seconds").value_or(3))};
}

} // namespace

RoomParts::RoomParts(AppContext& context, Json room)
    : preferences(context.get<Preferences>())
    , session(context.get<AuthSession>())
    , settings(context.get<PlayerSettingsProvider>())
    , history(context.get<WatchHistoryStore>())
    , state(std::move(room), session.username())
    , socket(context.get<Clock>())
    , tracker(context.get<Clock>())
    , quality(
          context.get<Clock>(), preferences,
          RoomQualityController::preferenceKeyFor(session.username(), state.code()),
          [this](int episode, QString source, QString id, bool force) {
              const Json body{{"episode", episode}, {"source", source}, {"quality", id}, {"force", force}};
              const QString address = "/rooms/" + pathSegment(state.code()) + "/quark/playback";
              return fetchQuality(updates, &session, address, body);
          })
    , player(context.get<Clock>(), state, tracker, quality)
    , seeks(context.get<Clock>(), state, tracker, player)
    , sync(context.get<ApiClient>(), socket, state, tracker, player, seeks)
    , owner(context.get<Clock>(), socket, state, tracker, player, seeks)
    , episodes(context.get<Clock>(), context.get<ApiClient>(), socket, state, player, seeks, owner)
    , refresher(
          context.get<Clock>(), state, player, quality, context.get<VideoSources>(),
          {.renew =
               [this, &api = context.get<RoomApi>()](QString kind, int episode, bool isForced) {
                   return api.renewEpisode(state.code(), kind, episode, isForced);
               },
           .share =
               [this, &api = context.get<RoomApi>()](QString kind, RoomApi::Addresses found) {
                   return api.shareAddresses(state.code(), kind, found);
               },
           .isThere = [this, &api = context.get<RoomApi>()] { return isServiceThere(api, state.code()); }})
    , updates(session, state, player, episodes, quality, refresher)
    , actions(context.get<ApiClient>(), session, context.get<Navigator>(), context.get<Notices>(), socket,
              state, player, owner)
    , connection(context.get<Clock>(), session, context.get<ApiClient>(), socket, state)
    , chat(context, socket)
    , voice(context, socket)
    , bot(context, state.code())
    , background(context, state.code())
    , speech(context)
    , settingsSignature(settings.playerSignature())
    , settingsTimer(context.get<Clock>(), [this] {
        logLine(QStringLiteral("房间页面：播放器内核设置已变化，重新初始化播放器"));
        player.rebuildPlayer({.reason = QStringLiteral("player_settings_changed")});
    }) {
    chat.setOwnerName(state.ownerName());
    state.setSync(loadSyncSettings(preferences));
    chat.setShowsSystemMessages(state.showsSystemMessages());
    QObject::connect(voice.barState(), &VoiceBarState::changed, &state,
                     [this] { state.isInVoiceCall = voice.barState()->isInCall(); });
    QObject::connect(&bot, &RoomBot::noticed, &state, &RoomState::showRoomNotice);
    QObject::connect(&speech, &RoomSpeech::noticed, &state, &RoomState::showRoomNotice);
    QObject::connect(&chat, &RoomChat::noticed, &state, &RoomState::showRoomNotice);
    QObject::connect(&chat, &RoomChat::memberJoined, &bot, &RoomBot::onMemberChanged);
    QObject::connect(&chat, &RoomChat::memberLeft, &bot, &RoomBot::onMemberChanged);
    QObject::connect(&chat, &RoomChat::memberJoined, &speech, &RoomSpeech::onMemberJoined);
    QObject::connect(&chat, &RoomChat::lineArrived, &speech, &RoomSpeech::onChatLine);
    QObject::connect(&chat, &RoomChat::memberLeft, &speech, &RoomSpeech::onMemberLeft);
    if (context.get<AppConfigProvider>().valueAtPath(QStringLiteral("watch_card_enabled")) == true) {
        watch = std::make_unique<WatchCompletionTracker>(
            context.get<Clock>(), session, context.get<PlaybackProgressStore>().places(),
            context.get<PendingWork>(), state.code(), textAt(state.room, "name", QStringLiteral("一起看")));
        QObject::connect(&state, &RoomState::detailsChanged, watch.get(),
                         [this] { watch->setVideoName(state.roomName()); });
    }
}

void RoomParts::followSettings() {
    const QString signature = settings.playerSignature();
    if (std::exchange(settingsSignature, signature) == signature)
        return;
    newSettings = settingsTimer.isActive() ? newSettings + 1 : 1;
    settingsTimer.once(500ms);
}

void RoomParts::keepPlayer() {
    if (--newSettings == 0)
        settingsTimer.stop();
}

void RoomParts::saveSyncSettings(const RoomSyncSettings& settings) {
    state.setSync(settings);
    preferences.set("auto_sync_enabled_new", settings.autoSyncEnabled);
    preferences.set("show_system_messages", settings.showSystemMessages);
    preferences.set("sync_tolerance_seconds", settings.syncToleranceSeconds);
}

void RoomParts::stop() {
    watch.reset();
    greeting.reset();
    settingsTimer.stop();
    seeks.clearPending();
    tracker.stop();
    voice.leaveSilently();
    connection.stop();
    player.release();
    keepAwake.reset();
}
