/*
 * Drives an 800 by 600 window with keys and clicks and checks who has the focus, what opens and
 * closes, and what dialogs answer. Views are written as QML files, registered under a name and
 * shown through the client's navigator; dialogs and toasts come from its notices and the picker
 * functions. Two kinds of time matter: client.clock moves when a test advances it, while
 * QTest::qWait lets real time pass, and settle() does both. The last two tests need no window and
 * check sheet sizes and calendar sums.
 */
#include "app/core/quiet_moments.h"
#include "app/ui/overlays/operation_dialog.h"
#include "app/ui/overlays/run_cancellable.h"
#include "app/ui/overlays/sheet_size.h"
#include "app/ui/overlays/text_question.h"
#include "app/ui/pickers/calendar.h"
#include "app/ui/pickers/pickers.h"
#include "app/ui/ui.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QFile>
#include <QInputMethodEvent>
#include <QQuickItem>
#include <QQuickWindow>
#include <QTest>
#include <gtest/gtest.h>

namespace {

/// A window of 800 by 600 with a text field as its root page.
class OverlayTest : public testing::Test {
protected:
    OverlayTest() {
        root = client.create("Window { width: 800; height: 600; visible: true\n"
                             "NavigationHost { anchors.fill: parent; focus: true\n"
                             "root: TextInput { objectName: 'root'; focus: true } }\n"
                             "NoticeHost { anchors.fill: parent } }");
        window = qobject_cast<QQuickWindow*>(root.get());
        window->requestActivate();
        // An item has active focus only while its window is active, so without this wait the focus
        // checks and key presses would depend on the desktop's timing.
        EXPECT_TRUE(QTest::qWaitForWindowActive(window));
    }

    // Registers the root object in qml as a view, with the imports put in front. The file is
    // closed, and so fully written, when this returns; show the view after that. A failed ASSERT
    // leaves this helper alone, and the test goes on without the view.
    void addView(const QString& name, Route::Kind kind, const QByteArray& qml) {
        QFile file(client.folder.filePath(name + ".qml"));
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write("import QtQuick\nimport Kivora.Core\nimport Kivora.Ui\n" + qml);
        client.navigator.add(name, QUrl::fromLocalFile(file.fileName()), kind);
    }
    QQuickItem* item(const QString& name) const {
        // findChild follows QObject ownership, which items made by views and delegates need not
        // share with their place on screen, so the tree of visual children is searched next. The
        // result is null when neither has the name, and callers rely on that to see that a view is
        // gone.
        return window->contentItem()->findChild<QQuickItem*>(name) ?: find(window->contentItem(), name);
    }
    bool hasFocus(const QString& name) const {
        const QQuickItem* focused = window->activeFocusItem();
        return focused && focused->objectName() == name;
    }
    void key(Qt::Key key) { QTest::keyClick(window, key); }
    void type(const char* text) {
        // Sends one key per char, so it serves ASCII alone; other text has to come as an input
        // method event.
        for (; *text; ++text)
            QTest::keyClick(window, *text);
    }
    void click(QPoint place, Qt::MouseButton button = Qt::LeftButton) {
        QTest::mouseClick(window, button, Qt::NoModifier, place);
    }
    /// Until what closes is gone.
    void settle() {
        // Closing may wait for the client's clock as well as for animations in real time, so both
        // are moved on.
        client.clock.advance(1s);
        QTest::qWait(400);
    }

    // Declared before root so that the window is destroyed first, while the engine it was made
    // with still exists.
    TestClient client;
    std::unique_ptr<QObject> root;
    // Owned by root, so it must not be deleted here.
    QQuickWindow* window = nullptr;

private:
    // Goes depth first and returns the first match, so a name used twice on screen finds the
    // earlier branch.
    static QQuickItem* find(const QQuickItem* parent, const QString& name) {
        for (QQuickItem* child : parent->childItems()) {
            if (child->objectName() == name)
                return child;
            if (QQuickItem* found = find(child, name))
                return found;
        }
        return nullptr;
    }
};

} // namespace

TEST_F(OverlayTest, ThePageOnTopIsDrawnAndHasTheFocus) {
    addView("Page", Route::Page, "AppPage { TextInput { objectName: 'field'; focus: true } }");
    addView("Sheet", Route::Sheet, "SheetFrame { TextInput { objectName: 'inSheet'; focus: true } }");
    EXPECT_TRUE(hasFocus("root"));

    client.navigator.show("Page");
    EXPECT_TRUE(hasFocus("field"));
    // The covered page is hidden some time after the focus has moved, so this waits rather than
    // checking at once.
    EXPECT_TRUE(waitUntil([&] { return !item("root")->isVisible(); }));
    client.navigator.show("Sheet");
    EXPECT_TRUE(hasFocus("inSheet"));
    // Gives the page time to be hidden, as root was above. Under a sheet it must stay visible, and
    // Tab must still not wander into it.
    QTest::qWait(400);
    EXPECT_TRUE(item("field")->isVisible());
    key(Qt::Key_Tab);
    EXPECT_FALSE(hasFocus("field"));

    key(Qt::Key_Escape);
    EXPECT_TRUE(hasFocus("field"));
    settle();
    // The mouse's back button closes a page just as Escape closed the sheet.
    click({400, 300}, Qt::BackButton);
    EXPECT_TRUE(hasFocus("root"));
    EXPECT_TRUE(item("root")->isVisible());
    settle();
    // Closing a page also destroys its items; hiding them would not be enough.
    EXPECT_TRUE(waitUntil([&] { return !item("field"); }));
}

