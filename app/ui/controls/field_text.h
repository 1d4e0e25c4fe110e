#pragma once

#include <QQuickItem>

/// What fields and areas for text have in common.
class FieldText : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    /// Changes what stands there, and only where it differs. The person can undo it, and the caret keeps its
    /// place unless another one is given; whoever sets `text` ends both.
    Q_INVOKABLE static void change(QQuickItem* field, const QString& text, int caret = -1);
    /// For a field that takes only these characters, which no input method should make words of.
    Q_INVOKABLE static int hintsFor(int characters);
};
