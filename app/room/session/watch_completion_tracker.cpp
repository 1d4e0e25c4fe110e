/*
 * Adds up how long each episode was really played today, decides when it counts as watched, and
 * tells the service. Each tick first settles which film it belongs to, then adds the time since
 * the last tick, then judges the episode. The totals are kept by episode and saved in the
 * preferences under a key for the person and the room; the constructor reads them back and the
 * destructor writes them. A finished episode is reported at once and again at the end with its
 * full time, while an unfinished one is reported only at the end and only if enough was watched.
 */
#include "app/room/session/watch_completion_tracker.h"

#include "app/core/user_key.h"
#include "platform/text/log.h"

#include <cmath>

namespace {

/// The day without leading zeros, as older versions wrote it.
QString todayDateKey(const QDateTime& now) {
    const QDate day = now.date();
    return QStringLiteral("%1-%2-%3").arg(day.year()).arg(day.month()).arg(day.day());
}

/// Belongs to no tracker, which may be gone by the time of the answer.
Task<Json> sendReport(AuthSession& session, Json report) {
    try {
        const HttpReply reply = co_await session.sendAuthorized(
            QStringLiteral("/api/watch/complete"), QStringLiteral("POST"), report, milliseconds(8s));
        // Any other status ends like a failure, with a null answer. The caller then has no counts
        // but goes on.
        if (reply.status == 200)
            co_return reply.json().value_or(Json());
    } catch (const Failure& error) {
        logLine(QStringLiteral("观影上报失败(静默): ") + error.message());
    }
    co_return Json();
}

// Drops the answer, as nobody is left to read it, and keeps the inner task alive in its own frame
// until that is done.
Task<> finishReport(AuthSession& session, Json report) {
    const Task<Json> sent = sendReport(session, std::move(report));
    co_await sent;
}

// A count that is missing or no number stays empty, so it is not mistaken for a real 0.
std::optional<qint64> countIn(const Json& reply, const char* key) {
    const Json& value = valueAt(reply, key);
    return value.is_number() ? std::optional(value.get<qint64>()) : std::nullopt;
}

} // namespace

QVariantMap WatchCompletionReport::toVariant() const {
    return {{"videoName", videoName},
            {"episode", episode},
            {"playedSeconds", playedSeconds},
            {"withCompany", withCompany},
            {"totalCount", totalCount ? QVariant(*totalCount) : QVariant()},
            {"todayCount", todayCount ? QVariant(*todayCount) : QVariant()}};
}

// The key is made from the member `roomCode_`, since the parameter has been moved away by then.
// `roomCode_` must be declared before `statsKey_`, as members are initialised in the order of
// declaration.
WatchCompletionTracker::WatchCompletionTracker(Clock& clock, AuthSession& session, Preferences& preferences,
                                               PendingWork& pending, QString roomCode, QString videoName)
    : clock_(clock)
    , session_(session)
    , preferences_(preferences)
    , pending_(pending)
    , roomCode_(std::move(roomCode))
    , videoName_(std::move(videoName))
    , statsKey_(userKey(preferences, session, QStringLiteral("watch_tracker_v1_") + roomCode_)) {
    restoreToday();
}

WatchCompletionTracker::~WatchCompletionTracker() {
    // Reporting comes before saving because a report may settle an episode's name, and that name
    // has to be saved with it.
    for (const auto& [episode, watched] : watched_)
        reportRest(episode);
    saveDailyStats();
}