TEST_F(OverlayTest, APageMayOpenAnotherWhileItIsMade) {
    // The text leaves AppPage open, so each use below adds its own ending and the closing brace.
    const QByteArray field =
        "AppPage { TextInput { objectName: '%1'; activeFocusOnTab: true; anchors.fill: parent }\n";
    // onCompleted runs while show("Page") is still making the page, so the second show() happens
    // inside the first.
    addView("Page", Route::Page,
            QByteArray(field).replace("%1", "below") + "Component.onCompleted: Navigator.show('SignIn') }");
    addView("SignIn", Route::Page, QByteArray(field).replace("%1", "name") + "}");
    client.navigator.show("Page");
    settle();
    // Both fields fill their pages, so the click gives the focus to whichever page really lies
    // above.
    click({400, 300});
    EXPECT_TRUE(hasFocus("name")) << "it lies above";

    client.navigator.back();
    settle();
    key(Qt::Key_Tab);
    EXPECT_TRUE(hasFocus("below"));
}

TEST_F(OverlayTest, WhoGoesByKeysSeesWhereAPageBeginsAndWhereItLeadsBackTo) {
    addView("Page", Route::Page,
            "AppPage { FilledButton { objectName: 'opens'; focus: true; text: 'a'\n"
            "onClicked: Navigator.show('Sheet') } }");
    addView("Sheet", Route::Sheet,
            "SheetFrame { FilledButton { objectName: 'first'; focus: true; text: 'b' } }");
    client.navigator.show("Page");
    key(Qt::Key_Return);
    // Qt sets visualFocus only when the focus came for a keyboard reason, so this fails if the
    // sheet hands on the focus without one, even though the right button has it.
    EXPECT_TRUE(item("first")->property("visualFocus").toBool());
    key(Qt::Key_Escape);
    EXPECT_TRUE(item("opens")->property("visualFocus").toBool());
}

TEST_F(OverlayTest, TabArrivesWhereNothingWasClicked) {
    addView("Page", Route::Page,
            "AppPage { Column {\n"
            "FilledButton { objectName: 'first'; text: 'a' }\n"
            "FilledButton { objectName: 'second'; text: 'b' } } }");
    client.navigator.show("Page");
    QStringList reached;
    // Four presses for two buttons leave room for other stops, such as those of the page's own
    // frame. The order is not checked.
    for (int i = 0; i < 4; ++i) {
        key(Qt::Key_Tab);
        reached << (window->activeFocusItem() ? window->activeFocusItem()->objectName() : QString());
    }
    EXPECT_TRUE(reached.contains("first") && reached.contains("second")) << reached.join(' ').toStdString();
}

TEST_F(OverlayTest, TabFromAPageWithoutAFocusedControlGoesToItsFirstStop) {
    addView("Page", Route::Page,
            "AppPage { Row { FilledButton { objectName: 'before'; text: 'a' }\n"
            "FocusScope { objectName: 'section'; width: 99; height: 99\n"
            "FilledButton { objectName: 'inside'; text: 'b' } } } }");
    client.navigator.show("Page");
    // The section is a focus scope with no focused child. Tab has to go into it, to "inside", and
    // Backtab has to go to "before", which stands ahead of it.
    for (const auto& [direction, stop] : {std::pair(Qt::Key_Tab, "inside"), {Qt::Key_Backtab, "before"}}) {
        item("section")->forceActiveFocus();
        key(direction);
        EXPECT_TRUE(hasFocus(stop));
        // A focus scope hands active focus to the child that last had focus in it. Without this
        // the next round would start on "inside" rather than on the section.
        item(stop)->setFocus(false);
    }
}

TEST_F(OverlayTest, WhatIsHigherThanItsPlaceScrollsByKeys) {
    // The spacer of 3000 pushes "end" far below a window 600 high. It starts beyond 2000, and the
    // End key must bring it above 1500.
    const char* content =
        " { Item { width: 1; height: 3000 } Item { objectName: 'end'; width: 1; height: 1 } }";
    addView("Sheet", Route::Sheet, QByteArray("SheetFrame") + content);
    addView("Dialog", Route::Dialog, QByteArray("AppDialog") + content);
    for (const char* view : {"Sheet", "Dialog"}) {
        client.navigator.show(view);
        EXPECT_GT(item("end")->mapToScene({0, 0}).y(), 2000) << view;
        key(Qt::Key_End);
        EXPECT_LT(item("end")->mapToScene({0, 0}).y(), 1500) << view;
        client.navigator.closeAll();
        settle();
    }
}

