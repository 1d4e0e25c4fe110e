#pragma once

#include "app/core/navigator.h"
#include "app/player/page/audio_controller.h"
#include "app/player/page/desktop_mini_window.h"
#include "app/player/page/player_gestures.h"
#include "app/player/page/player_levels.h"
#include "app/player/page/player_opening.h"
#include "app/player/page/player_overlay.h"
#include "app/player/page/player_panels.h"
#include "app/player/page/player_playlist.h"
#include "app/player/page/player_seeking.h"
#include "app/player/page/player_tracks.h"
#include "app/player/page/player_upscaling.h"
#include "app/player/page/resume_stall_check.h"
#include "app/ui/window/desktop_window.h"
#include "platform/keep_awake/keep_awake.h"
#include "platform/mpv/mpv_handle.h"

/// What a double tap on the picture does.
enum class SurfaceAction { seekBack, seekForward, playPause };
/// The place is from 0, the left edge, to 1.
SurfaceAction doubleTapAction(double place, bool canSeek);

/// The player that every screen with a video embeds; VanteloVideoPlayer.qml draws it. Its parts each look
/// after one thing, and the page brings them together.
///
/// One player of the client plays at a time: the newest stops the one before, which goes on from there when
/// the person asks it to.
class VanteloVideoPlayerState : public PlayerParameters {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PlayerOpening* opening READ opening CONSTANT)
    Q_PROPERTY(PlayerPlaylist* episodes READ episodes CONSTANT)
    Q_PROPERTY(PlayerOverlay* overlay READ overlay CONSTANT)
    Q_PROPERTY(PlayerSeeking* seeking READ seeking CONSTANT)
    Q_PROPERTY(PlayerLevels* levels READ levels CONSTANT)
    Q_PROPERTY(PlayerGestures* gestures READ gestures CONSTANT)
    Q_PROPERTY(PlayerPanels* panels READ panels CONSTANT)
    Q_PROPERTY(PlayerSubtitles* subtitleFiles READ subtitleFiles CONSTANT)
    Q_PROPERTY(PlayerTracks* tracks READ tracks CONSTANT)

    Q_PROPERTY(MpvHandle* videoOutput READ videoOutput NOTIFY videoOutputChanged)
    Q_PROPERTY(bool isPlaying READ isPlaying NOTIFY stateChanged)
    /// It waits for data, and not only for a moment.
    Q_PROPERTY(bool isBuffering READ isBuffering NOTIFY bufferingChanged)
    Q_PROPERTY(double duration READ duration NOTIFY progressChanged)
    Q_PROPERTY(double buffered READ buffered NOTIFY progressChanged)
    Q_PROPERTY(double speed READ speed NOTIFY stateChanged)
    Q_PROPERTY(QList<double> speedChoices READ speedChoices CONSTANT)
    /// The person may, and a live stream has only its own.
    Q_PROPERTY(bool canChangeSpeed READ canChangeSpeed NOTIFY stateChanged)
    Q_PROPERTY(bool isFullscreen READ isFullscreen NOTIFY stateChanged)
    /// How the picture fills the player: 1 whole, 2 cropped, 3 stretched.
    Q_PROPERTY(int fitMode MEMBER fitMode_ NOTIFY stateChanged)
    /// The core of the settings, which the next player will have: 0 for MPV, 1 for the native one, 2 for MDK.
    Q_PROPERTY(int wantedCore READ wantedCore WRITE setWantedCore NOTIFY settingsChanged)
    Q_PROPERTY(bool canChooseDecoder READ canChooseDecoder NOTIFY videoOutputChanged)
    Q_PROPERTY(bool canTakeScreenshot READ canTakeScreenshot NOTIFY videoOutputChanged)
    /// The media is only to be heard.
    Q_PROPERTY(bool isSoundOnly READ isSoundOnly NOTIFY stateChanged)
    /// The window is the small one above all others.
    Q_PROPERTY(bool isMiniWindow READ isMiniWindow NOTIFY stateChanged)
    /// The part of its height that the bars cover below, for the subtitles to stand above.
    Q_PROPERTY(double coveredBelow MEMBER coveredBelow_ WRITE setCoveredBelow)

