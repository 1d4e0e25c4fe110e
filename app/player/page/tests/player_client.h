#pragma once

#include "app/player/page/vantelo_video_player_state.h"
#include "tests/support/test_client.h"

struct PlayerClient : TestClient {
    PlayerSettingsProvider& settings = context.get<PlayerSettingsProvider>();
};

inline QVariantList episodes(const QStringList& addresses) {
    QVariantList list;
    for (const QString& address : addresses)
        list << QVariantMap{{"name", "名字"}, {"url", address}};
    return list;
}
