/*
 * Runs one search at a time and hands its outcome to the waiting caller through a Completer.
 * sniff() cancels the search before it, sets up a new completer and lets search() open the page;
 * an address, a failed page, the timeout or cancel() then settles it. The controller is made when
 * first needed and serves later searches until dispose().
 */
#include "app/web_pages/video_sniff_session.h"

#include "app/web_pages/windows_video_controller.h"

VideoSourceParseTimeout::VideoSourceParseTimeout(milliseconds timeout)
    : Failure(QStringLiteral("视频源解析超时: %1s")
                  .arg(std::chrono::duration_cast<std::chrono::seconds>(timeout).count()))
    , timeout(timeout) {}

VideoSourceParseCancelled::VideoSourceParseCancelled()
    : Failure(QStringLiteral("视频源解析已取消")) {}

VideoSniffSession::VideoSniffSession(Clock& clock, QObject* parent)
    : QObject(parent)
    , clock_(clock)
    , timeout_(clock, [this] {
        // The callback is made once for all searches, so the length of the current one comes from
        // patience_.
        controller_->finish();
        found_->fail(VideoSourceParseTimeout(patience_));
    }) {}

VideoSniffSession::~VideoSniffSession() = default;

Task<> VideoSniffSession::prepare() {
    if (!controller_) {
        controller_ = std::make_unique<WindowsVideoController>(clock_);
        connect(controller_.get(), &WindowsVideoController::messageAdded, this,
                &VideoSniffSession::messageAdded);
        connect(controller_.get(), &WindowsVideoController::busyChanged, this,
                &VideoSniffSession::busyChanged);
        connect(controller_.get(), &WindowsVideoController::urlFound, this, [this](const QString& url) {
            timeout_.stop();
            // Later addresses of the same search pass here too; the caller keeps the first, while
            // the signal tells of each.
            found_->complete(url);
            emit urlFound(url);
        });
        connect(controller_.get(), &WindowsVideoController::pageFailed, this, [this] {
            timeout_.stop();
            found_->fail(Failure(QStringLiteral("网页无法打开")));
        });
    }
    co_await controller_->ensureInitialized();
}

Task<VideoSniffResult> VideoSniffSession::sniff(QString pageAddress, milliseconds timeout) {
    cancel();
    found_.emplace();
    // Held locally, because a newer sniff() replaces found_ while this one still waits.
    const Task<QString> found = found_->task();
    // Nobody awaits this task, so search() reports its failures through its own copy of the
    // completer.
    search(std::move(pageAddress), timeout, *found_);
    VideoSniffResult result;
    result.url = co_await found;
    co_return result;
}

Task<> VideoSniffSession::search(QString pageAddress, milliseconds timeout, Completer<QString> found) {
    try {
        co_await prepare();
    } catch (const Failure&) {
        found.fail(std::current_exception());
        co_return;
    }
    // Cancelled while the browser started: going on would take the controller away from the newer
    // search.
    if (found.isDone())
        co_return;
    try {
        co_await controller_->start(std::move(pageAddress));
    } catch (const Failure& error) {
        found.fail(Failure(QStringLiteral("视频源解析失败: ") + error.message()));
        co_return;
    }
    // A quick page has named its video already.
    if (found.isDone())
        co_return;
    patience_ = timeout;
    // Counts only from here, so starting the browser does not use up the caller's time.
    timeout_.once(timeout);
}

void VideoSniffSession::cancel() {
    // Left running, it would fail the next search with the timeout of this one.
    timeout_.stop();
    if (found_)
        found_->fail(VideoSourceParseCancelled());
}

void VideoSniffSession::dispose() {
    // Whoever still waits gets an answer before the browser goes.
    cancel();
    controller_.reset();
}
