#pragma once

#include "app/core/app_context.h"

#include <QVariantMap>

/// What can be done with a room from its card, wherever that stands. App-wide.
class RoomDoor : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(RoomDoor)

public:
    explicit RoomDoor(AppContext& context)
        : context_(context) {}

    Q_INVOKABLE static QString codeIn(const QString& text);
    Q_INVOKABLE void join(const QString& code);
    Q_INVOKABLE void leaveOrDelete(const QVariantMap& room);
    Q_INVOKABLE void share(const QVariantMap& room);
    Q_INVOKABLE void sendToFriends(const QVariantMap& room);

private:
    AppContext& context_;
};
