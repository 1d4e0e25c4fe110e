#pragma once

#include <QQuickItem>

/// The first object of a type in what is on screen; null when there is none.
template <class T> T* findIn(QObject* object) {
    if (auto* found = qobject_cast<T*>(object))
        return found;
    QObjectList inside = object->children();
    if (const auto* item = qobject_cast<QQuickItem*>(object))
        for (QQuickItem* child : item->childItems())
            if (!inside.contains(child))
                inside.append(child);
    for (QObject* child : inside)
        if (auto* found = findIn<T>(child))
            return found;
    return nullptr;
}
