#pragma once

#include "app/ui/overlays/operation_dialog.h"
#include "platform/async/cancel.h"
#include "platform/async/in_parallel.h"

/// What came of many items when some of them failed.
template <class Result> struct PartialResults {
    struct LeftOut {
        size_t place;
        QString reason;
    };

    /// In the items' order.
    std::vector<Result> results;
    /// For each result the place of its item.
    std::vector<size_t> places;
    std::vector<LeftOut> leftOut;
};

#ifndef Q_MOC_RUN
namespace cancellable_detail {

template <class T> Task<> passOn(Task<T> work, Completer<T> result) {
    try {
        if constexpr (std::is_void_v<T>) {
            co_await std::move(work);
            result.complete();
        } else {
            result.complete(co_await std::move(work));
        }
    } catch (...) {
        result.fail(std::current_exception());
    }
}

/// The work's result, or Cancelled at that very moment, however long the work takes to notice.
template <class T> Task<T> untilCancelled(QObject& owner, CancelToken cancel, Task<T> work) {
    const Completer<T> result;
    cancel.whenCancelled(&owner, [result] { result.cancel(); });
    passOn(std::move(work), result);
    return result.task();
}

template <class Result>
Task<Result> runOne(Navigator& navigator, OperationText text, std::function<Task<Result>(CancelToken)> work) {
    CancelSource source;
    const std::function<void()> cancel = [&source] { source.cancel(); };
    const OperationDialog dialog(navigator, text, cancel);
    const Task<Result> result = untilCancelled(navigator, source.token(), work(source.token()));
    co_return co_await result;
}

template <class Item, class Result> struct ManyItems {
    std::vector<Item> items;
    std::function<Task<Result>(Item, CancelToken)> work;
    CancelToken cancel;
    /// Told each time that one more is done.
    std::function<void(size_t)> count;
    size_t done = 0;
    std::vector<std::optional<Result>> results;
    std::vector<QString> reasons;
};

template <class Item, class Result>
Task<bool> handle(std::shared_ptr<ManyItems<Item, Result>> many, size_t place) {
    if (many->cancel.isCancelled())
        throw Cancelled();
    try {
        const Task<Result> working = many->work(many->items[place], many->cancel);
        many->results[place] = co_await working;
    } catch (const Cancelled&) {
        throw;
    } catch (const std::exception& error) {
        many->reasons[place] = errorText(error);
    }
    if (many->cancel.isCancelled())
        throw Cancelled();
    many->count(++many->done);
    co_return true;
}

template <class Item, class Result>
Task<PartialResults<Result>> runMany(Navigator& navigator, OperationText text, size_t most,
                                     std::vector<Item> items,
                                     std::function<Task<Result>(Item, CancelToken)> work) {
    const size_t total = items.size();
    if (total == 0)
        co_return PartialResults<Result>();
    CancelSource source;
    const std::function<void()> cancel = [&source] { source.cancel(); };
    const QString plain = text.text;
    const auto counted = [plain, total](size_t done) {
        return QStringLiteral("%1 %2/%3").arg(plain).arg(done).arg(total);
    };
    text.text = counted(0);
    OperationDialog dialog(navigator, text, cancel);

    using Many = ManyItems<Item, Result>;
    auto many =
        std::make_shared<Many>(Many{std::move(items), std::move(work), source.token(), {}, 0, {}, {}});
    many->results.resize(total);
    many->reasons.resize(total);
    many->count = [&dialog, counted, total](size_t done) {
        dialog.setText(counted(done));
        dialog.setProgress(double(done) / double(total));
    };
    std::vector<size_t> places(total);
    for (size_t place = 0; place < total; ++place)
        places[place] = place;
    const std::function<Task<bool>(size_t)> handleOne = [many](size_t place) { return handle(many, place); };
    const auto all = untilCancelled(navigator, source.token(), inParallel(most, places, handleOne));
    co_await all;

    PartialResults<Result> outcome;
    for (size_t place = 0; place < total; ++place) {
        if (many->results[place]) {
            outcome.results.push_back(std::move(*many->results[place]));
            outcome.places.push_back(place);
        } else {
            outcome.leftOut.push_back({place, many->reasons[place]});
        }
    }
    co_return outcome;
}

} // namespace cancellable_detail

/// Runs work(cancel) behind a dialog with "cancel", and ends with Cancelled as soon as the person presses it
/// or signs out. The work hands the token on to its requests, which end then, too:
///
///     const auto read = [this](CancelToken cancel) { return videosIn(folder_, cancel); };
///     const Task<Videos> reading = runCancellable(app<Navigator>(), "正在读取文件夹视频...", read);
///     const Videos videos = co_await reading;
template <class Work> auto runCancellable(Navigator& navigator, OperationText text, Work work) {
    using Result = typename decltype(async_detail::resultOf(work(std::declval<CancelToken>())))::type;
    return cancellable_detail::runOne<Result>(navigator, std::move(text), std::move(work));
}

/// The same for many items, at most `most` at once: runs work(item, cancel) for each, while the dialog counts
/// ("正在解析播放地址 3/40"). An item that fails is left out, and the others go on; without items there is no
/// dialog. Before anything is sent the caller tells the person what was left out.
template <class Item, class Work>
auto runCancellable(Navigator& navigator, OperationText text, size_t most, std::vector<Item> items,
                    Work work) {
    using Result = typename decltype(async_detail::resultOf(
        work(std::declval<Item>(), std::declval<CancelToken>())))::type;
    return cancellable_detail::runMany<Item, Result>(navigator, std::move(text), most, std::move(items),
                                                     std::move(work));
}
#endif
