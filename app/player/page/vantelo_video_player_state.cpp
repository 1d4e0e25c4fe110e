/*
 * Runs one embedded video player from its creation by QML to its end, by joining parts that each
 * look after one thing. classBegin builds and connects the parts, componentComplete starts the
 * playlist, and the core follows once its kind has been chosen. From then on the core's signals
 * update the parts and are passed on to QML and the host. Changed parameters arrive through
 * onParametersChanged, and failures of a running core meet in onCoreFailed, whose noted error
 * later steers setPlaying. Until isStarted_ is set the chosen core does not exist, so stopPlayback
 * and onParametersChanged return early.
 */
#include "app/player/page/vantelo_video_player_state.h"

#include "app/library/downloads/downloads_controller.h"
#include "app/player/cache/video_cache_manager.h"
#include "app/player/core/playback_stall_watchdog.h"
#include "app/player/page/room_player_handle.h"
#include "platform/clock/retries.h"
#include "platform/http/http_client.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QQuickWindow>

VanteloVideoPlayerState::VanteloVideoPlayerState(QQuickItem* parent)
    : PlayerParameters(parent) {
    setFlag(ItemIsFocusScope);
}

// Also works for an object that build never reached: audio_, mini_ and context_ are then still
// null and their steps are skipped. active_ needs no test of its own, since build sets it before
// mini_.
VanteloVideoPlayerState::~VanteloVideoPlayerState() {
    logLine(QStringLiteral("开始销毁播放器，释放所有资源"));
    // The player goes after the parts that listen to it.
    if (audio_)
        audio_->releasePlayer(this);
    // The next player of a room takes the mini window over.
    if (mini_ && active_->isActive(this))
        mini_->exit();
    // Qt itself would cut these connections in the QObject destructor, after the members are gone.
    // A late signal of the core would then run lambdas that use deleted parts.
    if (context_)
        context_->core->disconnect(this);
    // It tells of the focus that leaves this on its way out.
    if (window())
        window()->disconnect(this);
    if (isFullscreen_ && exitNativeFullscreenOnDispose)
        setFullscreen(false);
}

// QML calls this before it sets the properties, so bindings already find the parts, but the
// parameters still have their defaults and must not be read here.
void VanteloVideoPlayerState::classBegin() {
    PlayerParameters::classBegin();
    build(AppContext::of(this));
}

// The parameters from QML are in place by now, which start needs for the address and the full
// screen choice.
void VanteloVideoPlayerState::componentComplete() {
    PlayerParameters::componentComplete();
    start();
}

