#include "app/ui/layout/landscape_thumbnail_painter.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QPainter>
#include <QQuickItem>
#include <QQuickWindow>
#include <QTest>
#include <gtest/gtest.h>

TEST(AdaptiveGrid, TakesAsManyColumnsAsFit) {
    TestClient client;
    const auto grid = client.create("AdaptiveGrid { minimumTileWidth: 100; spacing: 10; maximumColumns: 8 }");
    for (const auto& [width, columns] : {std::pair(0, 1), {90, 1}, {500, 4}, {4000, 8}}) {
        grid->setProperty("width", width);
        EXPECT_EQ(grid->property("columns"), columns) << width;
    }
}

TEST(AppScrollBar, StandsOnlyWhereThereIsMoreToSee) {
    TestClient client;
    const auto list = client.create(R"(
        import QtQuick.Templates as T
        Flickable {
            property alias hasBar: bar.visible
            width: 100
            height: 39.2
            T.ScrollBar.vertical: AppScrollBar { id: bar }
        })");
    for (const auto& [height, hasBar] :
         {std::pair(30.0, false), {39.2001, false}, {41, true}, {5000, true}}) {
        list->setProperty("contentHeight", height);
        EXPECT_EQ(list->property("hasBar"), hasBar) << height;
    }
}

TEST(Initial, IsOneLetterAsAPersonSeesIt) {
    TestClient client;
    const auto avatar = client.create("Avatar { name: \"\"; property string letter: Initial.of(name) }");
    const std::pair<const char*, const char*> cases[] = {{"小雨", "小"},
                                                         {" mei", "M"},
                                                         {"👩‍👩‍👧 us", "👩‍👩‍👧"},
                                                         {"  ", "?"},
                                                         {"", "?"}};
    for (const auto& [name, letter] : cases) {
        avatar->setProperty("name", name);
        EXPECT_EQ(avatar->property("letter"), letter);
    }
}

TEST(WrittenText, DrawsEmojisOfSeveralCharactersWholeAndMarkupAsItStands) {
    TestClient client;
    const auto widthOf = [&](const QString& type, const QString& text) {
        const auto piece = client.create((type + ": \"" + text + "\" }").toUtf8());
        return piece->property("implicitWidth").toDouble();
    };
    for (const char* type : {"WrittenText { written", "EmojiPicture { emoji"})
        for (const char* emoji : {"❤️‍🔥", "🏳️‍🌈", "1️⃣"})
            EXPECT_NEAR(widthOf(type, emoji), widthOf(type, "🔥"), 2) << type << emoji;
    EXPECT_GT(widthOf("WrittenText { written", "<i></i>1️⃣"),
              widthOf("WrittenText { written", "1️⃣") + 30);
}

TEST(EmojiPicture, StaysSmallWhateverIsSent) {
    TestClient client;
    const auto picture = client.create("EmojiPicture { emoji: \"😂\".repeat(100000) }");
    EXPECT_LT(picture->property("implicitWidth").toDouble(), 2000);
}

TEST(SegmentedList, RoundsItsEndsWhicheverRowsAreShown) {
    TestClient client;
    const auto list = client.create(R"(
        SegmentedList {
            property int extra: 1
            property bool hasLast: true
            readonly property var corners: {
                const result = []
                for (let i = 0; i < children.length; ++i)
                    if (children[i].implicitHeight > 0)
                        result.push(children[i].topRadius + "/" + children[i].bottomRadius)
                return result.join(" ")
            }
            width: 300
            ActionTile { title: "a" }
            Repeater { model: extra; SegmentedListItem { Column { ActionTile { width: parent.width; title: "b" } } } }
            ActionTile { title: "c"; visible: hasLast }
        })");
    // Rows of several parts are laid out with the first frame.
    QQuickWindow window;
    qobject_cast<QQuickItem*>(list.get())->setParentItem(window.contentItem());
    window.show();
    const auto becomes = [&](const char* corners) {
        waitUntil([&] { return list->property("corners") == corners; });
        EXPECT_EQ(list->property("corners"), corners);
    };
    becomes("24/4 4/4 4/24");
    list->setProperty("hasLast", false);
    becomes("24/4 4/24");
    list->setProperty("extra", 0);
    becomes("24/24");
    qobject_cast<QQuickItem*>(list.get())->setParentItem(nullptr);
}

TEST(Presses, ReachTheWholeRow) {
    TestClient client;
    const auto item = client.create(R"(
        SegmentedListItem {
            property int clicks: 0
            width: 200; height: implicitHeight
            ActionTile { title: "x"; onClicked: parent.clicks++ }
        })");
    QQuickWindow window;
    window.resize(200, 100);
    auto* row = qobject_cast<QQuickItem*>(item.get());
    row->setParentItem(window.contentItem());
    window.show();
    window.requestActivate();
    ASSERT_TRUE(waitUntil([&] { return window.isActive(); }));
    QTest::mousePress(&window, Qt::LeftButton, {}, {50, 20});
    EXPECT_TRUE(row->property("isPressed").toBool());
    EXPECT_TRUE(waitUntil([&] { return row->property("drawnTop") == 24; }));
    QTest::mouseRelease(&window, Qt::LeftButton, {}, {50, 20});
    EXPECT_FALSE(row->property("isPressed").toBool());
    EXPECT_EQ(row->property("clicks"), 1);
    QTest::keyClick(&window, Qt::Key_Return);
    EXPECT_EQ(row->property("clicks"), 2);
    row->setParentItem(nullptr);
}

TEST(LandscapeThumbnailPainter, DrawsTheSunOverTwoHills) {
    LandscapeThumbnailPainter landscape;
    for (const auto& [part, colour] :
         {std::pair("sky", "blue"), {"sun", "yellow"}, {"farHill", "gray"}, {"nearHill", "green"}})
        landscape.setProperty(part, QColor(colour));
    QImage picture(108, 54, QImage::Format_RGB32);
    QPainter painter(&picture);
    landscape.drawScene(painter, picture.size());
    const std::pair<QPoint, const char*> places[] = {
        {{2, 2}, "blue"},    {{77, 17}, "yellow"}, {{77, 8}, "blue"},   {{1, 42}, "gray"},
        {{106, 38}, "gray"}, {{1, 50}, "green"},   {{106, 46}, "green"}};
    for (const auto& [place, colour] : places)
        EXPECT_EQ(picture.pixelColor(place), QColor(colour)) << place.x() << ' ' << place.y();
}
