#pragma once

#include "platform/text/json.h"

#include <QQmlEngine>

/// What somebody told the service of a room, and what came of it. Those who reported see it, and so do the
/// administrators.
class RoomReport {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString roomCode MEMBER roomCode CONSTANT)
    Q_PROPERTY(QString reason MEMBER reason CONSTANT)
    Q_PROPERTY(State state MEMBER state CONSTANT)
    Q_PROPERTY(QString createdAt MEMBER createdAt CONSTANT)
    /// Empty until an administrator has seen to it.
    Q_PROPERTY(QString processedAt MEMBER processedAt CONSTANT)
    Q_PROPERTY(QString adminNote MEMBER adminNote CONSTANT)
    /// Only administrators are told who it was, and whose room it is.
    Q_PROPERTY(QString reporterName MEMBER reporterName CONSTANT)
    Q_PROPERTY(QString ownerName MEMBER ownerName CONSTANT)
    /// False also for a state that this client does not know, though it is shown as pending.
    Q_PROPERTY(bool canBeProcessed MEMBER canBeProcessed CONSTANT)

public:
    enum State { Pending, Processed, Ignored };
    Q_ENUM(State)

    QString id, roomCode, reason, createdAt, processedAt, adminNote, reporterName, ownerName;
    State state = Pending;
    bool canBeProcessed = false;
};

RoomReport readRoomReport(const Json& record);
