// What the person does on the panels and in the menus over the picture.

#include "app/core/picture_gallery.h"
#include "app/player/page/vantelo_video_player_state.h"
#include "app/ui/overlays/text_question.h"
#include "platform/text/log.h"

// Waits for the sheet and passes the choice on by signal; nothing is switched here. A sheet closed
// without a choice gives an invalid value, and then no signal is sent.
Task<> VanteloVideoPlayerState::chooseQuality() {
    emit qualityPanelOpened();
    const QVariantMap arguments{{QStringLiteral("player"), QVariant::fromValue(this)}};
    const QVariant choice = co_await navigator_->open(QStringLiteral("PlayerQualitySheet"), arguments);
    if (choice.isValid())
        emit qualitySelected(choice.toString());
}

void VanteloVideoPlayerState::chooseNextEpisode() {
    // The task is not waited for, so this returns while the switch may still be going on. The
    // words passed along open the notice if it fails.
    switchEpisode(episodes_->currentIndex() + 1, QStringLiteral("切换下一集失败: "));
}

void VanteloVideoPlayerState::choosePreviousEpisode() {
    switchEpisode(episodes_->currentIndex() - 1, QStringLiteral("切换上一集失败: "));
}

// The text is taken by value because the coroutine still needs it after the first wait, when the
// caller's temporary string is gone.
Task<> VanteloVideoPlayerState::switchEpisode(int index, QString failure) {
    co_await episodes_->jumpToEpisode(index);
    // A host that switches by itself tells its failures, too.
    if (hostSwitchesEpisodes || opening_->error().isEmpty()) {
        panels_->close();
        co_return;
    }
    notices_->dismiss();
    notices_->showSnackBar(failure + opening_->error(), 2000);
}

void VanteloVideoPlayerState::setIntroEndHere() {
    // The division drops the fraction: 1500 ms gives 1, while 999 ms gives 0 and is refused below.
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
    // The setting changes first because activeDecoder() is read after it and has to name the new
    // decoder.
    settings.toggleHardwareAcceleration();
    // Kept before the wait, so that signal and notice speak of this switch even if the setting
    // changes again meanwhile.
    const bool isHardware = settings.useHardwareAcceleration();
    try {
        co_await core().setDecoder(settings.activeDecoder());
    } catch (const Failure& error) {
        notices_->showSnackBar(error.message(), 2000);
        co_return;
    }
    // Reached only when the core has taken the decoder; a refusal has already ended in the notice
    // above.
    emit decoderChanged(isHardware);
    notices_->showSnackBar(isHardware ? QStringLiteral("已启用硬件解码") : QStringLiteral("已切换到软件解码"),
                           2000);
}

Task<> VanteloVideoPlayerState::askForSubtitleUrl() {
    // The question opens with the draft, so an address typed earlier and not confirmed is there
    // again.
    TextQuestion question{.title = language_->text("添加外部字幕", "Add subtitles"),
                          .label = language_->text("请输入字幕文件URL:", "Address of the subtitles:"),
                          .text = subtitles_->draft,
                          .confirmLabel = language_->text("添加", "Add"),
                          .characters = Qt::ImhUrlCharactersOnly,
                          // Hears of every change, and finds no fault.
                          .problem = [subtitles = QPointer(subtitles_.get())](const QString& typed) {
                              // The question may outlive the subtitles, so the guarded pointer is
                              // checked before the draft is written.
                              if (subtitles)
                                  subtitles->draft = typed;
                              return QString();
                          }};
    const auto address = co_await askForText(*navigator_, std::move(question));
    if (!address)
        co_return;
    // Only a confirmed address clears the draft; leaving the question returns above and keeps it.
    subtitles_->draft.clear();
    subtitles_->addFromUrl(*address);
}

void VanteloVideoPlayerState::askForDriveSubtitle() {
    // The player shows no choice of its own here: whoever hears pickDriveSubtitle has to open one.
    emit message(QStringLiteral("正在打开网盘字幕选择..."));
    emit pickDriveSubtitle();
}

void VanteloVideoPlayerState::openChatFromBar() {
    overlay_->hideControls();
    emit chatToggle(true);
}

