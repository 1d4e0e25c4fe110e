#pragma once

#include "platform/async/task.h"

/// Lets the newest run win. A page that reloads, or searches while a person types, awaits each request
/// through the same LatestRun; a run that a newer one has replaced ends with Cancelled, whatever its own
/// outcome, so late answers never reach the screen.
class LatestRun {
public:
    template <class T> Task<T> operator()(Task<T> work) {
        const int mine = ++*newest_;
        return onlyWhileNewest(newest_, mine, std::move(work));
    }

    /// Replaces the run that is under way by none.
    void cancel() { ++*newest_; }

private:
    template <class T> static Task<T> onlyWhileNewest(std::shared_ptr<int> newest, int mine, Task<T> work) {
        try {
            if constexpr (std::is_void_v<T>) {
                co_await std::move(work);
                if (*newest == mine)
                    co_return;
            } else {
                T result = co_await std::move(work);
                if (*newest == mine)
                    co_return result;
            }
        } catch (...) {
            if (*newest == mine)
                throw;
        }
        throw Cancelled();
    }

    std::shared_ptr<int> newest_ = std::make_shared<int>(0);
};