// The order matters, because later parts take references to earlier ones: opening_ comes before
// episodes_ and upscaling_, episodes_ before panels_, and subtitles_ before tracks_.
void VanteloVideoPlayerState::build(AppContext& context, CoreFactory createCore) {
    createCore_ = std::move(createCore);
    active_ = &ActivePlayer::of(context);
    desktop_ = &context.get<DesktopWindow>();
    navigator_ = &context.get<Navigator>();
    notices_ = &context.get<Notices>();
    language_ = &context.get<LocaleNotifier>();
    audio_ = &AudioController::of(context);
    mini_ = &DesktopMiniWindow::of(context);
    context_.reset(new PlayerPageContext{context.get<Clock>(), context.get<PlayerSettingsProvider>(), *this});
    Clock& clock = context_->clock;
    opening_ = std::make_unique<PlayerOpening>(*context_, context.get<HttpClient>(),
                                               context.find<VideoCacheManager>(),
                                               context.find<DownloadsController>());
    episodes_ = std::make_unique<PlayerPlaylist>(*context_, *opening_);
    overlay_ = std::make_unique<PlayerOverlay>(clock, [this] { return isPlaying(); });
    seeking_ = std::make_unique<PlayerSeeking>(*context_);
    levels_ = std::make_unique<PlayerLevels>(*context_, *active_);
    gestures_ = std::make_unique<PlayerGestures>(clock);
    panels_ = std::make_unique<PlayerPanels>(*this, *episodes_);
    subtitles_ = std::make_unique<PlayerSubtitles>(*context_, context.get<HttpClient>(), *notices_,
                                                   ExternalSubtitles::of(context));
    tracks_ = std::make_unique<PlayerTracks>(*context_, *subtitles_, *language_);
    upscaling_ =
        std::make_unique<PlayerUpscaling>(*context_, *opening_, ShadersController::of(context), *notices_);
    // Runs only if buffering has outlasted the delay set in subscribeToCore, so isBuffering_ lags
    // behind the core's own state on purpose.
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

// Makes the connections that do not need the core. Those to the core wait for subscribeToCore, as
// it is created later.
void VanteloVideoPlayerState::connectParts() {
    connect(overlay_.get(), &PlayerOverlay::controlsShown, this, &PlayerParameters::controlsShown);
    connect(overlay_.get(), &PlayerOverlay::controlsHidden, this, &PlayerParameters::controlsHidden);
    connect(seeking_.get(), &PlayerSeeking::dragStarted, overlay_.get(), &PlayerOverlay::showControls);
    connect(opening_.get(), &PlayerOpening::changed, this, &VanteloVideoPlayerState::videoOutputChanged);
    connect(opening_.get(), &PlayerOpening::changed, this, &VanteloVideoPlayerState::stateChanged);
    connect(&context_->settings, &PlayerSettingsProvider::changed, this,
            &VanteloVideoPlayerState::settingsChanged);
    connect(mini_, &DesktopMiniWindow::changed, this, &VanteloVideoPlayerState::stateChanged);
    for (const auto news :
         {&VanteloVideoPlayerState::stateChanged, &VanteloVideoPlayerState::bufferingChanged})
        connect(this, news, this, &VanteloVideoPlayerState::updateMediaSession);
    connect(episodes_.get(), &PlayerPlaylist::changed, this, &VanteloVideoPlayerState::updateMediaSession);
    // The lambda is tied to subtitles_, which is destroyed before episodes_, so it cannot run when
    // either is gone.
    connect(this, &PlayerParameters::initialized, subtitles_.get(),
            [this] { subtitles_->loadExternalSubtitles(episodes_->currentIndex()); });
    connect(this, &PlayerParameters::episodeChanged, subtitles_.get(), &PlayerSubtitles::changeEpisode);
    // The new player hears this signal too and must not stop itself.
    connect(active_, &ActivePlayer::replaced, this, [this](QObject* newPlayer) {
        if (newPlayer != this)
            stopPlayback();
    });
    // Acts only when the window drops from full screen to something else while isFullscreen_ is
    // still true. On the way in, coveredScreen is false and nothing happens.
    connect(desktop_, &DesktopWindow::stateChanged, this, [this] {
        // The system has its own ways out of full screen.
        const bool coveredScreen = std::exchange(coversScreen_, desktop_->isFullScreen());
        if (isFullscreen_ && coveredScreen && !coversScreen_)
            toggleFullscreen();
    });
    connect(this, &QQuickItem::windowChanged, this, [this](QQuickWindow* window) {
        // The signal also comes with null, when the item leaves its window.
        if (!window)
            return;
        // Every state but minimized counts as visible. A change such as normal to maximized passes
        // false again, which onWindowHidden ignores.
        connect(window, &QWindow::windowStateChanged, this,
                [this](Qt::WindowState state) { onWindowHidden(state == Qt::WindowMinimized); });
        connect(window, &QQuickWindow::activeFocusItemChanged, this,
                [this, window] { onFocusChanged(window->activeFocusItem()); });
    });
    // A key must not press a button that nobody sees any more. The one that tries again after a failure stays.
    const auto leaveHiddenControls = [this] {
        if (!panels_->isOpen() && opening_->error().isEmpty())
            leaveControls();
    };
    connect(overlay_.get(), &PlayerOverlay::controlsHidden, this, leaveHiddenControls);
    connect(panels_.get(), &PlayerPanels::changed, this, leaveHiddenControls);
    // Queued, so that parameters set together are all in place when the slot reads them. If
    // address and attempt each queue a call, the first opens the source and the second finds
    // nothing new to open.
    connect(this, &PlayerParameters::parametersChanged, this, &VanteloVideoPlayerState::onParametersChanged,
            Qt::QueuedConnection);
}

void VanteloVideoPlayerState::start() {
    active_->setActivePlayer(this);
    keepAwake_ = std::make_unique<KeepAwake>();
    episodes_->initPlaylist();
    openedUrl_ = videoUrl;
    openedAttempt_ = attempt;
    // Not awaited: the lines below may run before the core has been chosen.
    initPlayerCore();
    // Only a person's own toggle is news for the host.
    if (enterFullscreenOnStart && allowFullscreen)
        setFullscreen(true);
}

Task<> VanteloVideoPlayerState::initPlayerCore() {
    const CoreChoice choice = co_await episodes_->chooseCore();
    if (!choice.notice.isEmpty())
        emit message(choice.notice);
    createCore(choice.core);
    // Set between the two steps: the core must exist before others may stop it, and parameters
    // that change while the source opens must already be heeded.
    isStarted_ = true;
    co_await episodes_->openSource();
}

// Leaves a core in place even if the wanted one cannot start: a MissingPlayerCore carries the
// error message, and the steps below run the same for both.
void VanteloVideoPlayerState::createCore(PlayerCore kind) {
    const PlayerSettingsProvider& settings = context_->settings;
    const PlayerCoreSettings coreSettings{.adFilterEnabled = settings.enableAdBlockerFix(),
                                          .audioChannels = settings.audioOutputChannels(),
                                          .hardwareDecoder = settings.activeDecoder(),
                                          .lowMemoryMode = settings.lowMemoryMode(),
                                          .subtitleStyles = settings.enableLibass()};
    try {
        context_->core = createCore_(kind, context_->clock, coreSettings);
    } catch (const Failure& error) {
        logLine(QStringLiteral("播放器内核无法启动: ") + error.message());
        context_->core = std::make_unique<MissingPlayerCore>(error.message());
    }
    logLine(QStringLiteral("播放器内核: %1，设置: %2").arg(core().displayName(), settings.playerCoreText()));
    subscribeToCore();
    levels_->applyVolume();
    bindAudioController();
    // The output, the choice of decoder and the screenshot are read from the core, so QML has to
    // read them again now.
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
        // Where a source that only opens will start is nothing that anybody has watched.
        if (opening_->isInitialized())
            emit positionChanged(double(position.count()));
        seeking_->notePosition(position);
        audio_->notePosition(this, position);
        emit progressChanged();
    });
    // progressChanged does not refresh the media session, so a new duration is handed to it here.
    connect(&core(), &BasePlayerCore::durationStream, this, [this] {
        emit progressChanged();
        updateMediaSession();
    });
    connect(&core(), &BasePlayerCore::tracksChanged, tracks_.get(), &PlayerTracks::changed);
    connect(&core(), &BasePlayerCore::tracksChanged, this, &VanteloVideoPlayerState::stateChanged);
    connect(&core(), &BasePlayerCore::subtitlesMissing, this,
            [this] { notices_->showSnackBar(QStringLiteral("字幕加载失败，请稍后再试")); });
    connect(&core(), &BasePlayerCore::shadersRefused, upscaling_.get(), &PlayerUpscaling::giveUp);
    connect(&core(), &BasePlayerCore::failed, this, [this](const QString& error) {
        // Read first, because onCoreFailed emits signals whose receivers may change the state of
        // the core.
        const bool wasToPlay = core().state().playing;
        onCoreFailed(error);
        if (wasToPlay && !hostFindsAddresses && opening_->isInitialized() && !context_->playback().isLive)
            playOnceHostIsBack();
    });
    connect(&core(), &BasePlayerCore::brokeOff, this, &VanteloVideoPlayerState::checkBrokenSource);
    connect(&core(), &BasePlayerCore::bufferedStream, this, &VanteloVideoPlayerState::progressChanged);
    connect(&core(), &BasePlayerCore::completedStream, this, [this](bool completed) {
        if (completed)
            onCompleted();
    });
    // Buffering from 0 to 400 ms stops the timer before it fires and is not shown; if it lasts,
    // isBuffering_ turns true at 600 ms. Repeated news of buffering does not start the wait again.
    connect(&core(), &BasePlayerCore::bufferingStream, this, [this](bool buffering) {
        if (buffering && !isBuffering_ && !showBuffering_->isActive()) {
            // A pause for breath is no news.
            showBuffering_->once(600ms);
        } else if (!buffering) {
            if (active_->isActive(this))
                mini_->follow(videoSize());
            showBuffering_->stop();
            isBuffering_ = false;
            emit bufferingChanged();
        }
    });
}

