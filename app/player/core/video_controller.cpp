#include "app/player/core/video_controller.h"

#include "platform/text/local_path.h"

template <class Value> auto VideoController::store(Value VideoValue::*member) {
    return [this, member](const Value& value) {
        value_.*member = value;
        emit changed();
    };
}

VideoController::VideoController(Clock& clock)
    : player_(clock, {{"hwdec", "auto-safe"}}) {
    // These players show no subtitles but those that are added.
    player_.selectTrack(TrackKind::subtitles, QStringLiteral("no"));
    connect(&player_, &MpvPlayer::playing, this, store(&VideoValue::playing));
    connect(&player_, &MpvPlayer::buffering, this, store(&VideoValue::buffering));
    connect(&player_, &MpvPlayer::completed, this, store(&VideoValue::completed));
    connect(&player_, &MpvPlayer::position, this, store(&VideoValue::position));
    connect(&player_, &MpvPlayer::duration, this, store(&VideoValue::duration));
    connect(&player_, &MpvPlayer::live, this, store(&VideoValue::isLive));
    connect(&player_, &MpvPlayer::rate, this, store(&VideoValue::playbackSpeed));
    connect(&player_, &MpvPlayer::size, this, store(&VideoValue::size));
    connect(&player_, &MpvPlayer::volume, this,
            [set = store(&VideoValue::volume)](double percent) { set(percent / 100); });
    connect(&player_, &MpvPlayer::tracks, this, [this](const QVariantList& tracks) {
        audioStreams_ = mediaTracks(tracks, TrackKind::audio);
        value_.hasPicture = hasPicture(tracks);
        emit audioStreamsChanged();
    });
    connect(&player_, &MpvPlayer::chosenAudio, this, [this](const QString& id) {
        activeAudioStream_ = id;
        emit audioStreamsChanged();
    });
}

QString VideoController::playableAddress(const QString& address) {
    if (isLocalFilePath(address) || isWebAddress(address))
        return address;
    // mpv cannot read what is built into the program.
    asset_.reset(QTemporaryFile::createNativeFile(":/" + address));
    if (!asset_)
        throw Failure(QStringLiteral("当前播放器内核不支持此链接"));
    return asset_->fileName();
}

Task<> VideoController::initialize(MediaSource source) {
    value_.initialized = value_.isLive = false;
    externalSubtitle_.clear();
    source.url = playableAddress(source.url);
    source.audioUrl.clear();
    co_await player_.open(source);
    value_.initialized = true;
    emit changed();
}

Task<> VideoController::setVolume(double volume) {
    return player_.setVolume(std::clamp(volume, 0.0, 1.0) * 100);
}

Task<> VideoController::setActiveAudioStream(QString id) { return player_.selectTrack(TrackKind::audio, id); }

Task<> VideoController::setExternalSubtitle(QString path) {
    const QVariant before = externalSubtitle_;
    if (!path.isEmpty()) {
        // The one before stays until the new one is there.
        const QVariantList add{"sub-add", path, "select"};
        co_await mpv().command(add);
        externalSubtitle_ = co_await mpv().property("sid");
    } else {
        externalSubtitle_.clear();
    }
    if (before.isValid()) {
        const QVariantList remove{"sub-remove", before};
        co_await mpv().command(remove);
    }
}
