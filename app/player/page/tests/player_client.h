#pragma once

#include "app/player/page/room_player_handle.h"
#include "app/player/page/vantelo_video_player_state.h"
#include "tests/support/test_client.h"

struct PlayerClient : TestClient {
    PlayerSettingsProvider& settings = context.get<PlayerSettingsProvider>();
};

/// A player, and what the page around it would hear.
struct HeardPlayer {
    explicit HeardPlayer(AppContext& context) {
        player.build(context);
        QObject::connect(&player, &PlayerParameters::playerCreated,
                         [this](RoomPlayerHandle* created) { handle = created; });
        QObject::connect(&player, &PlayerParameters::playbackEnded, [this] { ++ends; });
    }

    VanteloVideoPlayerState player;
    QPointer<RoomPlayerHandle> handle;
    int ends = 0;
};

inline QVariantList episodes(const QStringList& addresses) {
    QVariantList list;
    for (const QString& address : addresses)
        list << QVariantMap{{"name", "名字"}, {"url", address}};
    return list;
}