public:
    using CoreFactory =
        std::function<std::unique_ptr<BasePlayerCore>(PlayerCore, Clock&, const PlayerCoreSettings&)>;

    explicit VanteloVideoPlayerState(QQuickItem* parent = nullptr);
    ~VanteloVideoPlayerState() override;

    void classBegin() override;
    void componentComplete() override;
    /// The same without QML, before and after the parameters are set.
    void build(AppContext& context, CoreFactory createCore = &createPlayerCore);
    void start();

    PlayerOpening* opening() const { return opening_.get(); }
    PlayerPlaylist* episodes() const { return episodes_.get(); }
    PlayerOverlay* overlay() const { return overlay_.get(); }
    PlayerSeeking* seeking() const { return seeking_.get(); }
    PlayerLevels* levels() const { return levels_.get(); }
    PlayerGestures* gestures() const { return gestures_.get(); }
    PlayerPanels* panels() const { return panels_.get(); }
    PlayerSubtitles* subtitleFiles() const { return subtitles_.get(); }
    PlayerTracks* tracks() const { return tracks_.get(); }
    BasePlayerCore& core() const { return *context_->core; }

    MpvHandle* videoOutput() const { return core().videoOutput(); }
    bool isPlaying() const { return context_->playback().playing; }
    bool isBuffering() const { return isBuffering_; }
    double duration() const;
    double buffered() const { return double(context_->playback().buffered.count()); }
    double speed() const { return speed_; }
    QList<double> speedChoices() const { return {0.5, 1, 1.25, 1.5, 2, 3, 3.5, 4}; }
    bool canChangeSpeed() const { return allowSpeedChange && !context_->playback().isLive; }
    bool isFullscreen() const { return isFullscreen_; }
    int wantedCore() const { return int(context_->settings.playerCore()); }
    void setWantedCore(int core) { context_->settings.setPlayerCore(PlayerCore(core)); }
    bool canChooseDecoder() const { return core().features().decodingMode; }
    bool canTakeScreenshot() const { return core().features().screenshot; }
    bool isSoundOnly() const { return opening_->isInitialized() && !context_->playback().hasPicture; }
    bool isMiniWindow() const { return mini_->isActive(); }
    bool showsWholePicture() const { return fitMode_ == 1; }
    void setCoveredBelow(double part);
    /// In pixels; empty while it is unknown.
    QSize videoSize() const;

    /// The person plays or pauses.
    Task<> setPlaying(bool playing);
    Q_INVOKABLE void togglePlaying() { setPlaying(!isPlaying()); }
    /// The person's choice.
    Q_INVOKABLE void setSpeed(double speed);
    /// Without telling the host.
    Task<> applySpeed(double speed);
    /// Multiplies the speed by so little that nobody needs to know, to keep in step with other players.
    void setPace(double pace);

    Q_INVOKABLE void toggleFullscreen();
    /// Closes what lies over the picture, or leaves full screen or the mini window; false when there was
    /// nothing.
    Q_INVOKABLE bool escape();
    /// Whether the key meant something. The item is the one that has the focus.
    Q_INVOKABLE bool handleKeyEvent(int key, int modifiers, QQuickItem* focused, bool isRepeated = false);
    /// The keys belong to the player, not to one of its buttons.
    Q_INVOKABLE void requestKeyboardFocus();

    Task<> playNextEpisode() { return episodes_->playNextEpisode(); }
    Task<> playPreviousEpisode() { return episodes_->playPreviousEpisode(); }
    Task<> jumpToEpisode(int index) { return episodes_->jumpToEpisode(index); }
    /// After an error, from where playback was.
    Q_INVOKABLE void retry() { setPlaying(true); }
    /// The list of episodes closes once the episode is there.
    Q_INVOKABLE void chooseEpisode(int index) { switchEpisode(index, QStringLiteral("切换失败: ")); }
    Q_INVOKABLE void chooseNextEpisode();
    Q_INVOKABLE void choosePreviousEpisode();
    /// The opening titles of this and all later videos end where playback is.
    Q_INVOKABLE void setIntroEndHere();
    /// Between hardware and software, also for the video that plays.
    Q_INVOKABLE void toggleDecodingMode() { switchDecodingMode(); }
    /// Asks for the address of a subtitle.
    Q_INVOKABLE void addExternalSubtitleUrl() { askForSubtitleUrl(); }
    Q_INVOKABLE void askForDriveSubtitle();
    Q_INVOKABLE void toggleMiniWindow();
    Q_INVOKABLE void takeScreenshot() { saveScreenshot(); }
    /// The controls make room for the chat.
    Q_INVOKABLE void openChatFromBar();
    /// Lets the person choose a quality of their own.
    Q_INVOKABLE void openQualitySheet() { chooseQuality(); }

    /// Another player begins.
    void stopPlayback();
    Task<> releaseCore();

