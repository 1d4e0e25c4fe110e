#pragma once

#include <QPointer>
#include <QQuickItem>
#include <QQuickWindow>

/// Whether the window of an item has room for more than one column: its shorter side is 600 or more. Pages
/// read AdaptiveLayoutScope.isWideLayout, which follows the window.
class AdaptiveLayoutScope : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Attached to items")
    QML_ATTACHED(AdaptiveLayoutScope)
    Q_PROPERTY(bool isWideLayout READ isWideLayout NOTIFY isWideLayoutChanged)

public:
    explicit AdaptiveLayoutScope(QObject* item);
    static AdaptiveLayoutScope* qmlAttachedProperties(QObject* item) { return new AdaptiveLayoutScope(item); }

    bool isWideLayout() const { return isWideLayout_; }

signals:
    void isWideLayoutChanged();

private:
    void follow(QQuickWindow* window);
    void measure();

    QPointer<QQuickWindow> window_;
    bool isWideLayout_ = false;
};

/// The same for C++; false while the item is in no window.
bool isWideLayout(const QQuickItem& item);
