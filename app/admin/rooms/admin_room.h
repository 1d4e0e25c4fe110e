#pragma once

#include "app/core/app_context.h"
#include "platform/async/task.h"
#include "platform/text/json.h"

#include <QQmlEngine>

/// A room as administrators see it.
class AdminRoom {
    Q_GADGET
    QML_VALUE_TYPE(adminRoom)
    Q_PROPERTY(QString title READ title CONSTANT)
    /// Its code, its owner and the day it was made.
    Q_PROPERTY(QString details READ details CONSTANT)
    Q_PROPERTY(QString members READ members CONSTANT)
    Q_PROPERTY(bool isFull READ isFull CONSTANT)
    Q_PROPERTY(bool isPrivate READ isPrivate CONSTANT)

public:
    /// The service does not always say.
    enum Privacy { Unknown, Public, Private };

    QString title() const { return name.isEmpty() ? QStringLiteral("未命名房间") : name; }
    QString details() const;
    QString members() const { return QStringLiteral("%1/%2").arg(memberCount).arg(memberLimit); }
    bool isFull() const { return memberLimit >= 1 && memberCount >= memberLimit; }
    bool isPrivate() const { return privacy == Private; }

    QString id, name, code, owner, createdAt, videoUrl;
    qint64 memberCount = 0;
    qint64 memberLimit = 0;
    Privacy privacy = Unknown;
};

AdminRoom readAdminRoom(const Json& record);

/// Asks for all rooms, or for those with that text in their name, code or owner.
Task<std::vector<AdminRoom>> fetchAdminRooms(AppContext& context, std::optional<QString> text = {});
