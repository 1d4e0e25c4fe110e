/*
 * Drives a visible web view inside a Qt Quick window with keys, mouse and touch, and checks what
 * reaches a small test site. Browser builds the window, loads the site's first page and returns
 * from its constructor after waiting for title and picture. The tests then read page titles, since
 * a page can report through them, and the form bodies and requests that the site recorded.
 */
#include "app/web_pages/tests/test_site.h"
#include "platform/web_view/visible_webview.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QClipboard>
#include <QQuickItem>
#include <QQuickWindow>
#include <QTest>
#include <gtest/gtest.h>

namespace {
std::map<QString, TestSite::Page> signInSite() {
    // The style makes each row 30 pixels high: the name lies at 0 to 30, the password at 30 to 60,
    // the list at 60 to 90 and the button at 90 to 120. The mouse and touch test clicks by these
    // numbers.
    return {{"/", {R"(<!doctype html><title>登录</title><style>* { margin: 0; height: 30px }</style>
<form method=post action=/done>
<p><input name=user><p><input name=password type=password>
<p><select name=city><option>a<option>b<option>c</select>
<p><button style="width: 100px">登录</button></form>)"}},
            {"/done", {"<title>好了</title>", "text/html; charset=utf-8", "", "session=abc; Path=/"}}};
}

/// A page of the web between two other pieces of a screen.
struct Browser {
    explicit Browser(const TestSite& site)
        : root(client.create(R"(
            import QtQuick
            import Kivora.WebPages
            Window {
                width: 480; height: 360; visible: true
                property Item surface: surface
                property int backs: 0
                property alias isAfter: after.activeFocus
                Item {
                    anchors.fill: parent
                    Keys.onEscapePressed: ++backs
                    Item { activeFocusOnTab: true; focus: true }
                    WebviewSurface { id: surface; anchors.fill: parent; webview: null }
                    Item { id: after; activeFocusOnTab: true }
                }
            })"))
        , window(qobject_cast<QQuickWindow*>(root.get()))
        , surface(window->property("surface").value<QQuickItem*>()) {
        surface->setProperty("webview", QVariant::fromValue(&webview));
        // Key events reach an item through the focus of an active window.
        window->requestActivate();
        // Connected before loadUrl(), so the first title cannot be missed.
        QObject::connect(&webview, &WebView::titleChanged, surface,
                         [this](const QString& now) { title = now; });
        waitFor(webview.initialize());
        webview.loadUrl(site.url("/"));
        EXPECT_TRUE(waitForTitle("登录"));
        // It is drawn a moment later.
        EXPECT_TRUE(waitUntil([&] { return hasPicture(); }));
    }

    bool waitForTitle(const QString& expected) {
        return waitUntil([&] { return title == expected; }, 5000);
    }
    /// The button is grey, and the page around it white.
    bool hasPicture() const {
        const QImage picture = window->grabWindow();
        // grabWindow() delivers device pixels. With a picture 960 wide for a window of 480 the
        // scale is 2, and the point 10, 100 on the button is read at 20, 200.
        const int scale = picture.width() / window->width();
        return picture.pixelColor(10 * scale, 100 * scale) != picture.pixelColor(400 * scale, 300 * scale);
    }
    bool waitForTextCursor() const {
        // The surface accepts input methods once a text field in the page has the focus, so this
        // tells when typing can begin.
        return waitUntil([&] { return surface->inputMethodQuery(Qt::ImEnabled).toBool(); }, 5000);
    }
    void press(Qt::Key key, Qt::KeyboardModifiers modifiers = {}) const {
        QTest::keyClick(window, key, modifiers);
    }
    void type(const QString& text) const {
        // Qt's key codes for letters equal their capitals, so "l" is sent as Key_L together with
        // the small letter as text.
        for (const QChar letter : text)
            QTest::sendKeyEvent(QTest::Click, window, Qt::Key(letter.toUpper().unicode()), letter, {});
    }

    // The order matters: root is created with the client, and since members are destroyed in
    // reverse, the window goes before the web view that it shows.
    TestClient client;
    VisibleWebview webview;
    std::unique_ptr<QObject> root;
    QQuickWindow* window;
    QQuickItem* surface;
    QString title;
};

std::string lastForm(const TestSite& site) {
    // Decoded, so that the expectations can be written with readable characters.
    return QUrl::fromPercentEncoding(site.bodies.last()).toStdString();
}
} // namespace

TEST(SignIn, WorksByKeyboardAlone) {
    TestSite site(signInSite());
    Browser browser(site);
    // The focus starts on the item before the surface, so one Tab leads into the page and to its
    // first field.
    browser.press(Qt::Key_Tab);
    EXPECT_TRUE(browser.waitForTextCursor());
    browser.type("li");
    // Text committed by an input method arrives without key events and has to join the typed
    // letters: "li" and "小雨" give "li小雨".
    QInputMethodEvent text;
    text.setCommitString("小雨");
    QCoreApplication::sendEvent(browser.surface, &text);
    browser.press(Qt::Key_Tab);
    EXPECT_TRUE(waitUntil([&] {
        return bool(browser.surface->inputMethodQuery(Qt::ImHints).toInt() & Qt::ImhHiddenText);
    })) << "an input method must not learn a password";
    // The password is pasted, which covers the clipboard shortcut as well.
    QGuiApplication::clipboard()->setText("secret");
    browser.press(Qt::Key_V, Qt::ControlModifier);
    browser.press(Qt::Key_Tab);
    browser.press(Qt::Key_Space);
    runFor(300); // the list drops down
    // One step down from the first entry "a" selects "b", which the form must contain later.
    browser.press(Qt::Key_Down);
    browser.press(Qt::Key_Return);
    runFor(100);
    // The first Tab goes from the list to the button, the second leaves the page for the item
    // after it.
    browser.press(Qt::Key_Tab);
    browser.press(Qt::Key_Tab);
    EXPECT_TRUE(waitUntil([&] { return browser.window->property("isAfter").toBool(); }, 5000));
    // Going backwards enters the page at its end, on the button. Escape has no use there and has
    // to reach the window's handler, and Return then submits the form.
    browser.press(Qt::Key_Backtab, Qt::ShiftModifier);
    browser.press(Qt::Key_Escape);
    EXPECT_TRUE(waitUntil([&] { return browser.window->property("backs") == 1; }, 5000));
    browser.press(Qt::Key_Return);

    EXPECT_TRUE(browser.waitForTitle("好了"));
    EXPECT_EQ(lastForm(site), "user=li小雨&password=secret&city=b");
    EXPECT_EQ(waitFor(browser.webview.getCookies(site.url("/"))), "session=abc");
    // Clearing is checked after the cookie was seen, as an empty answer would prove nothing
    // otherwise.
    browser.webview.clearCookies();
    EXPECT_EQ(waitFor(browser.webview.getCookies(site.url("/"))), "");
}

TEST(ShownPage, AsksOnlyForWhatBelongsToIt) {
    const std::map<QString, TestSite::Page> pages{{"/picture", {""}}};
    TestSite site(pages);
    VisibleWebview webview;
    QString title;
    QObject::connect(&webview, &WebView::titleChanged, [&](const QString& now) { title = now; });
    waitFor(webview.initialize());
    webview.showPage("<title>我的</title><img src=/picture>", site.url("/me"));
    // The page's own address only serves as its base: "/picture" is resolved against it, but "/me"
    // itself must not be requested. Comparing the whole list catches any extra request.
    EXPECT_TRUE(
        waitUntil([&] { return title == "我的" && site.requests == QStringList{"/picture"}; }, 10000));
}

TEST(SignIn, WorksByMouseAndByFinger) {
    const std::unique_ptr<QPointingDevice> screen(QTest::createTouchDevice());
    for (const bool isFinger : {false, true}) {
        // Both rounds get a new site and browser, so the finger cannot profit from what the mouse
        // left behind.
        TestSite site(signInSite());
        Browser browser(site);
        const auto click = [&](QPoint point) {
            if (!isFinger)
                return QTest::mouseClick(browser.window, Qt::LeftButton, {}, point);
            QTest::touchEvent(browser.window, screen.get()).press(0, point);
            QTest::touchEvent(browser.window, screen.get()).release(0, point);
        };
        click({20, 15});
        EXPECT_TRUE(browser.waitForTextCursor());
        browser.type("li");
        // Opens the list, whose row has its middle at 75; the button's is at 105.
        click({20, 75});
        runFor(300);
        click({15, 120}); // in the list that dropped down
        runFor(100);
        click({20, 105});
        EXPECT_TRUE(browser.waitForTitle("好了"));
        // The password was not touched, so it is sent empty.
        EXPECT_EQ(lastForm(site), "user=li&password=&city=b");
    }
}

TEST(ShownPage, ScrollsUnderAFinger) {
    // The button is 120 pixels high so that hasPicture() still finds it at 10, 100. The script
    // reports the scroll position through the title.
    TestSite site({{"/", {R"(<!doctype html><title>登录</title><style>* { margin: 0 }</style>
<button style="width: 100px; height: 120px">登录</button><div style="height: 5000px"></div>
<script>onscroll = () => document.title = scrollY > 50 ? "下面" : "上面"</script>)"}}});
    Browser browser(site);
    const std::unique_ptr<QPointingDevice> screen(QTest::createTouchDevice());
    QTest::touchEvent(browser.window, screen.get()).press(0, {200, 300});
    // The first finger gets no release. The second one must scroll all the same, so the lost touch
    // may not linger.
    browser.surface->ungrabTouchPoints(); // as when the system takes a finger for itself
    QTest::touchEvent(browser.window, screen.get()).press(1, {200, 300});
    // Twenty moves of 10 pixels, about one per frame, take the finger from 300 to 100. That is
    // well beyond the 50 pixels the page must scroll to change its title.
    for (int y = 290; y >= 100; y -= 10) {
        runFor(16);
        QTest::touchEvent(browser.window, screen.get()).move(1, {200, y});
    }
    QTest::touchEvent(browser.window, screen.get()).release(1, {200, 100});
    EXPECT_TRUE(browser.waitForTitle("下面"));
}
