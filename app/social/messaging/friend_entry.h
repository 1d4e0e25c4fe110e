#pragma once

#include "platform/text/json.h"

#include <QQmlEngine>

#include <optional>
#include <vector>

/// Somebody whom a room can be sent to, and how far that has got.
struct FriendEntry {
    Q_GADGET
    QML_VALUE_TYPE(friendEntry)
    Q_PROPERTY(qint64 userId MEMBER userId CONSTANT)
    Q_PROPERTY(QString username MEMBER username CONSTANT)
    Q_PROPERTY(QString avatarUrl MEMBER avatarUrl CONSTANT)
    Q_PROPERTY(QString note READ note CONSTANT)
    Q_PROPERTY(bool hasFailed READ hasFailed CONSTANT)
    Q_PROPERTY(bool isSelected MEMBER isSelected CONSTANT)
    Q_PROPERTY(bool isSent MEMBER isSent CONSTANT)
    Q_PROPERTY(QString section MEMBER section CONSTANT)

public:
    qint64 userId = 0;
    QString username;
    QString avatarUrl;
    /// 0 as long as the two have never talked.
    qint64 chatId = 0;
    QString lastMessage;
    /// The same as the service has it, and its time there.
    QString lastContent;
    QString lastTime;
    bool isSelected = false;
    bool isSent = false;
    /// Why the last attempt failed.
    QString errorText;
    /// The heading that it stands under.
    QString section;

    bool hasFailed() const { return !errorText.isEmpty(); }
    QString note() const;
    /// `wanted` is in lower case.
    bool matches(const QString& wanted) const;
};

/// None for a record that does not say who it is.
std::optional<FriendEntry> readFriend(const Json& user);
/// Those whom one has talked to.
std::vector<FriendEntry> readChatPartners(const Json& chats);
