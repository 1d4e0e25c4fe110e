#include "app/player/page/player_gestures.h"

namespace {

constexpr milliseconds doubleTapTime = 250ms;
constexpr milliseconds holdTime = 500ms;
/// A hand is never quite still.
constexpr double slop = 12;
constexpr double doubleTapDistance = 40;

} // namespace

void PlayerGestures::press(double x, double y) {
    const QPointF place(x, y);
    const bool isSecond = singleTap_.isActive() && (place - start_).manhattanLength() < doubleTapDistance;
    singleTap_.stop();
    gesture_ = isSecond ? Gesture::secondPress : Gesture::pressed;
    start_ = last_ = place;
    if (!isSecond)
        hold_.once(holdTime);
}

void PlayerGestures::startHold() {
    gesture_ = Gesture::hold;
    emit holdStarted();
}

void PlayerGestures::move(double x, double y) {
    const QPointF place(x, y);
    const QPointF way = place - start_;
    const bool leaves = std::max(std::abs(way.x()), std::abs(way.y())) > slop;
    if (gesture_ == Gesture::pressed && leaves) {
        hold_.stop();
        start_ = last_ = place;
        gesture_ = std::abs(way.x()) > std::abs(way.y()) ? Gesture::horizontal : Gesture::vertical;
        if (gesture_ == Gesture::horizontal)
            emit horizontalDragStarted();
    } else if (gesture_ == Gesture::horizontal) {
        emit horizontalDragged(way.x());
    } else if (gesture_ == Gesture::vertical) {
        emit verticalDragged(x, y - last_.y());
    }
    last_ = place;
}

void PlayerGestures::release() {
    hold_.stop();
    switch (std::exchange(gesture_, Gesture::none)) {
    case Gesture::pressed:
        // A second tap may follow, and means something else.
        singleTap_.once(doubleTapTime);
        break;
    case Gesture::secondPress:
        emit doubleTapped(last_.x());
        break;
    case Gesture::hold:
        emit holdEnded();
        break;
    case Gesture::horizontal:
        emit horizontalDragEnded();
        break;
    case Gesture::vertical:
    case Gesture::none:
        break;
    }
}

void PlayerGestures::cancel() {
    hold_.stop();
    const Gesture gesture = std::exchange(gesture_, Gesture::none);
    if (gesture == Gesture::hold)
        emit holdEnded();
    else if (gesture == Gesture::horizontal)
        emit horizontalDragCancelled();
}
