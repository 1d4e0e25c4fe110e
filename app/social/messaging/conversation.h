#pragma once

#include "platform/text/json.h"

#include <QColor>
#include <QDateTime>
#include <QQmlEngine>

/// A row of the conversations: somebody, and what was said last.
struct Conversation {
    Q_GADGET
    QML_VALUE_TYPE(conversation)
    Q_PROPERTY(qint64 chatId MEMBER chatId CONSTANT)
    Q_PROPERTY(QString name MEMBER name CONSTANT)
    Q_PROPERTY(QString avatarUrl MEMBER avatarUrl CONSTANT)
    Q_PROPERTY(QColor avatarColor READ avatarColor CONSTANT)
    Q_PROPERTY(QString preview MEMBER preview CONSTANT)
    Q_PROPERTY(QString timeText MEMBER timeText CONSTANT)
    Q_PROPERTY(int unread MEMBER unread CONSTANT)

public:
    qint64 chatId = 0;
    qint64 userId = 0;
    QString name;
    QString avatarUrl;
    /// Empty when nothing has been said yet.
    QString preview;
    QString timeText;
    int unread = 0;

    QColor avatarColor() const { return avatarColorFor(name); }
    bool operator==(const Conversation&) const = default;

    /// The same for one name, always.
    static QColor avatarColorFor(const QString& name);
};

Conversation readConversation(const Json& record, const QDateTime& now);

/// Whether a message is to be described rather than shown where there is room for one line only.
bool isStickerMessage(const QString& text);
