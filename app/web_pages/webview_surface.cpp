/*
 * Joins a Qt Quick item to a web page that is drawn elsewhere: pictures come in and input goes
 * out. A changed picture asks for a polish, updatePolish() fetches it, and updatePaintNode() makes
 * it a texture. Input events become named messages with JSON arguments, which send() drops while
 * there is no page. The page answers through signals about cursors, copied text, keys it ignored
 * and focus that leaves it.
 */
#include "app/web_pages/webview_surface.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QQuickWindow>
#include <QSGSimpleTextureNode>

namespace {
Json positionOf(const QPointF& point) { return Json::array({point.x(), point.y()}); }
} // namespace

WebviewSurface::WebviewSurface(QQuickItem* parent)
    : QQuickItem(parent) {
    // Without this flag Qt Quick does not call updatePaintNode(), and without the next one no
    // input method writes here. Mouse buttons, hovering and touches are likewise off until asked
    // for.
    setFlag(ItemHasContents);
    setFlag(ItemAcceptsInputMethod);
    setAcceptedMouseButtons(Qt::AllButtons);
    setAcceptHoverEvents(true);
    setAcceptTouchEvents(true);
    setActiveFocusOnTab(true);
}

void WebviewSurface::setWebview(VisibleWebview* webview) {
    if (webview == webview_)
        return;
    // The old page would otherwise go on setting the cursor and moving the focus here. A page
    // deleted meanwhile reads as null, since webview_ is a QPointer.
    if (webview_)
        disconnect(webview_, nullptr, this, nullptr);
    webview_ = webview;
    if (webview) {
        connect(webview, &WebView::isRunningChanged, this, &WebviewSurface::reportSize);
        connect(webview, &VisibleWebview::pictureChanged, this, &QQuickItem::polish);
        connect(webview, &VisibleWebview::cursorChanged, this,
                [this](Qt::CursorShape shape) { setCursor(shape); });
        connect(webview, &VisibleWebview::textCursorChanged, this, &WebviewSurface::setTextCursor);
        connect(webview, &VisibleWebview::keyIgnored, this, &WebviewSurface::passOn);
        connect(webview, &VisibleWebview::focusLeft, this, [this](bool isForward) {
            // Another surface may listen to the same page, so only the one with the keyboard moves
            // the focus on.
            if (hasActiveFocus())
                nextItemInFocusChain(isForward)->forceActiveFocus(isForward ? Qt::TabFocusReason
                                                                            : Qt::BacktabFocusReason);
        });
        connect(webview, &VisibleWebview::textCopied, this, [this](const QString& text) {
            if (hasActiveFocus())
                QGuiApplication::clipboard()->setText(text);
        });
        // A page that already runs will not signal its start again.
        reportSize();
    }
    emit webviewChanged();
}

void WebviewSurface::send(const QString& method, Json argument) {
    if (webview_)
        webview_->send(method, std::move(argument));
}

void WebviewSurface::reportSize() {
    if (!window() || !webview_ || !webview_->isRunning())
        return;
    // Also not a number, which a layout gives before it knows better.
    const auto atLeastOne = [](double length) { return length > 1 ? length : 1; };
    // Any comparison with NaN is false, so NaN, 0 and 0.5 all become 1, while 300.5 stays as it
    // is.
    send(QStringLiteral("setSize"),
         Json::array({atLeastOne(width()), atLeastOne(height()), window()->effectiveDevicePixelRatio()}));
    // The focus may have come before there was a running page to tell. The direction is 0 because
    // no Tab brought it just now.
    if (hasActiveFocus())
        sendFocus(true, 0);
    // Asks for the next picture, also when another surface has shown the page before.
    polish();
}

void WebviewSurface::geometryChange(const QRectF& now, const QRectF& before) {
    QQuickItem::geometryChange(now, before);
    // A mere move changes nothing for the page, whose points are relative to this item.
    if (now.size() != before.size())
        reportSize();
}

void WebviewSurface::itemChange(ItemChange change, const ItemChangeData& data) {
    QQuickItem::itemChange(change, data);
    // Another window or screen may have another pixel ratio. An item taken out of its scene has no
    // window, and reportSize() then does nothing.
    if (change == ItemSceneChange || change == ItemDevicePixelRatioHasChanged)
        reportSize();
}

