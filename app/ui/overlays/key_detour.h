#pragma once

#include <QPointer>
#include <QQuickItem>

/// Leads the keyboard to a button that comes uninvited and for a while, such as a toast's. Tab goes there
/// first, once, and from there back to where the focus was, as Esc does and the end of the detour. Whoever is
/// writing goes on to the next field: name, Tab, password must not press it.
class KeyDetour : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT

public:
    using QQuickItem::QQuickItem;

    Q_INVOKABLE void begin(QQuickItem* button);
    Q_INVOKABLE void end();

protected:
    void itemChange(ItemChange change, const ItemChangeData& data) override;
    bool eventFilter(QObject* window, QEvent* event) override;

private:
    void goBack();

    QPointer<QQuickWindow> window_;
    QPointer<QQuickItem> button_;
    /// Where the focus was, and what lay around it, which may outlast it.
    std::vector<QPointer<QQuickItem>> before_;
    bool wasTaken_ = false;
};
