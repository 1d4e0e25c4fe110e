#pragma once

#include "app/player/page/playback_quality_state.h"

#include <QQuickItem>

class RoomPlayerHandle;

/// What a host gives its player, and what it hears from it. Times are in milliseconds.
///
///     VanteloVideoPlayer {
///         videoUrl: page.address
///         title: page.name
///         onPositionChanged: position => page.remember(position)
///     }
///
/// A new videoUrl opens at once; everything else counts from the next time it is needed.
class PlayerParameters : public QQuickItem {
    Q_OBJECT
    /// All of them in one map, as the arguments of a page are.
    Q_PROPERTY(QVariantMap parameters READ parameters WRITE setParameters NOTIFY parametersChanged)

    // The source.
    Q_PROPERTY(QString videoUrl MEMBER videoUrl NOTIFY parametersChanged)
    Q_PROPERTY(QString title MEMBER title NOTIFY parametersChanged)
    Q_PROPERTY(bool autoPlay MEMBER autoPlay NOTIFY parametersChanged)
    Q_PROPERTY(double startPosition MEMBER startPosition NOTIFY parametersChanged)
    /// With a playlist: the episode that the start position belongs to.
    Q_PROPERTY(int startPositionEpisodeIndex MEMBER startPositionEpisodeIndex NOTIFY parametersChanged)
    /// None at all stands for those of a browser.
    Q_PROPERTY(QVariantMap requestHeaders MEMBER requestHeaders NOTIFY parametersChanged)
    /// Sound that lies at an address of its own.
    Q_PROPERTY(QString audioUrl MEMBER audioUrl NOTIFY parametersChanged)
    /// Episodes as maps: "name", "url" and, for separate sound, "audioUrl" or "audio_url". Read at the start.
    Q_PROPERTY(QVariantList playlist MEMBER playlist NOTIFY parametersChanged)
    Q_PROPERTY(int initialEpisodeIndex MEMBER initialEpisodeIndex NOTIFY parametersChanged)
    Q_PROPERTY(bool autoPlayNext MEMBER autoPlayNext NOTIFY parametersChanged)
    /// What stays with the film, or the episode, whatever address it has. With it, subtitles that were added to
    /// the film are there again.
    Q_PROPERTY(QString filmId MEMBER filmId NOTIFY parametersChanged)
    /// The film was live when it was opened before, here or by others.
    Q_PROPERTY(bool isBroadcast MEMBER isBroadcast NOTIFY parametersChanged)
    /// Subtitles as maps: "url", and if need be "title", "language" and "headers", a JSON text. Loaded with
    /// the source.
    Q_PROPERTY(QVariantList subtitles MEMBER subtitles NOTIFY parametersChanged)
    /// The host can pick a subtitle on a cloud drive; it is asked with pickDriveSubtitle.
    Q_PROPERTY(bool canPickDriveSubtitle MEMBER canPickDriveSubtitle NOTIFY parametersChanged)
    /// The host switches episodes itself: it is only asked to, with episodeSwitchRequested, and answers with
    /// a new videoUrl, playlist and initialEpisodeIndex.
    Q_PROPERTY(bool hostSwitchesEpisodes MEMBER hostSwitchesEpisodes NOTIFY parametersChanged)

    /// The host finds new addresses for those that run out, so that it has the next try after a failure: it
    /// is asked for it with retryWanted.
    Q_PROPERTY(bool hostFindsAddresses MEMBER hostFindsAddresses NOTIFY parametersChanged)
    /// Another number opens the source anew, also at the same address.
    Q_PROPERTY(int attempt MEMBER attempt NOTIFY parametersChanged)
    /// The host is still looking for the address; until then the player shows that it loads.
    Q_PROPERTY(bool isAddressPending MEMBER isAddressPending NOTIFY parametersChanged)
    /// Why there is no address and never will be one.
    Q_PROPERTY(QString addressProblem MEMBER addressProblem NOTIFY parametersChanged)

    // What the overlay offers.
    Q_PROPERTY(bool controlsEnabled MEMBER controlsEnabled NOTIFY parametersChanged)
    Q_PROPERTY(bool showTitle MEMBER showTitle NOTIFY parametersChanged)
    Q_PROPERTY(bool showBackButton MEMBER showBackButton NOTIFY parametersChanged)
    Q_PROPERTY(bool allowFullscreen MEMBER allowFullscreen NOTIFY parametersChanged)
    Q_PROPERTY(bool allowSeek MEMBER allowSeek NOTIFY parametersChanged)
    Q_PROPERTY(bool allowSpeedChange MEMBER allowSpeedChange NOTIFY parametersChanged)
    Q_PROPERTY(bool allowEpisodeSwitch MEMBER allowEpisodeSwitch NOTIFY parametersChanged)
    Q_PROPERTY(bool allowDecoderSwitch MEMBER allowDecoderSwitch NOTIFY parametersChanged)
    Q_PROPERTY(bool showAudioTracks MEMBER showAudioTracks NOTIFY parametersChanged)
    Q_PROPERTY(bool showSubtitleTracks MEMBER showSubtitleTracks NOTIFY parametersChanged)
    /// The list of episodes can also be opened outside full screen.
    Q_PROPERTY(bool showEpisodeButtonInline MEMBER showEpisodeButtonInline NOTIFY parametersChanged)
    Q_PROPERTY(bool enterFullscreenOnStart MEMBER enterFullscreenOnStart NOTIFY parametersChanged)
    Q_PROPERTY(
        bool exitNativeFullscreenOnDispose MEMBER exitNativeFullscreenOnDispose NOTIFY parametersChanged)
    /// Plays on while the window is minimised, whatever the settings say.
    Q_PROPERTY(bool keepPlayingInBackground MEMBER keepPlayingInBackground NOTIFY parametersChanged)

