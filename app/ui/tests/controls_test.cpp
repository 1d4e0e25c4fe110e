/*
 * Drives the QML controls as a user would, with keys, mouse, touch and input method events sent to
 * a real window. Each test writes a small piece of QML into a Stage, acts on it, and reads back
 * properties in which the piece has counted or recorded its signals. Many of them send a double
 * click and expect one action, because the second press must not reach whatever has moved or
 * appeared under the pointer. Mouse times come from the clock of QTest, while touches and pauses
 * take real time. The cleaning of single lines is also checked directly on its validator, without
 * a window.
 */
#include "app/ui/controls/single_line.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QInputMethodEvent>
#include <QQuickItem>
#include <QQuickWindow>
#include <QSignalSpy>
#include <QStyleHints>
#include <QtTest/QTest>
#include <gtest/gtest.h>

namespace {

/// A piece on a window of its own, with the keyboard.
struct Stage {
    // Declared before root, so that the window is destroyed before the client that created it.
    TestClient client;
    std::unique_ptr<QObject> root;
    QQuickWindow* window = nullptr;

    // The content stands directly in the body of the Window, so it may begin with an id or
    // properties of the window itself. Those are read through root, as find looks only among its
    // children.
    explicit Stage(const QByteArray& content)
        : root(client.create("import QtQuick.Window\nWindow { width: 600; height: 400; visible: true\n" +
                             content + "}")) {
        window = qobject_cast<QQuickWindow*>(root.get());
        // Key events go to the item with active focus, and there is none until the window is
        // active.
        window->requestActivate();
        EXPECT_TRUE(QTest::qWaitForWindowActive(window));
    }
    QObject* find(const char* name) const { return root->findChild<QObject*>(name); }
    void press(int key) const { QTest::keyClick(window, Qt::Key(key)); }
    /// Whether input methods make words of what is typed.
    bool composes() const {
        // Asks the focused item the way the platform does, so the answer includes whatever hints
        // the control adds by itself.
        QInputMethodQueryEvent query(Qt::ImHints);
        QCoreApplication::sendEvent(window->activeFocusItem(), &query);
        return !Qt::InputMethodHints(query.value(Qt::ImHints).toInt()).testFlag(Qt::ImhHiddenText);
    }
    /// As an input method does.
    void compose(const QString& preedit, const QString& written = {}) const {
        // The preedit text is still being composed and not yet part of the text; the commit string
        // is. With both empty, the composition ends with nothing written.
        QInputMethodEvent event(preedit, {});
        event.setCommitString(written);
        QCoreApplication::sendEvent(window->activeFocusItem(), &event);
    }
};

/// On a touch screen that takes a short press for a long one.
class Finger {
public:
    // With the limit at 100 ms, the 150 ms of press count as long and the 0 ms of tap as short.
    // The setting holds for the whole application, so the destructor puts it back.
    Finger() { QGuiApplication::styleHints()->setMousePressAndHoldInterval(100); }
    ~Finger() { QGuiApplication::styleHints()->setMousePressAndHoldInterval(usual_); }
    Q_DISABLE_COPY_MOVE(Finger)

    void tap(QWindow* window, QPoint place) const { press(window, place, 0); }
    void press(QWindow* window, QPoint place, int duration = 150) const {
        // Made once and shared by all fingers, so that touch devices do not pile up in the
        // application.
        static QPointingDevice* const screen = QTest::createTouchDevice();
        // The sequence is a temporary that sends its events when it is destroyed, at the end of
        // this statement, so the finger is down before the wait begins.
        QTest::touchEvent(window, screen).press(0, place);
        QTest::qWait(duration);
        QTest::touchEvent(window, screen).release(0, place);
    }

private:
    // Initialised before the body of the constructor runs, so it holds the interval from before
    // the change.
    const int usual_ = QGuiApplication::styleHints()->mousePressAndHoldInterval();
};

} // namespace

TEST(Controls, AnswerToTheKeyboard) {
    for (const char* type : {"FilledButton", "TextButton", "IconButton", "AssistChip"}) {
        Stage stage(QByteArray(type) +
                    R"( { objectName: "button"; text: "x"; property int clicks: 0; onClicked: ++clicks
            Component.onCompleted: forceActiveFocus(Qt.TabFocusReason) })");
        // Each of the three keys must click exactly once, which makes 3.
        for (int key : {Qt::Key_Return, Qt::Key_Enter, Qt::Key_Space})
            stage.press(key);
        EXPECT_EQ(stage.find("button")->property("clicks"), 3) << type;
    }
}

