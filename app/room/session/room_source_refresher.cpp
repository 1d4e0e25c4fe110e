/*
 * Decides what happens when the room's player cannot open a film or its address is running out.
 * The player asks obstacle() before it opens something and reports failures through signals; both
 * can lead to renew(), which tries the source here first and then the service. What is found goes
 * through take() into the shared RoomState and through share() to the others. The film may change
 * while a search waits, so a search carries the entry it began with; awaited_ marks the one that
 * the player is held back for.
 */
#include "app/room/session/room_source_refresher.h"

#include "app/room/record/room_playlist.h"
#include "platform/async/in_parallel.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

QString urlOf(const Json& film) { return textAt(film, "url"); }

// The audio address may stand under either key; "audio_url" wins, and "audioUrl" is read when it
// is missing.
bool hasSameAddresses(const Json& entry, const Json& other) {
    const auto audio = [](const Json& film) { return textAt(film, "audio_url", textAt(film, "audioUrl")); };
    return urlOf(entry) == urlOf(other) && audio(entry) == audio(other);
}

/// The same film, and nobody has found another address for it.
bool isUnchanged(const Json& film, const Json& before) {
    return isSameFilm(film, before) && hasSameAddresses(film, before);
}

} // namespace

RoomSourceRefresher::RoomSourceRefresher(Clock& clock, RoomState& state, RoomPlayer& player,
                                         RoomQualityController& quality, const VideoSources& sources,
                                         Service service)
    : clock_(clock)
    , state_(state)
    , player_(player)
    , quality_(quality)
    , sources_(sources)
    , service_(std::move(service))
    , retryInPlace_(clock,
                    [this] { player_.rebuildPlayer({.reason = QStringLiteral("bilibili_soft_retry")}); }) {
    player_.obstacle = [this] { return obstacle(); };
    connect(&player_, &RoomPlayer::failed, this, &RoomSourceRefresher::onPlayerFailure);
    connect(&player_, &RoomPlayer::retryWanted, this, &RoomSourceRefresher::onRetry);
    connect(&player_, &RoomPlayer::ready, this, [this] {
        forgetFailures();
        hasPlayed_ = true;
    });
    connect(&player_, &RoomPlayer::soundMissing, this, [this] {
        if (player_.hasNewerAddress())
            player_.openAddress(QStringLiteral("newer_address"));
        else
            findNextAddress(state_.film());
    });
}

// Once the record names its sources, only this episode's own one is matched, so a list of mixed
// sources renews each by its own rules. Without them the whole record is matched.
std::optional<VideoSource::Renewal> RoomSourceRefresher::renewalOf(int episode) const {
    const Json origin{{"base_url", originOf(episode)}};
    const bool isKnown = hasBaseUrls(valueAt(state_.room, "base_url"));
    const VideoSource* source = sources_.renewableOf(isKnown ? origin : state_.room);
    return source ? std::optional(source->renewal) : std::nullopt;
}

AddressState RoomSourceRefresher::addressStateOf(int episode) const {
    const auto known = renewalOf(episode);
    return known && known->addressState ? known->addressState(state_.currentRoom(), episode, clock_.now())
                                        : AddressState::good;
}

QString RoomSourceRefresher::originOf(int episode) const {
    return baseUrlForEpisode(valueAt(state_.room, "base_url"), episode);
}

// Also stops the pending retry, or a failure of the previous film could rebuild the player in the
// middle of the next one.
void RoomSourceRefresher::forgetFailures() {
    hasRenewed_ = false;
    hasRetriedInPlace_ = false;
    hostRetries_.startOver();
    retryInPlace_.stop();
}

