#pragma once

#include "platform/text/json.h"

#include <QQmlEngine>

/// An account as an administrator sees it.
struct AdminUser {
    Q_GADGET
    QML_VALUE_TYPE(adminUser)
    Q_PROPERTY(qint64 userId MEMBER userId CONSTANT)
    /// As the service has it; `name` is for people to read.
    Q_PROPERTY(QString username MEMBER username CONSTANT)
    Q_PROPERTY(QString name READ name CONSTANT)
    Q_PROPERTY(QString email MEMBER email CONSTANT)
    Q_PROPERTY(QString avatarUrl MEMBER avatarUrl CONSTANT)
    Q_PROPERTY(QString title MEMBER title CONSTANT)
    Q_PROPERTY(bool isActive MEMBER isActive CONSTANT)
    Q_PROPERTY(bool isAdmin MEMBER isAdmin CONSTANT)
    Q_PROPERTY(qint64 roomCount MEMBER roomCount CONSTANT)
    Q_PROPERTY(qint64 messageCount MEMBER messageCount CONSTANT)
    Q_PROPERTY(QString registeredOn MEMBER registeredOn CONSTANT)

public:
    qint64 userId = 0;
    QString username, email, avatarUrl, title, registeredOn;
    bool isActive = false;
    bool isAdmin = false;
    qint64 roomCount = 0;
    qint64 messageCount = 0;

    QString name() const { return username.isEmpty() ? QStringLiteral("未知用户") : username; }
    QString key() const { return QString::number(userId); }
};

AdminUser readAdminUser(const Json& record);
