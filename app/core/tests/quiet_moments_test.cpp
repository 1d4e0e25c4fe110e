#include "app/core/quiet_moments.h"
#include "tests/support/core_client.h"
#include "tests/support/wait_for.h"

#include <QKeyEvent>
#include <QWindow>
#include <gtest/gtest.h>

namespace {

struct QuietMomentsTest : testing::Test {
    QTemporaryDir folder;
    CoreClient client{"http://127.0.0.1:9", folder.path(), std::make_unique<TestClock>()};
    TestClock& clock = static_cast<TestClock&>(client.clock);
    QuietMoments& moments = client.context.get<QuietMoments>();
    QWindow window;

    QuietMomentsTest() { client.navigator.add("Sheet", QUrl("qrc:/Sheet")); }
    ~QuietMomentsTest() override { client.navigator.closeAll(); }

    /// Whether it reaches the window, which has no use for it.
    bool reaches(QEvent&& event) {
        QCoreApplication::sendEvent(&window, &event);
        return !event.isAccepted();
    }
    bool press() { return reaches(QKeyEvent(QEvent::KeyPress, Qt::Key_Return, {})); }
    bool click() {
        return reaches(QMouseEvent(QEvent::MouseButtonPress, {}, {}, Qt::LeftButton, Qt::LeftButton, {}));
    }
};

} // namespace

TEST_F(QuietMomentsTest, ComeOneByOneOnceNothingIsOpenAndTheHandsRest) {
    client.navigator.show("Sheet");
    const Task<bool> first = moments.next();
    clock.advance(1h);
    EXPECT_FALSE(first.isDone());
    press();
    client.navigator.top()->close();
    clock.advance(4s);
    press();
    clock.advance(4s);
    EXPECT_FALSE(first.isDone());
    clock.advance(1s);
    EXPECT_TRUE(waitFor(first));

    auto menu = std::make_unique<QObject>();
    moments.menuOpened(menu.get());
    const Task<bool> second = moments.next();
    EXPECT_FALSE(second.isDone());
    menu.reset();
    EXPECT_TRUE(waitFor(second)) << "its page has closed";

    client.navigator.show("Sheet");
    const Task<bool> third = moments.next();
    client.api.beginSession("another");
    client.navigator.closeAll();
    EXPECT_FALSE(waitFor(third)) << "somebody else is here now";
}

TEST_F(QuietMomentsTest, WhatOpensByItselfTakesNeitherKeyNorClickBeforeItIsSeen) {
    EXPECT_TRUE(press());
    client.navigator.show("Sheet");
    EXPECT_TRUE(press()) << "one that was asked for";
    moments.holdHandsBack();
    clock.advance(10s);
    EXPECT_FALSE(press() || click()) << "a slow machine has not drawn it yet";
    emit client.navigator.top()->cameIntoView();
    clock.advance(400ms);
    EXPECT_FALSE(press());
    clock.advance(400ms);
    EXPECT_FALSE(press()) << "somebody still types";
    clock.advance(500ms);
    EXPECT_TRUE(press());
    clock.advance(100ms);
    EXPECT_TRUE(press()) << "who writes an answer into it";

    client.navigator.show("Sheet");
    moments.holdHandsBack();
    emit client.navigator.top()->cameIntoView();
    clock.advance(400ms);
    EXPECT_FALSE(click());
    clock.advance(100ms);
    EXPECT_TRUE(click() && press()) << "a click does not count as typing";
}