// Answers whether the player may open the current film, and changes state on the way. A different
// film first clears what was known of the old one; then the answer is to wait while awaited_
// matches, to report a hopeless source, or to start a search.
RoomPlayer::Obstacle RoomSourceRefresher::obstacle() {
    const Json film = state_.film();
    if (const Json before = std::exchange(film_, film); !isSameFilm(before, film)) {
        forgetFailures();
        hasLookedAhead_ = false;
        // The next episode comes from the same host, which has shown that it can.
        hasPlayed_ = hasPlayed_ && urlOrigin(urlOf(before)) == urlOrigin(urlOf(film));
        failedUrl_.clear();
        lastResort_.clear();
    }
    if (isAwaited(film))
        return {.isAddressPending = true};
    // Anything still awaited is another film or another address by now. Dropping it ends a
    // findAddress() loop that runs for it, since that checks isAwaited() on each round.
    awaited_.reset();
    const AddressState address = addressStateOf(state_.episodeIndex());
    const bool isOver = address == AddressState::over;
    const QString problem = hopeless_.value(originOf(state_.episodeIndex()));
    if (!problem.isEmpty() && (isOver || failedUrl_ == urlOf(film)))
        return {.problem = problem};
    // The player is about to open something, and hears of what is found only after that.
    const auto soon = [this, film](auto work) {
        QMetaObject::invokeMethod(
            this, [this, film, work] { (this->*work)(film); }, Qt::QueuedConnection);
    };
    // lastResort_ breaks a circle. With address A over, the first call waits and searches; if
    // nothing better comes, openAwaited() notes A there and opens again, and this time A is let
    // through although it is over.
    if (isOver && lastResort_ != urlOf(film)) {
        awaited_ = film;
        soon(&RoomSourceRefresher::findAddress);
    } else if (!isOver && address != AddressState::good) {
        soon(&RoomSourceRefresher::findNextAddress);
    }
    return {.isAddressPending = awaited_.has_value()};
}

bool RoomSourceRefresher::onRefreshBroadcast(const Json& message) {
    const QString source = textAt(message, "source");
    const auto known = renewal();
    if (!known || source != known->kind + QStringLiteral("_refresh"))
        return false;
    const Json before = state_.film();
    state_.takeVideo(message);
    // The message may carry older addresses for films that were renewed here but not yet shared;
    // those are put back before the comparison.
    restoreFound();
    if (!isUnchanged(state_.film(), before)) {
        forgetFailures();
        hopeless_.remove(originOf(state_.episodeIndex()));
    }
    player_.openAddress(source + QStringLiteral("_broadcast"));
    return true;
}

void RoomSourceRefresher::restoreFound() {
    for (const Found& found : unshared_)
        take(found);
}

void RoomSourceRefresher::onReconnected() {
    // Emptied before sharing, because share() puts back what fails again; the loop runs over the
    // old list meanwhile.
    for (const Found& found : std::exchange(unshared_, {}))
        share({found});
    if (player_.hasFailed() && player_.isToPlay())
        onRetry();
}

// Goes from the cheapest remedy to the dearest: own quality, a newer address that is already
// there, one rebuild in place, one renewal, waiting for the host, giving up. The flags that allow
// one rebuild and one renewal last until forgetFailures(), which runs when the player is ready,
// for instance.
void RoomSourceRefresher::onPlayerFailure(bool isRefused) {
    if (quality_.usesOwnQuality()) {
        quality_.applyOwnQualityOnce();
        return;
    }
    // The player has looked for it long enough, and there is no other address.
    if (player_.isLive())
        return player_.giveUp();
    if (player_.hasNewerAddress())
        return player_.openAddress(QStringLiteral("newer_address"));
    const Json film = state_.film();
    failedUrl_ = urlOf(film);
    isRefused_ = isRefused;
    if (hopeless_.contains(originOf(state_.episodeIndex()))) {
        player_.giveUp();
        return player_.openAddress(QStringLiteral("hopeless"));
    }
    const auto known = renewal();
    // Finding an address here is a long way: the player may only have stumbled.
    if (known && known->renew && !isRefused && !std::exchange(hasRetriedInPlace_, true)) {
        logLine(QStringLiteral("播放失败，先原地重试一次播放器初始化，暂不判定为直链失效"));
        retryInPlace_.once(800ms);
        return;
    }
    // The first failure to get here starts a renewal. The second means that this did not help: it
    // waits only if the host has played films before, the player reports it away and retries
    // remain.
    if (std::exchange(hasRenewed_, true)) {
        const bool mayComeBack = player_.handle() && player_.handle()->isHostAway();
        if (hasPlayed_ && mayComeBack && !hostRetries_.areOver()) {
            waitForHost(film);
            return;
        }
        hasPlayed_ = false;
        return player_.giveUp();
    }
    if (known)
        state_.showRoomNotice(known->name + QStringLiteral("直链不可用，正在强制刷新"),
                              QStringLiteral("refresh"));
    // Must be set before openAddress(), so that obstacle() answers that the address is pending
    // instead of letting the failed one be opened.
    awaited_ = film;
    player_.openAddress(QStringLiteral("awaited"));
    findAddress(film);
}

void RoomSourceRefresher::onRetry() {
    forgetFailures();
    const Json film = state_.film();
    hasRenewed_ = renewal() && !quality_.usesOwnQuality();
    if (hasRenewed_)
        awaited_ = film;
    player_.tryAgain();
    if (hasRenewed_)
        findAddress(film);
}

