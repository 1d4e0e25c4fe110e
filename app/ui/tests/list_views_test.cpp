#include "app/ui/lists/paged_list.h"
#include "tests/support/find_in.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QQmlContext>
#include <QQuickItem>
#include <QQuickWindow>
#include <QStringListModel>
#include <QTest>
#include <QtQuick/private/qquickflickable_p.h>
#include <gtest/gtest.h>

namespace {

/// A piece on a window of 300 by 400, in reach of the keyboard and of `rows`.
struct ListStage {
    TestClient client;
    QStringListModel rows;
    std::unique_ptr<QObject> root;
    QQuickWindow* window = nullptr;

    ListStage(int count, const QByteArray& content) {
        for (int row = 0; row < count; ++row)
            add(row);
        client.engine.rootContext()->setContextProperty("rows", &rows);
        root = client.create("import QtQuick.Window\nWindow { width: 300; height: 400; visible: true\n" +
                             content + "}");
        window = qobject_cast<QQuickWindow*>(root.get());
        window->requestActivate();
        EXPECT_TRUE(QTest::qWaitForWindowActive(window));
    }
    void add(int row) {
        rows.insertRow(row);
        rows.setData(rows.index(row), QStringLiteral("row %1").arg(row));
    }
    QQuickItem* find(const char* name) const { return root->findChild<QQuickItem*>(name); }
    double number(const char* property) const { return find("list")->property(property).toDouble(); }
    /// Of the focused item in the window.
    double focusY() const { return window->activeFocusItem()->mapToScene({0, 0}).y(); }
};

} // namespace

TEST(Keyboard, TabGoesThroughAListInOrderAndKeepsItInView) {
    ListStage stage(60, R"(FocusGuide {}
        ListView {
            objectName: "list"; anchors.fill: parent; model: rows; focus: true
            delegate: FilledButton { required property var model; text: model.display; height: 50 }
        })");
    QStringList reached;
    for (const Qt::Key key : {Qt::Key_Tab, Qt::Key_Backtab})
        for (int step = 0; step < 25; ++step) {
            QTest::keyClick(stage.window, key, key == Qt::Key_Backtab ? Qt::ShiftModifier : Qt::NoModifier);
            QTest::qWait(5);
            reached << stage.window->activeFocusItem()->property("text").toString();
            EXPECT_GE(stage.focusY(), 0);
            EXPECT_LE(stage.focusY(), 350);
        }
    QStringList wanted;
    for (int row = 1; row <= 25; ++row)
        wanted << QStringLiteral("row %1").arg(row);
    for (int row = 24; row >= 0; --row)
        wanted << QStringLiteral("row %1").arg(row);
    EXPECT_EQ(reached.join(','), wanted.join(','));
}

TEST(Keyboard, TabPassesRowsThatAListOnlyKeepsToUseAgain) {
    ListStage stage(5, R"(FocusGuide {}
        FilledButton { text: "above"; focus: true }
        ListView {
            anchors { fill: parent; topMargin: 50 } model: rows; reuseItems: true
            delegate: FilledButton { required property var model; text: model.display; height: 50 }
        }
        FilledButton { text: "below"; anchors.right: parent.right })");
    QTest::qWait(50);
    stage.rows.removeRows(0, 4);
    QTest::qWait(50);
    for (const char* wanted : {"row 4", "below", "above"}) {
        QTest::keyClick(stage.window, Qt::Key_Tab);
        EXPECT_EQ(stage.window->activeFocusItem()->property("text"), wanted);
    }
}

TEST(Keyboard, TabComesToRowsBeforeTheFooterThatWasThereFirst) {
    ListStage stage(0, R"(FocusGuide {}
        FilledButton { text: "above"; focus: true }
        ListView {
            anchors { fill: parent; topMargin: 50 } model: rows
            delegate: FilledButton { required property var model; text: model.display; height: 50 }
            footer: FilledButton { text: "footer"; height: 50 }
        })");
    QTest::qWait(50);
    stage.add(0);
    QTest::qWait(50);
    for (const char* wanted : {"row 0", "footer", "above"}) {
        QTest::keyClick(stage.window, Qt::Key_Tab);
        EXPECT_EQ(stage.window->activeFocusItem()->property("text"), wanted);
    }
}