TEST_F(OverlayTest, EnterDoesNotConfirmWhatCannotBeUndone) {
    // The same question is asked twice. Return alone must refuse, and one Tab before it must
    // confirm, so the focus does not start on the destructive button.
    const Task<bool> answer = client.notices.confirm({.title = "删除？", .isDestructive = true});
    QTest::qWait(50);
    key(Qt::Key_Return);
    EXPECT_FALSE(waitFor(answer));

    const Task<bool> meant = client.notices.confirm({.title = "删除？", .isDestructive = true});
    QTest::qWait(50);
    key(Qt::Key_Tab);
    key(Qt::Key_Return);
    EXPECT_TRUE(waitFor(meant));
}

TEST_F(OverlayTest, AMenuGivesTheFocusBack) {
    addView("Page", Route::Page,
            "AppPage { Item { id: picture; objectName: 'picture'; focus: true\n"
            "Keys.onPressed: event => { if (event.key === Qt.Key_M) menu.popup(picture, 0, 0) }\n"
            "AppMenu { id: menu; MenuOptionItem { text: 'a' }\n"
            "MenuOptionItem { text: 'b'; onTriggered: Notices.showSnackBar(text) } } } }");
    client.navigator.show("Page");
    ASSERT_TRUE(hasFocus("picture"));
    // The focus has to come back both when the menu is dropped and when an entry is chosen.
    for (const Qt::Key end : {Qt::Key_Escape, Qt::Key_Return}) {
        key(Qt::Key_M);
        // The menu takes the focus a moment after popup(). Keys sent before that would still go to
        // the picture.
        EXPECT_TRUE(waitUntil([&] { return !hasFocus("picture"); }));
        key(Qt::Key_Down);
        key(end);
        EXPECT_TRUE(waitUntil([&] { return hasFocus("picture"); })) << end;
    }
}

TEST_F(OverlayTest, AClickBesideAMenuOnlyClosesIt) {
    addView(
        "Page", Route::Page,
        "AppPage { TextButton { anchors.fill: parent; text: 'x'; onClicked: Notices.showSnackBar('below') }\n"
        "AppMenu { id: menu; MenuOptionItem { text: 'a' } }\n"
        "Component.onCompleted: menu.popup(10, 10) }");
    client.navigator.show("Page");
    QTest::qWait(400);
    click({400, 300});
    QTest::qWait(400);
    EXPECT_FALSE(client.notices.isShown());
    click({400, 300});
    EXPECT_TRUE(waitUntil([&] { return client.notices.text() == "below"; })) << "the menu has gone";
}

TEST_F(OverlayTest, AClickBesideADropDownClosesThatAlone) {
    addView("Sheet", Route::Sheet,
            "SheetFrame { AppComboBox { objectName: 'choice'; width: 300; model: ['a', 'b'] } }");
    client.navigator.show("Sheet");
    settle();
    // A popup is a QObject but not an item, so item() cannot find it and the combo box has to be
    // asked.
    const auto* list = item("choice")->property("popup").value<QObject*>();
    const auto isOpen = [&] { return list->property("visible").toBool(); };
    const QPoint field = item("choice")->mapToScene({100, 20}).toPoint();
    // The corner lies outside the sheet, where a click would close the sheet if the list did not
    // take it. The field itself would open the list again if the click that closes it also counted
    // as a press.
    for (const QPoint beside : {QPoint(20, 20), field}) {
        click(field);
        // visible turns true when opening begins and opened when it has ended; clicking between
        // the two would test a half open list.
        EXPECT_TRUE(waitUntil([&] { return isOpen() && list->property("opened").toBool(); }));
        click(beside);
        EXPECT_TRUE(waitUntil([&] { return !isOpen(); }));
        EXPECT_TRUE(client.navigator.top());
    }
}

