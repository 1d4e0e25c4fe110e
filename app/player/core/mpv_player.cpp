#include "app/player/core/mpv_player.h"

#include "app/player/core/media_request.h"
#include "app/player/core/playback_stall_watchdog.h"
#include "app/player/core/player_options.h"
#include "platform/machine/machine.h"
#include "platform/text/local_path.h"
#include "platform/text/log.h"

#include <mpv/client.h>

#include <QBuffer>
#include <QImage>

namespace {

/// So much later than its sound the first picture of a film in segments may come. Before that the reader finds
/// nothing, and would go on where it is.
constexpr milliseconds firstPlaceInSegments = 400ms;

QString seconds(milliseconds time) { return QString::number(time.count() / 1000.0, 'f', 3); }

milliseconds fromSeconds(const QVariant& seconds) {
    return milliseconds(qRound64(seconds.toDouble() * 1000));
}

Failure openingFailure(int error) {
    switch (error) {
    case MPV_ERROR_LOADING_FAILED:
        return Failure(QStringLiteral("无法加载视频，请检查网络或链接"));
    case MPV_ERROR_UNKNOWN_FORMAT:
        return Failure(QStringLiteral("无法识别的视频格式"));
    case MPV_ERROR_NOTHING_TO_PLAY:
        return Failure(QStringLiteral("没有可以播放的内容"));
    default:
        return MpvError(error, QStringLiteral("无法播放"));
    }
}

} // namespace

MpvPlayer::MpvPlayer(Clock& clock, const MpvHandle::Options& options)
    : clock_(clock)
    , mpv_(playerOptions(options))
    , separateSound_(clock, mpv_,
                     [this] { return choices_.findIn(ownTracks_, TrackKind::audio) != QLatin1String("no"); })
    , subtitles_(clock, mpv_)
    , surfaceLimit_(clock, [this] { mpv_.setSurface(MpvHandle::Surface::none); })
    , memoryWatch_(clock, [this] { watchMemory(); })
    , seekLimit_(clock, [this] {
        // Where there is no way back the player never sets out.
        if (!seekBegan_ && !seeking_)
            arrive();
    }) {
    observeAll();
    followSurface();
    followSeeks();
    followFiles();
}

void MpvPlayer::observeAll() {
    // The position comes first: whoever hears of the end asks where it was.
    mpv_.observe("time-pos", [this](const QVariant& value) {
        // What is still heard of the media before says nothing about this one.
        if (!value.isValid() || started_ != entry_)
            return;
        position_ = fromSeconds(value);
        emit position(position_);
    });
    mpv_.observe("duration", [this](const QVariant& value) { emit duration(fromSeconds(value)); });
    mpv_.observe("eof-reached",
                 [this](const QVariant& value) { setEnded(value.toBool() && started_ == entry_); });
    mpv_.observe("idle-active", [this](const QVariant& value) { idle_ = value.toBool(), updatePlaying(); });
    mpv_.observe("pause", [this](const QVariant& value) {
        standsStill_ = value.toBool();
        // Otherwise it is only held.
        paused_ = standsStill_ && isPauseWanted_;
        updatePlaying();
    });
    mpv_.observe("seeking", [this](const QVariant& value) { seeking_ = value.toBool(), updateBuffering(); });
    mpv_.observe("paused-for-cache", [this](const QVariant& value) {
        waitingForData_ = value.toBool();
        // There is no such thing while a media is being opened.
        if (value.isValid())
            setReading(waitingForData_);
        updateBuffering();
    });
    mpv_.observe("demuxer-cache-time", [this](const QVariant& value) {
        if (value.isValid())
            emit buffered(fromSeconds(value));
    });
    mpv_.observe("current-ao", [this](const QVariant& value) {
        const QString output = value.toString();
        const bool isDevice = !output.isEmpty() && output != QLatin1String("null");
        hadSoundDevice_ = hadSoundDevice_ || isDevice;
        hasLostSound_ = hadSoundDevice_ && output == QLatin1String("null");
    });
    mpv_.observe("volume", [this](const QVariant& value) { emit volume(value.toDouble()); });
    mpv_.observe("speed", [this](const QVariant& value) { emit rate(value.toDouble()); });
    mpv_.observe("video-params", [this](const QVariant& value) {
        const QVariantMap video = value.toMap();
        emit size({video.value("dw").toInt(), video.value("dh").toInt()});
    });
    mpv_.observe("track-list", [this](const QVariant& value) {
        tracks_ = subtitles_.withThoseBeside(value.toList());
        emit tracks(tracks_);
    });
    const auto track = [](const QVariant& id) {
        return id.typeId() == QMetaType::Bool ? QStringLiteral("no") : id.toString();
    };
    mpv_.observe("aid", [this, track](const QVariant& value) { emit chosenAudio(track(value)); });
    mpv_.observe(
        "sid", [this, track](const QVariant& value) { emit chosenSubtitle(subtitles_.idOf(track(value))); });
    mpv_.observe("current-tracks/sub/external", [this](const QVariant& isFile) {
        // A stream in segments brings its lines anew after each seek, a file only the last ones.
        mpv_.setProperty("sub-clear-on-seek", isHls_ && !isFile.toBool());
    });
}

