#include "app/player/page/vantelo_video_player_state.h"

#include "app/player/core/playback_stall_watchdog.h"
#include "app/player/page/room_player_handle.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QQuickWindow>

VanteloVideoPlayerState::VanteloVideoPlayerState(QQuickItem* parent)
    : PlayerParameters(parent) {
    setFlag(ItemIsFocusScope);
}

VanteloVideoPlayerState::~VanteloVideoPlayerState() {
    logLine(QStringLiteral("开始销毁播放器，释放所有资源"));
    // The player goes after the parts that listen to it.
    if (context_ && context_->core)
        context_->core->disconnect(this);
    if (std::exchange(isFullscreen_, false) && exitNativeFullscreenOnDispose)
        showFullscreen(false);
}

void VanteloVideoPlayerState::classBegin() {
    PlayerParameters::classBegin();
    build(AppContext::of(this));
}

void VanteloVideoPlayerState::componentComplete() {
    PlayerParameters::componentComplete();
    start();
}

void VanteloVideoPlayerState::build(AppContext& context, CoreFactory createCore) {
    createCore_ = std::move(createCore);
    active_ = &ActivePlayer::of(context);
    desktop_ = &context.get<DesktopWindow>();
    navigator_ = &context.get<Navigator>();
    context_ = std::make_unique<PlayerPageContext>(context.get<Clock>(),
                                                   context.get<PlayerSettingsProvider>(), *this);
    Clock& clock = context_->clock;
    episodes_ = std::make_unique<PlayerPlaylist>(*context_,
                                                 [this](int index) { return opening_->openEpisode(index); });
    opening_ = std::make_unique<PlayerOpening>(*context_, *episodes_);
    overlay_ = std::make_unique<PlayerOverlay>(clock, [this] { return isPlaying(); });
    seeking_ = std::make_unique<PlayerSeeking>(*context_);
    levels_ = std::make_unique<PlayerLevels>(*context_, *active_);
    gestures_ = std::make_unique<PlayerGestures>(clock);
    showBuffering_ = std::make_unique<Timer>(clock, [this] {
        isBuffering_ = true;
        emit bufferingChanged();
    });
    resumeCheck_ = std::make_unique<ResumeStallCheck>(
        clock, [this]() -> const PlayerCoreState& { return context_->playback(); },
        [this](milliseconds position) { recoverStalledPlayback(position); });
    connectParts();
    connectGestures();
}

void VanteloVideoPlayerState::connectParts() {
    connect(overlay_.get(), &PlayerOverlay::controlsShown, this, &PlayerParameters::controlsShown);
    connect(overlay_.get(), &PlayerOverlay::controlsHidden, this, &PlayerParameters::controlsHidden);
    connect(seeking_.get(), &PlayerSeeking::dragStarted, overlay_.get(), [this] {
        overlay_->showControls();
        overlay_->setHeld(true);
    });
    connect(seeking_.get(), &PlayerSeeking::dragEnded, overlay_.get(), [this] { overlay_->setHeld(false); });
    connect(opening_.get(), &PlayerOpening::changed, this, &VanteloVideoPlayerState::videoOutputChanged);
    connect(active_, &ActivePlayer::replaced, this, [this](QObject* newPlayer) {
        if (newPlayer != this)
            stopPlayback();
    });
    connect(desktop_, &DesktopWindow::stateChanged, this, [this] {
        // The system has its own ways out of full screen.
        const bool coveredScreen = std::exchange(coversScreen_, desktop_->isFullScreen());
        if (isFullscreen_ && coveredScreen && !coversScreen_)
            toggleFullscreen();
    });
    connect(this, &QQuickItem::windowChanged, this, [this](QQuickWindow* window) {
        if (window)
            connect(window, &QWindow::windowStateChanged, this,
                    [this](Qt::WindowState state) { onWindowHidden(state == Qt::WindowMinimized); });
    });
    connect(this, &PlayerParameters::parametersChanged, this, &VanteloVideoPlayerState::onParametersChanged,
            Qt::QueuedConnection);
}

void VanteloVideoPlayerState::start() {
    active_->setActivePlayer(this);
    keepAwake_ = std::make_unique<KeepAwake>();
    episodes_->initPlaylist();
    createCore();
    isStarted_ = true;
    openedUrl_ = videoUrl;
    opening_->openSource();
    if (enterFullscreenOnStart)
        toggleFullscreen();
}

void VanteloVideoPlayerState::createCore() {
    const CoreChoice choice = opening_->chooseCore();
    if (!choice.notice.isEmpty())
        emit message(choice.notice);
    const PlayerSettingsProvider& settings = context_->settings;
    const PlayerCoreSettings coreSettings{.adFilterEnabled = settings.enableAdBlockerFix(),
                                          .audioChannels = settings.audioOutputChannels(),
                                          .hardwareDecoder = settings.activeDecoder(),
                                          .lowMemoryMode = settings.lowMemoryMode()};
    context_->core = createCore_(choice.core, context_->clock, coreSettings);
    logLine(QStringLiteral("播放器内核: %1，设置: %2").arg(core().displayName(), settings.playerCoreText()));
    subscribeToCore();
    levels_->applyVolume();
    emit videoOutputChanged();
    emit playerCreated(new RoomPlayerHandle(*this));
}