TEST_F(OverlayTest, ADoubleClickOpensOrClosesOneThing) {
    // The button on the page and the one in the sheet both reach {400, 350}, so the second press
    // of a double click falls on whatever the first one brought there.
    const QByteArray button = "FilledButton { width: 800; height: 400; text: 'x'; onClicked: ";
    addView("Page", Route::Page, "AppPage { " + button + "Navigator.show('Sheet') } }");
    addView("Sheet", Route::Sheet,
            "SheetFrame { " + button + "{ Notices.showSnackBar('sent'); route.close() } } }");
    const auto top = [&] { return client.navigator.top()->name(); };
    client.navigator.show("Page");
    settle();
    QTest::mouseDClick(window, Qt::LeftButton, {}, {400, 350});
    EXPECT_EQ(top(), "Sheet");
    settle();
    // No message means that the second press did not go through to the button of the sheet that
    // had just opened.
    EXPECT_FALSE(client.notices.isShown());

    QTest::mouseDClick(window, Qt::LeftButton, {}, {400, 350});
    EXPECT_EQ(top(), "Page");
    // The first press in the sheet sent its message and closed it. That message is cleared so that
    // the next check sees new ones only.
    client.notices.dismiss();
    // There is no settle() before this, so the sheet is still sliding away. At y 500 the click
    // meets the sheet and must do nothing; at y 100 it meets the page and opens a new sheet.
    click({400, 500});
    EXPECT_FALSE(client.notices.isShown()) << "what slides away has its answer";
    click({400, 100});
    EXPECT_EQ(top(), "Sheet") << "beside it the page is free";
}

TEST_F(OverlayTest, WhatOpensByItselfTakesClicksOnceItWasInView) {
    addView("Sheet", Route::Sheet, "SheetFrame { Item { width: 1; height: 300 } }");
    // The protection must hold without the opening animation too, so both settings are tried.
    for (const bool isMotionReduced : {false, true}) {
        client.theme.setMotionReduced(isMotionReduced);
        client.navigator.show("Sheet");
        // From here the sheet counts as having opened by itself. The first click beside it is
        // ignored; after two seconds on the client's clock, one from settle() and one below, the
        // same click closes it.
        client.context.get<QuietMoments>().holdHandsBack();
        click({20, 20});
        EXPECT_TRUE(client.navigator.top());
        settle();
        client.clock.advance(1s);
        click({20, 20});
        EXPECT_FALSE(client.navigator.top()) << "motion is reduced: " << isMotionReduced;
        // Leaves nothing open for the second round, even if the check above has failed.
        client.navigator.closeAll();
        settle();
    }
}

TEST_F(OverlayTest, AClickBesideADialogClosesItUnlessItHoldsBack) {
    for (const bool holdsBack : {false, true}) {
        SCOPED_TRACE(holdsBack);
        const Task<bool> answer = client.notices.confirm({.title = "删除？", .message = "不能恢复"});
        // confirm() opens its dialog before it returns, so the route on top is that dialog.
        Route* dialog = client.navigator.top();
        dialog->setProperty("holdsBack", holdsBack);
        QTest::qWait(400);
        // Clicks on the dialog itself, with either button, must not count as clicks beside it.
        click({400, 300});
        click({400, 300}, Qt::RightButton);
        EXPECT_FALSE(dialog->isClosing());
        click({20, 20});
        EXPECT_EQ(dialog->isClosing(), !holdsBack);
        // closeAll() also closes a dialog that holds back, and the question is then answered with
        // false, so the task ends in both rounds.
        client.navigator.closeAll();
        EXPECT_FALSE(waitFor(answer));
        settle();
    }
}

TEST_F(OverlayTest, ASheetIsPulledDownByItsHandle) {
    addView("Sheet", Route::Sheet, "SheetFrame { Item { objectName: 'content'; implicitHeight: 300 } }");
    client.navigator.show("Sheet");
    settle();
    // The handle sits just above the content, 18 over its upper edge. The place is taken after
    // settle(), when the sheet has stopped moving.
    const QPoint handle = item("content")->mapToScene({320, -18}).toPoint();
    // Drags by way, where positive is down, and tells whether the sheet has gone. The upward pull
    // has to come first, as it leaves the sheet in place for the second.
    const auto pull = [&](int way) {
        QTest::mousePress(window, Qt::LeftButton, {}, handle);
        QTest::mouseMove(window, handle + QPoint(0, way));
        QTest::mouseRelease(window, Qt::LeftButton, {}, handle + QPoint(0, way));
        settle();
        return item("content") == nullptr;
    };
    EXPECT_FALSE(pull(-100));
    EXPECT_TRUE(pull(100));
}

TEST_F(OverlayTest, AViewThatCannotBeLoadedSaysWhyAndCloses) {
    // The two fail at different stages: an unknown type stops the component from compiling, while
    // a missing required property shows when the object is made.
    addView("Broken", Route::Page, "NoSuchThing {}");
    addView("WithoutArguments", Route::Page, "AppPage { required property string name }");
    for (const char* page : {"Broken", "WithoutArguments"}) {
        client.navigator.show(page);
        // The route stays on top although its view failed, so there is something to show the
        // reason and to close with Return.
        ASSERT_TRUE(client.navigator.top());
        key(Qt::Key_Return);
        EXPECT_FALSE(client.navigator.top()) << page;
        settle();
        // Runs the collector and the event loop after the broken view has closed, so anything that
        // still reaches for it does so within this test.
        client.engine.collectGarbage();
        QTest::qWait(1000);
    }
}