void MpvPlayer::followFiles() {
    connect(&mpv_, &MpvHandle::fileStarted, this, [this](qint64 entry) { started_ = entry; });
    connect(&mpv_, &MpvHandle::fileRedirected, this, [this](qint64 entry, qint64 next) {
        if (entry == entry_)
            entry_ = next;
    });
    connect(&mpv_, &MpvHandle::fileLoaded, this, [this] {
        if (started_ != entry_)
            return;
        subtitles_.mediaIsOpen();
        opening_.complete();
    });
    connect(&mpv_, &MpvHandle::playbackRestarted, this, [this] {
        if (started_ == entry_)
            starting_ = false, updateBuffering();
    });
    connect(&mpv_, &MpvHandle::fileEnded, this, [this](qint64 entry, int error) {
        if (entry != entry_)
            return;
        starting_ = false;
        setReading(false);
        updateBuffering();
        if (!error) {
            opening_.cancel();
        } else if (!opening_.isDone()) {
            opening_.fail(openingFailure(error));
        } else {
            setEnded(true);
        }
    });
}

void MpvPlayer::followSurface() {
    // The media is known by then, and nothing of it decoded. A picture that finds no surface yet would have
    // to start a second time.
    mpv_.holdAt("on_preloaded");
    connect(&mpv_, &MpvHandle::held, this, &MpvPlayer::onPreloaded);
    connect(&mpv_, &MpvHandle::surfaceChanged, this, [this] {
        if (mpv_.surface() != MpvHandle::Surface::expected)
            goOnLoading();
        if (mpv_.surface() == MpvHandle::Surface::ready && std::exchange(isPictureMissing_, false))
            loadForPicture();
    });
}

Task<QVariant> MpvPlayer::knownValue(QByteArray property) {
    try {
        co_return co_await mpv_.property(property);
    } catch (const MpvError&) {
        co_return QVariant();
    }
}

