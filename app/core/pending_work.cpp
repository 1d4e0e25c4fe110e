/*
 * Counts running tasks and lets quitting wait in a nested event loop until none is left or the
 * limit is over.
 */
#include "app/core/pending_work.h"

#include <QEventLoop>
#include <QTimer>

void PendingWork::add(Task<> work) { follow(std::move(work)); }

Task<> PendingWork::follow(Task<> work) {
    ++running_;
    const Finally done(this, [this] {
        if (--running_ == 0)
            emit finished();
    });
    co_await work;
}

void PendingWork::finish(milliseconds limit) {
    // Without work no finished() would come, and the loop would last the whole limit.
    if (running_ == 0)
        return;
    // The clock may stand still in a test; quitting must not.
    QEventLoop loop;
    connect(this, &PendingWork::finished, &loop, &QEventLoop::quit);
    QTimer::singleShot(limit, &loop, &QEventLoop::quit);
    loop.exec();
}