void WebviewSurface::updatePolish() {
    if (!webview_)
        return;
    // Polishing happens on the GUI thread. updatePaintNode() may run on the render thread, but
    // only while the GUI thread is held, so picture_ needs no lock.
    picture_ = webview_->takePicture();
    isPictureNew_ = true;
    update();
}

QSGNode* WebviewSurface::updatePaintNode(QSGNode* old, UpdatePaintNodeData*) {
    auto* node = static_cast<QSGSimpleTextureNode*>(old);
    if (picture_.isNull()) {
        // Returning null takes the item out of the drawing, and the old node is ours to delete.
        delete node;
        return nullptr;
    }
    if (!node) {
        node = new QSGSimpleTextureNode;
        // The node then deletes the old texture whenever it gets a new one, and the last one with
        // itself.
        node->setOwnsTexture(true);
        node->setFiltering(QSGTexture::Nearest);
        // A fresh node has no texture, even if the picture was shown before.
        isPictureNew_ = true;
    }
    // Qt also calls this when only the geometry has changed; the picture is uploaded again only if
    // it is new.
    if (std::exchange(isPictureNew_, false)) {
        node->setTexture(window()->createTextureFromImage(picture_, QQuickWindow::TextureIsOpaque));
        // While the window is resized the page comes a little later, and is not stretched meanwhile.
        node->setRect({QPointF(), picture_.deviceIndependentSize()});
    }
    return node;
}

bool WebviewSurface::event(QEvent* event) {
    // The page has the keyboard, and the shortcuts around it wait until it lets a key pass.
    if (event->type() == QEvent::ShortcutOverride) {
        // Accepting makes Qt deliver the key as an ordinary press instead of triggering a
        // shortcut.
        event->accept();
        return true;
    }
    return QQuickItem::event(event);
}

void WebviewSurface::sendButton(PointerButton button, bool isDown) {
    send(QStringLiteral("setPointerButton"), {{"button", int(button)}, {"isDown", isDown}});
}

void WebviewSurface::mousePressEvent(QMouseEvent* event) {
    forceActiveFocus(Qt::MouseFocusReason);
    // Several buttons at once mean nothing to a page.
    pressed_ = event->buttons() == Qt::LeftButton     ? Primary
               : event->buttons() == Qt::RightButton  ? Secondary
               : event->buttons() == Qt::MiddleButton ? Tertiary
                                                      : None;
    // The position goes first, so that the press lands here even if no move came before it.
    send(QStringLiteral("setCursorPos"), positionOf(event->position()));
    sendButton(pressed_, true);
}

void WebviewSurface::mouseMoveEvent(QMouseEvent* event) {
    send(QStringLiteral("setCursorPos"), positionOf(event->position()));
}

void WebviewSurface::hoverMoveEvent(QHoverEvent* event) {
    // To Qt a finger is also a mouse.
    if (fingers_.empty())
        send(QStringLiteral("setCursorPos"), positionOf(event->position()));
}

void WebviewSurface::mouseReleaseEvent(QMouseEvent*) { mouseUngrabEvent(); }

void WebviewSurface::mouseUngrabEvent() {
    // A release and a lost grab end the same way. Whichever comes first leaves None, which is 0,
    // so a second call sends nothing.
    if (const PointerButton button = std::exchange(pressed_, None))
        sendButton(button, false);
}

void WebviewSurface::wheelEvent(QWheelEvent* event) {
    // Qt counts in eighths of a degree: one notch of a common wheel, 15 degrees, gives 120.
    send(QStringLiteral("setScrollDelta"), positionOf(event->angleDelta()));
}

