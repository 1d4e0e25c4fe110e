#include "app/player/page/player_opening.h"

#include "app/player/page/source_decisions.h"
#include "platform/text/local_path.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

Task<QString> resolveOfflineCopy(QString address) {
    const auto file = localFileForPath(address);
    if (file && file->exists())
        co_return toPlayableLocalUri(address);
    co_return isPlayListLocal(address) ? toPlayableLocalUri(firstPlayListUrl(address)) : address;
}

Task<> PlayerOpening::open(MediaSource source) {
    const int run = ++run_;
    source_ = source;
    setState(true, false);
    try {
        co_await openInCore(source, run);
        mustBeNewest(run);
    } catch (const Failure& error) {
        mustBeNewest(run);
        setState(false, false, error.message());
        throw;
    } catch (const Cancelled&) {
        // Either a newer source is on its way, or the player was stopped and waits to be started.
        if (run == run_)
            setState(false, false);
        throw;
    }
    hasLoadedOnce_ = true;
    setState(false, true);
}

Task<> PlayerOpening::openInCore(MediaSource source, int run) {
    if (source.url.isEmpty())
        throw Failure(QStringLiteral("没有可以播放的内容"));
    source.url = co_await resolveOfflineCopy(source.url);
    mustBeNewest(run);
    if (hasLoadedOnce_) {
        // Hosts that allow one connection need a moment to see that the old one is gone.
        co_await context_.core->stop();
        co_await context_.clock.wait(200ms);
        mustBeNewest(run);
    }
    logLine(QStringLiteral("开始初始化播放器，URL: ") + redactAddress(source.url));
    co_await context_.core->open(source);
}

void PlayerOpening::mustBeNewest(int run) const {
    if (run != run_)
        throw Cancelled();
}

void PlayerOpening::abandon() {
    ++run_;
    setState(false, false);
}

void PlayerOpening::noteFailure(const QString& error) {
    error_ = error;
    emit changed();
}

void PlayerOpening::setState(bool isLoading, bool isInitialized, const QString& error) {
    isLoading_ = isLoading;
    isInitialized_ = isInitialized;
    error_ = error;
    emit changed();
}
