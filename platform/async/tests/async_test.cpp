/*
 * Checks how tasks hand on results, errors and cancellation, and how LatestRun, inParallel and
 * StreamSource behave on top of them. The tests start work that waits, often on a Completer,
 * settle it by hand and then let the event loop run through waitFor, waitUntil or processEvents.
 * The loop is needed because a waiting coroutine does not go on inside the call that completes it.
 */
#include "platform/async/in_parallel.h"
#include "platform/async/latest_run.h"
#include "platform/async/stream.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

struct Released {
    bool* flag;
    ~Released() { *flag = true; }
};

class Page : public QObject {
public:
    Completer<int> answer;
    bool localsReleased = false;
    int shown = 0;

    Task<int> load() {
        Released local{&released()};
        const int value = co_await answer.task();
        shown = value;
        co_return value * 2;
    }
    // Static, so that a test can still read the flag after the page and its coroutine are gone.
    static bool& released() {
        static bool flag;
        return flag;
    }
    Task<> closeItself() {
        // The awaited task is made before the page goes and is ready at once, yet the coroutine
        // must not go on past the co_await.
        const Task<> ready = readyTask();
        deleteNow();
        co_await ready;
        ADD_FAILURE() << "went on without its page";
    }
    void deleteNow() { delete this; }
};

Task<int> addOne(Task<int> other) { co_return co_await other + 1; }

// Takes the texts by value, so they live in the coroutine's own frame and not in that of the
// caller.
Task<QString> joined(std::vector<QString> texts) {
    QString all;
    for (const QString& text : texts)
        all += text;
    co_return all;
}

Task<QString> joinedLater(Completer<> gate) {
    co_await gate.task();
    std::vector<QString> texts{"a", "b", "c"};
    co_return co_await joined(std::move(texts));
}

} // namespace

TEST(Task, GivesResultsAndErrorsToAllWhoAwait) {
    Page page;
    const Task<int> loading = page.load();
    const Task<int> first = addOne(loading);
    const Task<int> second = addOne(loading);
    page.answer.complete(20);
    EXPECT_EQ(page.shown, 0) << "continued inside the call that completed it";
    // load() gives 20 * 2 = 40 and addOne() makes it 41; both waiters get it from the same task.
    EXPECT_EQ(waitFor(first), 41);
    EXPECT_EQ(waitFor(second), 41);

    Completer<int> failing;
    const Task<int> failed = addOne(failing.task());
    failing.fail(Failure("no connection"));
    EXPECT_THROW(waitFor(failed), Failure);

    Completer<> gate;
    const Task<QString> text = joinedLater(gate);
    gate.complete();
    EXPECT_EQ(waitFor(text), "abc");
}

TEST(Task, EndsWithItsObject) {
    auto page = std::make_unique<Page>();
    Page::released() = false;
    // A copy of the completer, as the page's own is destroyed with it and the test completes it
    // afterwards.
    const Completer<int> answer = page->answer;
    const Task<int> waiting = addOne(page->load());
    page.reset();
    EXPECT_TRUE(Page::released());
    EXPECT_THROW(waitFor(waiting), Cancelled);
    // An answer that comes too late must not wake the coroutine that ended with the page.
    answer.complete(1);
    QCoreApplication::processEvents();

    (new Page)->closeItself();
    QCoreApplication::processEvents();

    // The only completer is a temporary that dies with this statement, so no answer can come and
    // the wait ends with Cancelled.
    const Task<int> neverAnswered = addOne(Completer<int>().task());
    EXPECT_THROW(waitFor(neverAnswered), Cancelled);
}

TEST(Task, ReportsErrorsThatNobodyAwaited) {
    std::vector<QString> reported;
    setUnobservedErrorHandler([&](std::exception_ptr error) { reported.push_back(errorText(error)); });
    {
        Completer<int> dropped;
        // The returned task is thrown away, so nobody is left to hear of the error.
        addOne(dropped.task());
        dropped.fail(Failure("lost"));
        Completer<int> cancelled;
        addOne(cancelled.task());
        cancelled.cancel();
    }
    EXPECT_TRUE(waitUntil([&] { return !reported.empty(); }));
    // One more round, in which a cancellation reported by mistake would still show up before the
    // comparison.
    QCoreApplication::processEvents();
    EXPECT_EQ(reported, std::vector<QString>{"lost"});
    // The handler refers to a local of this test and must be gone before it returns.
    setUnobservedErrorHandler(nullptr);
}

TEST(Task, RunsWorkInTheBackground) {
    const auto* caller = QThread::currentThread();
    EXPECT_NE(waitFor(inBackground([] { return QThread::currentThread(); })), caller);
    EXPECT_THROW(waitFor(inBackground([]() -> int { throw Failure("broken"); })), Failure);
}

TEST(LatestRun, DropsWhatANewerRunReplaced) {
    LatestRun latest;
    Completer<int> slow, quick, failing;
    const Task<int> first = latest(slow.task());
    const Task<int> second = latest(failing.task());
    const Task<int> third = latest(quick.task());
    // The newest run finishes first; the older ones then end with Cancelled, whether they brought
    // a value or an error.
    quick.complete(3);
    slow.complete(1);
    failing.fail(Failure("late"));
    EXPECT_THROW(waitFor(first), Cancelled);
    EXPECT_THROW(waitFor(second), Cancelled);
    EXPECT_EQ(waitFor(third), 3);
}

TEST(InParallel, KeepsTheOrderAndTheLimit) {
    std::vector<Completer<int>> gates(5);
    int running = 0, most = 0;
    const auto work = [&](int index) {
        most = std::max(most, ++running);
        return gates[index].task();
    };
    const Task<std::vector<int>> all = inParallel(2, std::vector{0, 1, 2, 3, 4}, work);
    // Each gate is opened only after its work has begun: 0 and 1 start at once, opening 1 lets 2
    // start, opening 0 lets 3 start, and opening 2 lets 4 start.
    for (int index : {1, 0, 2, 4, 3}) {
        --running;
        gates[index].complete(index * 10);
        QCoreApplication::processEvents();
    }
    EXPECT_EQ(waitFor(all), (std::vector{0, 10, 20, 30, 40}));
    EXPECT_EQ(most, 2);
    EXPECT_TRUE(waitFor(inParallel(3, std::vector<int>{}, work)).empty());
}

TEST(Stream, GivesWhatCameThenTheError) {
    StreamSource<int> source;
    std::optional<Stream<int>> stream = source.stream();
    const auto waiting = stream->next();
    source.push(1);
    source.push(2);
    // The error queues behind the values, so the 2 that nobody has fetched yet is still delivered
    // first.
    source.fail(std::make_exception_ptr(Failure("cut off")));
    EXPECT_EQ(waitFor(waiting), 1);
    EXPECT_EQ(waitFor(stream->next()), 2);
    EXPECT_THROW(waitFor(stream->next()), Failure);
    EXPECT_TRUE(source.isWanted());
    stream.reset();
    EXPECT_FALSE(source.isWanted());
}