TEST(Keyboard, TabLeavesAListWhoseRowsAreOneStop) {
    ListStage stage(20, R"(FocusGuide {}
        FilledButton { text: "above"; focus: true }
        ListView {
            property bool isOneStop: true
            anchors { fill: parent; topMargin: 50 } model: rows
            header: FilledButton { text: "header"; height: 50 }
            delegate: FilledButton { required property var model; text: model.display; height: 50 }
        }
        FilledButton { text: "below"; anchors.right: parent.right })");
    const auto press = [&](Qt::Key key) {
        QTest::keyClick(stage.window, key, key == Qt::Key_Backtab ? Qt::ShiftModifier : Qt::NoModifier);
        QTest::qWait(5);
        return stage.window->activeFocusItem()->property("text").toString();
    };
    for (const char* wanted : {"header", "row 0", "below", "above"})
        EXPECT_EQ(press(Qt::Key_Tab), wanted);
    press(Qt::Key_Tab);
    press(Qt::Key_Tab);
    EXPECT_EQ(press(Qt::Key_Down), "row 1");
    EXPECT_EQ(press(Qt::Key_Tab), "below");
    EXPECT_EQ(press(Qt::Key_Backtab), "row 1") << "where the person was";
}

TEST(Keyboard, TabLeavesATabChosen) {
    ListStage stage(0, R"(FocusGuide {}
        AppTabBar {
            property int choices: 0
            objectName: "tabs"; width: 300; onCurrentIndexChanged: ++choices
            Repeater { model: 4; AppTabButton { focus: index === 0 } }
        }
        FilledButton { objectName: "below"; y: 50 })");
    QTest::keyClick(stage.window, Qt::Key_Tab);
    QTest::keyClick(stage.window, Qt::Key_Right);
    QTest::keyClick(stage.window, Qt::Key_Right);
    // Where the line below the tabs comes to in a moment.
    auto* tabs = stage.window->activeFocusItem()->parentItem()->parentItem();
    tabs->property("highlightItem").value<QQuickItem*>()->setX(150);
    const int choices = stage.find("tabs")->property("choices").toInt();
    QTest::keyClick(stage.window, Qt::Key_Tab);
    EXPECT_TRUE(stage.find("below")->hasActiveFocus());
    EXPECT_EQ(stage.find("tabs")->property("choices"), choices) << "its page would load anew";
}

