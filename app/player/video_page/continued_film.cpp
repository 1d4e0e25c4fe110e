#include "app/player/video_page/continued_film.h"

#include "app/core/notices.h"

void ContinuedFilm::startAt(milliseconds position) {
    start_ = position;
    emit changed();
}

void ContinuedFilm::setPlayer(RoomPlayerHandle* player) {
    player_ = player;
    emit changed();
}

void ContinuedFilm::noteSpeed(double speed) {
    speed_ = speed;
    emit changed();
}

void ContinuedFilm::holdPlace() {
    // One that still opens is nowhere yet: what it was to go on with holds for the next.
    if (player_ && player_->isOpen())
        goOnAt(player_->position(), player_->isPlaying());
}

void ContinuedFilm::noteAddress() { givenAt_ = context().get<Clock>().elapsed(); }

Task<> ContinuedFilm::breakOff() {
    if (player_->hasOpened()) {
        // Who has tried once more wants to see it, and no longer waits for data.
        const bool wasPaused = player_->isBuffering() && !player_->isPlaying();
        goOnAt(player_->position(), !wasPaused);
    }
    // For a host in trouble the player waits by itself. What has just been given has another reason to fail.
    const bool isHostAway = co_await player_->findWhetherHostIsAway();
    if (!isHostAway && context().get<Clock>().elapsed() - givenAt_ > 1min)
        emit addressEnded();
}

void ContinuedFilm::goOnAt(milliseconds position, bool isPlaying) {
    resume_ = Resume{position, isPlaying, speed_};
    startAt(position);
}

Task<> ContinuedFilm::resumePlayback() {
    if (!resume_ || !player_)
        co_return;
    // Whatever opens next begins where it likes.
    const Resume resume = *std::exchange(resume_, std::nullopt);
    try {
        if (std::chrono::abs(player_->position() - resume.position) > 500ms)
            co_await player_->seekTo(resume.position);
        if (player_)
            co_await player_->setSpeed(resume.speed);
        if (player_ && resume.isPlaying)
            co_await player_->play();
        else if (player_)
            co_await player_->pause();
    } catch (const Failure&) {
        context().get<Notices>().showErrorToast(QStringLiteral("恢复播放位置失败，请手动调整进度"));
    }
}
