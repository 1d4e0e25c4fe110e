#pragma once

#include "app/chat/room_chat.h"
#include "app/core/app_config_provider.h"
#include "app/library/watch_history_store.h"
#include "app/room/panels/room_background.h"
#include "app/room/panels/room_bot.h"
#include "app/room/panels/room_speech.h"
#include "app/room/session/episode_switcher.h"
#include "app/room/session/festival_greeting.h"
#include "app/room/session/room_actions.h"
#include "app/room/session/room_connection_manager.h"
#include "app/room/session/room_sync.h"
#include "app/room/session/room_updates.h"
#include "app/room/session/watch_completion_tracker.h"
#include "app/settings/player_settings_provider.h"
#include "app/voice_chat/room_voice.h"
#include "platform/keep_awake/keep_awake.h"

/// The parts of one room page, each after those that it uses.
struct RoomParts {
    RoomParts(AppContext& context, Json room);

    /// Builds the player anew for settings that only a new one can take over.
    void followSettings();
    /// The player that is there has taken over one of them itself.
    void keepPlayer();
    void saveSyncSettings(const RoomSyncSettings& settings);
    /// Nothing plays, sounds, connects or waits any more.
    void stop();

    Preferences& preferences;
    AuthSession& session;
    PlayerSettingsProvider& settings;
    WatchHistoryStore& history;
    RoomState state;
    RoomSocket socket;
    SnapshotRequestTracker tracker;
    RoomQualityController quality;
    RoomPlayer player;
    RemoteSeeks seeks;
    RoomSync sync;
    OwnerOperations owner;
    EpisodeSwitcher episodes;
    RoomSourceRefresher refresher;
    RoomUpdates updates;
    RoomActions actions;
    RoomConnectionManager connection;
    RoomChat chat;
    RoomVoice voice;
    RoomBot bot;
    RoomBackground background;
    RoomSpeech speech;
    std::unique_ptr<WatchCompletionTracker> watch;
    std::unique_ptr<FestivalGreeting> greeting;
    std::unique_ptr<KeepAwake> keepAwake = std::make_unique<KeepAwake>();
    QString settingsSignature;
    Timer settingsTimer;
    /// That no player has taken over yet.
    int newSettings = 0;
};