TEST(Controls, OnlyTheLeftMouseButtonPresses) {
    for (const char* type : {"FilledButton { text: 'x'", "ActionTile { title: 'x'",
                             "PressableCard { text: 'x'", "SegmentedChoiceButton { text: 'x'"}) {
        Stage stage(QByteArray(type) +
                    R"(; objectName: "button"; width: 200; height: 60; property int clicks: 0
            onClicked: ++clicks })");
        QTest::mouseClick(stage.window, Qt::RightButton, {}, {30, 30});
        QTest::mouseClick(stage.window, Qt::MiddleButton, {}, {30, 30});
        EXPECT_EQ(stage.find("button")->property("clicks"), 0) << type;
        QTest::mouseClick(stage.window, Qt::LeftButton, {}, {30, 30});
        EXPECT_EQ(stage.find("button")->property("clicks"), 1) << type;
    }
}

TEST(Controls, ADoubleClickRemovesOneChip) {
    Stage stage(R"(id: stage; property var tags: ["a", "b", "c"]; property string left: tags.join()
        Row { Repeater { model: stage.tags; InputChip {
            required property string modelData
            width: 100
            height: 32
            text: modelData
            onRemoved: stage.tags = stage.tags.filter(tag => tag !== modelData)
        } } })");
    // The chip is 100 by 32, so this is 16 pixels from its right edge, at half its height. Once
    // "a" is gone, "b" moves to the same place, and a second press that counted would remove it as
    // well.
    const QPoint cross(84, 16);
    QTest::mouseDClick(stage.window, Qt::LeftButton, {}, cross);
    EXPECT_EQ(stage.root->property("left").toString(), "b,c");
    QTest::qWait(50); // until the others have moved up
    QTest::mouseClick(stage.window, Qt::LeftButton, {}, cross);
    EXPECT_EQ(stage.root->property("left").toString(), "c");
}

TEST(Controls, ADoubleClickOnAButtonIsOneClick) {
    // The two repeated buttons lie on top of each other. Number 1 is above, because its z is -1
    // against -2, and hides when clicked, which uncovers number 2; number 2 stays. Below them are
    // a button that accepts quick clicks and a plain MouseArea that calls the guard itself.
    Stage stage(R"(id: stage; property string opened
        Repeater { model: [1, 2]; FilledButton {
            required property int modelData
            text: "x"; width: 600; height: 60; z: -modelData
            onClicked: {
                stage.opened += modelData
                visible = modelData === 2
            }
        } }
        FilledButton {
            readonly property bool takesQuickClicks: true
            text: "x"; y: 60; width: 600; height: 60
            onClicked: stage.opened += "q"
        }
        MouseArea {
            y: 120; width: 600; height: 60
            onClicked: { stage.opened += "b"; DoubleClickGuard.swallowSecondPress() }
        })");
    const auto click = [&](QPoint place) { QTest::mouseClick(stage.window, Qt::LeftButton, {}, place); };
    const auto doubleClick = [&](QPoint place) {
        QTest::mouseDClick(stage.window, Qt::LeftButton, {}, place);
    };
    // Hands over what was recorded and starts afresh: the record is emptied and button 1, hidden
    // by its click, is shown again.
    const auto opened = [&] {
        const QString taken = stage.root->property("opened").toString();
        stage.root->setProperty("opened", "");
        for (QQuickItem* button : stage.window->contentItem()->childItems())
            button->setVisible(true);
        return taken;
    };
    doubleClick({30, 30});
    EXPECT_EQ(opened(), "1") << "nor is it for what comes up below";
    // The first click opens 1 and uncovers 2, the double click counts once for 2, and the last
    // click once more, hence "122".
    click({30, 30});
    doubleClick({30, 30});
    click({30, 30});
    EXPECT_EQ(opened(), "122") << "a later click counts";
    click({30, 30});
    // QTest moves its mouse clock on after each click, so that two clicks do not make a double
    // click. Taking 400 ms back lets the next click follow quickly, but 270 pixels away, so it
    // counts.
    QTest::lastMouseTimestamp -= 400;
    click({300, 30});
    EXPECT_EQ(opened(), "12") << "a quick hand elsewhere";
    const auto clickOnAndOn = [&](QPoint place) {
        for (int press = 0; press < 3; ++press) {
            click(place);
            // Each click follows the one before sooner than QTest would have it, yet as a click of
            // its own and not as a double click.
            QTest::lastMouseTimestamp -= 200;
        }
        // Gives back part of the time taken, so that the next action is not mistaken for a further
        // quick click.
        QTest::lastMouseTimestamp += 400;
        return opened();
    };
    EXPECT_EQ(clickOnAndOn({30, 30}), "1") << "an impatient hand";
    EXPECT_EQ(clickOnAndOn({30, 150}), "bb") << "beside what has closed, only the second is for nobody";
    doubleClick({30, 90});
    EXPECT_EQ(opened(), "qq") << "a button for quick hands";
    const Finger finger;
    // The taps are 30 pixels apart, and the second would hit button 2, uncovered by the first.
    for (const QPoint place : {QPoint(30, 30), QPoint(60, 30)})
        finger.tap(stage.window, place);
    EXPECT_EQ(opened(), "1") << "a finger, which comes down a little beside the first place";
    // Real time has to pass here, or the next tap would belong to the two before it.
    QTest::qWait(400);
    // Again 30 pixels apart, but across the edge at y = 60: the second tap lands on the button
    // that takes quick clicks and must count.
    for (const QPoint place : {QPoint(30, 45), QPoint(30, 75)})
        finger.tap(stage.window, place);
    EXPECT_EQ(opened(), "1q") << "a finger that goes on to the next button";
}

