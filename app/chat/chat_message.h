#pragma once

#include "app/chat/room_card_payload.h"

#include <QDateTime>
#include <QQmlEngine>

#include <memory>
#include <optional>
#include <vector>

/// One line of a chat, read once from whatever shape it was sent in. All of it is what others wrote.
struct ChatMessage {
    Q_GADGET
    QML_VALUE_TYPE(chatMessage)
    Q_PROPERTY(QString username MEMBER username CONSTANT)
    Q_PROPERTY(qint64 userId MEMBER userId CONSTANT)
    Q_PROPERTY(QString text MEMBER text CONSTANT)
    Q_PROPERTY(QString sticker MEMBER sticker CONSTANT)
    Q_PROPERTY(QString stickerName MEMBER stickerName CONSTANT)
    Q_PROPERTY(bool isSystemLine MEMBER isSystemLine CONSTANT)
    Q_PROPERTY(bool isAnimation READ isAnimation CONSTANT)
    Q_PROPERTY(bool isGif READ isGif CONSTANT)
    Q_PROPERTY(bool hasBubble READ hasBubble CONSTANT)
    Q_PROPERTY(bool isRoomCard READ isRoomCard CONSTANT)
    Q_PROPERTY(RoomCardPayload roomCard READ roomCard CONSTANT)
    Q_PROPERTY(bool isRead MEMBER isRead CONSTANT)
    Q_PROPERTY(QString clock READ clock CONSTANT)

public:
    enum class Form : char { Text, Animation, Gif, RoomCard };

    /// Tells it from every other message, whether it came live or in the history.
    QString key;
    /// What this chat tells its people by. Null when the message names nobody, which never counts as the
    /// same.
    QString sender;
    QString username;
    qint64 userId = 0;
    QString text;
    std::optional<QDateTime> time;
    Form form = Form::Text;
    /// An http(s) address or one of the built-in animations; empty when there is nothing to show.
    QString sticker;
    QString stickerName;
    /// A room activity, by the strict reading.
    bool isSystem = false;
    /// By the loose reading, which draws a line of its own.
    bool isSystemLine = false;
    /// By the other one, in a chat of two.
    bool isRead = false;

    bool isAnimation() const { return form == Form::Animation && !sticker.isEmpty(); }
    /// Also a sticker that cannot be shown and left no words: its box says so.
    bool isGif() const {
        const bool isSticker = form == Form::Gif || form == Form::Animation;
        return isSticker && (sticker.isEmpty() ? text.isEmpty() : form == Form::Gif);
    }
    bool hasBubble() const { return form == Form::Text; }
    /// An invitation; `text` is its record.
    bool isRoomCard() const { return form == Form::RoomCard; }
    RoomCardPayload roomCard() const {
        return isRoomCard() ? RoomCardPayload::read(text) : RoomCardPayload();
    }
    /// When it was said, "09:05".
    QString clock() const { return time ? time->toString(QStringLiteral("HH:mm")) : QString(); }
};
using ChatMessagePtr = std::shared_ptr<const ChatMessage>;
using ChatMessages = std::vector<ChatMessagePtr>;

/// Reads a message of any shape; what is missing or of another type is empty.
ChatMessagePtr readChatMessage(const Json& record);

/// Strangers write this: only what is known to be harmless is ever loaded, one of the built-in animations or
/// an http(s) address. Else empty.
QString harmlessSticker(const QString& address);
/// The whole text, unless it is one without end.
QString shownChatText(const QString& text);

QString chatMessageKey(const Json& record);
std::optional<QDateTime> chatTimestampOf(const Json& record);
/// Exact: true, 1, "1" and "true".
bool isSystemChatMessage(const Json& record);
/// Also "TRUE" and any number but 0.
bool parseLooseBool(const Json& value);
QString chatContentText(const Json& record);
qint64 parseChatUserId(const Json& value);

/// The history and what is there already, each message once and in the order of time. Those without a time
/// come first.
ChatMessages mergeChatHistory(const ChatMessages& current, const ChatMessages& history);

/// Where the picture of a member lies: beside the signed-in user's own. Empty when that is unknown.
QString chatAvatarUrl(qint64 userId, const QString& ownAvatarUrl);
