#pragma once

#include <QPointer>
#include <QQuickItem>

/// Inside the button that helps on, such as "try again" after a failure, it gives that button the focus of
/// the page when nothing has it but what lies around: no field and no other control loses it.
///
///     FilledButton { text: "重试"; FirstChoice {} }
class FirstChoice : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    /// Gives it to the first of several buttons in an item instead of the parent.
    Q_PROPERTY(QQuickItem* among MEMBER among_ NOTIFY amongChanged)

public:
    using QQuickItem::QQuickItem;

signals:
    void amongChanged();

protected:
    void componentComplete() override;
    void itemChange(ItemChange change, const ItemChangeData& data) override;

private:
    void offerSoon();
    void offer();
    void withdraw();
    QQuickItem* stop() const;

    QPointer<QQuickItem> among_;
    /// What got the focus here.
    QPointer<QQuickItem> given_;
};
