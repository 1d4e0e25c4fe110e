// What the person does on the panels and in the menus over the picture.

#include "app/player/page/vantelo_video_player_state.h"
#include "app/ui/overlays/text_question.h"

Task<> VanteloVideoPlayerState::chooseQuality() {
    emit qualityPanelOpened();
    const QVariantMap arguments{{QStringLiteral("player"), QVariant::fromValue(this)}};
    const QVariant choice = co_await navigator_->open(QStringLiteral("PlayerQualitySheet"), arguments);
    if (choice.isValid())
        emit qualitySelected(choice.toString());
}

Task<> VanteloVideoPlayerState::switchFromPanel(int index) {
    co_await episodes_->jumpToEpisode(index);
    if (opening_->error().isEmpty())
        panels_->close();
    else
        notices_->showSnackBar(QStringLiteral("切换失败: ") + opening_->error(), 2000);
}

void VanteloVideoPlayerState::setIntroEndHere() {
    const auto seconds = int(core().positionNow() / 1s);
    if (seconds >= 1) {
        context_->settings.setSkipIntroDuration(seconds);
        return;
    }
    notices_->dismiss();
    notices_->showSnackBar(QStringLiteral("当前播放位置为0，无法设置为片头时间"), 2000);
}

Task<> VanteloVideoPlayerState::switchDecodingMode() {
    PlayerSettingsProvider& settings = context_->settings;
    settings.toggleHardwareAcceleration();
    const bool isHardware = settings.useHardwareAcceleration();
    try {
        co_await core().setDecoder(settings.activeDecoder());
    } catch (const Failure& error) {
        notices_->showSnackBar(error.message(), 2000);
        co_return;
    }
    emit decoderChanged(isHardware);
    notices_->showSnackBar(isHardware ? QStringLiteral("已启用硬件解码") : QStringLiteral("已切换到软件解码"),
                           2000);
}

Task<> VanteloVideoPlayerState::askForSubtitleUrl() {
    TextQuestion question{.title = QStringLiteral("添加外部字幕"),
                          .label = QStringLiteral("请输入字幕文件URL:"),
                          .confirmLabel = QStringLiteral("添加")};
    const auto address = co_await askForText(*navigator_, std::move(question));
    if (address)
        subtitles_->addFromUrl(*address);
}

void VanteloVideoPlayerState::askForDriveSubtitle() {
    emit message(QStringLiteral("正在打开网盘字幕选择..."));
    emit pickDriveSubtitle();
}

void VanteloVideoPlayerState::openChatFromBar() {
    overlay_->hideControls();
    emit chatToggle(true);
}
