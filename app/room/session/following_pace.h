#pragma once

#include "app/room/session/sync_decisions.h"

#include <deque>

/// Keeps a film where another one is that plays elsewhere, without jumps.
///
/// The other one tells once a second where it is; that comes late, never early, so of the last few words the
/// one that is furthest on holds. While the film is apart from there, it plays a little faster or slower: by
/// 4 %, or 8 % for a few seconds, with voices as high as ever. When nothing is heard of the other one any
/// more, it plays as always.
class FollowingPace {
public:
    /// The other one is there, and goes on at a speed.
    void hearOther(milliseconds position, double speed, milliseconds now);
    /// The other one did something, and where it is then is still to be heard.
    void forgetOther();
    /// Each picture that the film shows.
    void noteOwn(milliseconds position, milliseconds now);

    /// What to multiply the film's speed by from now on. To be asked a few times a second.
    double next(milliseconds now);

private:
    std::deque<FilmPlace> heard_;
    /// Where the film is itself, since it was asked for last.
    std::optional<FilmPlace> own_;
    double pace_ = 1;
};
