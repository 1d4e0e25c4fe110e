#pragma once

#include "platform/web_view/visible_webview.h"

#include <QQuickItem>

/// Shows a VisibleWebview and hands it the mouse, touches, keys and what an input method writes. Tab goes
/// through the page's fields and on to the next piece of the screen; a key that the page does not want
/// reaches the pieces around it, so that Esc still leads back.
///
///     WebviewSurface { webview: page.webview; anchors.fill: parent }
class WebviewSurface : public QQuickItem {
    Q_OBJECT
    Q_PROPERTY(VisibleWebview* webview READ webview WRITE setWebview NOTIFY webviewChanged REQUIRED)
    QML_ELEMENT

public:
    explicit WebviewSurface(QQuickItem* parent = nullptr);

    VisibleWebview* webview() const { return webview_; }
    void setWebview(VisibleWebview* webview);

signals:
    void webviewChanged();

protected:
    bool event(QEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void mouseUngrabEvent() override;
    void hoverMoveEvent(QHoverEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void touchEvent(QTouchEvent* event) override;
    void touchUngrabEvent() override;
    void keyPressEvent(QKeyEvent* event) override;
    void keyReleaseEvent(QKeyEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void inputMethodEvent(QInputMethodEvent* event) override;
    QVariant inputMethodQuery(Qt::InputMethodQuery query) const override;

    void geometryChange(const QRectF& now, const QRectF& before) override;
    void itemChange(ItemChange change, const ItemChangeData& data) override;
    void updatePolish() override;
    QSGNode* updatePaintNode(QSGNode* node, UpdatePaintNodeData* data) override;

private:
    enum PointerButton { None, Primary, Secondary, Tertiary };
    enum PointerEventKind { Down, Up, Update };

    void send(const QString& method, Json argument);
    void sendButton(PointerButton button, bool isDown);
    void sendKey(const QKeyEvent& event);
    void sendFocus(bool hasFocus, int direction);
    void reportSize();
    void passOn(int key, Qt::KeyboardModifiers modifiers);
    void setTextCursor(const QRectF& cursor, Qt::InputMethodHints hints);

    QPointer<VisibleWebview> webview_;
    QImage picture_;
    bool isPictureNew_ = false;
    PointerButton pressed_ = None;
    std::map<int, Json> fingers_; ///< what the page was last told of each
    QRectF textCursor_;
    Qt::InputMethodHints textHints_;
};
