#include "app/room/session/following_pace.h"

namespace {

/// A line that is hardly faster than the film holds up many in a row.
constexpr size_t wordsKept = 12;
constexpr size_t wordsForCertainty = 4;
constexpr milliseconds longestSilence = 3s;
/// For long, and for the few seconds that it takes to make up for half a second.
constexpr double gentleChange = 0.04;
constexpr double briefChange = 0.08;
/// Begins above the first and goes on down to the second, so that it is not always at it.
constexpr milliseconds apart = 25ms;
constexpr milliseconds together = 8ms;

} // namespace

void FollowingPace::hearOther(milliseconds position, double speed, milliseconds now) {
    if (!heard_.empty() && heard_.back().speed != speed)
        heard_.clear();
    heard_.push_back({position, speed, now});
    if (heard_.size() > wordsKept)
        heard_.pop_front();
}

void FollowingPace::forgetOther() {
    heard_.clear();
    own_.reset();
}

void FollowingPace::noteOwn(milliseconds position, milliseconds now) {
    if (heard_.empty())
        return;
    // A picture, too, is noted late and never early.
    if (own_)
        position = std::max(position, own_->positionAt(now));
    own_ = {position, heard_.back().speed * pace_, now};
}

double FollowingPace::next(milliseconds now) {
    const auto own = std::exchange(own_, std::nullopt);
    if (!own || now - heard_.back().at > longestSilence)
        return pace_ = 1;
    milliseconds other{};
    for (const FilmPlace& word : heard_)
        other = std::max(other, word.positionAt(now));
    const milliseconds behind = other - own->positionAt(now);
    // Who is ahead of late words may be nowhere near; right after a jump the film itself often holds them up.
    const bool isCertain = behind > 0ms || heard_.size() >= wordsForCertainty;
    if (!isCertain || std::chrono::abs(behind) < (pace_ == 1 ? apart : together))
        return pace_ = 1;
    const double most = std::chrono::abs(behind) < unnoticeableDifference ? briefChange : gentleChange;
    // Twice a second this takes a third of what is left.
    return pace_ = 1 + std::clamp(double(behind.count()) / 1500, -most, most);
}
