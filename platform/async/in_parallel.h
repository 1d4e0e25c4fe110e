#pragma once

#include "platform/async/task.h"

#ifndef Q_MOC_RUN
namespace async_detail {

template <class Item, class Result> struct ParallelRun {
    std::vector<Item> items;
    std::function<Task<Result>(Item)> work;
    std::vector<std::optional<Result>> results;
    size_t next = 0;
};

template <class Item, class Result> Task<> parallelLane(std::shared_ptr<ParallelRun<Item, Result>> run) {
    while (run->next < run->items.size()) {
        const size_t index = run->next++;
        try {
            run->results[index] = co_await run->work(run->items[index]);
        } catch (...) {
            run->next = run->items.size();
            throw;
        }
    }
}

template <class Item, class Result>
Task<std::vector<Result>> parallelResults(std::shared_ptr<ParallelRun<Item, Result>> run, size_t most) {
    std::vector<Task<>> lanes;
    for (size_t lane = 0; lane < std::min(most, run->items.size()); ++lane)
        lanes.push_back(parallelLane(run));
    for (const Task<>& lane : lanes)
        co_await lane;
    std::vector<Result> results;
    for (auto& result : run->results)
        results.push_back(std::move(*result));
    co_return results;
}

} // namespace async_detail

/// Runs work(item) for each item, at most `most` at once, and gives the results in the items' order. The
/// first error ends it: nothing further is started. Work that may fail on its own catches its errors.
template <class Item, class Work> auto inParallel(size_t most, std::vector<Item> items, Work work) {
    using Result = typename decltype(async_detail::resultOf(work(std::declval<Item>())))::type;
    auto run = std::make_shared<async_detail::ParallelRun<Item, Result>>();
    run->results.resize(items.size());
    run->items = std::move(items);
    run->work = std::move(work);
    return async_detail::parallelResults(std::move(run), most);
}
#endif
