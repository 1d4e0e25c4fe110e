#pragma once

#include <QQuickItem>

/// A focus scope that Tab does not leave: what lies below a dialog cannot be reached from inside it.
class FocusLayer : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit FocusLayer(QQuickItem* parent = nullptr);
};
