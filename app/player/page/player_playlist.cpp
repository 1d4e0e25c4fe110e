#include "app/player/page/player_playlist.h"

#include "app/player/core/playback_stall_watchdog.h"
#include "app/player/page/player_text.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

void PlayerPlaylist::initPlaylist() {
    if (isOn() && episodes_ == context_.host.playlist && current_ == context_.host.initialEpisodeIndex)
        return;
    episodes_ = context_.host.playlist;
    count_ = int(episodes_.size());
    if (isOn()) {
        current_ = std::clamp(context_.host.initialEpisodeIndex, 0, count_ - 1);
        logLine(QStringLiteral("初始化播放列表，共 %1 集，当前集数: %2").arg(count_).arg(current_));
    } else {
        logLine(QStringLiteral("单集模式"));
    }
    emit changed();
}

MediaSource PlayerPlaylist::currentSource() const {
    const int skipIntro = context_.settings.skipIntroDuration();
    return isOn() ? episodeSource(context_.host, episodes_[current_].toMap(), current_, skipIntro)
                  : singleSource(context_.host, skipIntro);
}

Task<CoreChoice> PlayerPlaylist::chooseCore() {
    const MediaSource source = currentSource();
    const QString address = co_await opening_.resolveOfflineCopy(source.url);
    co_return choosePlayerCore(context_.settings.playerCore(), isPlayListLocal(address),
                               !source.audioUrl.isEmpty());
}

QString PlayerPlaylist::episodeName(int index) const {
    return episodes_.value(index).toMap().value(QStringLiteral("name")).toString();
}

QString PlayerPlaylist::title(int index) const {
    const QString name = episodeName(index);
    return name.isEmpty() ? QStringLiteral("第%1集").arg(index + 1) : name;
}

QString PlayerPlaylist::description(int index) const {
    return episodes_.value(index).toMap().value(QStringLiteral("description")).toString();
}

QString PlayerPlaylist::currentEpisodeLine() const {
    if (count() <= 1)
        return {};
    const QVariant number = episodes_[current_].toMap().value(QStringLiteral("number"), current_ + 1);
    return episodeLine(number.toInt(), episodeName(current_));
}

Task<> PlayerPlaylist::openSource() {
    ++run_;
    target_.reset();
    failed_.reset();
    emit changed();
    if (context_.host.isAddressPending || !context_.host.addressProblem.isEmpty())
        co_return opening_.waitForAddress(context_.host.addressProblem);
    const MediaSource source = currentSource();
    try {
        co_await opening_.open(source);
    } catch (const Failure& error) {
        logLine(QStringLiteral("视频初始化失败: ") + redactAddress(error.message()));
        emit context_.host.message(QStringLiteral("视频初始化失败: ") + error.message());
        emit context_.host.failed(error.message());
        co_return;
    }
    const int skipIntro = context_.settings.skipIntroDuration();
    // A film that is no longer than that begins at its beginning.
    const bool isAtStart = source.start && context_.playback().position >= *source.start;
    if (skipIntro > 0 && isAtStart && source.start == std::chrono::seconds(skipIntro))
        emit context_.host.message(QStringLiteral("已跳过片头 %1 秒").arg(skipIntro));
    emit context_.host.message(isOn() ? QStringLiteral("播放列表初始化完成，开始播放第%1集").arg(current_ + 1)
                                      : QStringLiteral("视频初始化完成"));
    emit context_.host.initialized();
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
    if (index < 0 || index >= count()) {
        logLine(QStringLiteral("无效的集数索引或非播放列表模式"));
        co_return;
    }
    co_await switchTo(index, QStringLiteral("跳转集数失败: "));
}

Task<> PlayerPlaylist::retry() { return failed_ ? jumpToEpisode(*failed_) : openSource(); }

Task<> PlayerPlaylist::switchTo(int index, QString failure) {
    try {
        co_await changeEpisode(index);
    } catch (const Failure& error) {
        logLine(failure + redactAddress(error.message()));
        emit context_.host.message(failure + error.message());
    }
}

Task<> PlayerPlaylist::changeEpisode(int index) {
    if (context_.host.hostSwitchesEpisodes) {
        emit context_.host.episodeSwitchRequested(index);
        co_return;
    }
    // The target belongs to the newest switch; one that it overtook must not clear it.
    const int run = ++run_;
    target_ = index;
    failed_ = index;
    emit changed();
    const Finally done(this, [this, run] {
        if (run != run_)
            return;
        target_.reset();
        emit changed();
    });
    const MediaSource source =
        episodeSource(context_.host, episodes_[index].toMap(), index, context_.settings.skipIntroDuration());
    logLine(
        QStringLiteral("集数 %1 从 %2 开始播放").arg(index).arg(durationText(source.start.value_or(0ms))));
    if (source.url.isEmpty()) {
        const Failure nothing(QStringLiteral("第%1集链接为空").arg(index + 1));
        opening_.noteFailure(nothing.message());
        throw nothing;
    }
    co_await opening_.open(source);
    failed_.reset();
    current_ = index;
    emit context_.host.episodeChanged(index);
    logLine(QStringLiteral("成功切换到第%1集").arg(index + 1));
}