Task<> RoomSourceRefresher::waitForHost(Json film) {
    awaited_ = film;
    player_.openAddress(QStringLiteral("host_away"));
    co_await hostRetries_.pause(clock_);
    openAwaited(film);
}

bool RoomSourceRefresher::isAwaited(const Json& film) const {
    return awaited_ && isUnchanged(film, *awaited_);
}

void RoomSourceRefresher::openAwaited(const Json& film) {
    if (!isAwaited(film))
        return;
    awaited_.reset();
    // Where there is no new one, the old one is worth a try.
    lastResort_ = urlOf(state_.film());
    player_.openAddress(QStringLiteral("found"));
}

// Asks until the film's entry changes, the source proves hopeless or patience runs out. An
// unanswered attempt is repeated after 2 s. An answered one without a new address ends the search,
// except once after a refusal, when it asks again after 4 s. The limit is checked after an
// attempt, so an unanswered one that ends at 29 s is still followed by another.
Task<> RoomSourceRefresher::findAddress(Json film) {
    // A line that is down is often back soon.
    constexpr milliseconds patience = 30s;
    const milliseconds begin = clock_.elapsed();
    // A service that has just renewed it for somebody else may give the same once more, which no longer
    // plays.
    bool mayAskAgain = isRefused_ && failedUrl_ == urlOf(film) && renewal();
    while (isAwaited(film)) {
        const bool isAnswered = co_await renew(film);
        const bool isFound = !isUnchanged(state_.film(), film);
        const bool isHopeless = hopeless_.contains(originOf(state_.episodeIndex()));
        if (isAnswered && (isFound || isHopeless || !std::exchange(mayAskAgain, false)))
            break;
        if (clock_.elapsed() - begin > patience)
            break;
        co_await clock_.wait(isAnswered ? 4s : 2s);
    }
    openAwaited(film);
}

// The flag is tested last, so a call turned away by the other two checks does not use up the one
// look ahead that a film gets.
Task<> RoomSourceRefresher::findNextAddress(Json film) {
    if (!renewal() || !isUnchanged(state_.film(), film) || std::exchange(hasLookedAhead_, true))
        co_return;
    co_await renew(film);
    player_.openAddress(QStringLiteral("beside"));
}

// True means that there was an answer, not that an address was found; findAddress() compares the
// film for that. Without a renewal only the line is tested.
Task<bool> RoomSourceRefresher::renew(Json film) {
    const auto known = renewal();
    if (!known)
        co_return co_await service_.isThere();
    const bool isDone = co_await renewHere(*known, film);
    if (isDone || !isUnchanged(state_.film(), film))
        co_return true;
    co_return co_await renewByService(*known, true);
}

Task<> RoomSourceRefresher::letServiceCheck() {
    const auto known = renewal();
    if (!known || known->renew)
        co_return;
    co_await renewByService(*known, false);
    player_.openAddress(known->kind + QStringLiteral("_refresh"));
}

Task<bool> RoomSourceRefresher::renewHere(VideoSource::Renewal renewal, Json film) {
    if (!renewal.renew)
        co_return false;
    const int episode = state_.episodeIndex();
    const QString origin = originOf(episode);
    Found found{.kind = renewal.kind, .before = film};
    try {
        const Task<Json> finding = renewal.renew(state_.currentRoom(), episode, true);
        found.entry = co_await finding;
    } catch (const NotRenewable& error) {
        // Kept by origin, so other episodes with the same origin count as hopeless too. Returning
        // true keeps renew() from asking the service as well.
        hopeless_.insert(origin, error.message());
        // Otherwise the player says so.
        if (!awaited_)
            state_.showRoomNotice(error.message(), QStringLiteral("error"), QStringLiteral("error"));
        co_return true;
    } catch (const Failure& error) {
        logLine(renewal.name + QStringLiteral("链接续期失败，改由服务续期: ") + error.message());
        co_return false;
    }
    if (hasSameAddresses(found.entry, film) || !take(found))
        co_return false;
    state_.room["last_url_update"] = clock_.now().toString(Qt::ISODate);
    if (awaited_)
        state_.showRoomNotice(renewal.name + QStringLiteral("链接已本地解析"), QStringLiteral("refresh"));
    share({found});
    renewFollowing(renewal);
    co_return true;
}

