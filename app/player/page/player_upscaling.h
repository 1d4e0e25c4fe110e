#pragma once

#include "app/player/page/player_opening.h"
#include "app/player/upscaling/shaders_controller.h"

class Notices;

/// Sharpens the picture as the settings say, and at once when they change.
class PlayerUpscaling : public QObject {
    Q_OBJECT

public:
    PlayerUpscaling(PlayerPageContext& context, const PlayerOpening& opening,
                    const ShadersController& shaders, Notices& notices);

    /// The player could not draw with them and goes on without.
    void giveUp();

private:
    void update();
    Task<> prepare();
    Task<> applyAnime4K(int type);
    void tellFailure(const QString& text);

    PlayerPageContext& context_;
    const PlayerOpening& opening_;
    const ShadersController& shaders_;
    Notices& notices_;
    int applied_ = 1;
};
