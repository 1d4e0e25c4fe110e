#pragma once

#include "platform/text/json.h"

#include <QQmlEngine>

/// Somebody in a list of people.
struct UserSummary {
    Q_GADGET
    QML_VALUE_TYPE(userSummary)
    Q_PROPERTY(qint64 userId MEMBER userId CONSTANT)
    Q_PROPERTY(QString username MEMBER username CONSTANT)
    Q_PROPERTY(QString avatarUrl MEMBER avatarUrl CONSTANT)
    /// Who makes the client has a badge wherever people are listed.
    Q_PROPERTY(bool isDeveloper READ isDeveloper CONSTANT)

public:
    qint64 userId = 0;
    QString username;
    QString avatarUrl;

    bool isDeveloper() const { return userId == 2; }
    bool operator==(const UserSummary&) const = default;
};

/// Nameless people are called `unknown`.
UserSummary readUserSummary(const Json& user, const QString& unknown = QStringLiteral("未知用户"));