    // What a room adds.
    Q_PROPERTY(bool showChatToggle MEMBER showChatToggle NOTIFY parametersChanged)
    Q_PROPERTY(bool chatVisible MEMBER chatVisible NOTIFY parametersChanged)
    Q_PROPERTY(bool showSyncButton MEMBER showSyncButton NOTIFY parametersChanged)
    /// How many people watch, shown in full screen; below 0 it is not known.
    Q_PROPERTY(int viewerCount MEMBER viewerCount NOTIFY parametersChanged)
    /// With it, the person may choose a quality of their own in full screen.
    Q_PROPERTY(PlaybackQualityState* qualityState MEMBER qualityState NOTIFY parametersChanged)
    Q_PROPERTY(bool voiceControlsEnabled MEMBER voiceControlsEnabled NOTIFY parametersChanged)
    Q_PROPERTY(bool voiceControlsWhenWindowed MEMBER voiceControlsWhenWindowed NOTIFY parametersChanged)
    Q_PROPERTY(bool isInVoiceCall MEMBER isInVoiceCall NOTIFY parametersChanged)
    Q_PROPERTY(bool isVoiceMuted MEMBER isVoiceMuted NOTIFY parametersChanged)

    // What comments over the video add.
    Q_PROPERTY(bool showDanmakuControls MEMBER showDanmakuControls NOTIFY parametersChanged)
    Q_PROPERTY(bool danmakuLoading MEMBER danmakuLoading NOTIFY parametersChanged)
    Q_PROPERTY(bool danmakuEnabled MEMBER danmakuEnabled NOTIFY parametersChanged)
    Q_PROPERTY(QString danmakuStatusText MEMBER danmakuStatusText NOTIFY parametersChanged)

public:
    using QQuickItem::QQuickItem;

    QString videoUrl;
    QString title;
    bool autoPlay = true;
    double startPosition = 0;
    int startPositionEpisodeIndex = -1;
    QVariantMap requestHeaders;
    QString audioUrl;
    QVariantList playlist;
    int initialEpisodeIndex = 0;
    bool autoPlayNext = true;
    QString filmId;
    bool isBroadcast = false;
    QVariantList subtitles;
    bool canPickDriveSubtitle = false;
    bool hostSwitchesEpisodes = false;
    bool hostFindsAddresses = false;
    int attempt = 0;
    bool isAddressPending = false;
    QString addressProblem;

    bool controlsEnabled = true;
    bool showTitle = true;
    bool showBackButton = true;
    bool allowFullscreen = true;
    bool allowSeek = true;
    bool allowSpeedChange = true;
    bool allowEpisodeSwitch = true;
    bool allowDecoderSwitch = true;
    bool showAudioTracks = true;
    bool showSubtitleTracks = true;
    bool showEpisodeButtonInline = true;
    bool enterFullscreenOnStart = false;
    bool exitNativeFullscreenOnDispose = true;
    bool keepPlayingInBackground = false;

    bool showChatToggle = false;
    bool chatVisible = false;
    bool showSyncButton = false;
    int viewerCount = -1;
    PlaybackQualityState* qualityState = nullptr;
    bool voiceControlsEnabled = false;
    bool voiceControlsWhenWindowed = true;
    bool isInVoiceCall = false;
    bool isVoiceMuted = false;

    bool showDanmakuControls = false;
    bool danmakuLoading = false;
    bool danmakuEnabled = true;
    QString danmakuStatusText;

    const QVariantMap& parameters() const { return parameters_; }
    void setParameters(const QVariantMap& parameters);

signals:
    void parametersChanged();

    /// The player is there and nothing is open yet.
    void playerCreated(RoomPlayerHandle* handle);
    /// The source, or the first episode, is open.
    void initialized();
    /// What a person may want to know: what was done, and what went wrong.
    void message(const QString& text);
    /// Nothing plays, for this reason. Hosts whose addresses run out find a new one when they hear it.
    void failed(const QString& reason);
    /// The person wants another try. Answered with another `attempt`.
    void retryWanted();
    /// As playback goes on, and at once where the person seeks to.
    void positionChanged(double position);
    void playingChanged(bool playing);
    /// The person plays or pauses; the player hears of it after this.
    void playPause(bool playing);
    /// The person chose a speed; holding the picture to play faster does not count.
    void speedChanged(double speed);
    void fullscreenChanged();
    void episodeChanged(int index);
    void episodeSwitchRequested(int index);
    /// There is nothing after this.
    void playbackEnded();

    /// The person looks for a place.
    void seekStart();
    /// The film is on its way to it, and more of these may follow at once.
    void seekChosen(double position);
    /// He has found it.
    void seekSettled(double position);
    void controlsShown();
    void controlsHidden();
    /// The chat beside the video is to be open or closed.
    void chatToggle(bool visible);
    /// The offered qualities are to be read anew.
    void qualityPanelOpened();
    void qualitySelected(const QString& id);
    /// Answered with RoomPlayerHandle::addDriveSubtitle.
    void pickDriveSubtitle();
    void decoderChanged(bool isHardware);
    /// The person wants to be where the room is.
    void sync();
    void toggleVoiceCall();
    void toggleMute();
    void danmakuToggle();
    void danmakuSettings();

private:
    QVariantMap parameters_;
};
