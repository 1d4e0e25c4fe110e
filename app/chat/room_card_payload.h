#pragma once

#include "platform/text/json.h"

#include <QQmlEngine>

/// An invitation to a room, as a private message carries it. What strangers send is only taken when each
/// value is of its type.
struct RoomCardPayload {
    Q_GADGET
    QML_VALUE_TYPE(roomCardPayload)
    Q_PROPERTY(bool isValid MEMBER isValid CONSTANT)
    Q_PROPERTY(QString name MEMBER name CONSTANT)
    Q_PROPERTY(QString code MEMBER code CONSTANT)
    Q_PROPERTY(QString videoTitle MEMBER videoTitle CONSTANT)
    Q_PROPERTY(qint64 memberCount MEMBER memberCount CONSTANT)

public:
    bool isValid = false;
    QString name;
    QString code;
    QString videoTitle;
    qint64 memberCount = 0;

    static RoomCardPayload read(const QString& content);
    /// The record that invites to this room, which a service or another page describes.
    static Json of(const Json& room);
};

/// A message in one line, when it is an invitation; null otherwise.
QString describeRoomCard(const QString& message);
/// The name of a room as people see it.
QString sharedRoomName(const Json& room);