// Opens the source anew only if the address or the attempt has changed. The host can thus reopen
// the same address by changing attempt, say from 0 to 1.
void VanteloVideoPlayerState::onParametersChanged() {
    if (!isStarted_)
        return;
    // The list may grow, or be put in order, around the episode that plays.
    if (hostSwitchesEpisodes)
        episodes_->initPlaylist();
    if (videoUrl == openedUrl_ && attempt == openedAttempt_)
        return subtitles_->takeNewAddresses();
    logLine(QStringLiteral("[生命周期] VanteloVideoPlayer videoUrl 变化，重新初始化: \"%1\" -> \"%2\"")
                .arg(redactAddress(openedUrl_).left(60), redactAddress(videoUrl).left(60)));
    // Noted before opening, so that a further queued call does not open the same source twice.
    openedUrl_ = videoUrl;
    openedAttempt_ = attempt;
    active_->setActivePlayer(this);
    episodes_->openSource();
}

void VanteloVideoPlayerState::onCompleted() {
    logLine(QStringLiteral("视频播放完成"));
    overlay_->showControls();
    // With a playlist and autoPlayNext the host gets no playbackEnded from here; what follows the
    // last episode is up to playNextEpisode.
    if (episodes_->isOn() && autoPlayNext)
        playNextEpisode();
    else
        emit playbackEnded();
}

