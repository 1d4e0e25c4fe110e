/*
 * Joins the picture of a page and its input into one object that takes method calls and tells of
 * changes through happened(). The scale set by setSize links both: positions come in the client's
 * units, the window is measured in pixels, and what is told about the text cursor is divided back.
 * Cursor shape and text cursor are remembered, so that only changes are told.
 */
#include "host/web/shown_page.h"

#include "platform/web_view/cursor_names.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QInputMethod>
#include <QInputMethodQueryEvent>
#include <QTimer>

namespace {
/// No page needs more, and its picture has to find room in memory.
constexpr double mostPixels = 8192;
/// The page decides about the mouse's shape some time after it has moved.
constexpr int cursorDelay = 60;
} // namespace

ShownPage::ShownPage(QQuickWindow& window)
    : window_(window)
    , picture_(window)
    , input_(window, picture_) {
    connect(&picture_, &PagePicture::drawn, this, [this](const QString& file, QSize size) {
        emit happened("pictureChanged", {{"file", file.toStdString()},
                                         {"width", size.width()},
                                         {"height", size.height()},
                                         {"scale", scale_}});
        tellTextCursor();
    });
    // Nobody else uses the clipboard of this program.
    const QClipboard* clipboard = QGuiApplication::clipboard();
    connect(clipboard, &QClipboard::dataChanged, this,
            [this, clipboard] { emit happened("textCopied", clipboard->text().toStdString()); });
}

bool ShownPage::take(const MethodCall& call) {
    if (call.method == "pictureTaken") {
        picture_.onTaken();
    } else if (call.method == "setSize") {
        scale_ = std::clamp(call.argument.at(2).get<double>(), 0.5, 4.0);
        input_.setScale(scale_);
        const auto pixels = [&](size_t index) {
            // At scale 1.5 a width of 1000 units gives 1500 pixels, while 6000 would give 9000 and
            // is cut to 8192. The lower bound keeps the window from becoming empty.
            return int(
                std::clamp(std::round(call.argument.at(index).get<double>() * scale_), 1.0, mostPixels));
        };
        window_.setProperty("zoom", scale_);
        picture_.resize({pixels(0), pixels(1)});
    } else if (input_.take(call)) {
        if (call.method == "setCursorPos")
            QTimer::singleShot(cursorDelay, this, &ShownPage::tellCursor);
    } else {
        return false;
    }
    return true;
}

void ShownPage::tellCursor() {
    const QString cursor = cursorName(window_.cursor().shape());
    // Stores the new name and compares with the old one in one go.
    if (cursor == std::exchange(cursor_, cursor))
        return;
    emit happened("cursorChanged", cursor.toStdString());
}

void ShownPage::tellTextCursor() {
    QRectF cursor;
    int hints = 0;
    QInputMethodQueryEvent query(Qt::ImEnabled | Qt::ImCursorRectangle | Qt::ImHints);
    // Without a focused field that takes text, the rectangle stays empty and the hints 0, so
    // leaving a field is told as a change too.
    if (QObject* field = window_.focusObject(); field && QCoreApplication::sendEvent(field, &query))
        if (query.value(Qt::ImEnabled).toBool()) {
            cursor = query.value(Qt::ImCursorRectangle).toRectF();
            hints = query.value(Qt::ImHints).toInt();
        }
    // From the window's pixels back to the client's units: x = 300 at scale 1.5 is told as 200.
    MessageValue now{{"x", cursor.x() / scale_},
                     {"y", cursor.y() / scale_},
                     {"width", cursor.width() / scale_},
                     {"height", cursor.height() / scale_},
                     {"hints", hints}};
    // This runs after each picture, mostly with nothing new to tell.
    if (now == textCursor_)
        return;
    textCursor_ = std::move(now);
    emit happened("textCursorChanged", textCursor_);
}
