/*
 * Passes commands to a page that is shown, and turns its events into signals. Commands without a
 * result go through send, which drops them while no view runs. Pictures come through a file:
 * receive notes its path, size and scale, and takePicture copies the pixels out before it tells
 * the page that they are taken.
 */
#include "platform/web_view/visible_webview.h"

#include "platform/web_view/cursor_names.h"
#include "platform/web_view/opened_web_view.h"
#include "platform/web_view/web_program.h"

#include <QFile>

namespace {
const WebViewKind visible{WebProgram::visibleChannel, QStringLiteral("initialize"), "textureId",
                          QStringLiteral("dispose")};
} // namespace

VisibleWebview::VisibleWebview(QObject* parent)
    : WebView(visible, parent) {}

void VisibleWebview::loadUrl(const QString& address) { send(QStringLiteral("loadUrl"), address); }

void VisibleWebview::showPage(const QString& html, const QString& address) {
    send(QStringLiteral("showPage"), {{"html", html}, {"address", address}});
}

void VisibleWebview::clearCookies() { send(QStringLiteral("clearCookies")); }

void VisibleWebview::setUserAgent(const QString& userAgent) {
    send(QStringLiteral("setUserAgent"), userAgent);
}

Task<QString> VisibleWebview::getCookies(QString origin) {
    if (!isRunning())
        co_return QString();
    const Json cookies = co_await call(QStringLiteral("getCookies"), origin);
    // An answer that is not text counts as no cookies.
    co_return cookies.is_string() ? cookies.get<QString>() : QString();
}

void VisibleWebview::send(const QString& method, Json argument) {
    // call would fail without a running view. Its task is not awaited here, so the answer goes
    // unread.
    if (isRunning())
        call(method, std::move(argument));
}

QImage VisibleWebview::takePicture() {
    QImage picture;
    QFile file(pictureFile_);
    // Four bytes a pixel, as Format_RGB32 needs: 800 by 600 makes 1,920,000. The first factor is
    // widened so that the product is not computed as int.
    const qint64 size = qint64(pictureSize_.width()) * pictureSize_.height() * 4;
    // A file shorter than the picture must not be mapped, as reading past its end can crash; the
    // image then stays null. The copy below is needed because the mapping ends with the QFile.
    if (!pictureSize_.isEmpty() && file.open(QIODevice::ReadOnly) && file.size() >= size)
        if (const uchar* pixels = file.map(0, size))
            picture =
                QImage(pixels, pictureSize_.width(), pictureSize_.height(), QImage::Format_RGB32).copy();
    picture.setDevicePixelRatio(pictureScale_);
    // The page draws the next one only then, over this one.
    send(QStringLiteral("pictureTaken"));
    return picture;
}

// Takes the types that only a visible page sends and leaves the others to WebView. A value of the
// wrong JSON type makes get throw, and the signal is not emitted.
void VisibleWebview::receive(const std::string& type, const Json& value) {
    if (type == "historyChanged") {
        emit historyChanged(flagAt(value, "canGoBack"), flagAt(value, "canGoForward"));
    } else if (type == "cursorChanged") {
        emit cursorChanged(cursorShape(value.get<QString>()));
    } else if (type == "containsFullScreenElementChanged") {
        emit fullScreenElementChanged(value.get<bool>());
    } else if (type == "pictureChanged") {
        pictureFile_ = textAt(value, "file");
        pictureSize_ = {int(intAt(value, "width")), int(intAt(value, "height"))};
        // A missing scale counts as 1, and a 0 is raised to 0.1, so that the picture never gets a
        // ratio of zero.
        pictureScale_ = qMax(numberAt(value, "scale", 1), 0.1);
        emit pictureChanged();
    } else if (type == "focusLeft") {
        emit focusLeft(value.get<bool>());
    } else if (type == "keyIgnored") {
        emit keyIgnored(int(intAt(value, "key")), Qt::KeyboardModifiers(int(intAt(value, "modifiers"))));
    } else if (type == "textCursorChanged") {
        emit textCursorChanged(
            {numberAt(value, "x"), numberAt(value, "y"), numberAt(value, "width"), numberAt(value, "height")},
            Qt::InputMethodHints(int(intAt(value, "hints"))));
    } else if (type == "textCopied") {
        emit textCopied(value.get<QString>());
    } else {
        WebView::receive(type, value);
    }
}
