#pragma once

#include "app/chat/chat_message.h"

/// One line of a private chat.
struct PrivateMessage {
    /// Its id or, when it has none, all that the service says of it apart from whether it was read. Two equal
    /// lines of one moment may share it.
    QByteArray identity;
    std::shared_ptr<ChatMessage> shown;

    bool hasId() const { return identity.startsWith("id:"); }
};
using PrivateMessages = std::vector<PrivateMessage>;

/// `otherName` stands for a sender without a name.
PrivateMessage readPrivateMessage(const Json& record, const QString& otherName);
/// Elements that are no objects are passed over.
PrivateMessages readPrivateMessages(const Json& records, const QString& otherName);

/// Lays a page of the history over the messages that are held, so that both are there once and in order. The
/// page's first message stands at `start`, counted from the first one held; it may be below 0. What the page
/// says is newer and counts; the rows keep their keys. None when the two do not meet there.
std::optional<PrivateMessages> joinMessagesAt(int start, const PrivateMessages& held,
                                              const PrivateMessages& page);
/// The same where nobody knows how many messages were missed: at the place where most of them are equal.
std::optional<PrivateMessages> joinMessages(const PrivateMessages& held, const PrivateMessages& page);
