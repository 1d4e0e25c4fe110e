#pragma once

#include "platform/text/json.h"

#include <QColor>
#include <QDateTime>
#include <QQmlEngine>

/// What somebody shows to everybody, and how the person who looks at it stands to them.
struct UserProfile {
    Q_GADGET
    QML_VALUE_TYPE(userProfile)
    Q_PROPERTY(QString username MEMBER username CONSTANT)
    Q_PROPERTY(QString avatarUrl MEMBER avatarUrl CONSTANT)
    /// Empty also when the person does not want it shown.
    Q_PROPERTY(QString backgroundUrl MEMBER backgroundUrl CONSTANT)
    Q_PROPERTY(QString title MEMBER title CONSTANT)
    Q_PROPERTY(QString signature MEMBER signature CONSTANT)
    Q_PROPERTY(QStringList tags MEMBER tags CONSTANT)
    Q_PROPERTY(QString lastActiveTime MEMBER lastActiveTime CONSTANT)
    Q_PROPERTY(bool isFollowing MEMBER isFollowing CONSTANT)
    Q_PROPERTY(qint64 followingCount MEMBER followingCount CONSTANT)
    Q_PROPERTY(qint64 followersCount MEMBER followersCount CONSTANT)

public:
    QString username;
    QString avatarUrl;
    QString backgroundUrl;
    QString title;
    QString signature;
    QStringList tags;
    QString lastActiveTime;
    bool isFollowing = false;
    bool isFriend = false;
    /// Without them there is nothing to count on.
    bool hasCounts = false;
    qint64 followingCount = 0;
    qint64 followersCount = 0;
    bool allowsPrivateChat = true;
    bool showsFollowers = true;
    bool showsFollowing = true;

    /// The person who looks at it has begun or ceased to follow.
    void setFollowed(bool isFollowed);
};

UserProfile readUserProfile(const Json& record);

/// When somebody was here last: "3天前". Empty when nobody knows.
QString formatLastActive(const QString& dateText, const QDateTime& now);
/// The same for the beginning of an acquaintance: "3天前关注".
QString formatFollowedAt(const QString& dateText, const QDateTime& now);

/// Behind the initial of somebody without a picture.
QColor avatarColor(const QString& name);