TEST(Controls, ADoubleClickOnAYearChoosesNoDay) {
    Stage stage(R"(MonthView { objectName: "month"; width: 308; height: 328; shown: "2026-03-06"
        property int picks: 0; onPicked: ++picks })");
    const auto isChoosingYear = [&] { return stage.find("month")->property("isChoosingYear").toBool(); };
    // The first press opens the choice of years; if the second counted too, it could already
    // choose one and close it.
    QTest::mouseDClick(stage.window, Qt::LeftButton, {}, {40, 24});
    EXPECT_TRUE(isChoosingYear());
    // Choosing a year brings back the days under the pointer, where the second press would pick
    // one.
    QTest::mouseDClick(stage.window, Qt::LeftButton, {}, {50, 150});
    EXPECT_FALSE(isChoosingYear());
    EXPECT_EQ(stage.find("month")->property("picks"), 0);
}

TEST(Controls, ADoubleClickOnTheBarOfASelectionIsNotForThePagesOwn) {
    Stage stage(R"(id: stage; property int presses: 0
        TextButton { text: "x"; width: 600; height: 56; onClicked: ++stage.presses }
        Selection { id: chosen; isActive: true }
        SelectionBar { objectName: "bar"; selection: chosen })");
    // The bar lies over the page's button. The first press ends the selection and hides the bar,
    // so the second would reach the button; a later click at the same place has to.
    QTest::mouseDClick(stage.window, Qt::LeftButton, {}, {28, 28});
    EXPECT_EQ(stage.find("bar")->property("visible"), false);
    EXPECT_EQ(stage.root->property("presses"), 0);
    QTest::mouseClick(stage.window, Qt::LeftButton, {}, {28, 28});
    EXPECT_EQ(stage.root->property("presses"), 1);
}

TEST(Controls, ADoubleClickThrowsAwayOneThing) {
    Stage stage(R"(Column { objectName: "list"; property var rows: ["a", "b", "c"]
        Repeater { model: parent.rows; IconButton {
            required property int index
            iconName: "delete"; text: "x"
            onClicked: parent.rows = parent.rows.filter((row, place) => place !== index)
        } } })");
    QTest::mouseDClick(stage.window, Qt::LeftButton, {}, {20, 20});
    // A var property that holds a JavaScript array arrives as a QJSValue, so its length is read as
    // a property. One of three rows is gone; with both presses counted, only one row would be
    // left.
    EXPECT_EQ(stage.find("list")->property("rows").value<QJSValue>().property("length").toInt(), 2);
}

TEST(Controls, ADoubleClickUnfoldsWhatIsFolded) {
    // Both pieces flip isOpen on each click, so a double click that counted twice would leave them
    // folded as before.
    for (const char* piece :
         {"FoldingSection { isOpen: false; title: 'x'; onToggled: isOpen = !isOpen;",
          "MoreSourcesToggle { property bool isOpen: false; count: 2; onClicked: isOpen = !isOpen;"}) {
        Stage stage(QByteArray(piece) + "objectName: 'fold'; width: 300 }");
        QTest::mouseDClick(stage.window, Qt::LeftButton, {}, {100, 20});
        EXPECT_EQ(stage.find("fold")->property("isOpen"), true) << piece;
    }
}

TEST(Controls, AHiddenButtonExplainsNothing) {
    Stage stage(R"(IconButton { objectName: "button"; text: "x"
        Component.onCompleted: forceActiveFocus(Qt.TabFocusReason) })");
    // Focus that comes by Tab explains the button at once, without a pointer over it.
    EXPECT_EQ(stage.find("button")->property("isExplained"), true);
    stage.find("button")->setProperty("visible", false);
    EXPECT_EQ(stage.find("button")->property("isExplained"), false);
}

