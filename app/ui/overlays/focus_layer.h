#pragma once

#include <QQuickItem>

/// A focus scope that Tab does not leave: what lies below a dialog cannot be reached from inside it. From a
/// page on which nothing has the focus yet, Tab goes to its first stop and Shift+Tab to what lies before it.
class FocusLayer : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT

public:
    explicit FocusLayer(QQuickItem* parent = nullptr);

protected:
    void keyPressEvent(QKeyEvent* event) override;
};