TEST_F(OverlayTest, DialogsGiveTheirAnswers) {
    // Without isDestructive, Return alone confirms.
    Task<bool> confirmed = client.notices.confirm({.title = "退出？"});
    key(Qt::Key_Return);
    EXPECT_TRUE(waitFor(confirmed));

    TextQuestion question{
        .title = "代码", .text = "旧", .characters = Qt::ImhLatinOnly, .problem = [](const QString& text) {
            // An empty string means that the text is acceptable. "旧" has one character, so the
            // first Return is held back and the question stays open; "ab" has two and passes.
            return text.size() < 2 ? QString("太短") : QString();
        }};
    const Task<std::optional<QString>> name = askForText(client.navigator, question);
    EXPECT_TRUE(window->activeFocusItem()->property("inputMethodHints").toInt() & Qt::ImhHiddenText);
    key(Qt::Key_Return);
    EXPECT_FALSE(name.isDone());
    // The answer is "ab" and not "旧ab", so the old text must be selected on opening for typing to
    // replace it.
    type("ab");
    key(Qt::Key_Return);
    EXPECT_EQ(waitFor(name), "ab");

    const Task<std::optional<QTime>> typed = showTimePickerDialog(client.navigator, QTime(9, 5));
    // Four digits fill hours and minutes in one go, without a key between them: 21 and 30.
    type("2130");
    key(Qt::Key_Return);
    EXPECT_EQ(waitFor(typed), QTime(21, 30));

    const DayLimits limits{QDate(2026, 3, 2), QDate(2026, 3, 20)};
    const Task<std::optional<QDate>> day = showDatePickerDialog(client.navigator, QDate(2026, 3, 6), limits);
    // Down goes a week ahead, so the 6th becomes the 13th and then the 20th. Right leads towards
    // the 21st, beyond the limits, so Space there changes nothing and Return gives the 20th.
    key(Qt::Key_Down);
    key(Qt::Key_Space);
    key(Qt::Key_Down);
    key(Qt::Key_Space); // the 20th
    key(Qt::Key_Right);
    key(Qt::Key_Space); // past the latest
    key(Qt::Key_Return);
    EXPECT_EQ(waitFor(day), QDate(2026, 3, 20));

    const Task<std::optional<DayRange>> range = showDateRangePickerDialog(client.navigator, {});
    // With no range given the calendar starts on 6 March 2026. The first Space sets the beginning
    // of the range and the second, one day to the right, its end.
    key(Qt::Key_Space);
    key(Qt::Key_Right);
    key(Qt::Key_Space);
    key(Qt::Key_Return);
    EXPECT_EQ(waitFor(range), (DayRange{QDate(2026, 3, 6), QDate(2026, 3, 7)}));

    const Task<std::optional<QTime>> dismissed = showTimePickerDialog(client.navigator, QTime(9, 5));
    key(Qt::Key_Escape);
    // Escape gives no value at all, which differs from giving back the 9:05 it was opened with.
    EXPECT_FALSE(waitFor(dismissed));
    settle();
}

TEST_F(OverlayTest, AFileIsChosenByKeysOrADoubleClickWhereTheSystemHasNoDialogForIt) {
    for (const char* name : {"a.png", "b.png"})
        ASSERT_TRUE(QFile(client.folder.filePath(name)).open(QIODevice::WriteOnly));
    const auto choose = [&](std::initializer_list<Qt::Key> keys) {
        const auto file = pickFile(client.navigator, "选择图片", {"图片 (*.png)"}, client.folder.path());
        // The keys act on the listed files, so the dialog gets time to open and read the folder
        // first.
        QTest::qWait(500);
        for (const Qt::Key pressed : keys)
            key(pressed);
        return waitFor(file);
    };
    // One Down leads from a.png to b.png, the second of the two files.
    EXPECT_EQ(choose({Qt::Key_Down, Qt::Key_Return}), client.folder.filePath("b.png"));
    EXPECT_FALSE(choose({Qt::Key_Escape}));

    const auto clicked = pickFile(client.navigator, "选择图片", {"图片 (*.png)"}, client.folder.path());
    QTest::qWait(500);
    // This name and dialogTitleBarLabel below are set inside Qt's own file dialog, so they depend
    // on Qt and not on this program. Rows count from zero, so 1 is b.png.
    const QQuickItem* row = item("fileDialogDelegate1");
    ASSERT_TRUE(row);
    QTest::mouseDClick(window, Qt::LeftButton, {}, row->mapToScene({20, 20}).toPoint());
    EXPECT_EQ(waitFor(clicked), client.folder.filePath("b.png"));

    // The dialog that Qt draws there goes when its question does.
    const auto file = pickFile(client.navigator, "选择图片", {"图片 (*.png)"}, client.folder.path());
    QTest::qWait(500);
    EXPECT_TRUE(item("dialogTitleBarLabel"));
    client.navigator.closeAll();
    settle();
    EXPECT_FALSE(item("dialogTitleBarLabel"));
    EXPECT_TRUE(hasFocus("root"));
}