Task<> MpvPlayer::onPreloaded(quint64 number) {
    setReading(false);
    const int run = run_;
    const milliseconds length = fromSeconds(co_await knownValue("duration"));
    const bool isSeekable = (co_await knownValue("seekable")).toBool();
    const QVariantList ownTracks = (co_await knownValue("track-list")).toList();
    const QString format = (co_await knownValue("file-format")).toString();
    const bool isHls = format == QLatin1String("hls");
    if (run != run_ || started_ != entry_) {
        mpv_.resume(number);
        co_return;
    }
    const bool isFilm = length > 0ms && !isNeverEndingDuration(length);
    // Asked only now: once a stream plays, what has been read of it counts as its length. One in segments is
    // live also where one could go back in it.
    const bool isLive = !isFilm && (isHls || !isSeekable);
    // A film whose lists cannot be read has neither a length nor anything to play.
    if (std::ranges::any_of(ownTracks, [](const QVariant& track) { return track.toMap()["type"] != "sub"; }))
        emit live(isLive);
    // mpv tells of changes only, and what is opened again may be as long as before.
    emit duration(length);
    if (isFilm && !isSeekable && !isSeekingForced_) {
        // A host that sends films only from their beginning. The player reads over what lies before a place
        // when it is told to, and hears that only while it opens. A live stream, which has no length, would
        // stall.
        isSeekingForced_ = true;
        load();
        mpv_.resume(number);
        co_return;
    }
    const bool isBeginning = isHls && source_.start < firstPlaceInSegments;
    if (source_.start && (isLive || isBeginning || (isFilm && source_.start >= length))) {
        source_.start.reset();
        target_.reset();
        mpv_.setProperty("start", "none");
        emit position(position_ = 0ms);
    }
    isHls_ = isHls;
    isLive_ = isLive;
    // Such a file has no index: its reader lands between two whole pictures, and would show only the next one.
    mpv_.setProperty("hr-seek-demuxer-offset", format == QLatin1String("mpegts") ? 5 : 0);
    ownTracks_ = subtitles_.withThoseBeside(ownTracks);
    // Always both: a number that was chosen for the film before may be none of this one's.
    mpv_.setProperty("aid", choices_.findIn(ownTracks_, TrackKind::audio));
    subtitles_.begin(choices_.findIn(ownTracks_, TrackKind::subtitles));
    held_ = number;
    if (mpv_.surface() == MpvHandle::Surface::expected)
        // Longer than any first frame takes: who starts a second time needs the next full picture of a
        // stream.
        surfaceLimit_.once(1500ms);
    else
        goOnLoading();
}

Task<> MpvPlayer::selectTrack(TrackKind kind, QString id) {
    choices_.remember(tracks_, kind, id);
    const QString track = id == "auto" ? choices_.findIn(ownTracks_, kind) : id;
    const Task<> chosen = kind == TrackKind::audio ? mpv_.setProperty("aid", track) : subtitles_.show(track);
    // For another track the player reads the last second anew, which may lie before the first place.
    if (isHls_ && !isLive_ && !idle_ && position_ < 2s)
        mpv_.command({"seek", seconds(std::max(firstPlaceInSegments - position_, 0ms)), "relative+exact"});
    return chosen;
}

void MpvPlayer::followSeeks() {
    connect(&mpv_, &MpvHandle::seekStarted, this, [this] { seekBegan_ = true; });
    connect(&mpv_, &MpvHandle::playbackRestarted, this, [this] {
        // What restarts before is an older seek that the newest one is about to overtake.
        if (seekBegan_)
            arriveAtPosition();
    });
}

Task<> MpvPlayer::arriveAtPosition() {
    // Whoever waited for the seek asks where playback is now.
    try {
        const milliseconds here = fromSeconds(co_await mpv_.property("time-pos"));
        const std::optional<milliseconds> target = seekBegan_ ? std::exchange(target_, {}) : std::nullopt;
        // Where the lengths in a list are rounded, its reader may pass over the whole picture before the place.
        if (isHls_ && target > firstPlaceInSegments && here > *target + 1s) {
            goTo(*target, std::min<milliseconds>(*target - firstPlaceInSegments, 10s));
            co_return;
        }
        emit position(here);
    } catch (const MpvError&) {
        // There is none at the end.
    }
    if (seekBegan_)
        arrive();
}

void MpvPlayer::arrive() {
    seekLimit_.stop();
    target_.reset();
    std::exchange(arrival_, Completer<>()).complete();
}

void MpvPlayer::goOnLoading() {
    surfaceLimit_.stop();
    if (!held_)
        return;
    isPictureMissing_ = mpv_.surface() != MpvHandle::Surface::ready;
    mpv_.resume(*std::exchange(held_, std::nullopt));
}

void MpvPlayer::loadForPicture() {
    if (idle_ || ended_ || !hasPicture(tracks_))
        return;
    // The picture would begin behind all that was read ahead, which in a stream can be a minute.
    source_.start = position_;
    load();
}