TEST(Controls, AButtonExplainsItselfUntilItIsPressed) {
    // Without a focus policy the click gives the button no focus, so the explanation here depends
    // on the pointer alone.
    Stage stage(R"(Column { IconButton { objectName: "button"; text: "x"; focusPolicy: Qt.NoFocus } })");
    const auto explains = [&] { return stage.find("button")->property("isExplained").toBool(); };
    QTest::mouseMove(stage.window, {20, 20});
    EXPECT_TRUE(waitUntil(explains));
    QTest::mouseClick(stage.window, Qt::LeftButton, {}, {20, 20});
    EXPECT_FALSE(explains());
    QTest::mouseMove(stage.window, {200, 200});
    // The button must notice that the pointer has left; otherwise the return would not count as a
    // new visit, which is what brings the explanation back.
    EXPECT_TRUE(waitUntil([&] { return !stage.find("button")->property("hovered").toBool(); }));
    QTest::mouseMove(stage.window, {20, 20});
    EXPECT_TRUE(waitUntil(explains));
}

TEST(Controls, ABusyButtonCannotBePressed) {
    Stage stage(
        R"(FilledButton { objectName: "button"; text: "x"; isBusy: true; property int clicks: 0; onClicked: ++clicks
        Component.onCompleted: forceActiveFocus(Qt.TabFocusReason) })");
    for (int key : {Qt::Key_Return, Qt::Key_Enter, Qt::Key_Space})
        stage.press(key);
    // Neither the three keys nor the mouse may count while the button is busy. Afterwards one
    // click gives 1, which shows that nothing was saved up.
    QTest::mouseClick(stage.window, Qt::LeftButton, {}, {20, 20});
    EXPECT_EQ(stage.find("button")->property("clicks"), 0);
    stage.find("button")->setProperty("isBusy", false);
    QTest::mouseClick(stage.window, Qt::LeftButton, {}, {20, 20});
    EXPECT_EQ(stage.find("button")->property("clicks"), 1);
}

TEST(Controls, WhatCannotBeTappedStillHoldsWhatCan) {
    for (const char* type : {"ActionTile { title: 'x'", "PressableCard { padding: 0"}) {
        Stage stage(QByteArray(type) + R"(; objectName: "tile"; width: 600; height: 60; property int clicks: 0
            onClicked: ++clicks
            Row { FilledButton { objectName: "button"; text: "y"; property int clicks: 0; onClicked: ++clicks } } })");
        const auto clicks = [&](const char* name) { return stage.find(name)->property("clicks").toInt(); };
        auto* button = qobject_cast<QQuickItem*>(stage.find("button"));
        const auto click = [&](QPoint place) { QTest::mouseClick(stage.window, Qt::LeftButton, {}, place); };
        // The first click raises the count to 1 and the second, on a tile that is not tappable,
        // must leave it there. The tile stays that way after the loop, so the button inside is
        // clicked under the same condition.
        for (const bool isTappable : {true, false}) {
            stage.find("tile")->setProperty("isTappable", isTappable);
            click({300, 30});
            EXPECT_EQ(clicks("tile"), 1) << type;
        }
        click(button->mapToScene(button->boundingRect().center()).toPoint());
        EXPECT_EQ(clicks("button"), 1) << type;
    }
}

TEST(Controls, TabWalksThroughAFormInOrder) {
    Stage stage(R"(Column {
        AppTextField { objectName: "0"; label: "a"; isPassword: true; text: "b"; Component.onCompleted: forceActiveFocus() }
        AppTextArea { objectName: "2"; label: "b" }
        AppSwitch { objectName: "3" }
        FilledButton { objectName: "4"; text: "c" }
    })");
    const auto hasFocus = [&](const char* name) {
        return stage.find(name)->property("activeFocus").toBool();
    };
    EXPECT_TRUE(hasFocus("0"));
    // This stop has no object name to check; the missing "1" in the names leaves its place in the
    // order.
    stage.press(Qt::Key_Tab); // the button that shows the password
    for (const char* name : {"2", "3", "4"}) {
        stage.press(Qt::Key_Tab);
        EXPECT_TRUE(hasFocus(name)) << name;
    }
}

TEST(Controls, EnterGoesThroughTheFieldsAndThenToTheForm) {
    Stage stage(R"(Column { objectName: "form"; property int sent; Keys.onReturnPressed: ++sent
        AppTextField { nextField: last; text: "a"; Component.onCompleted: forceActiveFocus() }
        AppTextField { id: last; objectName: "last" }
    })");
    // The first Return moves on to the next field and must not reach the Column as well. The last
    // field has no nextField, so there Return passes up and is counted.
    stage.press(Qt::Key_Return);
    EXPECT_TRUE(stage.find("last")->property("activeFocus").toBool());
    EXPECT_EQ(stage.find("form")->property("sent"), 0);
    // The code of the letter is also the number of its key, and without Shift it writes a small b.
    stage.press('B');
    stage.press(Qt::Key_Return);
    EXPECT_EQ(stage.find("last")->property("text"), "b");
    EXPECT_EQ(stage.find("form")->property("sent"), 1);
}