TEST_F(OverlayTest, ToastsKeepOffWhatStandsAtTheFootOfTheWindow) {
    // Shows a fresh toast and returns the free space between its lower edge and the foot of the
    // window. Dismissing the old one first makes the toast find its place for the page now on top.
    const auto freeBelow = [&] {
        client.notices.dismiss();
        client.notices.showSnackBar("saved");
        const QQuickItem* toast = item("toast");
        return qRound(window->height() - toast->y() - toast->height());
    };
    addView("Bars", Route::Page,
            "AppPage { Item { width: 800; height: 300; ToastFloor {} }\n"
            "Item { y: 444; width: 800; height: 90; ToastFloor {} } }");
    addView("Editor", Route::Sheet, "EditorSheet {}");
    addView("Form", Route::Page,
            "AppPage { AppTextField { objectName: 'name'; y: 330; width: 400 }\n"
            "AppTextField { objectName: 'password'; y: 440; width: 400 }\n"
            "FilledButton { y: 490; width: 400 } }");
    addView("Settings", Route::Page,
            "AppPage { hasBar: false; SwitchTile { objectName: 'row'; y: 530; width: 800; height: 70; title: "
            "'a'\n"
            "isOn: false; onSwitched: value => isOn = value } }");
    client.navigator.show("Bars");
    settle();
    // The lower floor is at y 444 in the page, and the page's bar moves it down to 500 in the
    // window, which leaves 100 below. The toast rests 16 above that. The upper floor must not push
    // it further.
    EXPECT_EQ(freeBelow(), 100 + 16) << "what lies higher up is in nobody's way";
    client.navigator.top()->close();
    settle();
    client.navigator.show("Editor");
    settle();
    EXPECT_EQ(freeBelow(), 72 + 16) << "its buttons";
    client.navigator.top()->close();
    settle();
    client.navigator.show("Form");
    settle();
    // More than 500 free means that the toast's lower edge is above y 100, clear of both fields
    // and the button.
    EXPECT_GT(freeBelow(), 500) << "above the button it would lie on a field";
    client.navigator.top()->close();
    settle();
    client.navigator.show("Settings");
    settle();
    // The row fills the lowest 70 of the window, yet the toast lies over it until the row has been
    // used. After the click it keeps 70 + 16 away.
    EXPECT_EQ(freeBelow(), 16);
    click({760, 560});
    EXPECT_TRUE(item("row")->property("isOn").toBool());
    EXPECT_EQ(freeBelow(), 70 + 16) << "the switch may be pressed again";
}

TEST_F(OverlayTest, ABannerStandsAtTheUpperEdgeForItsTime) {
    client.notices.showBanner("on air", SnackTone::success);
    ASSERT_TRUE(item("banner"));
    EXPECT_LT(item("banner")->mapToScene({0, 0}).y(), 50);
    // The toast's item exists even when nothing is shown, so its isThere is asked. The banner's
    // item is made and removed with the banner.
    EXPECT_FALSE(item("toast")->property("isThere").toBool());
    client.clock.advance(3s);
    EXPECT_TRUE(waitUntil([&] { return !item("banner"); }));
}

TEST_F(OverlayTest, TryingAgainIsOneKeyAwayUnlessSomebodyIsElsewhere) {
    addView("Page", Route::Page,
            "AppPage { property alias hasFailed: again.visible; objectName: 'page'\n"
            "AppTextField { objectName: 'field' }\n"
            "EmptyStateView { y: 90; iconName: 'error'; title: 'gone'\n"
            "FilledButton { id: again; objectName: 'again'; text: 'again'; visible: false\n"
            "onClicked: visible = false } } }");
    client.navigator.show("Page");
    settle();
    item("page")->setProperty("hasFailed", true);
    EXPECT_TRUE(waitUntil([&] { return hasFocus("again"); }));
    key(Qt::Key_Return);
    EXPECT_FALSE(hasFocus("again"));

    item("field")->forceActiveFocus();
    item("page")->setProperty("hasFailed", true);
    // Waits a fixed time, since something that must not happen cannot be waited for with
    // waitUntil.
    QTest::qWait(50);
    EXPECT_TRUE(hasFocus("field"));
}