void MpvPlayer::setEnded(bool ended) {
    if (ended == ended_)
        return;
    ended_ = ended;
    emit completed(ended);
    updatePlaying();
    if (ended)
        arrive();
}

void MpvPlayer::updatePlaying() {
    const bool now = !paused_ && !idle_ && !ended_;
    if (toldPlaying_ != now) {
        toldPlaying_ = now;
        emit playing(now);
    }
}

void MpvPlayer::updateBuffering() {
    const bool now = starting_ || seeking_ || waitingForData_ || isHeld_;
    if (toldBuffering_ != now) {
        toldBuffering_ = now;
        emit buffering(now);
    }
}

void MpvPlayer::setReading(bool isReading) {
    memoryBefore_ = memoryInUse();
    if (isReading)
        memoryWatch_.every(250ms);
    else
        memoryWatch_.stop();
}

Task<> MpvPlayer::watchMemory() {
    // A stranger's list of segments may have no end, and the player library keeps all of it. No film takes so
    // much before anything of it is decoded.
    constexpr qint64 most = 1 << 30;
    const qint64 now = memoryInUse();
    memoryBefore_ = std::min(memoryBefore_, now);
    if (now - memoryBefore_ < most)
        co_return;
    setReading(false);
    logLine(QStringLiteral("影片占用内存过多，已停止读取"));
    mpv_.command({"stop"});
    if (opening_.isDone())
        setEnded(true);
    else
        opening_.fail(Failure(QStringLiteral("播放列表过大")));
    // By then it is freed.
    co_await clock_.wait(2s);
    returnFreeMemory();
}

QString MpvPlayer::setRequest(const MediaSource& source) {
    // Each opening sets all of them, so nothing of the last host reaches the next.
    const MediaRequest request = mediaRequest(source);
    const char* signIn = request.isPasswordVolunteered ? "basic" : "none";
    mpv_.setProperty("stream-lavf-o", QVariantMap{{"cookies", request.cookies}, {"auth_type", signIn}});
    // A list from the web must not play the person's own files.
    const bool hasFiles = isLocalFilePath(source.guide.address) || !isWebAddress(source.url);
    mpv_.command({"change-list", "demuxer-lavf-o", "append",
                  QStringLiteral("protocol_whitelist=udp,rtp,tcp,tls,data,http,httpproxy,https,crypto") +
                      (hasFiles ? ",file" : "")});
    mpv_.setProperty("force-seekable", isSeekingForced_);
    mpv_.setProperty("user-agent", request.userAgent);
    mpv_.setProperty("http-header-fields", request.fields);
    mpv_.setProperty("audio-files", source.audioUrl.isEmpty() ? QStringList() : QStringList(source.audioUrl));
    mpv_.setProperty("start", source.start ? seconds(*source.start) : QStringLiteral("none"));
    return request.address;
}

Task<> MpvPlayer::open(MediaSource source) {
    // The player library would also record the screen, or read from a device: all by an address that somebody
    // else may have chosen.
    for (QString* address : {&source.url, &source.audioUrl}) {
        if (!address->isEmpty() && !isWebAddress(*address) && !isLocalFilePath(*address))
            throw openingFailure(MPV_ERROR_LOADING_FAILED);
        // It knows "HTTP://…", as phones write it, in small letters only.
        if (isWebAddress(*address))
            address->replace(0, address->indexOf(':'), address->section(':', 0, 0).toLower());
    }
    std::exchange(opening_, Completer<>()).cancel();
    const Task<> opened = opening_.task();
    arrive();
    isHeld_ = false;
    setPaused(!source.autoPlay);
    isSeekingForced_ = isSeekingForced_ && source.url == source_.url;
    source_ = source;
    position_ = source.start.value_or(0ms);
    load();
    emit duration(0ms);
    emit position(position_);
    co_await opened;
}

