#pragma once

#include <QPointer>
#include <QQuickItem>

/// Lets people find their way by keyboard, in the whole window that it lies in: what gets the focus by a key
/// is scrolled into view, as is the field to which a form leads (with ShortcutFocusReason), and Tab goes
/// through the rows of a list as they are seen. A list makes its rows as it is scrolled, in any order. Arrow
/// keys go on from the row that has the focus, and show where they arrive.
///
/// The rows of a list with `property bool isOneStop: true` are one stop together: Tab leads on from any of
/// them to what comes after the list, such as the buttons for what has been chosen in it.
class FocusGuide : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT

public:
    using QQuickItem::QQuickItem;

protected:
    void itemChange(ItemChange change, const ItemChangeData& data) override;
    bool eventFilter(QObject* window, QEvent* event) override;

private:
    void showFocused();
    void scrollToFocused();
    void startAtFocusedRow();

    QPointer<QQuickWindow> window_;
    bool isByKey_ = false;
};