TEST_F(OverlayTest, TabReachesTheButtonOfAToastAndLeadsBack) {
    addView("Page", Route::Page,
            "AppPage { Column { FilledButton { objectName: 'one'; text: 'a' }\n"
            "FilledButton { objectName: 'two'; text: 'b' }\n"
            "AppTextField { objectName: 'field' } } }");
    client.navigator.show("Page");
    settle();
    item("one")->forceActiveFocus();
    // Offers a toast with a button and returns once the button is visible, because Tab cannot
    // reach it before that. The task tells whether it was pressed.
    const auto offer = [&] {
        Task<bool> pressed = client.notices.showToastWithAction("made", SnackTone::success, "go");
        EXPECT_TRUE(waitUntil([&] { return item("toastAction")->isVisible(); }));
        return pressed;
    };
    const Task<bool> seen = offer();
    key(Qt::Key_Tab);
    EXPECT_TRUE(hasFocus("toastAction"));
    // Ten seconds do not end the toast while its button has the focus. Once the focus has left,
    // five are enough, and the task then gives false.
    client.clock.advance(10s);
    EXPECT_TRUE(client.notices.isShown()) << "somebody is on it";
    // Tab leads from the toast back to "one", where the person came from. The next Tab goes on to
    // "two" and passes over the toast.
    key(Qt::Key_Tab);
    EXPECT_TRUE(hasFocus("one"));
    key(Qt::Key_Tab);
    EXPECT_TRUE(hasFocus("two")) << "not there again";
    client.clock.advance(5s);
    EXPECT_FALSE(waitFor(seen));

    const Task<bool> pressed = offer();
    key(Qt::Key_Tab);
    key(Qt::Key_Return);
    EXPECT_TRUE(waitFor(pressed));
    // Pressing the button also returns the focus to where Tab was pressed, which is "two" this
    // time.
    EXPECT_TRUE(hasFocus("two"));

    item("field")->forceActiveFocus();
    const Task<bool> unseen = offer();
    // From a text field Tab does not go to the toast. The mouse can still press it, and the focus
    // must then be in the field again.
    key(Qt::Key_Tab);
    EXPECT_FALSE(hasFocus("toastAction")) << "it would press what nobody has read";
    item("field")->forceActiveFocus();
    click(item("toastAction")->mapToScene({10, 10}).toPoint());
    EXPECT_TRUE(waitFor(unseen));
    EXPECT_TRUE(hasFocus("field")) << "where one writes on";
}

TEST_F(OverlayTest, AnEditorAsksBeforeItDropsWhatAPersonHasChanged) {
    addView("Editor", Route::Sheet,
            "EditorSheet { AppTextField { objectName: 'field'; focus: true; width: parent.width } }");
    // Presses Escape and names the route then on top; an empty name means that the editor has
    // closed without asking.
    const auto topAfterEscape = [&] {
        key(Qt::Key_Escape);
        return client.navigator.top() ? client.navigator.top()->name() : QString();
    };
    client.navigator.show("Editor");
    // Text set by the program is not a change made by a person, so Escape may close the editor at
    // once.
    item("field")->setProperty("text", "from the service");
    EXPECT_EQ(topAfterEscape(), "");
    settle();

    client.navigator.show("Editor");
    // Committed text reaches the field as a person's input would, and it can carry characters that
    // type() cannot send.
    QInputMethodEvent words;
    words.setCommitString("你好");
    QCoreApplication::sendEvent(item("field"), &words);
    EXPECT_EQ(topAfterEscape(), "ConfirmDialog");
    // Answers the question with no, which must leave the editor open with its text.
    client.navigator.top()->close(false);
    settle();
    EXPECT_EQ(item("field")->property("text"), "你好");
    // The field was empty at first, so emptying it undoes the change. What counts is the present
    // content, not that somebody once typed.
    item("field")->setProperty("text", "");
    EXPECT_EQ(topAfterEscape(), "") << "all is as it was";
    settle();
}

TEST_F(OverlayTest, WhoStaysOnAPageAfterAllWritesOn) {
    addView("Page", Route::Page,
            "AppPage { id: page; AppTextField { objectName: 'field'; focus: true }\n"
            "Binding { target: page.route; property: 'holdsBack'; value: true } }");
    client.navigator.show("Page");
    settle();
    bool isAsked = false;
    QObject::connect(client.navigator.top(), &Route::backRequested, [&] { isAsked = true; });
    // The click lands on the way back in the page's upper left corner. It must not take the focus
    // from the field, or the "a" typed next would be lost.
    click({28, 28});
    EXPECT_TRUE(isAsked);
    type("a");
    EXPECT_EQ(item("field")->property("text"), "a");
}

TEST_F(OverlayTest, AnOperationIsShownAsLongAsItRuns) {
    int cancelled = 0;
    for (const bool canCancel : {true, false}) {
        // Left empty in the second round, which makes the operation one that cannot be cancelled.
        std::function<void()> cancel;
        if (canCancel)
            cancel = [&] { ++cancelled; };
        // The dialog is on screen for as long as this object lives. Escape calls cancel if there
        // is one but does not close the dialog; the end of the loop body does.
        OperationDialog operation(client.navigator, QString("正在上传…"), cancel);
        operation.setProgress(0.5);
        key(Qt::Key_Escape);
        EXPECT_TRUE(client.navigator.top());
    }
    EXPECT_EQ(cancelled, 1);
    EXPECT_FALSE(client.navigator.top());
    settle();
}