void MpvPlayer::load() {
    const int run = ++run_;
    entry_ = 0;
    starting_ = true;
    target_ = source_.start;
    setReading(true);
    updateBuffering();
    setEnded(false);
    const QString address = setRequest(source_);
    separateSound_.follow(source_.audioUrl);
    subtitles_.follow(source_.guide.subtitles);
    const QString way = source_.guide.address.isEmpty() ? address : source_.guide.address;
    const auto file = localFileForPath(way);
    mpv_.command({"loadfile", file ? file->filePath() : way, "replace"}, [this, run](const QVariant& result) {
        if (run == run_)
            entry_ = result.toMap().value("playlist_entry_id").toLongLong();
    });
}

void MpvPlayer::bringSoundBack() {
    separateSound_.hope();
    // The sound service may have come back since, or another device is there.
    if (hasLostSound_)
        mpv_.command({"ao-reload"});
}

Task<> MpvPlayer::play() {
    bringSoundBack();
    if (ended_)
        seek(0ms);
    return setPaused(false);
}

Task<> MpvPlayer::pause() { return setPaused(true); }

Task<> MpvPlayer::setPaused(bool paused) {
    isPauseWanted_ = paused;
    // mpv tells of no pause that follows at once on being held.
    if (isHeld_ || (paused && standsStill_)) {
        paused_ = paused;
        updatePlaying();
    }
    return isHeld_ ? readyTask() : mpv_.setProperty("pause", paused);
}

void MpvPlayer::hold(bool isHeld) {
    if (std::exchange(isHeld_, isHeld) == isHeld)
        return;
    updateBuffering();
    if (!isPauseWanted_)
        mpv_.setProperty("pause", isHeld);
}

Task<bool> MpvPlayer::canSeekTo(milliseconds position) {
    if (!isSeekingForced_ || position >= position_)
        co_return true;
    const QVariantMap cache = (co_await knownValue("demuxer-cache-state")).toMap();
    for (const QVariant& range : cache["seekable-ranges"].toList())
        if (position >= fromSeconds(range.toMap()["start"]) && position <= fromSeconds(range.toMap()["end"]))
            co_return true;
    co_return false;
}

Task<> MpvPlayer::seek(milliseconds position) {
    if (idle_)
        co_return;
    bringSoundBack();
    const Task<> arrived = arrival_.task();
    target_ = position;
    goTo(position, 0ms);
    co_await arrived;
}

void MpvPlayer::goTo(milliseconds position, milliseconds lead) {
    const bool isBeginning = isHls_ && position < firstPlaceInSegments;
    if (isHls_)
        mpv_.setProperty("hr-seek-demuxer-offset", seconds(lead));
    const QVariantList command{"seek", seconds(isBeginning ? firstPlaceInSegments : position),
                               isBeginning ? "absolute+keyframes" : "absolute+exact"};
    mpv_.command(command, [this](const QVariant&) {
        seekBegan_ = false;
        seekLimit_.once(1s);
    });
}

Task<> MpvPlayer::setRate(double rate) { return mpv_.setProperty("speed", rate); }

Task<> MpvPlayer::setVolume(double volume) { return mpv_.setProperty("volume", volume); }

Task<> MpvPlayer::stop() {
    ++run_;
    separateSound_.follow({});
    subtitles_.follow({});
    entry_ = 0;
    opening_.cancel();
    arrive();
    starting_ = false;
    setReading(false);
    updateBuffering();
    const QVariantList command{"stop"};
    co_await mpv_.command(command);
}

Task<QByteArray> MpvPlayer::takeScreenshot() {
    const QVariantList command{"screenshot-raw", "video"};
    const QVariant reply = co_await mpv_.command(command);
    const Task<QByteArray> encoded = inBackground([picture = reply.toMap()] {
        const QByteArray pixels = picture["data"].toByteArray();
        const QImage image(reinterpret_cast<const uchar*>(pixels.constData()), picture["w"].toInt(),
                           picture["h"].toInt(), picture["stride"].toInt(), QImage::Format_RGB32);
        QByteArray png;
        QBuffer buffer(&png);
        buffer.open(QIODevice::WriteOnly);
        if (!image.save(&buffer, "PNG"))
            throw Failure(QStringLiteral("截图失败：无法获取图像数据"));
        return png;
    });
    co_return co_await encoded;
}
