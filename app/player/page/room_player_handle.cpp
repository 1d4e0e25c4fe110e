#include "app/player/page/room_player_handle.h"

#include "app/player/page/vantelo_video_player_state.h"

namespace {

QString chosenIn(const QVariantList& rows) {
    for (const QVariant& row : rows)
        if (row.toMap()["isChosen"].toBool())
            return row.toMap()["label"].toString();
    return {};
}

QString idIn(const QVariantList& rows, const QString& label) {
    for (const QVariant& row : rows)
        if (row.toMap()["label"] == label)
            return row.toMap()["id"].toString();
    return {};
}

} // namespace

RoomPlayerHandle::RoomPlayerHandle(VanteloVideoPlayerState& player)
    : QObject(&player)
    , player_(player) {}

bool RoomPlayerHandle::isOpen() const { return hasOpened() && player_.opening()->error().isEmpty(); }
bool RoomPlayerHandle::hasOpened() const { return player_.opening()->isInitialized(); }

bool RoomPlayerHandle::isPlaying() const { return player_.core().state().playing; }
bool RoomPlayerHandle::isBuffering() const { return player_.core().state().buffering; }
bool RoomPlayerHandle::hasEnded() const { return player_.core().state().completed; }
milliseconds RoomPlayerHandle::position() const { return player_.core().positionNow(); }
bool RoomPlayerHandle::isSeeking() const { return player_.seeking()->isOnItsWay(); }
milliseconds RoomPlayerHandle::duration() const { return player_.core().state().duration; }
bool RoomPlayerHandle::isLive() const { return player_.core().state().isLive; }
bool RoomPlayerHandle::isRefused() const { return player_.opening()->isRefused(); }
bool RoomPlayerHandle::isHostAway() const { return player_.opening()->isHostAway(); }
Task<bool> RoomPlayerHandle::findWhetherHostIsAway() { return player_.opening()->findWhetherHostIsAway(); }

bool RoomPlayerHandle::isSoundMissing() const {
    const QString sound = source().audioUrl;
    const BasePlayerCore& core = player_.core();
    return !sound.isEmpty() && core.features().separateAudio &&
           std::ranges::none_of(core.audioTracks(),
                                [&sound](const MediaTrack& track) { return track.file == sound; });
}

RoomPlayerHandle::TrackNames RoomPlayerHandle::trackNames() const {
    const PlayerTracks& tracks = *player_.tracks();
    const BasePlayerCore& core = player_.core();
    // A sound that is off may only be missing, and so may subtitles that nobody has switched off. Those in a
    // file are remembered elsewhere.
    const bool isHeard = core.currentAudioTrack() != "no";
    const PlayerSubtitles& files = *player_.subtitleFiles();
    const bool areOfMedia =
        files.selected() < 0 && (files.isOff() || core.currentSubtitleTrack() != QLatin1String("no"));
    return {isHeard ? chosenIn(tracks.audio()) : QString(),
            areOfMedia ? chosenIn(tracks.subtitles()) : QString()};
}

void RoomPlayerHandle::chooseTracks(const TrackNames& names) {
    PlayerTracks& tracks = *player_.tracks();
    const TrackNames now = trackNames();
    if (const QString id = idIn(tracks.audio(), names.sound); !id.isEmpty() && names.sound != now.sound)
        tracks.chooseAudio(id);
    if (const QString id = idIn(tracks.subtitles(), names.subtitles);
        !id.isEmpty() && names.subtitles != now.subtitles)
        tracks.chooseSubtitle(id);
}

double RoomPlayerHandle::speed() const { return player_.core().state().rate; }

QRectF RoomPlayerHandle::picture() const {
    const PlayerCoreState state = player_.core().state();
    QSizeF size(state.videoWidth.value_or(0), state.videoHeight.value_or(0));
    if (size.isEmpty() || !player_.showsWholePicture())
        size = player_.size();
    size.scale(player_.size(), Qt::KeepAspectRatio);
    return {QPointF(player_.width() - size.width(), player_.height() - size.height()) / 2, size};
}

bool RoomPlayerHandle::hasConfirmedFrame() const { return player_.core().stablePlaybackReached(); }

Task<> RoomPlayerHandle::play() { return player_.core().play(); }
Task<> RoomPlayerHandle::pause() { return player_.core().pause(); }
void RoomPlayerHandle::hold(bool isHeld) { player_.core().hold(isHeld); }
Task<> RoomPlayerHandle::seekTo(milliseconds position) { return player_.core().seek(position); }
Task<> RoomPlayerHandle::setSpeed(double speed) { return player_.applySpeed(speed); }
void RoomPlayerHandle::setPace(double pace) { player_.setPace(pace); }

MediaSource RoomPlayerHandle::source() const { return player_.opening()->source(); }

bool RoomPlayerHandle::isPlaylistMode() const { return player_.episodes()->isOn(); }
int RoomPlayerHandle::currentEpisodeIndex() const { return player_.episodes()->currentIndex(); }
QString RoomPlayerHandle::currentEpisodeName() const {
    return player_.episodes()->episodeName(currentEpisodeIndex());
}
Task<> RoomPlayerHandle::playNextEpisode() { return player_.playNextEpisode(); }
Task<> RoomPlayerHandle::jumpToEpisode(int index) { return player_.jumpToEpisode(index); }
Task<> RoomPlayerHandle::addDriveSubtitle(QVariantMap picked) {
    return player_.subtitleFiles()->addDriveSubtitle(picked);
}
Task<> RoomPlayerHandle::releaseCore() { return player_.releaseCore(); }