void VanteloVideoPlayerState::subscribeToCore() {
    connect(&core(), &BasePlayerCore::playingStream, this, [this](bool playing) {
        // Controls that came with a pause or with the page go once there is something to see.
        if (playing)
            overlay_->scheduleAutoHide();
        emit stateChanged();
        emit playingChanged(playing);
    });
    connect(&core(), &BasePlayerCore::positionStream, this, [this](milliseconds position) {
        emit positionChanged(double(position.count()));
        seeking_->notePosition(position);
        emit progressChanged();
    });
    connect(&core(), &BasePlayerCore::bufferedStream, this, &VanteloVideoPlayerState::progressChanged);
    connect(&core(), &BasePlayerCore::completedStream, this, [this](bool completed) {
        if (completed)
            onCompleted();
    });
    connect(&core(), &BasePlayerCore::bufferingStream, this, [this](bool buffering) {
        if (buffering && !isBuffering_ && !showBuffering_->isActive()) {
            // A pause for breath is no news.
            showBuffering_->once(600ms);
        } else if (!buffering) {
            showBuffering_->stop();
            isBuffering_ = false;
            emit bufferingChanged();
        }
    });
}

void VanteloVideoPlayerState::onParametersChanged() {
    if (!isStarted_ || videoUrl == openedUrl_)
        return;
    logLine(QStringLiteral("[生命周期] VanteloVideoPlayer videoUrl 变化，重新初始化: \"%1\" -> \"%2\"")
                .arg(redactAddress(openedUrl_).left(60), redactAddress(videoUrl).left(60)));
    openedUrl_ = videoUrl;
    stoppedAt_.reset();
    active_->setActivePlayer(this);
    opening_->openSource();
}

void VanteloVideoPlayerState::onCompleted() {
    logLine(QStringLiteral("视频播放完成"));
    overlay_->showControls();
    if (episodes_->isOn() && autoPlayNext)
        playNextEpisode();
    else
        emit playbackEnded();
}

double VanteloVideoPlayerState::duration() const {
    const milliseconds duration = context_->playback().duration;
    return isNeverEndingDuration(duration) ? 0 : double(duration.count());
}

Task<> VanteloVideoPlayerState::setPlaying(bool playing) {
    emit playPause(playing);
    const milliseconds position = stoppedAt_.value_or(context_->playback().position);
    try {
        if (!playing) {
            co_await core().pause();
        } else if (!opening_->isInitialized() && !opening_->isLoading()) {
            active_->setActivePlayer(this);
            opening_->retry();
        } else if (std::exchange(stoppedAt_, std::nullopt)) {
            active_->setActivePlayer(this);
            co_await core().reopenAt(position);
        } else {
            co_await core().play();
        }
    } catch (const Failure& error) {
        logLine(QStringLiteral("播放失败: ") + redactAddress(error.message()));
        stoppedAt_ = position;
        opening_->noteFailure(error.message());
    }
}

void VanteloVideoPlayerState::retry() {
    if (opening_->isInitialized())
        opening_->noteFailure({});
    setPlaying(true);
}

void VanteloVideoPlayerState::setSpeed(double speed) {
    if (!allowSpeedChange)
        return;
    applySpeed(speed);
    emit speedChanged(speed);
    overlay_->showControls();
}

Task<> VanteloVideoPlayerState::applySpeed(double speed) {
    speed_ = speed;
    emit stateChanged();
    return core().setRate(speed);
}

void VanteloVideoPlayerState::stopPlayback() {
    if (!context_->core || stoppedAt_)
        return;
    if (opening_->isLoading())
        opening_->abandon();
    if (opening_->isInitialized())
        stoppedAt_ = context_->playback().position;
    core().stop();
}

Task<> VanteloVideoPlayerState::releaseCore() {
    if (!released_)
        released_ = core().dispose();
    return *released_;
}

void VanteloVideoPlayerState::onWindowHidden(bool isHidden) {
    resumeCheck_->cancel();
    if (!opening_->isInitialized())
        return;
    if (!isHidden && core().features().resumeCheck)
        resumeCheck_->start();
    else if (isHidden && isPlaying() && !keepPlayingInBackground && !context_->settings.backgroundPlayback())
        core().pause();
}

Task<> VanteloVideoPlayerState::recoverStalledPlayback(milliseconds position) {
    logLine(QStringLiteral("检测到回前台后播放卡死，尝试从 %1 重新打开媒体").arg(durationText(position)));
    emit message(QStringLiteral("播放已中断，正在恢复..."));
    try {
        co_await core().reopenAt(position);
    } catch (const Failure& error) {
        logLine(QStringLiteral("恢复卡死的播放失败: ") + redactAddress(error.message()));
        stoppedAt_ = position;
        opening_->noteFailure(error.message());
    }
}

Task<> VanteloVideoPlayerState::chooseQuality() {
    emit qualityPanelOpened();
    const QVariantMap arguments{{QStringLiteral("player"), QVariant::fromValue(this)}};
    const QVariant choice = co_await navigator_->open(QStringLiteral("PlayerQualitySheet"), arguments);
    if (choice.isValid())
        emit qualitySelected(choice.toString());
}
