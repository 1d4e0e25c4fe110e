/*
 * Builds the entries of people to whom a room can be sent, either from a plain user record or from
 * a chat. The chat's last message is kept twice: as it came, and as a readable text that note()
 * shows and matches() searches.
 */
#include "app/social/messaging/friend_entry.h"

#include "app/chat/room_card_payload.h"
#include "app/chat/stickers/built_in_animations.h"

#include <QRegularExpression>

// The order decides: a failure hides everything else, and being sent hides the last message.
QString FriendEntry::note() const {
    if (hasFailed())
        return errorText;
    if (isSent)
        return QStringLiteral("已发送房间卡片");
    if (chatId == 0)
        return QStringLiteral("还没聊过，发送时会自动开启私聊");
    return lastMessage.isEmpty() ? QStringLiteral("暂无消息") : lastMessage;
}

bool FriendEntry::matches(const QString& wanted) const {
    // An empty search text matches everybody.
    return username.toLower().contains(wanted) || lastMessage.toLower().contains(wanted);
}

std::optional<FriendEntry> readFriend(const Json& user) {
    FriendEntry entry{.userId = intAt(user, "id"),
                      .username = textAt(user, "username").trimmed(),
                      .avatarUrl = textAt(user, "avatar_url").trimmed()};
    if (entry.userId == 0)
        return std::nullopt;
    if (entry.username.isEmpty())
        entry.username = QStringLiteral("未知用户");
    return entry;
}

std::vector<FriendEntry> readChatPartners(const Json& chats) {
    // The whole message has to be one link, and the pattern knows lower case only, hence toLower()
    // below.
    static const QRegularExpression stickerLink(
        QStringLiteral(R"(\Ahttps?://\S+\.(gif|png|jpe?g|webp|bmp|json)(\?\S*)?\z)"));
    std::vector<FriendEntry> partners;
    for (const Json& chat : chats) {
        std::optional<FriendEntry> entry = readFriend(valueAt(chat, "other_user"));
        // Stores the id and tests it in one step; the || keeps an empty entry from being
        // dereferenced.
        if (!entry || (entry->chatId = intAt(chat, "chat_id")) == 0)
            continue;
        entry->lastContent = textAt(chat, "last_message");
        entry->lastTime = textAt(chat, "last_time");
        const QString last = entry->lastContent.trimmed();
        const QString card = describeRoomCard(last);
        const bool isSticker =
            stickerLink.match(last.toLower()).hasMatch() || !builtInAnimationUrl(last).isEmpty();
        entry->lastMessage = !card.isEmpty() ? card : isSticker ? QStringLiteral("[表情]") : last;
        partners.push_back(std::move(*entry));
    }
    return partners;
}