// In milliseconds, so 90 seconds give 90000. 0 stands for a stream without an end, and callers
// must not take it for a length.
double VanteloVideoPlayerState::duration() const {
    const milliseconds duration = context_->playback().duration;
    return isNeverEndingDuration(duration) ? 0 : double(duration.count());
}

// The host hears of the wish first, even if nothing can play yet. Playing then takes the first
// case that fits: ask the host for a new address, wait for a pending one, open again what never
// opened, or let the core go on.
Task<> VanteloVideoPlayerState::setPlaying(bool playing) {
    emit playPause(playing);
    if (!playing) {
        co_await core().pause();
        co_return;
    }
    active_->setActivePlayer(this);
    if (hostFindsAddresses && !opening_->error().isEmpty()) {
        emit retryWanted();
        co_return;
    }
    // The one before must not come back while the next one is looked for.
    if (isAddressPending)
        co_return;
    // While a source is still loading this is skipped, and the core is told to play.
    if (!opening_->isInitialized() && !opening_->isLoading()) {
        co_await episodes_->retry();
        co_return;
    }
    // Clears the old error before playing, so that a failure of play itself is not wiped out.
    opening_->noteFailure({});
    try {
        co_await core().play();
    } catch (const Failure& error) {
        onCoreFailed(error.message());
    }
}

Task<> VanteloVideoPlayerState::checkBrokenSource() {
    // Trying an address that its host refuses again and again only takes time.
    if (!hostFindsAddresses)
        co_return;
    const QString refusal = co_await opening_->findRefusal();
    // The source may have recovered while the host was asked; a core that no longer buffers is
    // left alone.
    if (refusal.isEmpty() || !core().state().buffering)
        co_return;
    onCoreFailed(refusal, true);
    core().stop();
}

