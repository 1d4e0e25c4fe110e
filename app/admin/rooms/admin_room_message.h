#pragma once

#include "platform/text/json.h"

#include <QQmlEngine>

/// A line of a room's chat, as administrators read it.
class AdminRoomMessage {
    Q_GADGET
    QML_VALUE_TYPE(adminRoomMessage)
    Q_PROPERTY(QString username MEMBER username CONSTANT)
    Q_PROPERTY(QString content MEMBER content CONSTANT)
    Q_PROPERTY(QString time MEMBER time CONSTANT)
    /// It says that somebody came or went.
    Q_PROPERTY(bool isSystem READ isSystem CONSTANT)

public:
    bool isSystem() const {
        return content.contains(QStringLiteral("加入了房间")) ||
               content.contains(QStringLiteral("离开了房间"));
    }

    bool operator==(const AdminRoomMessage&) const = default;

    QString username, content, time;
};