TEST(Controls, AMenuIsWorkedWithArrowsAndEnter) {
    Stage stage(R"(MenuButton { objectName: "button"; property string chosen
        Component.onCompleted: forceActiveFocus(Qt.TabFocusReason)
        popup: AppMenu {
            MenuOptionItem { text: "a"; onTriggered: stageButton.chosen = text }
            MenuOptionItem { text: "b"; onTriggered: stageButton.chosen = text }
        }
        id: stageButton })");
    // Return opens the menu with nothing chosen, so the first Down goes to "a" and the second to
    // "b".
    stage.press(Qt::Key_Return);
    stage.press(Qt::Key_Down);
    stage.press(Qt::Key_Down);
    stage.press(Qt::Key_Return);
    EXPECT_EQ(stage.find("button")->property("chosen"), "b");
}

TEST(Controls, AMenuIsAsWideAsItsWidestEntry) {
    Stage stage(R"(AppMenu { id: menu; objectName: "menu"; property var names: ["a"]
        Instantiator {
            model: menu.names
            MenuOptionItem { required property string modelData; text: modelData }
            onObjectAdded: (index, item) => menu.insertItem(index, item)
            onObjectRemoved: (index, item) => menu.removeItem(item)
        } })");
    // Any QML warning while entries come and go, such as one about a binding loop in the width,
    // fails the test.
    const QSignalSpy warnings(qmlEngine(stage.root.get()), &QQmlEngine::warnings);
    QObject* menu = stage.find("menu");
    // A short entry leaves the menu at its least width of 160, and one of a hundred letters stops
    // at 320. The file name has to land above the least, so the width really follows the text.
    EXPECT_EQ(menu->property("implicitWidth"), 160);
    menu->setProperty("names", QStringList{"湖上的夜晚.2018.zh.srt", "b"});
    EXPECT_GT(menu->property("implicitWidth").toDouble(), 170);
    menu->setProperty("names", QStringList{QString(100, 'c')});
    EXPECT_EQ(menu->property("implicitWidth"), 320);
    EXPECT_TRUE(warnings.isEmpty());
}

TEST(Controls, EnterOpensTheListOfAComboBoxAndChooses) {
    Stage stage(R"(AppComboBox { objectName: "box"; model: ["a", "b", "c"]
        readonly property bool isOpen: popup.visible
        Component.onCompleted: forceActiveFocus(Qt.TabFocusReason) })");
    stage.press(Qt::Key_Return);
    EXPECT_TRUE(stage.find("box")->property("isOpen").toBool());
    // Moving through the open list must not change the choice: the box still says "a" until Return
    // takes "b".
    stage.press(Qt::Key_Down);
    EXPECT_EQ(stage.find("box")->property("displayText"), "a");
    stage.press(Qt::Key_Return);
    EXPECT_EQ(stage.find("box")->property("displayText"), "b");
}

TEST(Controls, ShowWhatThePageSaysWhenItRefuses) {
    for (const char* type : {"AppSwitch", "FilterChip", "AppCheckBox"}) {
        Stage stage(
            QByteArray(
                "Item { objectName: 'page'; property bool isOn: false; property bool accepts: false\n") +
            type +
            " { objectName: 'control'; text: 'x'; checked: parent.isOn\n"
            "onClicked: if (parent.accepts) parent.isOn = checked\n"
            "Component.onCompleted: forceActiveFocus(Qt.TabFocusReason) } }");
        // The control flips itself on a press, before the page has its say. When the page refuses,
        // it has to go back to isOn. The refusal comes first, so the second round also shows that
        // the binding of checked has outlived it.
        for (const bool accepts : {false, true}) {
            stage.find("page")->setProperty("accepts", accepts);
            stage.press(Qt::Key_Space);
            QTest::qWait(20);
            EXPECT_EQ(stage.find("control")->property("checked"), accepts) << type;
        }
    }
}

TEST(SearchField, WaitsForAPauseAndForgetsOldResults) {
    Stage stage(R"(SearchField { objectName: "field"; pause: 500; property string searches
        onSearched: searches += "[" + text + "]"; Component.onCompleted: forceActiveFocus() })");
    const auto searches = [&] { return stage.find("field")->property("searches").toString(); };
    stage.press(Qt::Key_A);
    stage.press(Qt::Key_B);
    EXPECT_EQ(searches(), "");
    EXPECT_TRUE(waitUntil([&] { return searches() == "[ab]"; }));
    stage.press(Qt::Key_C);
    stage.press(Qt::Key_Return);
    // Return does not wait for the pause, and neither does Escape, which empties the field and
    // searches for nothing.
    EXPECT_EQ(searches(), "[ab][abc]");
    stage.press(Qt::Key_Escape);
    EXPECT_EQ(searches(), "[ab][abc][]");
    // Longer than the pause of 500 ms, so a timer still running from the typed "c" would show up
    // as one more search.
    QTest::qWait(600);
    EXPECT_EQ(searches(), "[ab][abc][]");
}