TEST(Keyboard, ArrowsGoOnFromTheFocusedRowAndShowWhereTheyArrive) {
    for (const char* row : {"FilledButton { required property var model; text: model.display; height: 50 }",
                            "Item { required property var model; width: 200; height: 50; "
                            "FilledButton { text: parent.model.display } }"}) {
        ListStage stage(60, QByteArray(R"(FocusGuide {}
            FocusLayer { anchors.fill: parent; focus: true
                FilledButton { text: "above" }
                ListView { objectName: "list"; anchors.fill: parent; model: rows; focus: true; delegate: )") +
                                row + "} }");
        const auto press = [&](Qt::Key key) {
            QTest::keyClick(stage.window, key);
            QTest::qWait(5);
            return stage.window->activeFocusItem()->property("text").toString();
        };
        for (QString reached; reached != "row 4"; reached = press(Qt::Key_Tab))
            ASSERT_NE(reached, "above") << "the list has the focus";
        for (int step = 5; step < 20; ++step) {
            EXPECT_EQ(press(Qt::Key_Down), QStringLiteral("row %1").arg(step));
            EXPECT_TRUE(stage.window->activeFocusItem()->property("visualFocus").toBool());
            EXPECT_GE(stage.focusY(), 0);
            EXPECT_LE(stage.focusY(), 350);
        }
        EXPECT_EQ(press(Qt::Key_Up), "row 18");
    }
}

TEST(Wheel, TurnsListsAndGridsBesideTheirColumnToo) {
    for (const char* view : {"AppListView { delegate: Item { width: 200; height: 50 } ",
                             "AdaptiveGrid { minimumTileWidth: 90; delegate: Item {} "}) {
        ListStage stage(100, QByteArray(view) + "anchors.fill: parent; model: rows; maximumWidth: 200 }");
        const QQuickItem* rows = findIn<QQuickFlickable>(stage.window->contentItem())->contentItem();
        for (const int width : {900, 600}) {
            stage.window->resize(width, 400);
            QTest::qWait(50);
            EXPECT_EQ(rows->mapToScene({0, 0}).x(), (width - 200) / 2)
                << view << "the column is in the middle";
        }
        for (const int x : {5, 300, 595}) {
            const double before = rows->mapToScene({0, 0}).y();
            QWheelEvent down({double(x), 200}, {double(x), 200}, {}, {0, -120}, {}, {}, Qt::NoScrollPhase,
                             false);
            QCoreApplication::sendEvent(stage.window, &down);
            EXPECT_TRUE(waitUntil([&] { return rows->mapToScene({0, 0}).y() < before - 20; })) << view << x;
        }
    }
}

TEST(AppTabBar, IsWholeWhenItComesLater) {
    ListStage stage(0, R"(AppTabBar {
        objectName: "tabs"; width: 300; visible: false; height: visible ? implicitHeight : 0
        AppTabButton { objectName: "tab"; text: "one" }
    })");
    QTest::qWait(50);
    stage.find("tabs")->setVisible(true);
    EXPECT_TRUE(waitUntil([&] { return stage.find("tab")->height() == 48; }));
}

TEST(AdaptiveGrid, AsPartOfAPageHasTilesOnlyForWhatIsInSight) {
    ListStage stage(200, R"(FocusGuide {}
        ScrollingBody {
            id: body; objectName: "list"; spacing: 0
            Repeater { model: 2; AdaptiveGrid {
                id: grid; required property int index
                width: parent.width; height: implicitHeight; scroller: body; minimumTileWidth: 130; spacing: 0; model: rows
                delegate: FilledButton {
                    required property var model; text: grid.index + " " + model.display
                    width: GridView.view.tileWidth; height: GridView.view.tileHeight
                }
            } }
        })");
    const auto isInSight = [&](const char* text) {
        int tiles = 0;
        bool isFound = false;
        QList<QQuickItem*> items{stage.window->contentItem()};
        while (!items.isEmpty()) {
            const QQuickItem* item = items.takeLast();
            items += item->childItems();
            if (!item->inherits("QQuickAbstractButton"))
                continue;
            ++tiles;
            const double y = item->mapToScene({0, 0}).y();
            isFound |= item->property("text") == text && y >= 0 && y < 400;
        }
        EXPECT_LT(tiles, 60);
        return isFound;
    };
    EXPECT_TRUE(waitUntil([&] { return isInSight("0 row 0"); }));
    const double end = stage.number("contentHeight") - 400;
    for (const auto& [place, text] :
         {std::pair(end, "1 row 199"), {end / 2, "0 row 199"}, {end / 2, "1 row 0"}}) {
        stage.find("list")->setProperty("contentY", place);
        EXPECT_TRUE(waitUntil([&, text = text] { return isInSight(text); })) << text;
    }
    stage.find("list")->setProperty("contentY", 0);
    QTest::qWait(50);
    for (int step = 0; step < 20; ++step) {
        QTest::keyClick(stage.window, Qt::Key_Tab);
        QTest::qWait(5);
        EXPECT_EQ(stage.window->activeFocusItem()->property("text"), QStringLiteral("0 row %1").arg(step));
        EXPECT_GE(stage.focusY(), 0);
        EXPECT_LT(stage.focusY(), 400);
    }
    for (int row = 21; row < 60; row += 2) {
        QTest::keyClick(stage.window, Qt::Key_Down);
        QTest::qWait(20);
        EXPECT_EQ(stage.window->activeFocusItem()->property("text"), QStringLiteral("0 row %1").arg(row));
        EXPECT_GE(stage.focusY(), 0);
        EXPECT_LT(stage.focusY(), 400);
    }
}

TEST(ConversationList, FollowsAtTheEndAndStaysPutFurtherUp) {
    ListStage stage(40, R"(ConversationList {
        objectName: "list"; anchors { fill: parent; bottomMargin: covered } model: rows
        property real rowHeight: 50; property real covered: 0
        delegate: Text { required property string display; text: display; height: ListView.view.rowHeight }
    })");
    EXPECT_FALSE(stage.find("list")->property("isAwayFromEnd").toBool());
    for (const int height : {80, 50}) {
        stage.find("list")->setProperty("rowHeight", height);
        QTest::qWait(50);
        EXPECT_LT(stage.number("distance"), 1) << "lines may grow and shrink";
    }
    for (const int covered : {700, 0}) {
        stage.find("list")->setProperty("covered", covered);
        QTest::qWait(50);
    }
    EXPECT_LT(stage.number("distance"), 1) << "there may be no room for it for a while";
    stage.add(0);
    EXPECT_TRUE(waitUntil([&] { return stage.number("distance") < 1; }));
    QTest::qWait(250);
    EXPECT_LT(stage.number("distance"), 1);
    EXPECT_EQ(stage.number("newCount"), 0);

    stage.find("list")->setProperty("contentY", stage.number("contentY") - 700);
    QTest::qWait(50);
    const auto placeOfRow = [&](const char* text) {
        for (const QQuickItem* row :
             stage.find("list")->property("contentItem").value<QQuickItem*>()->childItems())
            if (row->property("display") == text)
                return row->mapToScene({0, 0}).y();
        return -1000.0;
    };
    const double before = placeOfRow("row 16");
    for (int i = 0; i < 3; ++i)
        stage.add(0);
    QTest::qWait(300);
    EXPECT_EQ(placeOfRow("row 16"), before);
    EXPECT_EQ(stage.number("newCount"), 3);
    QMetaObject::invokeMethod(stage.find("list"), "toNewest");
    EXPECT_TRUE(waitUntil([&] { return stage.number("distance") < 1; }));
    EXPECT_EQ(stage.number("newCount"), 0);
}

