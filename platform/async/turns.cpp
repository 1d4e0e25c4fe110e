/*
 * Hands out a limited number of turns: free_ counts those that nobody holds, and a returned turn
 * goes straight to the first waiter not yet done.
 */
#include "platform/async/turns.h"

#include <algorithm>

Task<Turns::Turn> Turns::take(CancelToken cancel) {
    if (cancel.isCancelled())
        throw Cancelled();
    if (free_ > 0) {
        --free_;
    } else {
        const Completer<> come;
        waiting_.push_back(come);
        cancel.whenCancelled(this, [come] { come.cancel(); });
        co_await come.task();
    }
    co_return std::make_shared<Finally>(this, [this] { giveBack(); });
}

bool Turns::hasWaiting() const {
    // Cancelled waiters stay queued until giveBack() reaches them, so a filled queue alone proves
    // nothing.
    return std::ranges::any_of(waiting_, [](const Completer<>& next) { return !next.isDone(); });
}

void Turns::giveBack() {
    while (!waiting_.empty()) {
        const Completer<> next = waiting_.front();
        waiting_.pop_front();
        // Some have gone meanwhile.
        if (!next.isDone()) {
            next.complete();
            return;
        }
    }
    ++free_;
}
