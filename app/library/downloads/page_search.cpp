/*
 * Lets one search at a time use a shared browser session, which is made when first needed and
 * dropped on cancelling or when nobody waits.
 */
#include "app/library/downloads/page_search.h"

Task<QString> PageSearch::findVideo(QString page, CancelToken cancel) {
    const Turns::Turn turn = co_await turns_.take(cancel);
    if (cancel.isCancelled())
        throw Cancelled();
    if (!session_)
        session_ = std::make_unique<VideoSniffSession>(clock_);
    QObject search;
    cancel.whenCancelled(&search, [this] { session_.reset(); });
    // Runs before the turn is given back, so the next search cannot start in between.
    const Finally done(this, [this] {
        if (!turns_.hasWaiting())
            session_.reset();
    });
    const VideoSniffResult found = co_await session_->sniff(page, 30s);
    co_return found.url;
}