// Looks at no more than three episodes after the current one: at index 4 of 7 these are 5 and 6.
// They are renewed side by side and shared in one message.
Task<> RoomSourceRefresher::renewFollowing(VideoSource::Renewal renewal) {
    constexpr int atOnce = 3;
    std::vector<int> stale;
    const int next = state_.episodeIndex() + 1;
    for (int episode = next; episode < std::min(next + atOnce, int(state_.view().episodes.size()));
         ++episode) {
        const auto own = renewalOf(episode);
        // Relies on the order of the AddressState values: `ending` and what follows it count as
        // stale, so reordering them would change what is renewed.
        if (own && own->kind == renewal.kind && !hopeless_.contains(originOf(episode)) &&
            addressStateOf(episode) >= AddressState::ending)
            stale.push_back(episode);
    }
    const auto renewOne = [this, renewal](int episode) { return renewOther(renewal, episode); };
    const auto renewing = inParallel(size_t(atOnce), stale, renewOne);
    const std::vector<std::optional<Found>> renewed = co_await renewing;
    std::vector<Found> found;
    for (const std::optional<Found>& one : renewed)
        if (one && take(*one))
            found.push_back(*one);
    co_await share(found);
}

Task<std::optional<RoomSourceRefresher::Found>> RoomSourceRefresher::renewOther(VideoSource::Renewal renewal,
                                                                                int episode) {
    Found found{.kind = renewal.kind, .before = state_.films()[size_t(episode)]};
    try {
        const Task<Json> finding = renewal.renew(state_.currentRoom(), episode, false);
        found.entry = co_await finding;
        co_return found;
    } catch (const Failure& error) {
        logLine(renewal.name + QStringLiteral("第%1集续期失败: ").arg(episode + 1) + error.message());
    }
    co_return std::nullopt;
}

// Works on a copy of the list, which takeEpisode() does not disturb. A film that stands at two
// places with the old address is renewed at both.
bool RoomSourceRefresher::take(const Found& found) {
    bool isTaken = false;
    const Json films = state_.films();
    for (size_t place = 0; place < films.size(); ++place)
        if (isUnchanged(films[place], found.before)) {
            state_.takeEpisode(int(place), found.entry);
            isTaken = true;
        }
    return isTaken;
}

// Sends the entries as they now stand in the list, with their places: a film at 2 and 5 is sent
// for both. A refusal is only logged, while another failure keeps everything in unshared_ for
// onReconnected().
Task<> RoomSourceRefresher::share(std::vector<Found> found) {
    RoomApi::Addresses news;
    const Json films = state_.films();
    for (size_t place = 0; place < films.size(); ++place)
        // Another list may have come, or a newer address.
        if (std::ranges::any_of(found, [&](const Found& one) {
                return isSameFilm(films[place], one.before) && hasSameAddresses(films[place], one.entry);
            })) {
            news.episodes.push_back(int(place));
            news.entries.push_back(films[place]);
        }
    // Also catches an empty `found`, for which front() below would be undefined.
    if (news.episodes.empty())
        co_return;
    try {
        const Task<> sharing = service_.share(found.front().kind, news);
        co_await sharing;
    } catch (const RoomRefusal& error) {
        logLine(QStringLiteral("URL回写服务器失败: ") + error.message());
    } catch (const Failure& error) {
        logLine(QStringLiteral("URL回写服务器异常: ") + error.message());
        unshared_.insert(unshared_.end(), found.begin(), found.end());
    }
}

// A refusal still counts as an answer; another failure returns false, which findAddress() treats
// as a line that is down and tries again.
Task<bool> RoomSourceRefresher::renewByService(VideoSource::Renewal renewal, bool isForced) {
    const Json origins = valueAt(state_.room, "base_url");
    try {
        const Task<RoomApi::Renewal> asking = service_.renew(renewal.kind, state_.episodeIndex(), isForced);
        const RoomApi::Renewal renewed = co_await asking;
        // A list that has changed meanwhile is newer than this answer.
        if (valueAt(state_.room, "base_url") != origins)
            co_return true;
        state_.takeVideo(renewed.room);
        if (renewed.isRefreshed)
            state_.showRoomNotice(renewal.name + QStringLiteral("播放链接已自动续期"),
                                  QStringLiteral("refresh"), QStringLiteral("success"));
    } catch (const RoomRefusal& error) {
        logLine(renewal.name + QStringLiteral("房间链接续期失败: ") + error.message());
    } catch (const Failure& error) {
        logLine(renewal.name + QStringLiteral("房间链接续期异常: ") + error.message());
        co_return false;
    }
    co_return true;
}
