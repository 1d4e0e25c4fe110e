#pragma once

#include "app/settings/player_settings_provider.h"

#include <QPointer>

/// The one player of a client that may play, and the levels that every player takes over. App-wide.
class ActivePlayer : public QObject {
    Q_OBJECT

public:
    static ActivePlayer& of(AppContext& context) {
        auto* existing = context.find<ActivePlayer>();
        return existing ? *existing : context.add<ActivePlayer>(context.get<PlayerSettingsProvider>());
    }

    explicit ActivePlayer(const PlayerSettingsProvider& settings)
        : volume(std::clamp(settings.volume(), 1, 100) / 100.0) {}

    /// The one before is told to stop.
    void setActivePlayer(QObject* player) {
        if (player == player_)
            return;
        player_ = player;
        emit replaced(player);
    }
    bool isActive(const QObject* player) const { return player_ == player; }

    /// From 0 to 1.
    double volume;
    double brightness = 1;

signals:
    void replaced(QObject* newPlayer);

private:
    QPointer<QObject> player_;
};
