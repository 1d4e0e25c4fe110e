/*
 * Lists the pictures of the Bilibili and live pages. Pages that take a link get it as an argument;
 * the search results and the live stream are reached as a person would, by opening the page and
 * sending key presses to the window. type() therefore relies on the opened page having put the
 * focus into its field.
 */
#include "tests/shots/shots.h"

#include "app/core/navigator.h"
#include "app/sources/live/live_parse_page.h"
#include "tests/support/find_in.h"
#include "tests/support/wait_for.h"

#include <QGuiApplication>
#include <QKeyEvent>
#include <QQuickWindow>

namespace {

QQuickWindow& window() { return *qobject_cast<QQuickWindow*>(QGuiApplication::topLevelWindows().front()); }

/// Into the field that has the keys, and Enter.
void type(const QString& text) {
    // Gives the page just opened time to appear and take the focus, without which the keys would
    // go elsewhere.
    runFor(400);
    for (const QChar sign : text + '\r') {
        // Ordinary characters go with key 0 and their text, which is what a field inserts; only
        // the closing '\r' has a key code. "520" becomes four presses: 5, 2, 0 and Return.
        const int key = sign == '\r' ? int(Qt::Key_Return) : 0;
        QKeyEvent press(QEvent::KeyPress, key, Qt::NoModifier, QString(sign));
        QCoreApplication::sendEvent(&window(), &press);
    }
}

// The parameter hides the function type() inside the lambda, hence the :: there. Both pointers are
// kept until the picture is taken, so pass literals.
std::function<void(AppContext&)> searchFor(const char* type, const char* name) {
    return [type, name](AppContext& context) {
        context.get<Navigator>().show(QStringLiteral("BilibiliSearchPage"), {{"type", type}});
        ::type(QString::fromUtf8(name));
    };
}

void liveStream(AppContext& context) {
    context.get<Navigator>().show(QStringLiteral("LiveParsePage"));
    // The page of the picture before is gone by then.
    runFor(600);
    // The platform is set before typing, since Enter already starts the request.
    findIn<LiveParsePage>(window().contentItem())->setProperty("platform", QStringLiteral("哔哩哔哩"));
    type(QStringLiteral("520"));
}

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "bilibili", .page = "BilibiliParsePage"},
        {.name = "bilibili-video",
         .page = "BilibiliParsePage",
         .arguments = {{"link", "https://www.bilibili.com/video/BV1Parts0003"}}},
        {.name = "bilibili-series",
         .page = "BilibiliParsePage",
         .arguments = {{"link", "https://www.bilibili.com/bangumi/play/ep1003"}}},
        {.name = "bilibili-search", .page = "BilibiliSearchPage"},
        {.name = "bilibili-search-videos", .prepare = searchFor("video", "湖")},
        {.name = "bilibili-search-series", .prepare = searchFor("media_bangumi", "雪")},
        {.name = "bilibili-login", .page = "BilibiliTvLoginDialog"},
        {.name = "live", .page = "LiveParsePage"},
        {.name = "live-stream", .prepare = liveStream},
        {.name = "live-usage", .page = "LiveUsageSheet"},
    };
});

} // namespace
