#include "app/player/page/player_playlist.h"

#include "app/player/page/player_text.h"
#include "platform/text/log.h"

void PlayerPlaylist::initPlaylist() {
    for (const QVariant& entry : context_.host.playlist) {
        const QVariantMap episode = entry.toMap();
        const QString audioUrl = episode.value(QStringLiteral("audioUrl")).toString();
        episodes_.push_back({.name = episode.value(QStringLiteral("name")).toString(),
                             .url = episode.value(QStringLiteral("url")).toString(),
                             .audioUrl = audioUrl.isEmpty()
                                             ? episode.value(QStringLiteral("audio_url")).toString()
                                             : audioUrl});
    }
    if (!isOn()) {
        logLine(QStringLiteral("单集模式"));
        return;
    }
    current_ = std::clamp(context_.host.initialEpisodeIndex, 0, count() - 1);
    logLine(QStringLiteral("初始化播放列表，共 %1 集，当前集数: %2").arg(count()).arg(current_));
    emit changed();
}

const PlayerPlaylist::Episode* PlayerPlaylist::episode(int index) const {
    return index >= 0 && index < count() ? &episodes_[size_t(index)] : nullptr;
}

QString PlayerPlaylist::currentEpisodeLine() const {
    return count() > 1 ? episodeLine(current_, currentEpisode()->name) : QString();
}

Task<> PlayerPlaylist::playNextEpisode() {
    if (current_ + 1 >= count()) {
        logLine(QStringLiteral("已是最后一集或非播放列表模式"));
        emit context_.host.playbackEnded();
        co_return;
    }
    co_await switchTo(current_ + 1, QStringLiteral("播放下一集失败: "));
}

Task<> PlayerPlaylist::playPreviousEpisode() {
    if (current_ == 0) {
        logLine(QStringLiteral("已是第一集或非播放列表模式"));
        co_return;
    }
    co_await switchTo(current_ - 1, QStringLiteral("播放上一集失败: "));
}

Task<> PlayerPlaylist::jumpToEpisode(int index) {
    if (!episode(index)) {
        logLine(QStringLiteral("无效的集数索引或非播放列表模式"));
        co_return;
    }
    co_await switchTo(index, QStringLiteral("跳转集数失败: "));
}

Task<> PlayerPlaylist::switchTo(int index, QString failure) {
    try {
        co_await changeEpisode(index);
    } catch (const Failure& error) {
        logLine(failure + error.message());
        emit context_.host.message(failure + error.message());
    }
}

Task<> PlayerPlaylist::changeEpisode(int index) {
    if (context_.host.hostSwitchesEpisodes()) {
        emit context_.host.episodeSwitchRequested(index);
        co_return;
    }
    // The target belongs to the newest switch; one that it overtook must not clear it.
    const int run = ++run_;
    target_ = index;
    emit changed();
    const Finally done(this, [this, run] {
        if (run != run_)
            return;
        target_.reset();
        emit changed();
    });
    co_await open_(index);
    current_ = index;
    emit context_.host.episodeChanged(index);
    logLine(QStringLiteral("成功切换到第%1集").arg(index + 1));
}
