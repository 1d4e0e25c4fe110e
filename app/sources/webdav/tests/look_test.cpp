/*
 * Draws the WebDAV pages and saves the pictures for a person to look at; little is asserted.
 * shoot() opens a page in its own window and grabs it in two looks. The order matters, as the
 * pages show the state of one shared WebDavService: first without an account, then with a server
 * and its files. The last part connects to a folder of 10000 films and logs how long connecting
 * takes and how long the event loop is held up.
 */
#include "app/library/library.h"
#include "app/room/making/room_making.h"
#include "app/room/record/room_record.h"
#include "app/sources/webdav/tests/file_servers.h"
#include "app/sources/webdav/webdav.h"
#include "app/sources/webdav/webdav_service.h"
#include "app/player/page/player.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"
#include <QQuickWindow>
#include <gtest/gtest.h>

TEST(Look, Pages) {
    TestClient client{addLibrary, addPlayer, addRoomRecord, addRoomMaking, addWebDav};
    QObject::connect(&client.engine, &QQmlEngine::warnings, [](const QList<QQmlError>& errors) {
        for (const QQmlError& error : errors)
            qWarning() << "WARN" << error.toString();
    });
    auto& webdav = client.context.get<WebDavService>();
    const auto shoot = [&](const char* name, QByteArray page, int wait = 1500) {
        // The wide look is also the light one and the narrow look the dark one, so two pictures
        // cover both settings: files-wide.png and files-narrow.png.
        for (const bool wide : {true, false}) {
            client.appearance.setProperty("themeMode", wide ? "light" : "dark");
            const auto window = client.create(
                "import QtQuick\nimport Kivora.Ui\nimport Kivora.Webdav\nWindow { visible: true; width: " +
                QByteArray(wide ? "1100" : "420") + "; height: 760; " + page + " }");
            auto* view = qobject_cast<QQuickWindow*>(window.get());
            // A failed ASSERT leaves only this lambda; the test goes on with the next page.
            ASSERT_TRUE(view) << name;
            // 1500 ms make 30 steps, in which the client's clock and real time move on together,
            // so animations and loading can go on.
            for (int i = 0; i < wait / 50; ++i) {
                client.clock.advance(50ms);
                runFor(50);
            }
            view->grabWindow().save(QString("/tmp/look/%1-%2.png").arg(name, wide ? "wide" : "narrow"));
        }
    };
    const QByteArray fill = "{ anchors.fill: parent; focus: true }";
    shoot("welcome", "WebDavBrowserPageView " + fill);
    shoot("accounts-none", "WebDavAccountsPageView " + fill);
    const RealFileServer nas("demo", "kivora");
    for (const char* file :
         {"电影/湖上的夜晚.mkv", "剧集/雪国特快/第01集.mkv", "湖上的夜晚 导演剪辑版 2160p.mkv", "片头曲.flac", "海报.jpg",
          "观影清单.txt", "备份.zip"})
        nas.add(file, QByteArray(734'003, 'x'));
    waitFor(webdav.connect({.name = "nas.local", .server = nas.address, .username = "demo", .password = "kivora"}));
    shoot("files", "WebDavBrowserPageView " + fill);
    WebDavAccount other{.name = "cloud.example.com", .server = "https://cloud.example.com/remote.php/webdav"};
    shoot("accounts", "WebDavAccountsPageView " + fill);
    shoot("editor", "WebDavAccountEditorPageView { anchors.fill: parent; focus: true; addNew: true }");
    waitFor(webdav.connect({.name = "x", .server = "http://127.0.0.1:9", .username = "demo", .password = "k"}));
    shoot("editor-open", "WebDavAccountEditorPageView { anchors.fill: parent; focus: true; isAdvancedOpen: true }");
    shoot("film", "WebDavPlayerPageView { anchors.fill: parent; url: 'https://li:se@dav.example.com/dav/film.mkv'; title: "
                  "'湖上的夜晚 导演剪辑版 2160p.mkv'; info: ({format: 'mkv', size: 2147483648, width: 3840, height: 2160}) }");

    const RealFileServer big("demo", "kivora");
    // Film 7 is called "第00007集 #7 100%.mkv"; the space, the # and the % have to be escaped in
    // addresses.
    for (int i = 0; i < 10000; ++i)
        big.add(QString("第%1集 #%2 100%.mkv").arg(i, 5, 10, QChar('0')).arg(i), "x");
    QElapsedTimer time;
    time.start();
    EXPECT_TRUE(waitFor(webdav.connect({.name = "x", .server = big.address, .username = "demo", .password = "kivora"}), 60000));
    // restart() also sets the time back to zero, so the last log line leaves out the connecting.
    qWarning() << "connect ms" << time.restart();
    const auto window = client.create("import QtQuick\nimport Kivora.Webdav\nWindow { visible: true; width: 900; height: 700; WebDavBrowserPageView " + fill + "}");
    qint64 longest = 0;
    QElapsedTimer step;
    for (int i = 0; i < 300; ++i) {
        step.start();
        QCoreApplication::processEvents(QEventLoop::AllEvents, 5);
        // The 5 ms limit is checked between events, so a single slow handler shows up here in
        // full.
        longest = std::max(longest, step.elapsed());
        client.clock.advance(5ms);
        runFor(5);
    }
    qWarning() << "longest block ms" << longest << time.elapsed();
    qobject_cast<QQuickWindow*>(window.get())->grabWindow().save("/tmp/look/big.png");
}
