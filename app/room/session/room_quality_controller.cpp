/*
 * Decides whether a film plays from the room's address or from one in a person's own quality, and
 * signals when the player has to change. An own choice or a new source starts loadQuality(), which
 * gets an address through resolve(), from the cache or the service, and stores it in resolved_.
 * Replies may come late, so generation_ goes up with each load, source change and return to the
 * room's quality, and a load that finds it changed drops its result. While resolved_ is empty, the
 * room's address counts.
 */
#include "app/room/session/room_quality_controller.h"

#include "app/room/record/room_playlist.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

const QString follow = QStringLiteral("follow");

bool isQuality(const QString& id) {
    static const QStringList qualities{follow, "original", "4k", "2k", "super", "high", "normal", "low"};
    return qualities.contains(id);
}

} // namespace

RoomQualityResolvedSource RoomQualityResolvedSource::fromJson(const Json& reply, milliseconds now) {
    RoomQualityResolvedSource resolved{
        .source = textAt(reply, "source"),
        .playable = {textAt(reply, "url"), parseHeadersJson(valueAt(reply, "headers"))},
        .resolution = textAt(reply, "resolution")};
    for (const Json& quality : listAt(reply, "qualities"))
        if (const QString id = textAt(quality, "resolution"); !id.isEmpty())
            resolved.offered.append(id);
    resolved.offered.removeDuplicates();
    // Without a value it is 20 seconds, so now + 20000 ms; 90 is cut to 60, and a negative number
    // becomes 0, which resolve() takes as expired at once.
    const double seconds = std::clamp(numberAt(reply, "valid_for_seconds", 20), 0.0, 60.0);
    resolved.expiresAt = now + milliseconds(qint64(seconds * 1000));
    return resolved;
}

RoomQualityController::RoomQualityController(Clock& clock, Preferences& preferences, QString preferenceKey,
                                             Fetch fetch)
    : clock_(clock)
    , preferences_(preferences)
    , preferenceKey_(std::move(preferenceKey))
    , fetch_(std::move(fetch))
    , choice_(preferences.text(preferenceKey_).value_or(follow)) {
    if (!isQuality(choice_))
        choice_ = follow;
    publish();
}

QString RoomQualityController::preferenceKeyFor(const QString& username, const QString& roomCode) {
    return QStringLiteral("room_quark_quality_v1:") + queryComponent(username) + ':' + roomCode;
}

void RoomQualityController::setSource(int episode, const QString& source) {
    // Naming the same film again must neither interrupt a load nor allow another retry.
    if (episode == episode_ && source == source_)
        return;
    episode_ = episode;
    source_ = source;
    resolved_.reset();
    ++generation_;
    hasRetried_ = false;
    // The empty list clears what the film before offered; leaving the argument out would keep it.
    publish(false, {}, QStringList());
    applySelectedQuality();
}

std::optional<OwnQualitySource> RoomQualityController::resolvedSource() const {
    return resolved_ && resolved_->source == source_ ? std::optional(resolved_->playable) : std::nullopt;
}

Task<> RoomQualityController::selectQuality(QString quality) {
    if (!isQuality(quality))
        co_return;
    hasRetried_ = false;
    choice_ = quality;
    preferences_.set(preferenceKey_, quality);
    if (isOwnQualityChosen()) {
        publish();
        co_await applySelectedQuality();
        co_return;
    }
    // Makes a load that is still under way drop its result, which would otherwise bring an own
    // quality back.
    ++generation_;
    const bool hadOwn = std::exchange(resolved_, std::nullopt).has_value();
    publish();
    if (hadOwn)
        emit playerChangeWanted(false);
}

Task<> RoomQualityController::refreshOptions() {
    // A running load is shared: a second one would raise generation_ and make the first drop the
    // address that it was to apply.
    if (!state_.isLoading() || !inFlight_)
        inFlight_ = loadQuality(choice_, false, true);
    return *inFlight_;
}

Task<> RoomQualityController::applySelectedQuality(bool force) {
    if (!isOwnQualityChosen() || !hasSource())
        return readyTask();
    inFlight_ = loadQuality(choice_, true, force);
    return *inFlight_;
}

Task<> RoomQualityController::loadQuality(QString quality, bool apply, bool force) {
    if (!hasSource())
        co_return;
    const int mine = ++generation_;
    publish(true);
    RoomQualityResolvedSource entry;
    try {
        entry = co_await resolve(quality, force);
    } catch (const Failure& error) {
        if (mine != generation_)
            co_return;
        logLine(QStringLiteral("获取画质失败: ") + error.message());
        const QString text = QStringLiteral("获取画质失败，请稍后重试");
        // resolved_ stays as it was, so a failed load doesn't take away an address that is in use.
        publish(false, text);
        emit failed(text);
        co_return;
    }
    if (mine != generation_)
        co_return;
    const auto before = resolvedSource();
    if (apply)
        resolved_ = entry;
    publish(false, {}, entry.offered);
    if (apply && before != entry.playable)
        emit playerChangeWanted(false);
}

Task<RoomQualityResolvedSource> RoomQualityController::resolve(QString quality, bool force) {
    // Copied before the wait, as source_ may change meanwhile; the reply is held against what was
    // asked for.
    const QString source = source_;
    const QString key = QStringLiteral("%1|%2|%3").arg(episode_).arg(source, quality);
    const auto cached = cache_.constFind(key);
    if (!force && cached != cache_.constEnd() && clock_.elapsed() < cached->expiresAt)
        co_return *cached;
    const Json reply = co_await fetch_(episode_, source, quality, force);
    RoomQualityResolvedSource entry = RoomQualityResolvedSource::fromJson(reply, clock_.elapsed());
    if (entry.source != source || entry.playable.url.isEmpty())
        throw Failure(QStringLiteral("视频来源已变化"));
    if (cache_.size() >= 20)
        cache_.clear();
    cache_.insert(key, entry);
    co_return entry;
}

Task<> RoomQualityController::applyOwnQualityOnce() {
    if (!isOwnQualityChosen())
        co_return;
    // The first failure since the last choice or source change sets the flag and goes on; the
    // second one gives up the own quality.
    if (std::exchange(hasRetried_, true))
        co_return fallBackToRooms();
    const auto before = resolvedSource();
    const Task<> loaded = applySelectedQuality(true);
    // Read after the load has begun, since that raises generation_ itself; an earlier reading
    // would never match below.
    const int mine = generation_;
    co_await loaded;
    if (mine != generation_)
        co_return;
    if (state_.error().isEmpty()) {
        // The same address once more; another one has asked for its player already.
        if (resolvedSource() == before)
            emit playerChangeWanted(true);
    } else if (resolved_) {
        // Only a stored own address leaves something to go back from; without one the room's
        // address counts already.
        fallBackToRooms();
    }
}

// choice_ and the saved preference stay, so the next source tries the own quality again.
void RoomQualityController::fallBackToRooms() {
    ++generation_;
    resolved_.reset();
    const QString text = QStringLiteral("当前画质暂不可用，已使用房间默认画质");
    publish(false, text);
    emit failed(text);
    emit playerChangeWanted(false);
}

void RoomQualityController::publish(bool isLoading, const QString& error,
                                    std::optional<QStringList> offered) {
    const auto resolved = resolvedSource();
    state_.setValue({.hasSource = hasSource(),
                     .choice = choice_,
                     .currentResolution = resolved ? resolved_->resolution : QString(),
                     .offered = offered.value_or(state_.offered()),
                     .isLoading = isLoading,
                     .error = error});
}
