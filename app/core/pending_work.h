#pragma once

#include "platform/clock/clock.h"

/// Work that must finish although its page is closed, or the whole program: the last watch report, telling
/// the service of a sign-out. Quitting waits for it, two seconds at most.
class PendingWork : public QObject {
    Q_OBJECT

public:
    /// The work reports its own errors.
    void add(Task<> work);
    /// Runs the event loop until all is done or the time is up.
    void finish(milliseconds limit = 2s);

private:
    Task<> follow(Task<> work);

    int running_ = 0;

signals:
    void finished();
};
