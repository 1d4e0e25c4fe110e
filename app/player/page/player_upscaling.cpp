#include "app/player/page/player_upscaling.h"

#include "app/core/notices.h"
#include "platform/text/log.h"

namespace {

QString appliedText(int anime4kType) {
    switch (anime4kType) {
    case 2:
        return QStringLiteral("已应用 Anime4K: 效率(Lite)");
    case 3:
        return QStringLiteral("已应用 Anime4K: 质量(Full)");
    default:
        return QStringLiteral("已关闭 Anime4K");
    }
}

} // namespace

PlayerUpscaling::PlayerUpscaling(PlayerPageContext& context, const PlayerOpening& opening,
                                 const ShadersController& shaders, Notices& notices)
    : context_(context)
    , opening_(opening)
    , shaders_(shaders)
    , notices_(notices) {
    connect(&opening, &PlayerOpening::changed, this, &PlayerUpscaling::update);
    connect(&context.settings, &PlayerSettingsProvider::changed, this, &PlayerUpscaling::update);
    prepare();
}

Task<> PlayerUpscaling::prepare() {
    try {
        co_await shaders_.copyShaders();
        logLine(QStringLiteral("ShadersController: copied shaders to ") + shaders_.folder());
    } catch (const Failure& error) {
        logLine(QStringLiteral("ShadersController: copy shaders failed: ") + error.message());
    }
}

void PlayerUpscaling::update() {
    const int type = context_.settings.anime4kType();
    if (opening_.isInitialized() && context_.core->features().shaders &&
        std::exchange(applied_, type) != type)
        applyAnime4K(type);
}

Task<> PlayerUpscaling::applyAnime4K(int type) {
    try {
        // Somebody may have emptied the folder since.
        co_await shaders_.copyShaders();
    } catch (const Failure& error) {
        tellFailure(QStringLiteral("复制 shaders 失败: ") + error.message());
        co_return;
    }
    // The person may have gone on to another choice.
    if (type != applied_)
        co_return;
    try {
        co_await context_.core->setShaders(shaders_.shadersFor(type));
        emit context_.host.message(appliedText(type));
    } catch (const Failure& error) {
        tellFailure(QStringLiteral("应用 Anime4K 失败: ") + error.message());
    }
}

void PlayerUpscaling::giveUp() {
    // Else each film would try again, and the settings would promise what nobody sees.
    context_.settings.setAnime4kType(1);
    tellFailure(QStringLiteral("应用 Anime4K 失败: 显卡驱动不支持，已关闭"));
}

void PlayerUpscaling::tellFailure(const QString& text) {
    logLine(text);
    emit context_.host.message(text);
    notices_.dismiss();
    notices_.showSnackBar(text, 4000);
}