TEST(SearchField, KeepsOldResultsWhileAnotherWordIsComposed) {
    Stage stage(R"(SearchField { objectName: "field"; pause: 50; property string searches
        onSearched: searches += "[" + text + "]"; Component.onCompleted: forceActiveFocus() })");
    const auto searches = [&] {
        // Twice the pause of the field, so a search that is due has happened by now.
        QTest::qWait(100);
        return stage.find("field")->property("searches").toString();
    };
    const auto composeAnew = [&] {
        // With everything selected, the composed letters take the place of the old word. The
        // committed text is then empty, but filter must keep the old word, or the results would
        // vanish during the composition.
        QMetaObject::invokeMethod(stage.find("field"), "selectAll");
        stage.compose("yue");
    };
    stage.compose("", "湖");
    EXPECT_EQ(searches(), "[湖]");
    composeAnew();
    EXPECT_EQ(searches(), "[湖]");
    EXPECT_EQ(stage.find("field")->property("filter"), "湖");
    stage.compose("", "月");
    EXPECT_EQ(searches(), "[湖][月]");
    EXPECT_EQ(stage.find("field")->property("filter"), "月");
    composeAnew();
    // The composition ends without a word. Now the field really is empty, so the search for
    // nothing is due and filter follows.
    stage.compose("");
    EXPECT_EQ(searches(), "[湖][月][]") << "given up";
    EXPECT_EQ(stage.find("field")->property("filter"), "");
}

TEST(SingleLine, KeepsOutWhatNobodyWouldSee) {
    struct Case {
        QString text, after;
        int cursor, cursorAfter;
        const char* kind = nullptr;
    };
    // Breaks inside a line become one space together with the blanks around them, and those at the
    // ends vanish. In "1\n2\n34" the cursor stands behind the second break, where a pasted piece
    // would end, so that break leaves no space: "1 2" and "34" make "1 234". Passwords keep their
    // spaces and lose the breaks, while numbers lose both. Too long a text is cut before the
    // cursor: of "123456789" and "0" remain "1234567" and "0". An emoji takes two units and is not
    // halved.
    const Case cases[] = {{"two \n\n one", "two one", 10, 7},
                          {"\nname\r\n", "name", 7, 4},
                          {"1\n2\n34", "1 234", 4, 3},
                          {"se cret\n", "se cret", 8, 7, "isPassword"},
                          {"se\ncret", "secret", 3, 2, "isPassword"},
                          {"1\u00a0000\t\n5", "10005", 7, 4, "isNumber"},
                          {"\n\n1234567890", "12345670", 11, 7},
                          {"1234567😀", "1234567", 9, 7},
                          {"12😀4567", "12😀4567", 4, 4}};
    for (const Case& line : cases) {
        SingleLine field;
        field.setProperty("maximumLength", 8);
        if (line.kind)
            field.setProperty(line.kind, true);
        QString text = line.text;
        int cursor = line.cursor;
        // validate changes text and cursor in place, so both are copies of the case.
        EXPECT_EQ(field.validate(text, cursor), QValidator::Acceptable);
        EXPECT_EQ(text, line.after);
        EXPECT_EQ(cursor, line.cursorAfter) << line.after.toStdString();
    }
}