void WebviewSurface::touchEvent(QTouchEvent* event) {
    for (const QEventPoint& point : event->points()) {
        if (point.state() == QEventPoint::Stationary)
            continue;
        const PointerEventKind kind = point.state() == QEventPoint::Pressed    ? Down
                                      : point.state() == QEventPoint::Released ? Up
                                                                               : Update;
        if (kind == Down)
            forceActiveFocus(Qt::MouseFocusReason);
        // The kind must stay at index 1, where touchUngrabEvent() overwrites it.
        const Json place = Json::array({point.id(), int(kind), point.position().x(), point.position().y(),
                                        point.ellipseDiameters().width(), point.pressure()});
        // What remains in the map are the fingers still down; hovering is ignored until it is
        // empty.
        if (kind == Up)
            fingers_.erase(point.id());
        else
            fingers_[point.id()] = place;
        send(QStringLiteral("setPointerUpdate"), place);
    }
    event->accept();
}

void WebviewSurface::touchUngrabEvent() {
    // Those that the system took away would stay on the page for good.
    for (auto& [finger, place] : std::exchange(fingers_, {})) {
        // The rest is the finger's last known place, so it is lifted where it was.
        place[1] = int(Up);
        send(QStringLiteral("setPointerUpdate"), place);
    }
}

void WebviewSurface::keyPressEvent(QKeyEvent* event) {
    // The page's program has a clipboard of its own.
    if (event->matches(QKeySequence::Paste))
        send(QStringLiteral("writeText"),
             {{"committed", QGuiApplication::clipboard()->text()}, {"composed", ""}});
    else
        sendKey(*event);
}

void WebviewSurface::keyReleaseEvent(QKeyEvent* event) { sendKey(*event); }

// Presses and releases both come here and differ in isDown. The native codes go along with Qt's
// key, which does not tell which physical key it was.
void WebviewSurface::sendKey(const QKeyEvent& event) {
    send(QStringLiteral("pressKey"), {{"isDown", event.type() == QEvent::KeyPress},
                                      {"key", event.key()},
                                      {"modifiers", int(event.modifiers())},
                                      {"scanCode", event.nativeScanCode()},
                                      {"virtualKey", event.nativeVirtualKey()},
                                      {"text", event.text()},
                                      {"isRepeated", event.isAutoRepeat()}});
}

void WebviewSurface::passOn(int key, Qt::KeyboardModifiers modifiers) {
    if (!hasActiveFocus())
        return;
    // The page refuses a key after Qt's own event is over, so a new one is carried up through the
    // parents by hand.
    QKeyEvent event(QEvent::KeyPress, key, modifiers);
    for (QQuickItem* item = parentItem(); item; item = item->parentItem()) {
        // An item that did not want the key has left the event ignored. Without the reset, a
        // handler that takes it but does not call accept() would be passed over.
        event.accept();
        QCoreApplication::sendEvent(item, &event);
        if (event.isAccepted())
            return;
    }
}

void WebviewSurface::focusInEvent(QFocusEvent* event) {
    // Tab gives 1, Shift+Tab -1, and anything else, such as a click, 0.
    sendFocus(true, event->reason() == Qt::TabFocusReason       ? 1
                    : event->reason() == Qt::BacktabFocusReason ? -1
                                                                : 0);
}

void WebviewSurface::focusOutEvent(QFocusEvent*) { sendFocus(false, 0); }

void WebviewSurface::sendFocus(bool hasFocus, int direction) {
    send(QStringLiteral("setFocus"), {{"hasFocus", hasFocus}, {"direction", direction}});
}

void WebviewSurface::setTextCursor(const QRectF& cursor, Qt::InputMethodHints hints) {
    // Kept because Qt asks for them later, through inputMethodQuery(); the update below tells it
    // to ask again.
    textCursor_ = cursor;
    textHints_ = hints;
    updateInputMethod(Qt::ImEnabled | Qt::ImCursorRectangle | Qt::ImHints);
}

void WebviewSurface::inputMethodEvent(QInputMethodEvent* event) {
    send(QStringLiteral("writeText"),
         {{"committed", event->commitString()}, {"composed", event->preeditString()}});
}

QVariant WebviewSurface::inputMethodQuery(Qt::InputMethodQuery query) const {
    switch (query) {
    case Qt::ImEnabled:
        // An empty rectangle, as before the page has named a text cursor, turns the input method
        // off.
        return !textCursor_.isEmpty();
    case Qt::ImCursorRectangle:
        return textCursor_;
    case Qt::ImHints:
        return int(textHints_);
    default:
        return QQuickItem::inputMethodQuery(query);
    }
}
