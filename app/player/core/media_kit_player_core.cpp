#include "app/player/core/media_kit_player_core.h"

#include "app/player/core/player_options.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

MpvHandle::Options optionsFor(const PlayerCoreSettings& settings) {
    MpvHandle::Options options = {
        {"demuxer-lavf-o",
         demuxerOptions() + ",hls_ad_filter=" + (settings.adFilterEnabled ? "true" : "false")},
        {"audio-channels", settings.audioChannels.toUtf8()},
        {"sub-ass", settings.subtitleStyles ? "yes" : "no"},
    };
    if (settings.lowMemoryMode) {
        options.emplace_back("demuxer-max-bytes", "15728640");
        options.emplace_back("demuxer-max-back-bytes", "15728640");
    }
    if (!settings.hardwareDecoder.isEmpty())
        options.emplace_back("hwdec", settings.hardwareDecoder.toUtf8());
    return options;
}

std::vector<MediaTrack> withChoices(std::vector<MediaTrack> tracks) {
    tracks.insert(tracks.begin(), {MediaTrack{.id = "auto"}, MediaTrack{.id = "no"}});
    return tracks;
}

} // namespace

MediaKitPlayerCore::MediaKitPlayerCore(Clock& clock, const PlayerCoreSettings& settings)
    : RecoveringPlayerCore(clock, "MPV")
    , player_(std::make_unique<MpvPlayer>(clock, optionsFor(settings)))
    , gate_(
          clock, "[MPV]", [this] { return state_.buffering; }, [this] { return state_.position; }) {
    logLine(QStringLiteral("MediaKitPlayerCore 初始化完成，低内存模式: %1, 硬件解码器: %2")
                .arg(settings.lowMemoryMode ? "true" : "false", settings.hardwareDecoder));
    attachPlayerStreams();
    attachTracks();
    connect(&player_->mpv(), &MpvHandle::message, this, &MediaKitPlayerCore::onMessage);
}

MediaKitPlayerCore::~MediaKitPlayerCore() = default;

void MediaKitPlayerCore::attachPlayerStreams() {
    MpvPlayer* player = player_.get();
    connect(player, &MpvPlayer::playing, this, &MediaKitPlayerCore::reportPlaying);
    connect(player, &MpvPlayer::buffering, this, &MediaKitPlayerCore::reportBuffering);
    connect(player, &MpvPlayer::position, this, &MediaKitPlayerCore::reportPosition);
    connect(player, &MpvPlayer::completed, this, &MediaKitPlayerCore::reportCompleted);
    connect(player, &MpvPlayer::live, this, &MediaKitPlayerCore::reportLive);
    connect(player, &MpvPlayer::duration, this, &MediaKitPlayerCore::reportDuration);
    connect(player, &MpvPlayer::buffered, this, [this](milliseconds buffered) {
        state_.buffered = buffered;
        emit bufferedStream(buffered);
    });
    connect(player, &MpvPlayer::volume, this, [this](double volume) {
        state_.volume = volume;
        emit volumeStream(volume);
    });
    connect(player, &MpvPlayer::rate, this, [this](double rate) {
        state_.rate = rate;
        emit rateStream(rate);
    });
    connect(player, &MpvPlayer::size, this, [this](QSize size) {
        if (size.isEmpty())
            return;
        state_.videoWidth = size.width();
        state_.videoHeight = size.height();
    });
}

void MediaKitPlayerCore::onMessage(const QString& prefix, const QString& level, const QString& text) {
    if (prefix == QLatin1String("libmpv_render")) {
        // The lines of a shader that was refused, which can be thousands.
        if (text.startsWith('['))
            return;
        // There would be nothing but a blue area from now on.
        if (text.contains(QLatin1String("log (status=0)")) && std::exchange(hasShaders_, false)) {
            setMpvProperty("glsl-shaders", QStringList());
            emit shadersRefused();
        }
    }
    logLine(QStringLiteral("[MediaKit-%1] %2: %3").arg(prefix, level, redactAddress(text)));
}

void MediaKitPlayerCore::attachTracks() {
    connect(player_.get(), &MpvPlayer::tracks, this, [this](const QVariantList& tracks) {
        audioTracks_ = withChoices(mediaTracks(tracks, TrackKind::audio));
        subtitleTracks_ = withChoices(mediaTracks(tracks, TrackKind::subtitles));
        state_.hasPicture = hasPicture(tracks);
        emit tracksChanged();
    });
    connect(player_.get(), &MpvPlayer::chosenAudio, this, [this](const QString& id) {
        audioTrack_ = id;
        emit tracksChanged();
    });
    connect(player_.get(), &MpvPlayer::chosenSubtitle, this, [this](const QString& id) {
        subtitleTrack_ = id;
        emit tracksChanged();
    });
}

PlayerCoreFeatures MediaKitPlayerCore::features() const {
    return {.separateAudio = true,
            .decodingMode = true,
            .shaders = true,
            .screenshot = true,
            .resumeCheck = true,
            .tracks = true};
}

MpvPlayer& MediaKitPlayerCore::player() {
    if (!player_)
        throw Cancelled();
    return *player_;
}

Task<> MediaKitPlayerCore::load(MediaSource source) {
    gate_.cancel();
    co_await player().open(source);
    gate_.start();
}

Task<> MediaKitPlayerCore::playLoaded() { co_await player().play(); }
Task<> MediaKitPlayerCore::pauseLoaded() { co_await player().pause(); }
Task<bool> MediaKitPlayerCore::canSeekTo(milliseconds position) { return player().canSeekTo(position); }
Task<> MediaKitPlayerCore::seekLoaded(milliseconds position) { co_await player().seek(position); }
Task<> MediaKitPlayerCore::stopLoaded() { co_await player().stop(); }

void MediaKitPlayerCore::hold(bool isHeld) {
    if (player_)
        player_->hold(isHeld);
}

Task<> MediaKitPlayerCore::setRate(double rate) { co_await player().setRate(rate); }
Task<> MediaKitPlayerCore::setVolume(double volume) { co_await player().setVolume(volume); }

void MediaKitPlayerCore::release() {
    gate_.cancel();
    player_.reset();
}

Task<> MediaKitPlayerCore::setMpvProperty(QByteArray name, QVariant value) {
    try {
        co_await player().mpv().setProperty(name, value);
    } catch (const std::exception& error) {
        logLine(QStringLiteral("设置 mpv 属性失败: %1, %2").arg(QString::fromUtf8(name), errorText(error)));
    }
}

Task<> MediaKitPlayerCore::selectAudioTrack(QString id) {
    co_await player().selectTrack(TrackKind::audio, id);
}

Task<> MediaKitPlayerCore::showTrackOfMedia(QString id) {
    try {
        co_await player().selectTrack(TrackKind::subtitles, id);
    } catch (const Failure& error) {
        logLine(QStringLiteral("无法切换字幕: ") + error.message());
        emit subtitlesMissing();
    }
}

Task<> MediaKitPlayerCore::showSubtitle(QString address, QString title, QString language) {
    co_await player().showSubtitleFile(address, title, language);
}

Task<> MediaKitPlayerCore::setDecoder(QString decoder) {
    co_await player().mpv().setProperty("hwdec", decoder);
}

Task<QByteArray> MediaKitPlayerCore::takeScreenshot() { co_return co_await player().takeScreenshot(); }

Task<> MediaKitPlayerCore::setShaders(QStringList files) {
    hasShaders_ = !files.isEmpty();
    co_await player().mpv().setProperty("glsl-shaders", files);
}