TEST(ConversationList, LetsGoOfItsEndHoweverFastOthersWrite) {
    ListStage stage(40, R"(ConversationList {
        objectName: "list"; anchors.fill: parent; model: rows
        delegate: Text { required property string display; text: display; height: 50 }
    })");
    QElapsedTimer time;
    time.start();
    for (int line = 0; time.elapsed() < 1500; ++line) {
        stage.add(0);
        if (line % 2 == 0) {
            QWheelEvent turn({150, 200}, stage.window->mapToGlobal(QPointF(150, 200)), {}, {0, 120}, {}, {},
                             {}, false);
            turn.setTimestamp(quint64(time.elapsed()) + 1);
            QCoreApplication::sendEvent(stage.window, &turn);
        }
        QTest::qWait(100);
    }
    EXPECT_GT(stage.number("distance"), 300);
    EXPECT_GT(stage.number("newCount"), 5);

    QMetaObject::invokeMethod(stage.find("list"), "toNewest");
    QTest::qWait(1100);
    stage.find("list")->setProperty("contentY", stage.number("contentY") - 100);
    stage.add(0);
    EXPECT_TRUE(waitUntil([&] { return stage.number("distance") < 1; })) << "near the end it follows again";
}

TEST(ReorderableList, MovesRowsByHandleAndKeys) {
    ListStage stage(0, R"(ReorderableList {
        objectName: "list"; anchors.fill: parent; model: ["a", "b", "c", "d"]; property string order: model.join("")
        onMoved: (from, to) => { const next = [...model]; next.splice(to, 0, ...next.splice(from, 1)); model = next }
        delegate: ReorderableRow { required property string modelData; ActionTile { title: modelData; height: 50 } }
    })");
    const auto order = [&] { return stage.find("list")->property("order").toString(); };
    const double step = stage.number("contentHeight") / 4;
    const QPoint handle(300 - 28, int(step / 2));
    QTest::mousePress(stage.window, Qt::LeftButton, {}, handle);
    for (int y = 0; y <= 2 * int(step); y += 10)
        QTest::mouseMove(stage.window, handle + QPoint(0, y));
    QTest::mouseRelease(stage.window, Qt::LeftButton, {}, handle + QPoint(0, 2 * int(step)));
    EXPECT_EQ(order(), "bcad");

    QTest::qWait(50);
    while (!stage.window->activeFocusItem()->inherits("QQuickButton"))
        QTest::keyClick(stage.window, Qt::Key_Tab);
    for (int i = 0; i < 2; ++i) {
        QTest::keyClick(stage.window, Qt::Key_Down);
        QTest::qWait(50);
    }
    EXPECT_EQ(order(), "cabd");
}