// Sends a finished episode in any case, an unfinished one from 300,000 ms, which is five minutes.
// The task goes to the pending work, so it does not depend on this object's life.
void WatchCompletionTracker::reportRest(int episode) {
    const bool isCompleted = completed_.contains(episode);
    if (isCompleted || watched_[episode].played >= 300'000)
        pending_.add(finishReport(session_, reportOf(episode, isCompleted)));
}

void WatchCompletionTracker::restoreToday() {
    const Json record = parseJson(preferences_.text(statsKey_).value_or(QString())).value_or(Json());
    if (!record.is_object())
        return;
    // Totals count for one day only; a record of another day is removed, not carried over.
    if (textAt(record, "date") != todayDateKey(clock_.now())) {
        preferences_.remove(statsKey_);
        return;
    }
    const auto each = [&](const char* name, qint64 Watched::*total) {
        for (const auto& [episode, value] : objectAt(record, name).items()) {
            bool isNumber = false;
            const int index = QString::fromStdString(episode).toInt(&isNumber);
            // Keys that are no whole number and values that are no number are skipped, so a
            // damaged entry does not spoil the others.
            if (isNumber && value.is_number())
                watched_[index].*total += value.get<qint64>();
        }
    };
    each("played", &Watched::played);
    each("together", &Watched::together);
    for (auto& [episode, watched] : watched_) {
        const std::string key = std::to_string(episode);
        watched.film = textAt(objectAt(record, "films"), key.c_str());
        watched.name = textAt(objectAt(record, "names"), key.c_str());
        // A record without numbers falls back to the episode plus one. Reports subtract one again,
        // so episode 0 is still reported as 0.
        watched.number = int(intAt(objectAt(record, "numbers"), key.c_str(), episode + 1));
    }
    for (const Json& episode : listAt(record, "completed"))
        if (episode.is_number_integer())
            completed_.insert(episode.get<int>());
    // What was finished earlier today has been reported then and must not be announced again after
    // entering the room once more.
    reported_ = completed_;
}

// Stamped with the day of saving. Empty names and a time together of 0 are left out, as restoring
// gives the same without them.
void WatchCompletionTracker::saveDailyStats() {
    Json record{{"date", todayDateKey(clock_.now())},
                {"played", Json::object()},
                {"together", Json::object()},
                {"films", Json::object()},
                {"names", Json::object()},
                {"numbers", Json::object()},
                {"completed", Json(completed_)}};
    for (const auto& [episode, watched] : watched_) {
        const std::string key = std::to_string(episode);
        record["played"][key] = watched.played;
        record["numbers"][key] = watched.number;
        if (!watched.film.isEmpty())
            record["films"][key] = watched.film;
        if (!watched.name.isEmpty())
            record["names"][key] = watched.name;
        if (watched.together > 0)
            record["together"][key] = watched.together;
    }
    preferences_.setRecord(statsKey_, record);
}

void WatchCompletionTracker::onTick(const WatchTick& tick) {
    const milliseconds now = clock_.elapsed();
    // Must come before time is added, or the seconds of a new film would go to the old one in its
    // place.
    noteFilm(tick);
    memberCount_ = tick.memberCount;
    // Moves on with paused ticks too, so the length of a pause is not counted when playing starts
    // again.
    const auto last = std::exchange(lastTickAt_, now);
    // The time since the last tick belongs to another episode, so the first tick of an episode
    // neither adds time nor judges.
    if (std::exchange(episode_, tick.episode) != tick.episode)
        return;
    if (tick.playing && last)
        accumulate(tick, now - *last);
    // With an unknown duration both limits in `judge` would be 0, and the episode would be
    // finished at once.
    if (tick.duration > 0ms)
        judge(tick);
}

void WatchCompletionTracker::noteFilm(const WatchTick& tick) {
    Watched& watched = watched_[tick.episode];
    // An episode without a noted film just takes the name. If another was noted, its time is
    // reported before it is wiped, and both marks are removed so that the new film can be finished
    // and reported itself.
    if (!watched.film.isEmpty() && watched.film != tick.film) {
        reportRest(tick.episode);
        watched = {};
        completed_.erase(tick.episode);
        reported_.erase(tick.episode);
    }
    watched.film = tick.film;
    watched.number = tick.number;
}

void WatchCompletionTracker::accumulate(const WatchTick& tick, milliseconds sinceLast) {
    // At most 2 s count for one gap, so a machine that slept adds hardly anything. What is added
    // is time of the film: 1 s at double speed gives 2000 ms, and at speed 8 it gives 5000 ms
    // because of the upper limit.
    const auto elapsed = double(std::clamp(sinceLast, 0ms, 2000ms).count());
    const qint64 watched = std::llround(elapsed * std::clamp(tick.speed, 0.25, 5.0));
    Watched& episode = watched_[tick.episode];
    episode.played += watched;
    if (tick.memberCount >= 2)
        episode.together += watched;
    // Saves with the first time added and then at most every 20 s, so an abrupt end loses little
    // without writing on each tick.
    if (!lastSaveAt_ || clock_.elapsed() - *lastSaveAt_ >= 20s) {
        lastSaveAt_ = clock_.elapsed();
        saveDailyStats();
    }
}

void WatchCompletionTracker::judge(const WatchTick& tick) {
    const auto duration = double(tick.duration.count());
    // Both are needed: the position in the last tenth, and six tenths of the length really played.
    // For a film of 100 s that means 90 s and 60 s, so jumping to the end does not count.
    if (!completed_.contains(tick.episode) && double(tick.position.count()) >= 0.9 * duration &&
        double(watched_[tick.episode].played) >= 0.6 * duration) {
        logLine(QStringLiteral("观影判定: ✅ 完成 ep=%1 played=%2s/%3s")
                    .arg(tick.episode)
                    .arg(watched_[tick.episode].played / 1000)
                    .arg(tick.duration / 1s));
        // Marked before the report starts, so the next tick does not judge the episode again;
        // saved right after it, so the mark outlives an abrupt end.
        completed_.insert(tick.episode);
        onEpisodeCompleted(tick.episode);
        saveDailyStats();
    }
    // Holds off until five whole seconds or fewer are left, from 95 s in a film of 100 s. The
    // signal comes with each further tick until the result has been taken.
    if (hasPendingResult() && tick.duration / 1s - tick.position / 1s <= 5)
        emit finished();
}

Task<> WatchCompletionTracker::onEpisodeCompleted(int episode) {
    if (!reported_.insert(episode).second)
        co_return;
    const Watched watched = watched_[episode];
    // Company means at least half of the time played: of 61 s, 30.5 s must have been together. The
    // seconds are those at this moment and do not grow afterwards.
    WatchCompletionReport report{.videoName = videoName_,
                                 .episode = watched.number - 1,
                                 .playedSeconds = watched.played / 1000,
                                 .withCompany = watched.played > 0 && watched.together * 2 >= watched.played};
    // Offered before the service answers, so a slow or failed request holds nothing back. The
    // counts are added when they come.
    lastReport_ = report;
    isShown_ = false;
    const Json reply = co_await sendReport(session_, reportOf(episode, true));
    report.totalCount = countIn(reply, "total_count");
    report.todayCount = countIn(reply, "today_count");
    // Another episode may have been finished during the wait; its result must not be replaced by
    // this late answer.
    if (lastReport_ && lastReport_->episode == report.episode)
        lastReport_ = report;
}

Json WatchCompletionTracker::reportOf(int episode, bool isCompleted) {
    Watched& watched = watched_[episode];
    // The name is settled with the first report and used for all later ones, so renaming the room
    // does not give the same film a second record.
    if (watched.name.isEmpty())
        watched.name = videoName_;
    return {{"room_code", roomCode_},          {"episode", watched.number - 1},
            {"video_name", watched.name},      {"watch_seconds", watched.played / 1000},
            {"companion_count", memberCount_}, {"completed", isCompleted}};
}

std::optional<WatchCompletionReport> WatchCompletionTracker::takePendingResult() {
    if (!hasPendingResult())
        return {};
    // Each result is handed out once. It stays stored, and only a newly finished episode makes it
    // pending again.
    isShown_ = true;
    return lastReport_;
}
