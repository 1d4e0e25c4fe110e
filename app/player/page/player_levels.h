#pragma once

#include "app/player/page/active_player.h"
#include "app/player/page/player_overlay.h"
#include "app/player/page/player_page_context.h"

/// Volume and brightness of a player, from 0 to 1, with the badges that tell them. Every player of the client
/// has the same ones.
class PlayerLevels : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of a player")
    /// 0 while muted.
    Q_PROPERTY(double volume READ shownVolume NOTIFY changed)
    Q_PROPERTY(double brightness READ brightness NOTIFY changed)
    Q_PROPERTY(Flash* volumeBadge READ volumeBadge CONSTANT)
    Q_PROPERTY(Flash* brightnessBadge READ brightnessBadge CONSTANT)

public:
    PlayerLevels(PlayerPageContext& context, ActivePlayer& levels);

    double shownVolume() const { return isMuted_ ? 0 : levels_.volume; }
    double brightness() const { return levels_.brightness; }
    Flash* volumeBadge() { return &volumeBadge_; }
    Flash* brightnessBadge() { return &brightnessBadge_; }

    /// Also ends a mute.
    Q_INVOKABLE void setVolume(double volume);
    Q_INVOKABLE void changeVolumeBy(double step) { setVolume(levels_.volume + step); }
    Q_INVOKABLE void changeBrightnessBy(double step);
    /// Silences this player; the volume stays what it is for the time after.
    Q_INVOKABLE void toggleMute();

    /// Gives the player its volume, once it is there.
    void applyVolume();

signals:
    void changed();

private:
    PlayerPageContext& context_;
    ActivePlayer& levels_;
    /// In hundredths, before the person began to change it.
    int heardVolume_;
    Flash volumeBadge_;
    Flash brightnessBadge_;
    bool isMuted_ = false;
};