TEST_F(OverlayTest, ManyThingsAreCountedAndWhatFailsIsLeftOut) {
    std::vector<Completer<QString>> answers(4);
    // The items are the numbers 0 to 3 and serve as indexes into answers, so the test can end them
    // in any order.
    const auto work = [&](int item, const CancelToken&) { return answers[size_t(item)].task(); };
    const auto run = runCancellable(client.navigator, QString("正在解析"), 2, std::vector{0, 1, 2, 3}, work);
    const auto* shown = client.navigator.top()->arguments()["operation"].value<OperationState*>();
    EXPECT_EQ(shown->text, "正在解析 0/4");
    answers[1].complete("b");
    answers[2].fail(Failure("没有地址"));
    // A failure counts as done too: one success and one failure make 2/4.
    EXPECT_TRUE(QTest::qWaitFor([&] { return shown->text == "正在解析 2/4"; }));
    answers[3].complete("d");
    answers[0].complete("a");
    const PartialResults<QString> found = waitFor(run);
    // Results come in the order of the items, not in the order they ended, which was b, d, a. As
    // item 2 is left out, places tells which item each result belongs to: "d" is at index 2 but
    // came from item 3.
    EXPECT_EQ(found.results, (std::vector<QString>{"a", "b", "d"}));
    EXPECT_EQ(found.places, (std::vector<size_t>{0, 1, 3}));
    ASSERT_EQ(found.leftOut.size(), 1u);
    EXPECT_EQ(found.leftOut[0].place, 2u);
    EXPECT_EQ(found.leftOut[0].reason, "没有地址");
    EXPECT_FALSE(client.navigator.top());
    settle();
}

TEST_F(OverlayTest, WhoCancelsWaitsForNothing) {
    // Stays open until both runs are over, so they can end by being cancelled and in no other way.
    const Completer<int> late;
    std::vector<CancelToken> given;
    const auto work = [&](int, const CancelToken& cancel) {
        given.push_back(cancel);
        return late.task();
    };
    const auto one = [&](const CancelToken& cancel) { return work(0, cancel); };
    // The limit is 1 and item 0 does not finish, so item 1 is not started. This run therefore
    // hands out one token and the next run the other, two in all.
    const auto byKey = runCancellable(client.navigator, QString("正在解析"), 1, std::vector{0, 1}, work);
    key(Qt::Key_Escape);
    EXPECT_THROW(waitFor(byKey), Cancelled);
    const Task<int> bySigningOut = runCancellable(client.navigator, QString("正在读取"), one);
    client.navigator.closeAll();
    EXPECT_THROW(waitFor(bySigningOut), Cancelled);
    EXPECT_FALSE(client.navigator.top());
    // A result that comes after cancelling must find nobody waiting and do no harm.
    late.complete(1);
    settle();
    ASSERT_EQ(given.size(), 2u);
    EXPECT_TRUE(given[0].isCancelled() && given[1].isCancelled());
}

TEST(SheetSizeTest, FollowsTheWindow) {
    // The width is the window's, up to 640. The height is the factor times the window's, as in 720
    // * 0.75 = 540, but the low windows of 450 and 400 get nine tenths instead: 405 and 360.
    const struct {
        QSizeF window;
        double factor;
        QSizeF most;
    } cases[] = {
        {{400, 800}, 0.75, {400, 600}}, {{1280, 720}, 0.75, {640, 540}}, {{800, 450}, 0.5, {640, 405}},
        {{700, 1000}, 0.5, {640, 500}}, {{500, 400}, 0.75, {500, 360}},
    };
    for (const auto& [window, factor, most] : cases)
        EXPECT_EQ(responsiveSheetSize(window, factor), most) << window.width();
}

TEST(CalendarTest, CountsInDaysWithoutATimeZone) {
    // February 2026 has no 31st, so the day is cut back to the last of the month.
    EXPECT_EQ(Calendar::addMonths("2026-01-31", 1), "2026-02-28");
    // Clocks in much of Europe go forward on 29 March 2026, a day of 23 hours, so a sum made in
    // hours of local time could miss the date.
    EXPECT_EQ(Calendar::addDays("2026-03-28", 2), "2026-03-30");
    const QStringList days = Calendar::weeksOfMonth("2026-03-06");
    // Six weeks of seven days. 1 March 2026 is a Sunday, so weeks that begin on Monday start the
    // grid on 23 February.
    EXPECT_EQ(days.size(), 42);
    EXPECT_EQ(days.first(), "2026-02-23");
    EXPECT_EQ(Calendar::written("2026-03-06", "zh_CN"), "2026年3月6日 周五");
    EXPECT_EQ(Calendar::written("2026-03-06", "en_US"), "Fri, Mar 6, 2026");
}
