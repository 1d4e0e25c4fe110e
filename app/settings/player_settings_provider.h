#pragma once

#include "app/core/app_context.h"
#include "app/settings/danmaku_server_config.h"
#include "app/settings/player_core.h"
#include "app/settings/setting.h"
#include "platform/secrets/secrets.h"

/// How a video fills the screen of a device that turns it.
enum class LandscapeOrientation { landscapeRight = 0, landscapeLeft = 1 };

/// Every choice about players, decoders and comments over the video. App-wide; all of it holds from the
/// start, except the comment server, whose token is a secret: await whenLoaded() for that.
class PlayerSettingsProvider : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(PlayerSettingsProvider)
    Q_PROPERTY(QString playerCoreText READ playerCoreText NOTIFY changed)
    Q_PROPERTY(bool isHardwareDecodingActive READ isHardwareDecodingActive NOTIFY changed)
    Q_PROPERTY(
        QString audioOutputChannels READ audioOutputChannels WRITE setAudioOutputChannels NOTIFY changed)

    Preferences& preferences_;
    Secrets& secrets_;

    SETTING(PlayerCore, playerCore, setPlayerCore, "player_core_new_new", PlayerCore::mediaKit)
    SETTING(bool, useHardwareAcceleration, setHardwareAcceleration, "use_hardware_acceleration", true)
    /// "no" decodes in software. The player settings offer a choice; any other name is taken as it is.
    SETTING(QString, hardwareDecoder, setHardwareDecoder, "hardware_decoder", "auto-safe")
    SETTING(bool, lowMemoryMode, setLowMemoryMode, "low_memory_mode", false)
    SETTING(bool, enableLibass, setEnableLibass, "enable_libass", true)
    /// 1 is off, 2 the light and 3 the full set of shaders.
    SETTING(int, anime4kType, setAnime4kType, "anime4k_type", 1)
    SETTING(bool, enableAdBlockerFix, setEnableAdBlockerFix, "enable_ad_blocker_fix", false)
    /// Videos are cached while they play.
    SETTING(bool, enablePrecache, setEnablePrecache, "enable_precache", false)
    /// In hundredths; never 0, since who opens a film another day wants to hear it.
    SETTING(int, volume, setVolume, "player_volume", 100)
    SETTING(bool, backgroundPlayback, setBackgroundPlayback, "background_playback", false)
    SETTING(bool, showBottomProgress, setShowBottomProgress, "show_bottom_progress", true)
    SETTING(bool, danmuEnabled, setDanmuEnabled, "danmu_enabled", true)
    /// Seconds.
    SETTING(int, skipIntroDuration, setSkipIntroDuration, "skip_intro_duration", 0)
    SETTING(int, seekJumpSeconds, setSeekJumpSeconds, "seek_jump_seconds", 10)
    SETTING(LandscapeOrientation, landscapeOrientation, setLandscapeOrientation, "landscape_orientation",
            LandscapeOrientation::landscapeRight)
    /// "auto-safe", "stereo", "5.1" or "7.1".
    FIXED_SETTING(QString, audioOutputChannels, "audio_output_channels", "auto-safe")
    FIXED_SETTING(bool, autoEnterPip, "auto_enter_pip", false)
    FIXED_SETTING(bool, androidEnableOpenSLES, "android_enable_opensles", true)

public:
    PlayerSettingsProvider(Preferences& preferences, Secrets& secrets);

    /// Done once the comment server is known too.
    Task<> whenLoaded() const { return loaded_; }

    QString playerCoreText() const;
    /// Ignores channels that no player knows.
    Q_INVOKABLE void setAudioOutputChannels(const QString& channels);

    Q_INVOKABLE void toggleHardwareAcceleration() { setHardwareAcceleration(!useHardwareAcceleration()); }
    bool isHardwareDecodingActive() const { return activeDecoder() != QLatin1String("no"); }
    /// The decoder that a player is to use: "no" when hardware acceleration is off.
    QString activeDecoder() const;

    const DanmakuServerConfig& danmakuServer() const { return danmakuServer_; }
    Task<> setDanmakuServer(DanmakuServerConfig server);

    /// A running player is built anew when this text changes; the other settings reach it as it plays.
    QString playerSignature() const;

signals:
    void changed();

private:
    Task<> load();

    DanmakuServerConfig danmakuServer_ = DanmakuServerConfig::byDefault();
    Task<> loaded_;
};
