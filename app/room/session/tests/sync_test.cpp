/*
 * Checks the parts that keep one person's playback together with the room's. The decisions to
 * queue or apply a target are plain functions and are tested by tables of cases. The pending seek,
 * the snapshot tracker and the event gate depend on time and run on a test clock moved by hand,
 * while the pace is tried in a small simulation of two players. Most edge cases sit exactly on a
 * limit, so a changed comparison or constant shows up here.
 */
#include "app/room/session/following_pace.h"
#include "app/room/session/pending_remote_seek.h"
#include "app/room/session/player_event_gate.h"
#include "app/room/session/snapshot_request_tracker.h"
#include "app/room/session/sync_decisions.h"

#include <gtest/gtest.h>

namespace {

using Queue = SyncQueueAction;
using Apply = SyncApplyAction;

// The cases say how long ago something happened; the decisions want points in time. Now is fixed
// at 100 s, so a seek 2500 ms ago becomes 97.5 s, and no value stays no value.
SyncMoment moment(milliseconds current, std::optional<milliseconds> seekAgo = {},
                  std::optional<milliseconds> bufferingAgo = {}, SyncThresholds thresholds = {3s, 2s, 3s}) {
    const milliseconds now = 100s;
    const auto at = [now](std::optional<milliseconds> ago) {
        return ago ? std::optional(now - *ago) : std::nullopt;
    };
    return {now, current, thresholds, at(seekAgo), at(bufferingAgo)};
}

TEST(SyncDecisions, AVoiceCallIsDisturbedLess) {
    // In order: the rest after a seek, the rest after buffering, and the distance that is near
    // enough. A call stretches the last one by ten thirds, so 3 s become 10 s and 10 s become
    // 33.333 s.
    EXPECT_EQ(syncThresholds(false, 3s), (SyncThresholds{3s, 2s, 3s}));
    EXPECT_EQ(syncThresholds(true, 3s), (SyncThresholds{8s, 5s, 10s}));
    EXPECT_EQ(syncThresholds(true, 10s).nearEnough, 33'333ms);
}

TEST(SyncDecisions, QueueKeepsOnlyWhatIsWorthIt) {
    struct Case {
        const char* what;
        SyncMoment moment;
        SyncTarget target;
        std::optional<SyncTarget> pending;
        std::optional<milliseconds> pausedUntil;
        SyncQueueDecision expected;
    };
    // A refusal also says how long it still holds: a seek 2.5 s ago with 3 s of rest leaves 500
    // ms, and a pause until 130 s leaves 30 s. Forced targets pass both, and a target already
    // waiting lets the next one through soon after a seek. Less than 500 ms of difference is not
    // worth queueing.
    const Case cases[] = {
        {"near", moment(10s), {10'400ms}, {}, {}, {Queue::ignoreNearCurrent}},
        {"far enough", moment(10s), {10'500ms}, {}, {}, {Queue::accept}},
        {"the same again", moment(10s), {20s}, SyncTarget{20s, true}, {}, {Queue::ignoreDuplicatePending}},
        {"the same, but forced", moment(10s), {20s, true}, SyncTarget{20s}, {}, {Queue::accept}},
        {"soon after a seek", moment(10s, 2500ms), {20s}, {}, {}, {Queue::ignoreSeekStabilization, 500ms}},
        {"with one waiting", moment(10s, 2500ms), {20s}, SyncTarget{19s}, {}, {Queue::accept}},
        {"after buffering", moment(10s, {}, 1s), {20s}, {}, {}, {Queue::ignoreBufferingStabilization, 1s}},
        {"given up", moment(10s), {20s}, {}, 130s, {Queue::ignoreChasePaused, 30s}},
        {"given up, but forced", moment(10s, 0s), {20s, true}, {}, 130s, {Queue::accept}},
    };
    for (const Case& one : cases)
        EXPECT_EQ(decideSyncQueue(one.moment, one.target, one.pending, one.pausedUntil), one.expected)
            << one.what;
}

TEST(SyncDecisions, ApplyWaitsForThePlayer) {
    struct Case {
        const char* what;
        SyncMoment moment;
        std::optional<SyncTarget> target;
        SyncPlayer player;
        Apply expected;
    };
    // The limit is inclusive: 3 s apart is in sync, one millisecond more is a seek. A forced
    // target uses 500 ms instead and does not wait after a seek or buffering, but even it waits
    // for a player that is not ready or is buffering now. A rest of 3 s is over when exactly 3 s
    // have passed.
    const Case cases[] = {
        {"nothing", moment(0s), {}, {}, Apply::nothingPending},
        {"within the tolerance", moment(10s), SyncTarget{13s}, {}, Apply::alreadyInSync},
        {"beyond it", moment(10s), SyncTarget{13'001ms}, {}, Apply::seek},
        {"in a voice call",
         moment(10s, {}, {}, syncThresholds(true, 3s)),
         SyncTarget{20s},
         {},
         Apply::alreadyInSync},
        {"forced and near", moment(10s), SyncTarget{10'499ms, true}, {}, Apply::alreadyInSync},
        {"forced", moment(10s, 1s, 1s), SyncTarget{10'500ms, true}, {}, Apply::seek},
        {"after a seek", moment(10s, 1s), SyncTarget{20s}, {}, Apply::deferSeekStabilization},
        {"after buffering", moment(10s, 3s, 1s), SyncTarget{20s}, {}, Apply::deferBufferingStabilization},
        {"no player", moment(10s), SyncTarget{20s, true}, {.isReady = false}, Apply::deferPlayerNotReady},
        {"buffering", moment(10s), SyncTarget{20s, true}, {.isBuffering = true}, Apply::deferBuffering},
        {"no picture",
         moment(10s),
         SyncTarget{20s},
         {.hasConfirmedPicture = false},
         Apply::deferPictureNotVerified},
    };
    for (const Case& one : cases)
        EXPECT_EQ(decideSyncApply(one.moment, one.target, one.player).action, one.expected) << one.what;
}

TEST(PendingRemoteSeek, MovesOnWithTheOwnerAndGivesUpInTheEnd) {
    TestClock clock;
    int attempts = 0;
    bool isSettled = false;
    // The comma counts the attempt first and then returns whether it settled. Both are captured by
    // reference, so the test can let a later attempt succeed.
    PendingRemoteSeek pending(clock, [&] { return ++attempts, isSettled; });
    // The target moves on at the owner's speed: 1.5 s at double speed add 3 s to 10 s. The next
    // one has speed 0 and stays at 20 s.
    pending.set({10s, true}, 2);
    clock.advance(1500ms);
    EXPECT_EQ(pending.targetNow()->position, 13s);
    // The new target is not forced itself, but it replaces a forced one that was never carried
    // out, so the force is kept.
    pending.set({20s}, 0);
    EXPECT_TRUE(pending.target()->isForced);
    pending.scheduleRetry();
    clock.advance(5s);
    EXPECT_EQ(pending.targetNow()->position, 20s);
    // Five attempts fail in the first five seconds; the sixth settles, drops the target and ends
    // the retries.
    isSettled = true;
    clock.advance(5s);
    EXPECT_EQ(attempts, 6);
    EXPECT_FALSE(pending.target());

    isSettled = false;
    pending.set({1s, true}, 1);
    pending.scheduleRetry();
    // The count starts anew for a new target. After 20 vain attempts it is given up, which makes
    // 26 with the six from before.
    clock.advance(19s);
    EXPECT_TRUE(pending.target());
    EXPECT_FALSE(pending.hasGivenUp());
    clock.advance(10s);
    EXPECT_FALSE(pending.target());
    EXPECT_TRUE(pending.hasGivenUp());
    EXPECT_EQ(attempts, 26);
}

TEST(FollowingPace, BringsFilmsTogetherAndThenLeavesThemAlone) {
    struct Case {
        const char* what;
        // Milliseconds at the start; negative when this player is ahead.
        double behind;
        /// Of the other's words, one after the other.
        std::vector<double> delays;
        double speed;
        /// Seconds until they are together.
        int limit;
    };
    const Case cases[] = {
        {"behind", 300, {0}, 1, 10},
        {"ahead", -300, {0}, 1, 10},
        {"hardly apart", 20, {0}, 1, 0},
        {"some words are held up", 100, {30, 90, 400, 10, 150, 0, 60}, 1, 10},
        {"most words are held up", 0, {400, 400, 400, 0}, 1, 0},
        {"a full line holds up six in a row", 0, {0, 400, 350, 300, 380, 320, 400}, 1, 0},
        {"faster than usual", 200, {0}, 2, 6},
        {"far behind", 2500, {0, 50}, 1, 80},
    };
    for (const Case& one : cases) {
        FollowingPace follower;
        // Positions are in milliseconds of the film. Each turn of the loop is 10 ms of real time,
        // and only the own position is changed by the pace.
        double pace = 1, other = 60'000, own = other - one.behind;
        int turns = 0;
        for (int now = 0; now < 120'000; now += 10) {
            other += 10 * one.speed;
            own += 10 * one.speed * pace;
            // One word arrives each second and the delays repeat in a circle. A late word names
            // the place where the other was when it was sent, so the delay is multiplied by the
            // speed.
            if (now % 1000 == 0) {
                const double delay = one.delays[size_t(now / 1000) % one.delays.size()];
                follower.hearOther(milliseconds(int(other - delay * one.speed)), one.speed,
                                   milliseconds(now));
            }
            // A busy machine notes every other picture late.
            if (now % 40 == 0)
                follower.noteOwn(milliseconds(int(own - (now % 80 ? 15 : 0))), milliseconds(now));
            if (now % 500 == 0) {
                const double next = follower.next(milliseconds(now));
                // Counts direct changes from too fast to too slow or back, such as 1.04 followed
                // by 0.96. A step through exactly 1 gives a product of 0 and does not count.
                turns += (next - 1) * (pace - 1) < 0;
                pace = next;
                // At most 8 % off when less than 600 ms apart, and 4 % beyond that. From 2500 ms
                // behind, 4 % closes 1900 ms in 47.5 s and 8 % the rest in 7.5 s, so the limit of
                // 80 s leaves room for a careful start.
                EXPECT_LE(std::abs(pace - 1), std::abs(other - own) < 600 ? 0.081 : 0.041) << one.what;
            }
            // From the limit on, the two must stay together in each step, not just reach each
            // other once. The assertion ends the test, as later steps would only repeat the
            // failure.
            if (now >= one.limit * 1000)
                ASSERT_LT(std::abs(other - own), 45) << one.what << " after " << now;
        }
        EXPECT_EQ(turns, 0) << one.what << ": no swinging";
        EXPECT_EQ(pace, 1) << one.what;
    }
}

TEST(SnapshotRequestTracker, AcceptsNewsAndItsOwnAnswers) {
    TestClock clock;
    SnapshotRequestTracker tracker(clock);
    EXPECT_FALSE(tracker.acceptsSnapshot(0, "quality-1-1", 9)) << "nobody asked";
    EXPECT_EQ(tracker.nextRequestId(true), "");
    // The number given to `start` goes into the request ids, followed by a running number, so the
    // first id is "quality-2-1".
    tracker.start(2, {});
    const QString id = tracker.nextRequestId(true);
    EXPECT_EQ(id, "quality-2-1");
    clock.advance(1999ms);
    EXPECT_EQ(tracker.nextRequestId(true), "") << "the answer may still come";

    // The first number is the revision already known, the last that of the snapshot. Without an id
    // it must be newer, or carry no revision at all (0). With the tracker's own id the same
    // revision is enough, a foreign id is refused even when newer, and an older revision is
    // refused in any case.
    EXPECT_TRUE(tracker.acceptsSnapshot(7, "", 0));
    EXPECT_TRUE(tracker.acceptsSnapshot(7, "", 8));
    EXPECT_FALSE(tracker.acceptsSnapshot(7, "", 7));
    EXPECT_TRUE(tracker.acceptsSnapshot(7, id, 7));
    EXPECT_FALSE(tracker.acceptsSnapshot(7, "someone else", 8));
    EXPECT_FALSE(tracker.acceptsSnapshot(7, id, 6));
    // The outdated answer ended the open request, so a new id is given although no further time
    // has passed.
    EXPECT_EQ(tracker.nextRequestId(true), "quality-2-2") << "an outdated answer is asked for again";
}

TEST(SnapshotRequestTracker, MergesTheRoomWithWhatThePersonDid) {
    TestClock clock;
    // An anchor holds the position, whether it plays, and the speed.
    const PlaybackAnchor local{10s, false, 1};
    const PlaybackAnchor room{50s, true, 2};
    struct Case {
        const char* what;
        bool autoSync, isOwner;
        AnchorMerge snapshot, expected;
    };
    // The first member keeps the own pause and position but takes the room's speed. A pause
    // because the owner is offline is not taken over even by the owner, whereas a pause by the
    // owner is.
    const Case cases[] = {
        {"a member who had paused stays", true, false, {room, ""}, {{10s, false, 2}, "owner"}},
        {"the owner follows the service", true, true, {room, ""}, {room, ""}},
        {"without automatic sync", false, false, {room, ""}, {local, "owner"}},
        {"paused by nobody", true, true, {{50s, false, 2}, "owner_offline"}, {local, "owner"}},
        {"paused by the owner", true, false, {{50s, false, 2}, "owner"}, {{50s, false, 2}, "owner"}},
    };
    for (const Case& one : cases) {
        SnapshotRequestTracker tracker(clock);
        tracker.start(1, local);
        EXPECT_EQ(tracker.mergeAnchor(one.autoSync, one.isOwner, one.snapshot), one.expected) << one.what;
        EXPECT_EQ(tracker.restore(), one.expected.anchor) << one.what;
    }
}

TEST(SnapshotRequestTracker, StopsOncePlaybackIsSteadyWhereTheRoomIs) {
    TestClock clock;
    SnapshotRequestTracker tracker(clock);
    tracker.start(1, {});
    tracker.nextRequestId(true);
    // The place to reach moves on with the room: from 60 s at double speed it is 61 s after 500 ms
    // and 63 s after 1500 ms. Playback has to stay near it for a whole second, which starts with
    // the first report that fits.
    tracker.mergeAnchor(true, true, {{60s, true, 2}, ""});
    EXPECT_FALSE(tracker.checkAnchorReached(true, 10s, true)) << "too far away";
    clock.advance(500ms);
    EXPECT_FALSE(tracker.checkAnchorReached(true, 61s, true));
    clock.advance(900ms);
    EXPECT_FALSE(tracker.checkAnchorReached(true, 63s, true)) << "not for long enough";
    clock.advance(100ms);
    EXPECT_TRUE(tracker.checkAnchorReached(true, 63s, true));
    EXPECT_FALSE(tracker.isActive());
}

TEST(PlayerEventGate, PassesOnlyWhatTheNewestPlayerMeans) {
    TestClock clock;
    std::vector<milliseconds> positions;
    std::vector<bool> playing;
    PlayerEventGate gate(
        clock, [&](milliseconds position) { positions.push_back(position); },
        [&](bool isPlaying) { playing.push_back(isPlaying); });
    const int old = gate.startGeneration(true, 0s);
    gate.onReady(old, true, 0s);
    const int now = gate.startGeneration(false, 90s);
    // Forgets what the first player reported, so that only the second one's reports are judged.
    positions.clear();
    playing.clear();

    gate.onPosition(old, 5s);
    gate.onPlaying(now, true);
    gate.onReady(now, false, 0s);
    EXPECT_TRUE(positions.empty() && playing.empty()) << "it has not reached its start";
    // Reaching the start opens the gate. The earlier `true` is not passed on late; what goes out
    // is one position and one `false`.
    gate.onPosition(now, 90s);
    EXPECT_EQ(positions, std::vector<milliseconds>{90s});
    EXPECT_EQ(playing, std::vector{false});

    // The target of a seek counts as the position at once. Reports from elsewhere are dropped
    // until one comes near it; after that even a leap back to 10 s is believed.
    gate.onLocalSeek(600s);
    gate.onPosition(now, 91s);
    EXPECT_EQ(gate.lastPosition(), 600s) << "a report from before the seek";
    gate.onPosition(now, 600'300ms);
    gate.onPosition(now, 10s);
    EXPECT_EQ(gate.lastPosition(), 10s);
    gate.onLocalSeek(600s);
    // A seek that never arrives must not block the gate for good, so after 10 s the player's own
    // reports count again.
    clock.advance(10s);
    gate.onPosition(now, 20s);
    EXPECT_EQ(gate.lastPosition(), 20s) << "it never got there";
}

} // namespace