TEST(SingleLine, WhatIsPastedCanBeUndone) {
    Stage stage(R"(AppTextField { objectName: "field"; maximumLength: 12; property string told
        onTextEdited: told += "[" + text + "]"
        Component.onCompleted: forceActiveFocus() })");
    const auto text = [&] { return stage.find("field")->property("text").toString(); };
    const auto press = [&](int key, Qt::KeyboardModifiers modifiers = Qt::ControlModifier) {
        QTest::keyClick(stage.window, Qt::Key(key), modifiers);
    };
    const auto paste = [&](const QString& pasted) {
        QGuiApplication::clipboard()->setText(pasted);
        press(Qt::Key_V);
    };
    stage.press(Qt::Key_A);
    stage.press(Qt::Key_B);
    // The cursor now stands between "a" and "b", so the pastes have text on both sides.
    stage.press(Qt::Key_Left);
    paste("x\ny\n");
    EXPECT_EQ(text(), "ax yb");
    EXPECT_EQ(stage.find("field")->property("cursorPosition"), 4);
    // Twelve characters may stand in the field and five are there, so seven of the pasted ones
    // fit: "0 12345". The "b" behind the cursor is kept.
    paste("0\n\n123456789");
    EXPECT_EQ(text(), "ax y0 12345b");
    press(Qt::Key_A);
    paste("new\n");
    EXPECT_EQ(text(), "new");
    // Each paste is told once, already cleaned; the raw text with its breaks must not show up in
    // between.
    EXPECT_EQ(stage.find("field")->property("told"), "[a][ab][ax yb][ax y0 12345b][new]");
    // Each paste is one step to undo, cleaning included, so three steps lead back to what was
    // typed.
    for (const char* before : {"ax y0 12345b", "ax yb", "ab"}) {
        press(Qt::Key_Z);
        EXPECT_EQ(text(), before);
    }
    press(Qt::Key_Z, Qt::ControlModifier | Qt::ShiftModifier);
    EXPECT_EQ(text(), "ax yb");
    // Beside the five characters of "ax yb" there is room for seven digits, so 8 and 9 are
    // refused. One undo then takes back all that did fit.
    for (int key = Qt::Key_1; key <= Qt::Key_9; ++key)
        stage.press(key);
    EXPECT_EQ(text(), "ax yb1234567");
    press(Qt::Key_Z);
    EXPECT_EQ(text(), "ax yb") << "what had no room is nothing to undo";
}

TEST(Controls, WordsAreComposedAndAddressesAreNot) {
    for (const char* field : {"AppTextField", "AppTextArea", "SearchField"})
        for (const bool isAddress : {false, true}) {
            const Stage stage(QByteArray(field) +
                              " { Component.onCompleted: forceActiveFocus(); characters: " +
                              (isAddress ? "Qt.ImhUrlCharactersOnly }" : "Qt.ImhNone }"));
            // The hints that the page passes in characters must reach the input method, and an
            // address must add the one that stops composing.
            EXPECT_EQ(stage.composes(), !isAddress) << field;
        }
}

TEST(Controls, APasswordIsNotComposed) {
    Stage stage(R"(AppTextField { objectName: "field"; isPassword: true; property string wanted: "secret"
        property string told; text: wanted; onTextEdited: told = text
        Component.onCompleted: forceActiveFocus() })");
    EXPECT_FALSE(stage.composes());
    stage.find("field")->setProperty("isRevealed", true);
    EXPECT_FALSE(stage.composes()) << "nor while it is shown";
    // The field cleans the text that its page gives it. An assignment to text would break the
    // binding to wanted, so the next value shows that it still holds.
    stage.find("field")->setProperty("wanted", "other\n");
    EXPECT_EQ(stage.find("field")->property("text"), "other");
    stage.find("field")->setProperty("wanted", "third");
    EXPECT_EQ(stage.find("field")->property("text"), "third") << "it still follows its page";
    QGuiApplication::clipboard()->setText("+ more\n");
    QTest::keyClick(stage.window, Qt::Key_V, Qt::ControlModifier);
    EXPECT_EQ(stage.find("field")->property("told"), "third+ more");
}

TEST(NumberField, GivesOnlyNumbersThatFit) {
    Stage stage(R"(NumberField { objectName: "field"; property string given; value: 9; from: 2; to: 10
        onEdited: wanted => { given += wanted + " "; value = wanted }
        Component.onCompleted: { forceActiveFocus(); selectAll() } })");
    const auto given = [&] { return stage.find("field")->property("given").toString(); };
    // The 9 is selected and gets replaced. 50 is above 10, so Return gives nothing and an error
    // appears; without the 0, the 5 is given.
    stage.press(Qt::Key_5);
    stage.press(Qt::Key_0);
    stage.press(Qt::Key_Return);
    EXPECT_EQ(given(), "");
    EXPECT_NE(stage.find("field")->property("errorText"), "");
    stage.press(Qt::Key_Backspace);
    stage.press(Qt::Key_Return);
    EXPECT_EQ(given(), "5 ");
    // The arrow steps from 5 to 6 and gives it at once, without Return.
    stage.press(Qt::Key_Up);
    EXPECT_EQ(given(), "5 6 ");
    EXPECT_EQ(stage.find("field")->property("text"), "6");

    stage.find("field")->setProperty("isLive", true);
    // While live, each number that fits is given as it is typed. The empty field and "0" are below
    // 2, "08" is given as 8, and "080" is above 10: it stays in the field but is not given.
    for (const int key : {Qt::Key_Backspace, Qt::Key_0, Qt::Key_8, Qt::Key_0})
        stage.press(key);
    EXPECT_EQ(given(), "5 6 8 ");
    EXPECT_EQ(stage.find("field")->property("text"), "080");
    stage.press(Qt::Key_Backspace);
    // "08" is the 8 that was given already, so Return only tidies the text to "8".
    stage.press(Qt::Key_Return);
    EXPECT_EQ(given(), "5 6 8 ");
    EXPECT_EQ(stage.find("field")->property("text"), "8");

    // A paste now replaces the 8. "3.5" is no whole number and must change nothing, the selection
    // included, as the 9 would otherwise join the 8 to make 89. The blanks around the 9 are
    // dropped.
    QMetaObject::invokeMethod(stage.find("field"), "selectAll");
    for (const char* pasted : {"3.5", " 9\t\r\n"}) {
        QGuiApplication::clipboard()->setText(pasted);
        QTest::keyClick(stage.window, Qt::Key_V, Qt::ControlModifier);
    }
    EXPECT_EQ(given(), "5 6 8 9 ");
    QTest::keyClick(stage.window, Qt::Key_Z, Qt::ControlModifier);
    EXPECT_EQ(stage.find("field")->property("text"), "8");
}

