#pragma once

#include <QColor>
#include <QQmlEngine>

/// Marks a search term in a text from outside. Only the marks are markup: the text itself is escaped.
class QueryMarkup : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    Q_INVOKABLE static QString highlight(const QString& text, const QString& query, const QColor& colour);
};
