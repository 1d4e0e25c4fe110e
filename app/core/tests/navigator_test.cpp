#include "app/core/notices.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

struct NavigationTest : testing::Test {
    TestClock clock;
    Navigator navigator{clock};
    Notices notices{clock, navigator};

    void SetUp() override {
        for (const char* name : {"First", "Second", "ConfirmDialog"})
            navigator.add(name, QUrl("qrc:/" + QString(name)));
    }
};

} // namespace

TEST_F(NavigationTest, EachClosesOnlyItself) {
    const Task<QVariant> first = navigator.open("First", {{"code", "123456"}});
    Route* lower = navigator.top();
    const Task<QVariant> second = navigator.open("Second");
    EXPECT_EQ(lower->arguments()["code"], "123456");

    lower->close("done");
    EXPECT_EQ(waitFor(first), "done");
    EXPECT_EQ(navigator.top()->name(), "Second");
    clock.advance(1s);
    EXPECT_EQ(navigator.rowCount(), 1);

    navigator.top()->setProperty("holdsBack", true);
    int asked = 0;
    QObject::connect(navigator.top(), &Route::backRequested, [&] { ++asked; });
    EXPECT_TRUE(navigator.back());
    EXPECT_EQ(asked, 1);
    EXPECT_FALSE(second.isDone());

    navigator.closeAll();
    EXPECT_FALSE(waitFor(second).isValid());
    clock.advance(1s);
    EXPECT_EQ(navigator.rowCount(), 0);
    EXPECT_FALSE(navigator.back());
    EXPECT_THROW(waitFor(navigator.open("Nowhere")), Failure);
}

TEST_F(NavigationTest, BackIsNeverMeantForWhatLiesBelowOneThatHasJustClosedItself) {
    for (const char* name : {"First", "Second", "Second"})
        navigator.show(name);
    navigator.back();
    navigator.back();
    EXPECT_EQ(navigator.top()->name(), "First") << "two steps back in a row";

    navigator.show("Second");
    Route* saved = navigator.top();
    saved->setProperty("holdsBack", true);
    QObject::connect(saved, &Route::backRequested, [] { ADD_FAILURE() << "all was taken"; });
    saved->close("saved");
    saved->back();
    EXPECT_TRUE(navigator.back());
    ASSERT_TRUE(navigator.top()) << "the key came while it was leaving";
    clock.advance(1s);
    navigator.back();
    EXPECT_FALSE(navigator.top());
}

TEST_F(NavigationTest, ToastsReplaceAndSnackBarsQueue) {
    notices.showSnackBar("one");
    notices.showSnackBar("one");
    notices.showSnackBar("two");
    EXPECT_EQ(notices.text(), "one");
    clock.advance(4s);
    EXPECT_EQ(notices.text(), "two") << "a message that is there already is not said again";
    notices.showErrorToast("broken");
    EXPECT_EQ(notices.text(), "broken");
    notices.showSnackBar("three");
    const Task<bool> pressed = notices.showToastWithAction("created", SnackTone::success, "go");
    EXPECT_EQ(notices.tone(), SnackTone::success);
    notices.pressAction();
    EXPECT_TRUE(waitFor(pressed));
    EXPECT_FALSE(notices.isShown()) << "a toast drops what waited behind the one it replaced";

    const Task<bool> dismissed = notices.confirm({.title = "sure?"});
    navigator.back();
    EXPECT_FALSE(waitFor(dismissed));
}