void VanteloVideoPlayerState::toggleMiniWindow() {
    // Before the film is open its size is not known, and the small window takes its shape from
    // that.
    if (!opening_->isInitialized())
        return;
    if (mini_->isActive()) {
        mini_->exit();
        return;
    }
    // The flag is cleared before the small window is entered, and its old value kept so that the
    // change is announced once that is done.
    const bool wasFullscreen = std::exchange(isFullscreen_, false);
    // This leaves full screen itself, and waits for the size that the window comes back to.
    mini_->enter(videoSize());
    if (wasFullscreen) {
        setFullscreen(false);
        emit fullscreenChanged();
    }
}

// A side that the core has not reported yet is 0.
QSize VanteloVideoPlayerState::videoSize() const {
    const PlayerCoreState& playback = context_->playback();
    return {playback.videoWidth.value_or(0), playback.videoHeight.value_or(0)};
}

Task<> VanteloVideoPlayerState::saveScreenshot() {
    notices_->showSnackBar(QStringLiteral("截图中..."), 1000);
    // Taking the picture and saving it share one handler, so a failure in either step is logged,
    // shown and sent as a message in the same way.
    try {
        const QByteArray picture = co_await core().takeScreenshot();
        const QString name = QStringLiteral("screenshot_%1").arg(context_->clock.now().toSecsSinceEpoch());
        co_await saveToGallery(picture, name);
        notices_->dismiss();
        notices_->showSnackBar(QStringLiteral("截图已保存到相册"), 2000);
        emit message(QStringLiteral("截图成功"));
    } catch (const Failure& error) {
        logLine(QStringLiteral("截图失败: ") + error.message());
        notices_->showErrorToast(QStringLiteral("截图失败: ") + error.message());
        emit message(QStringLiteral("截图失败: ") + error.message());
    }
}

void VanteloVideoPlayerState::setCoveredBelow(double part) {
    // Skips the call to the core when nothing has changed.
    if (part == coveredBelow_)
        return;
    coveredBelow_ = part;
    // The core counts from the top in percent: with a quarter covered, 100 - 100 * 0.25 puts the
    // subtitles at 75. Without a video output the value is still remembered above.
    if (MpvHandle* player = core().videoOutput())
        player->setProperty("sub-pos", int(std::lround(100 - 100 * part)));
}

void VanteloVideoPlayerState::bindAudioController() {
    // What the system's keys may do is what the buttons on screen may.
    audio_->bindPlayer(this, {.setPlaying = [this](bool playing) { setPlaying(playing); },
                              .seek =
                                  [this](milliseconds position) {
                                      // A request that is not allowed is dropped without a notice.
                                      // The position is handed on in milliseconds.
                                      if (canSeek())
                                          seeking_->onProgressSeek(double(position.count()));
                                  },
                              .next =
                                  [this] {
                                      if (allowEpisodeSwitch && episodes_->canPlayNext())
                                          playNextEpisode();
                                  },
                              .previous =
                                  [this] {
                                      if (allowEpisodeSwitch && episodes_->canPlayPrevious())
                                          playPreviousEpisode();
                                  },
                              .position = [this] { return core().positionNow(); }});
}

void VanteloVideoPlayerState::updateMediaSession() {
    // Name, length and rights mean little before a film is open, so the system is told nothing
    // until then.
    if (!opening_->isInitialized())
        return;
    const QString name = title.trimmed();
    // The id joins the hash of the address with the episode's index, so two episodes with one
    // address are still two entries. Next and previous are offered under the same conditions that
    // bindAudioController checks, and seeking also needs a known length.
    audio_->updateNowPlaying(
        this, {.id = QStringLiteral("%1_%2").arg(qHash(videoUrl)).arg(episodes_->currentIndex()),
               .title = name.isEmpty() ? QStringLiteral("kivora") : name,
               .album = QStringLiteral("kivora"),
               .artist = episodes_->episodeName(episodes_->currentIndex()),
               .duration = milliseconds(qint64(duration())),
               .isPlaying = isPlaying(),
               .canSeek = canSeek() && duration() > 0,
               .canPlayNext = allowEpisodeSwitch && episodes_->canPlayNext(),
               .canPlayPrevious = allowEpisodeSwitch && episodes_->canPlayPrevious(),
               .rate = speed_});
}
