/*
 * Puts Loading through runs that end when the test says so, first alone and then behind a
 * LoadingStates view made in QML. Each load() adds an unanswered task and starts a run on it;
 * answer() completes a task by its index, so an older run can end after a newer one has begun.
 */
#include "app/ui/lists/loading.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QQmlContext>
#include <gtest/gtest.h>

namespace {

/// A page whose text comes when the test says so.
struct Page {
    Loading loading;
    QString shown;
    std::vector<Completer<QString>> answers;

    void load() {
        answers.emplace_back();
        // The callback throws on an empty text, so answering "" makes a run fail while its result
        // is taken over, although the task itself succeeded.
        loading.run(answers.back().task(), [this](QString text) {
            if (text.isEmpty())
                throw std::runtime_error("cannot be read");
            shown = text;
        });
    }
    void answer(size_t run, const QString& text) {
        answers[run].complete(text);
        // What waits for the task goes on in the event loop, so a check straight after complete()
        // would come too early.
        runFor(5);
    }
};

} // namespace

TEST(Loading, ShowsTheNewestRunAndKeepsItWhenALaterOneFails) {
    Page page;
    page.load();
    page.load();
    page.answer(0, "old");
    EXPECT_TRUE(page.loading.isLoading());
    EXPECT_EQ(page.shown, "") << "the newer run is still on its way";
    page.answer(1, "new");
    EXPECT_TRUE(page.loading.isThere() && !page.loading.isLoading());

    QStringList told;
    QObject::connect(&page.loading, &Loading::refreshFailed, [&](const QString& text) { told << text; });
    page.load();
    page.answer(2, "");
    EXPECT_EQ(told, QStringList("cannot be read"));
    // Joined, the two prove both halves at once: the old text is kept, and errorText() stays empty
    // because the failure went out through refreshFailed.
    EXPECT_EQ(page.shown + page.loading.errorText(), "new");

    page.load();
    page.loading.reset();
    // reset() has let go of run 3, so its text must not reach shown.
    page.answer(3, "of another season");
    EXPECT_TRUE(page.loading.isLoading() && !page.loading.isThere());
    EXPECT_EQ(page.shown, "new");
}

TEST(LoadingStates, SaysWhyNothingIsThereAndOffersToTryAgain) {
    TestClient client;
    Page page;
    client.engine.rootContext()->setContextProperty("testLoading", &page.loading);
    const auto view = client.create(R"(
        LoadingStates {
            property int retries: 0
            width: 300; height: 400
            loading: testLoading
            onRetried: ++retries
        })");
    const auto shown = [&] { return view->property("item").value<QObject*>(); };
    page.load();
    page.answers[0].fail(std::runtime_error("no failure of our own"));
    runFor(5);
    ASSERT_EQ(shown()->property("message"), "no failure of our own");
    // Sends the signal in place of a press. It only raises the counter here; the new run is
    // started by the test below.
    QMetaObject::invokeMethod(shown(), "retried");
    EXPECT_EQ(view->property("retries"), 1);
    page.load();
    EXPECT_FALSE(shown()->property("message").isValid()) << "it loads again";
    page.answer(1, "here");
    EXPECT_EQ(shown(), nullptr);
}