TEST(Controls, ALongPressIsNoClickAndATapNoRightClick) {
    const Finger finger;
    for (const char* type : {"FilledButton { text: 'x'", "MouseArea { width: 60; height: 60"}) {
        Stage stage(QByteArray(type) +
                    R"(; objectName: "button"; property int clicks: 0; property int requests: 0
            onClicked: ++clicks; LongPress { onRequested: ++parent.requests } })");
        const auto counts = [&](const char* name) { return stage.find("button")->property(name).toInt(); };
        const QPoint place{20, 20};
        finger.press(stage.window, place);
        // Clicks and requests are compared together, so neither can change unnoticed: the long
        // press adds a request, the tap a click, and the right button of the mouse a request
        // again.
        EXPECT_EQ(std::pair(counts("clicks"), counts("requests")), std::pair(0, 1)) << type;
        finger.tap(stage.window, place);
        EXPECT_EQ(std::pair(counts("clicks"), counts("requests")), std::pair(1, 1)) << type;
        QTest::mouseClick(stage.window, Qt::RightButton, {}, place);
        EXPECT_EQ(std::pair(counts("clicks"), counts("requests")), std::pair(1, 2)) << type;
    }
}

TEST(Controls, TextIsCutCopiedAndPastedByMouseAndByFinger) {
    const Finger finger;
    for (const bool isByFinger : {false, true}) {
        SCOPED_TRACE(isByFinger ? "finger" : "mouse");
        // The field notes its text only while it has the focus, so pasting and cutting through the
        // menu must also leave the focus there.
        Stage stage(R"(Column {
            SelectableText { objectName: "text"; width: 300; height: 100; text: "520520" }
            AppTextField { objectName: "field"; width: 300; property string written
                onTextChanged: if (activeFocus) written = text }
        })");
        const auto choose = [&](const char* editor, const QString& entry) {
            const auto* item = qobject_cast<QQuickItem*>(stage.find(editor));
            const QPoint place = item->mapToScene({20, 20}).toPoint();
            if (isByFinger)
                finger.press(stage.window, place);
            else
                QTest::mouseClick(stage.window, Qt::RightButton, {}, place);
            // The entries are found by their class and label. The labels chosen below mean select
            // all, copy, paste and cut.
            for (const auto* option : item->findChildren<QQuickItem*>())
                if (option->inherits("QQuickMenuItem") && option->property("text") == entry) {
                    QTest::mouseClick(stage.window, Qt::LeftButton, {},
                                      option->mapToScene(option->boundingRect().center()).toPoint());
                    // The menu must be gone before the next press, which would otherwise close it
                    // rather than open a new one.
                    EXPECT_TRUE(waitUntil([&] { return !option->isVisible(); }));
                }
        };
        // Emptied for each round, so that the finger cannot succeed with what the mouse has
        // copied.
        QGuiApplication::clipboard()->clear();
        choose("text", "全选");
        choose("text", "复制");
        EXPECT_EQ(QGuiApplication::clipboard()->text(), "520520");
        choose("field", "粘贴");
        EXPECT_EQ(stage.find("field")->property("written").toString(), "520520");
        choose("field", "全选");
        choose("field", "剪切");
        EXPECT_EQ(stage.find("field")->property("written").toString(), "");
    }
}

TEST(Controls, ShowTextFromOutsideAsItIsWritten) {
    for (const char* type : {"AppText", "SelectableText"}) {
        Stage stage(QByteArray(type) + R"( { objectName: "text"; text: "<b>x</b>" })");
        Stage plain(QByteArray(type) + R"( { objectName: "text"; text: "x" })");
        // Taken as markup, the text would be a single bold x, about as wide as the plain one.
        // Written out, it has eight characters and is well over three times as wide.
        EXPECT_GT(stage.find("text")->property("implicitWidth").toDouble(),
                  3 * plain.find("text")->property("implicitWidth").toDouble())
            << type;
    }
}
