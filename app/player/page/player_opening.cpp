#include "app/player/page/player_opening.h"

#include "app/library/downloads/downloads_controller.h"
#include "app/player/cache/video_cache_manager.h"
#include "app/player/core/media_request.h"
#include "app/player/hls/film_guide.h"
#include "app/player/page/source_decisions.h"
#include "app/player/page/source_problem.h"
#include "platform/http/http_client.h"
#include "platform/text/local_path.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

/// What the player will ask for, asked beside it.
HttpRequest requestFor(const MediaSource& source) {
    return {.url = source.url, .headers = mediaHeaders(source.headers), .signIn = source.signIn};
}

} // namespace

Task<QString> PlayerOpening::resolveOfflineCopy(QString address) {
    const auto file = localFileForPath(address);
    if (file && file->exists())
        co_return toPlayableLocalUri(address);
    if (isPlayListLocal(address))
        co_return toPlayableLocalUri(firstPlayListUrl(address));
    if (!downloads_)
        co_return address;
    const QString copy = co_await downloads_->findCompletedFile(address);
    if (copy.isEmpty())
        co_return address;
    logLine(QStringLiteral("播放器命中离线下载缓存: %1 -> %2").arg(redactAddress(address), copy));
    co_return toPlayableLocalUri(copy);
}

Task<> PlayerOpening::open(MediaSource source) {
    const int run = ++run_;
    source_ = source;
    isRefused_ = isHostAway_ = false;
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
    // The player may have given up on it already.
    setState(false, true, error_);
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
    source = co_await followRedirects(source);
    const MediaSource asked = source;
    source = co_await throughCache(source);
    mustBeNewest(run);
    logLine(QStringLiteral("开始初始化播放器，URL: ") + redactAddress(source.url));
    // Its addresses lie in files, where no password belongs.
    if (!source.signIn && mayNeedGuide(source.url)) {
        if (!guides_)
            guides_.emplace();
        source.guide = co_await filmGuide(&http_, &context_.clock, source.url, mediaHeaders(source.headers),
                                          guides_->path());
    }
    mustBeNewest(run);
    QString problem;
    try {
        co_await openWithGuide(source);
        co_return;
    } catch (const Failure& error) {
        problem = error.message();
    }
    const AddressProblem found = co_await findSourceProblem(&http_, requestFor(asked));
    mustBeNewest(run);
    isRefused_ = found.isRefused;
    isHostAway_ = found.isHostAway;
    throw Failure(found.text.isEmpty() ? problem : found.text);
}

void PlayerOpening::waitForAddress(const QString& problem) {
    ++run_;
    context_.core->stop();
    setState(problem.isEmpty(), false, problem);
    canRetry_ = problem.isEmpty();
    emit changed();
}

Task<QString> PlayerOpening::findRefusal() {
    const int run = run_;
    const AddressProblem found = co_await findSourceProblem(&http_, requestFor(source_));
    const bool isRefused = found.isRefused && run == run_;
    co_return isRefused ? found.text : QString();
}

Task<bool> PlayerOpening::findWhetherHostIsAway() {
    const AddressProblem found = co_await findSourceProblem(&http_, requestFor(source_));
    co_return found.isHostAway;
}

Task<> PlayerOpening::openWithGuide(MediaSource source) {
    if (!source.guide.address.isEmpty()) {
        try {
            co_await context_.core->open(source);
            co_return;
        } catch (const Failure& error) {
            // One part that is missing must not cost the whole film.
            logLine(QStringLiteral("无法按片段播放: ") + error.message());
            source.guide = {};
        }
    }
    co_await context_.core->open(source);
}

Task<MediaSource> PlayerOpening::followRedirects(MediaSource source) {
    // The player binds cookies and passwords to their host by itself; any other secret it would carry along.
    static const QSet<QString> harmless{"user-agent", "referer",         "referrer",
                                        "origin",     "cookie",          "accept",
                                        "range",      "accept-language", "accept-encoding"};
    bool hasSecret = false;
    for (auto header = source.headers.begin(); header != source.headers.end(); ++header)
        hasSecret = hasSecret || !(harmless.contains(header.key().toLower()) ||
                                   header.value().startsWith("Basic ", Qt::CaseInsensitive));
    if (!hasSecret || !source.url.startsWith("http", Qt::CaseInsensitive))
        co_return source;
    QString reached;
    try {
        HttpRequest request = requestFor(source);
        request.method = "HEAD";
        request.timeout = 5s;
        const HttpReply reply = co_await http_.send(std::move(request));
        reached = reply.url;
    } catch (const Failure&) {
        // The player says it better.
        co_return source;
    }
    if (QUrl(reached).authority() != QUrl(source.url).authority()) {
        source.url = reached;
        source.signIn.reset();
        source.headers.removeIf([](auto header) {
            const QString name = header.key().toLower();
            return name == "cookie" || !harmless.contains(name);
        });
    }
    co_return source;
}

Task<MediaSource> PlayerOpening::throughCache(MediaSource source) {
    if (!cache_ || !context_.settings.enablePrecache())
        co_return source;
    const QString served = co_await cache_->serve(requestFor(source));
    if (std::exchange(source.url, served) != served)
        source.signIn.reset();
    co_return source;
}

void PlayerOpening::mustBeNewest(int run) const {
    if (run != run_)
        throw Cancelled();
}

void PlayerOpening::abandon() {
    ++run_;
    setState(false, false);
}

void PlayerOpening::noteFailure(const QString& error, bool isRefused) {
    error_ = error;
    isRefused_ = isRefused;
    emit changed();
}

void PlayerOpening::setState(bool isLoading, bool isInitialized, const QString& error) {
    isLoading_ = isLoading;
    isInitialized_ = isInitialized;
    canRetry_ = true;
    error_ = error;
    emit changed();
}
