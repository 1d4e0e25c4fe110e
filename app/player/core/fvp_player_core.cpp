#include "app/player/core/fvp_player_core.h"

FvpPlayerCore::FvpPlayerCore(Clock& clock)
    : VideoPlayerCore(clock, "FVP")
    , gate_(
          clock, "[LocalVideo]", [this] { return state_.buffering; }, [this] { return state_.position; }) {}

Task<> FvpPlayerCore::load(MediaSource source) {
    gate_.cancel();
    co_await VideoPlayerCore::load(source);
    gate_.start();
}

void FvpPlayerCore::release() {
    gate_.cancel();
    VideoPlayerCore::release();
}

VideoController& FvpPlayerCore::controller() const {
    if (!controller_)
        throw Cancelled();
    return *controller_;
}

std::vector<MediaTrack> FvpPlayerCore::audioTracks() const {
    std::vector<MediaTrack> tracks = {{.id = "no"}};
    if (controller_)
        tracks.insert(tracks.end(), controller_->audioStreams().begin(), controller_->audioStreams().end());
    return tracks;
}

QString FvpPlayerCore::currentAudioTrack() const {
    return controller_ ? controller_->activeAudioStream() : QStringLiteral("no");
}

Task<> FvpPlayerCore::selectAudioTrack(QString id) { co_await controller().setActiveAudioStream(id); }

Task<> FvpPlayerCore::showTrackOfMedia(QString id) {
    if (id == "no")
        co_await controller().setExternalSubtitle({});
}

Task<> FvpPlayerCore::showSubtitle(QString file, QString, QString) {
    co_await controller().setExternalSubtitle(file);
}
