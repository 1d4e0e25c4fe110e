#pragma once

#include <QtGlobal>

#include <chrono>

/// What one page may cost to read: memory as well as time, over all the selectors that it is asked with.
/// Pages and selectors come from strangers, and together they can ask for more than anybody waits for; take()
/// throws a Failure then. For the thread that made it, since it is about that one's time.
class SelectorEffort {
public:
    SelectorEffort();

    /// Before the work. A step is a look at a node, or at some letters.
    void take(qsizetype steps = 1) {
        left_ -= steps;
        if (left_ < nextLook_)
            lookAtTheClock();
    }
    /// Before one text is searched for another.
    void takeSearch(qsizetype text, qsizetype wanted) { take(1 + text / 16 * (1 + wanted / 4)); }

private:
    void lookAtTheClock();

    qsizetype left_ = 50'000'000;
    qsizetype nextLook_ = left_;
    std::chrono::nanoseconds end_;
};
