#pragma once

#include <QObject>
#include <QQmlEngine>
#include <QTextLayout>

/// Emojis of several characters, such as a burning heart or a digit on a key, fall apart where Qt draws them
/// as they are usually written.
class Emojis : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    /// The same text without the characters that come between the parts.
    static QString whole(const QString& text);
    /// The fonts for the keys of a whole text: their digits would come from a text font.
    static QList<QTextLayout::FormatRange> keyFormats(const QString& text);
    static QString fontFamily();

    /// The two for a Text: some markup when the text has keys, and otherwise none.
    Q_INVOKABLE static bool hasKeys(const QString& text);
    Q_INVOKABLE static QString shown(const QString& text);
};
