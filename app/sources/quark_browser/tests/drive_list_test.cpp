/*
 * Checks in a real window that a wall of posters keeps the opened film current and fully in view
 * when its width changes. It shows 400 entries, scrolls, clicks one of them, then makes the window
 * narrower and wide again.
 */
#include "app/library/library.h"
#include "app/sources/quark/quark.h"
#include "app/sources/quark_browser/drive_rows.h"
#include "app/sources/quark_browser/quark_browser.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QQuickItem>
#include <QQuickWindow>
#include <QTest>
#include <gtest/gtest.h>

TEST(DriveList, AWallStaysAtWhatWasOpenedWhenItGetsNarrower) {
    TestClient client{addLibrary, addQuark, addQuarkBrowser};
    DriveRows::Section wall{.look = DriveRows::Poster};
    for (int film = 0; film < 400; ++film)
        wall.entries.emplace_back(Json{{"fid", QString::number(film)}, {"dir", true}});
    DriveRows rows;
    rows.show({wall});
    // The Loader is inactive until `rows` is set, so the DriveList is created with its rows
    // already there.
    const auto holder = client.create(
        "import Kivora.QuarkBrowser\nWindow { id: window; width: 1200; height: 700; visible: true; "
        "property DriveRows rows\n"
        "    Loader { width: window.width; height: 700; active: window.rows\n"
        "        sourceComponent: DriveList { objectName: 'list'; rows: window.rows } } }");
    auto* window = qobject_cast<QQuickWindow*>(holder.get());
    window->setProperty("rows", QVariant::fromValue(&rows));
    auto* list = window->findChild<QQuickItem*>("list");
    ASSERT_TRUE(list);
    QString opened;
    // Item positions count from the start of the content, so contentY is taken off to get the
    // place in the view.
    const auto isShownIn = [&](int width) {
        const auto* row = list->property("currentItem").value<QQuickItem*>();
        const double top = row->y() - list->property("contentY").toDouble();
        return list->width() == width && rows.rowOf(opened) == list->property("currentIndex") && top >= 0 &&
               top + row->height() <= list->height();
    };
    // Far from the start, so that a list which jumps back to its beginning would fail; the fid
    // above 100 confirms it.
    list->setProperty("contentY", 5000);
    runFor(100);
    QTest::mouseClick(window, Qt::LeftButton, {}, {300, 600});
    opened = rows.fileAt(list->property("currentIndex").toInt(), list->property("column").toInt());
    EXPECT_GT(opened.toInt(), 100);
    for (const int width : {800, 1200}) {
        window->setWidth(width);
        EXPECT_TRUE(waitUntil([&] { return isShownIn(width); })) << width;
    }
}
