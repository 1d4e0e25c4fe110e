#include "app/room/session/following_pace.h"

#include "app/room/session/sync_decisions.h"

namespace {

constexpr size_t wordsKept = 5;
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
    behind_.reset();
}

void FollowingPace::noteOwn(milliseconds position, milliseconds now) {
    if (heard_.empty() || now - heard_.back().at > 3s)
        return;
    milliseconds there{};
    for (const Word& word : heard_)
        there = std::max(there, positionAfter(word.position, now - word.at, word.speed));
    behind_ = std::min(behind_.value_or(there - position), there - position);
}

double FollowingPace::next() {
    const auto behind = std::exchange(behind_, std::nullopt);
    if (!behind || std::chrono::abs(*behind) < (pace_ == 1 ? apart : together))
        return pace_ = 1;
    const double most = std::chrono::abs(*behind) < unnoticeableDifference ? briefChange : gentleChange;
    // Twice a second this takes a third of what is left.
    return pace_ = 1 + std::clamp(double(behind->count()) / 1500, -most, most);
}