TEST(ReorderableList, TakesARowFromOneEndToTheOther) {
    ListStage stage(0, R"(ReorderableList {
        objectName: "list"; anchors.fill: parent; model: 60
        property int from: -1; property int to: -1
        onMoved: (start, end) => { from = start; to = end }
        delegate: ReorderableRow { ActionTile { title: index; height: 50 } }
    })");
    const QPoint handle(300 - 28, 25);
    QTest::mousePress(stage.window, Qt::LeftButton, {}, handle);
    for (int y = 0; y <= 370; y += 10)
        QTest::mouseMove(stage.window, handle + QPoint(0, y));
    EXPECT_TRUE(waitUntil([&] { return stage.find("list")->property("atYEnd").toBool(); }));
    QTest::mouseMove(stage.window, handle + QPoint(0, 371));
    QTest::mouseRelease(stage.window, Qt::LeftButton, {}, handle + QPoint(0, 371));
    EXPECT_EQ(stage.number("from"), 0);
    EXPECT_EQ(stage.number("to"), 59);
    EXPECT_EQ(stage.number("dragged"), -1);
}

TEST(PagedListView, SaysWhenARefreshFailsAndHearsF5WithTwoInView) {
    int asked[2] = {0, 0};
    using List = PagedList<QString>;
    const auto key = [](const QString& text) { return text; };
    const auto loader = [&asked](int which) {
        return [&asked, which](int) -> Task<List::Page> {
            Completer<List::Page> answer;
            if (++asked[which] > 1)
                answer.fail(Failure("没有网络"));
            else
                answer.complete(List::Page{{"a"}, true});
            return answer.task();
        };
    };
    List first(loader(0), key);
    List second(loader(1), key);
    TestClient client;
    client.engine.rootContext()->setContextProperty("first", &first);
    client.engine.rootContext()->setContextProperty("second", &second);
    const auto root = client.create(R"(Window { width: 300; height: 400; visible: true
        Row { Repeater { model: [first, second]
            PagedListView { required property var modelData; pages: modelData; width: 150; height: 400
                delegate: Item { height: 50 } } } }
    })");
    auto* window = qobject_cast<QQuickWindow*>(root.get());
    window->requestActivate();
    ASSERT_TRUE(QTest::qWaitForWindowActive(window));
    ASSERT_TRUE(waitUntil([&] { return first.count() == 1 && second.count() == 1; }));
    QTest::keyClick(window, Qt::Key_F5);
    EXPECT_TRUE(waitUntil([&] { return asked[0] == 2 && asked[1] == 2; }));
    EXPECT_TRUE(waitUntil([&] { return client.notices.text() == "没有网络"; }));
    EXPECT_EQ(first.count(), 1);
}