signals:
    void videoOutputChanged();
    void bufferingChanged();
    void progressChanged();
    void stateChanged();
    void settingsChanged();

private:
    void itemChange(ItemChange change, const ItemChangeData& data) override;
    /// Who comes to the film with Tab sees its buttons.
    void focusInEvent(QFocusEvent* event) override;
    void connectParts();
    void connectGestures();
    Task<> initPlayerCore();
    void createCore(PlayerCore kind);
    void subscribeToCore();
    void onParametersChanged();
    void onCompleted();
    void onDoubleTap(double x);
    void onWindowHidden(bool isHidden);
    void onFocusChanged(const QQuickItem* focused);
    void focusNextControl(QQuickItem* focused);
    void leaveControls();
    Task<> recoverStalledPlayback(milliseconds position);
    Task<> checkBrokenSource();
    /// The film that has broken off goes on by itself, unless the person or another player is quicker.
    Task<> playOnceHostIsBack();
    Task<> chooseQuality();
    Task<> switchEpisode(int index, QString failure);
    Task<> switchDecodingMode();
    Task<> askForSubtitleUrl();
    Task<> saveScreenshot();
    void bindAudioController();
    void updateMediaSession();
    void setFullscreen(bool isFullscreen);
    void onCoreFailed(const QString& error, bool isRefused = false);
    bool canSeek() const { return allowSeek && opening_->isInitialized() && !context_->playback().isLive; }
    void seekByKey(milliseconds amount, const QString& message);

    CoreFactory createCore_;
    ActivePlayer* active_ = nullptr;
    DesktopWindow* desktop_ = nullptr;
    Navigator* navigator_ = nullptr;
    Notices* notices_ = nullptr;
    const LocaleNotifier* language_ = nullptr;
    AudioController* audio_ = nullptr;
    DesktopMiniWindow* mini_ = nullptr;
    std::unique_ptr<PlayerPageContext> context_;
    std::unique_ptr<PlayerPlaylist> episodes_;
    std::unique_ptr<PlayerOpening> opening_;
    std::unique_ptr<PlayerOverlay> overlay_;
    std::unique_ptr<PlayerSeeking> seeking_;
    std::unique_ptr<PlayerLevels> levels_;
    std::unique_ptr<PlayerGestures> gestures_;
    std::unique_ptr<PlayerPanels> panels_;
    std::unique_ptr<PlayerSubtitles> subtitles_;
    std::unique_ptr<PlayerTracks> tracks_;
    std::unique_ptr<PlayerUpscaling> upscaling_;
    std::unique_ptr<Timer> showBuffering_;
    std::unique_ptr<ResumeStallCheck> resumeCheck_;
    std::unique_ptr<KeepAwake> keepAwake_;

    QString openedUrl_;
    int openedAttempt_ = 0;
    bool isStarted_ = false;
    /// Another player plays, and this one's picture went.
    bool hasMadeWay_ = false;
    bool isWindowHidden_ = false;
    bool isBuffering_ = false;
    double speed_ = 1;
    double pace_ = 1;
    std::optional<double> speedBeforeHold_;
    bool isFullscreen_ = false;
    int fitMode_ = 1;
    double coveredBelow_ = 0;
    bool coversScreen_ = false;
    std::optional<Task<>> released_;
};
