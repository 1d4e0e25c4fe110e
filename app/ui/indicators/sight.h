#pragma once

#include <QPointer>
#include <QQuickItem>

/// Whether anybody can see an item: it is shown, so is its window, and no view around it is scrolled past it.
/// What moves without end rests meanwhile, since each of its steps draws the whole window anew.
///
///     Sight { id: sight; item: root }
class Sight : public QObject {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QQuickItem* item READ item WRITE watch NOTIFY itemChanged)
    Q_PROPERTY(bool isSeen READ isSeen NOTIFY changed)

public:
    using QObject::QObject;

    QQuickItem* item() const { return item_; }
    void watch(QQuickItem* item);
    bool isSeen() const { return isSeen_; }

signals:
    void itemChanged();
    void changed();

private:
    void watchWindow(QQuickWindow* window);
    void look();

    QPointer<QQuickItem> item_;
    QPointer<QQuickWindow> window_;
    bool isSeen_ = false;
};
