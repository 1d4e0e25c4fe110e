#pragma once

#include "platform/async/cancel.h"
#include "platform/async/task.h"

#include <deque>

/// Lets so many work at once, the others in the order in which they came:
///
///     const Turns::Turn turn = co_await turns_.take(token);   // mine as long as `turn` lives
class Turns : public QObject {
    Q_OBJECT

public:
    using Turn = std::shared_ptr<Finally>;

    explicit Turns(int most)
        : free_(most) {}

    /// Cancelled when the token is, before the turn has come.
    Task<Turn> take(CancelToken cancel);
    bool hasWaiting() const;

private:
    void giveBack();

    int free_;
    std::deque<Completer<>> waiting_;
};
