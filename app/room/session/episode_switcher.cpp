#include "app/room/session/episode_switcher.h"

#include "app/room/record/room_playlist.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

const QString failure = QStringLiteral("error");

} // namespace

EpisodeSwitcher::EpisodeSwitcher(Clock& clock, ApiClient& api, RoomChannel& channel, RoomState& state,
                                 RoomPlayer& player, RemoteSeeks& seeks, OwnerOperations& owner)
    : clock_(clock)
    , api_(api)
    , channel_(channel)
    , state_(state)
    , player_(player)
    , seeks_(seeks)
    , owner_(owner) {
    connect(&player_, &RoomPlayer::episodeWanted, this, &EpisodeSwitcher::switchEpisodeByUser);
    connect(&player_, &RoomPlayer::keyChanged, this, [this] { elsewhereSince_.reset(); });
}

bool EpisodeSwitcher::isInList(int index) const {
    return index >= 0 && size_t(index) < state_.view().episodes.size();
}

void EpisodeSwitcher::switchEpisodeByUser(int index) {
    if (!state_.canSteer()) {
        state_.showRoomNotice(QStringLiteral("只有房主可以切换剧集"), QStringLiteral("lock"), failure);
    } else if (!isInList(index)) {
        state_.showRoomNotice(QStringLiteral("换集失败：集数不存在"), QStringLiteral("error"), failure);
    } else if (index != state_.view().currentEpisode) {
        onEpisodeChanged(index);
    }
}

void EpisodeSwitcher::moveTo(int index) {
    // What was chosen before is no longer on.
    hasUntoldEpisode_ = false;
    seeks_.clearPending();
    state_.update([&](RoomPlaybackState& view) { view.currentEpisode = index; });
    state_.player.position = 0ms;
}

void EpisodeSwitcher::onEpisodeChanged(int index) {
    moveTo(index);
    // Before the new player is built: the others need not wait for it.
    if (state_.isOwner()) {
        owner_.say(episodeLineOfOwner(state_.episodeNumbers()[size_t(index)]));
        if (!tellRoom(index)) {
            logLine(QStringLiteral("WebSocket未连接，换集消息发送失败"));
            state_.showRoomNotice(QStringLiteral("网络连接异常，其他用户可能无法同步换集"),
                                  QStringLiteral("wifi_off"), failure);
        }
    }
    player_.initPlayerForEpisode({.start = 0ms});
}

bool EpisodeSwitcher::tellRoom(int index) {
    hasUntoldEpisode_ = true;
    const bool isSent = channel_.send({{"type", "switch_episode"}, {"episode_index", index}});
    syncEpisodeToServer(index);
    return isSent;
}

void EpisodeSwitcher::tellUntoldEpisode() {
    if (hasUntoldEpisode_)
        tellRoom(state_.view().currentEpisode);
}

Task<> EpisodeSwitcher::syncEpisodeToServer(int index) {
    ++unanswered_;
    const Finally done(this, [this] { --unanswered_; });
    // On a slow line the request before could arrive after this one, and take everybody back.
    const CancelSource nobody;
    const Turns::Turn turn = co_await requests_.take(nobody.token());
    if (index != state_.view().currentEpisode)
        co_return;
    try {
        const Json body{{"current_episode", index}};
        const HttpReply reply = co_await api_.put("/rooms/" + pathSegment(state_.code()), body);
        if (reply.status != 200)
            throw Failure(QStringLiteral("HTTP %1").arg(reply.status));
        hasUntoldEpisode_ = hasUntoldEpisode_ && index != state_.view().currentEpisode;
        state_.update([&](RoomPlaybackState& view) {
            view.savedEpisode = index;
            view.savedPosition = 0ms;
        });
    } catch (const Failure& error) {
        logLine(QStringLiteral("更新房间集数失败: ") + error.message());
    }
}

void EpisodeSwitcher::onSwitchEpisodeMessage(const Json& message) {
    const Json& value = valueAt(message, "episode_index");
    if (state_.isOwner() || !value.is_number())
        return;
    const auto index = int(std::clamp(value.get<double>(), -1.0, 1e6));
    if (!isInList(index)) {
        logLine(QStringLiteral("换集失败: 集数索引超出范围 (%1 >= %2)")
                    .arg(index)
                    .arg(state_.view().episodes.size()));
        state_.showRoomNotice(QStringLiteral("换集失败：集数不存在"), QStringLiteral("error"), failure);
        return;
    }
    followRoomTo(index);
    state_.showRoomNotice(QStringLiteral("已切换到 ") + episodeName(state_.view().episodes, index),
                          QStringLiteral("movie"), QStringLiteral("success"));
}

void EpisodeSwitcher::joinRoom(const Json& snapshot) {
    const Json& episode = valueAt(valueAt(snapshot, "state"), "episode");
    // Until the service has answered, it may name the one before, for long on a slow line.
    const bool isElsewhere = state_.isOwner() && unanswered_ == 0 && episode.is_number_integer() &&
                             episode != state_.episodeIndex() && isInList(episode.get<int>());
    if (!isElsewhere) {
        elsewhereSince_.reset();
        return;
    }
    const milliseconds now = clock_.elapsed();
    elsewhereSince_ = elsewhereSince_.value_or(now);
    // From its beginning: the place that the service knows is that of the film here.
    if (now - *elsewhereSince_ > 3s)
        followRoomTo(episode.get<int>());
}

void EpisodeSwitcher::onOwnersEpisodeLine(int number) {
    const std::vector<int>& numbers = state_.episodeNumbers();
    const auto found = std::ranges::find(numbers, number);
    if (found != numbers.end())
        followRoomTo(int(found - numbers.begin()));
}

void EpisodeSwitcher::followRoomTo(int index) {
    if (index == state_.view().currentEpisode)
        return;
    moveTo(index);
    player_.initPlayerForEpisode({.start = 0ms});
}