// Asks again and again whether the host is away. If the first answer is no, wasAway stays false
// and nothing is restarted, since the failure had another cause. If it is yes and a later one no,
// playback goes on, provided the same film still shows its error in the active player.
Task<> VanteloVideoPlayerState::playOnceHostIsBack() {
    const QString film = opening_->source().url;
    bool wasAway = false;
    for (Retries retries(30s); co_await opening_->findWhetherHostIsAway();
         co_await retries.pause(context_->clock)) {
        wasAway = true;
        if (retries.areOver())
            co_return;
    }
    const bool stillWaits = opening_->isInitialized() && !opening_->error().isEmpty() &&
                            opening_->source().url == film && active_->isActive(this);
    if (wasAway && stillWaits)
        co_await setPlaying(true);
}

void VanteloVideoPlayerState::onCoreFailed(const QString& error, bool isRefused) {
    logLine(QStringLiteral("播放失败: ") + redactAddress(error));
    // Comes before the signals, so that their receivers already find the error in opening_.
    opening_->noteFailure(error, isRefused);
    emit message(QStringLiteral("视频初始化失败: ") + error);
    emit failed(error);
}

void VanteloVideoPlayerState::setSpeed(double speed) {
    if (!canChangeSpeed())
        return;
    applySpeed(speed);
    emit speedChanged(speed);
    overlay_->showControls();
}

Task<> VanteloVideoPlayerState::applySpeed(double speed) {
    speed_ = speed;
    emit stateChanged();
    return core().setRate(speed * pace_);
}

void VanteloVideoPlayerState::setPace(double pace) {
    // An unchanged pace does not reach the core. No signal is sent, because the speed shown stays
    // the same.
    if (std::exchange(pace_, pace) != pace)
        core().setRate(speed_ * pace);
}

void VanteloVideoPlayerState::stopPlayback() {
    if (!isStarted_)
        return;
    // An opening on its way is given up first, so that it does not carry on into the stopped core.
    if (opening_->isLoading())
        opening_->abandon();
    core().stop();
    hasMadeWay_ = true;
    // Who comes back to this page sees how it goes on.
    overlay_->showControls();
}

void VanteloVideoPlayerState::itemChange(ItemChange change, const ItemChangeData& data) {
    PlayerParameters::itemChange(change, data);
    // The flag is cleared only when the item becomes visible, so hiding the page keeps it, and
    // showAgain runs once for each time the player made way.
    if (change == ItemVisibleHasChanged && data.boolValue && std::exchange(hasMadeWay_, false))
        core().showAgain();
}

// The core is disposed of once; later callers get the same task to wait for.
Task<> VanteloVideoPlayerState::releaseCore() {
    if (!released_)
        released_ = core().dispose();
    return *released_;
}

void VanteloVideoPlayerState::onWindowHidden(bool isHidden) {
    if (std::exchange(isWindowHidden_, isHidden) == isHidden)
        return;
    // Cancelled in both directions: a window minimized again soon after its return must not be
    // taken for a stall.
    resumeCheck_->cancel();
    if (!opening_->isInitialized())
        return;
    // Coming back only starts the check and does not resume a video paused below. That pause goes
    // straight to the core, so the host gets no playPause.
    if (!isHidden && core().features().resumeCheck)
        resumeCheck_->start();
    else if (isHidden && isPlaying() && !keepPlayingInBackground && !context_->settings.backgroundPlayback())
        core().pause();
}

// Called by resumeCheck_ with the position to reopen at. A failed reopening ends like any other
// failure, with an error that setPlaying can clear.
Task<> VanteloVideoPlayerState::recoverStalledPlayback(milliseconds position) {
    logLine(QStringLiteral("检测到回前台后播放卡死，尝试从 %1 重新打开媒体").arg(durationText(position)));
    emit message(QStringLiteral("播放已中断，正在恢复..."));
    try {
        co_await core().reopenAt(position);
    } catch (const Failure& error) {
        onCoreFailed(error.message());
    }
}
