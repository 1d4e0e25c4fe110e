#include "app/player/page/player_opening.h"

#include "app/player/core/playback_stall_watchdog.h"
#include "platform/text/local_path.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

// Some hosts of videos serve only browsers.
constexpr char singleUserAgent[] =
    "Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/537.36 (KHTML, "
    "like Gecko) Chrome/138.0.0.0 Safari/537.36";
constexpr char episodeUserAgent[] =
    "Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like "
    "Gecko) Chrome/134.0.0.0 Safari/537.36";

/// What the player opens for an address: files of this machine by their path.
QString resolveOfflineCopy(const QString& address) {
    const auto file = localFileForPath(address);
    if (file && file->exists())
        return toPlayableLocalUri(address);
    return isPlayListLocal(address) ? toPlayableLocalUri(firstPlayListUrl(address)) : address;
}

} // namespace

CoreChoice PlayerOpening::chooseCore() const {
    const auto* episode = playlist_.currentEpisode();
    const QString address = episode && !episode->url.isEmpty() ? episode->url : context_.host.videoUrl;
    const bool hasSeparateAudio =
        !context_.host.audioUrl.isEmpty() || (episode && !episode->audioUrl.isEmpty());
    return choosePlayerCore(context_.settings.playerCore(), isPlayListLocal(address), hasSeparateAudio);
}

Task<> PlayerOpening::openSource() {
    const int run = ++run_;
    setState(true, false);
    try {
        if (playlist_.isOn())
            co_await openEpisodeRun(playlist_.currentIndex(), run);
        else
            co_await openSingle(run);
    } catch (const Failure& error) {
        logLine(QStringLiteral("视频初始化失败: ") + redactAddress(error.message()));
        setState(false, false, error.message());
        emit context_.host.message(QStringLiteral("视频初始化失败: ") + error.message());
        co_return;
    } catch (const Cancelled&) {
        // Either a newer source is on its way, or the player was stopped and waits to be started.
        if (run == run_)
            setState(false, false);
        co_return;
    }
    setState(false, true);
    emit context_.host.initialized();
}

Task<> PlayerOpening::openSingle(int run) {
    const int skipIntro = context_.settings.skipIntroDuration();
    const auto start = startOfSource(savedPosition(-1), skipIntro);
    const SourceRequest request = requestFor(context_.host.videoUrl, singleUserAgent);
    co_await openInCore(request, start, context_.host.audioUrl, run);
    if (skipIntro > 0 && start == std::chrono::seconds(skipIntro))
        emit context_.host.message(QStringLiteral("已跳过片头 %1 秒").arg(skipIntro));
    emit context_.host.message(QStringLiteral("视频初始化完成"));
}

Task<> PlayerOpening::openEpisode(int index) {
    const int run = ++run_;
    error_.clear();
    failedEpisode_.reset();
    emit changed();
    try {
        co_await openEpisodeRun(index, run);
    } catch (const Failure& error) {
        // The episode before is closed by now, so there is nothing to go back to.
        setState(false, false, error.message());
        failedEpisode_ = index;
        throw;
    }
    setState(false, true);
}

Task<> PlayerOpening::openEpisodeRun(int index, int run) {
    const auto* episode = playlist_.episode(index);
    if (!episode || episode->url.isEmpty())
        throw Failure(QStringLiteral("第%1集链接为空").arg(index + 1));
    const auto start = startOfSource(savedPosition(index), context_.settings.skipIntroDuration());
    logLine(QStringLiteral("集数 %1 从 %2 开始播放").arg(index).arg(durationText(start.value_or(0ms))));
    const SourceRequest request = requestFor(episode->url, episodeUserAgent);
    co_await openInCore(request, start, episode->audioUrl, run);
    emit context_.host.message(QStringLiteral("播放列表初始化完成，开始播放第%1集").arg(index + 1));
}

Task<> PlayerOpening::openInCore(SourceRequest request, std::optional<milliseconds> start, QString audioUrl,
                                 int run) {
    BasePlayerCore& core = *context_.core;
    if (hasLoadedOnce_) {
        // Hosts that allow one connection need a moment to see that the old one is gone.
        co_await core.stop();
        co_await context_.clock.wait(200ms);
        mustBeNewest(run);
    }
    logLine(QStringLiteral("开始初始化播放器，URL: ") + redactAddress(request.url));
    try {
        co_await core.open(request.url, context_.host.autoPlay, request.headers, start, audioUrl);
    } catch (const Failure&) {
        mustBeNewest(run);
        throw;
    }
    mustBeNewest(run);
    hasLoadedOnce_ = true;
}

void PlayerOpening::mustBeNewest(int run) const {
    if (run != run_)
        throw Cancelled();
}

SourceRequest PlayerOpening::requestFor(const QString& address, const char* userAgent) const {
    SourceRequest request{.url = resolveOfflineCopy(address)};
    const QVariantMap& headers = context_.host.requestHeaders;
    for (auto header = headers.begin(); header != headers.end(); ++header)
        request.headers.insert(header.key(), header.value().toString());
    if (headers.isEmpty())
        request.headers.insert(QStringLiteral("User-Agent"), userAgent);
    return applyAddressCredentials(request);
}

milliseconds PlayerOpening::savedPosition(int episode) const {
    const bool belongsHere = episode < 0 || episode == context_.host.startPositionEpisodeIndex;
    return belongsHere ? milliseconds(qint64(context_.host.startPosition)) : 0ms;
}

void PlayerOpening::abandon() {
    ++run_;
    setState(false, isInitialized_);
}

void PlayerOpening::retry() {
    if (failedEpisode_)
        playlist_.jumpToEpisode(*failedEpisode_);
    else
        openSource();
}

void PlayerOpening::noteFailure(const QString& error) {
    error_ = error;
    emit changed();
}

void PlayerOpening::setState(bool isLoading, bool isInitialized, const QString& error) {
    isLoading_ = isLoading;
    isInitialized_ = isInitialized;
    error_ = error;
    failedEpisode_.reset();
    emit changed();
}
