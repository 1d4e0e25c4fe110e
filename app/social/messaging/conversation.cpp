/*
 * Turns a record of the chat service into a row for the list, with the last message shortened to
 * one line, its time put into words and a colour derived from the name. Room cards and stickers
 * are described instead of quoted.
 */
#include "app/social/messaging/conversation.h"

#include "app/chat/room_card_payload.h"
#include "app/ui/text/time_labels.h"

namespace {

/// Red to blue grey, none of them too light for white letters beside each other.
constexpr QRgb avatarPalette[] = {0xEF5350, 0xEC407A, 0xAB47BC, 0x7E57C2, 0x5C6BC0, 0x42A5F5,
                                  0x29B6F6, 0x26C6DA, 0x26A69A, 0x66BB6A, 0x9CCC65, 0xD4E157,
                                  0xFFCA28, 0xFFA726, 0xFF7043, 0x8D6E63, 0x78909C};

QString previewOf(const QString& message) {
    // Cards go first, since isStickerMessage() would take a payload that merely contains ".png"
    // for a sticker.
    if (const QString card = describeRoomCard(message); !card.isEmpty())
        return card;
    return isStickerMessage(message) ? QStringLiteral("【表情包】") : message.simplified();
}

} // namespace

QColor Conversation::avatarColorFor(const QString& name) {
    // Of our own, since that of the library changes with each start.
    quint32 hash = 0;
    for (const QChar letter : name)
        hash = hash * 31 + letter.unicode();
    // "ab" gives 97 * 31 + 98 = 3105, and 3105 % 17 = 11 picks 0xD4E157. A change in the palette's
    // length gives most names another colour.
    return QColor(avatarPalette[hash % std::size(avatarPalette)]);
}

// The count is clamped while it still has 64 bits, so that a huge one cannot overflow the int.
Conversation readConversation(const Json& record, const QDateTime& now) {
    const Json& other = valueAt(record, "other_user");
    return {.chatId = intAt(record, "chat_id"),
            .userId = intAt(other, "id"),
            .name = textAt(other, "username", QStringLiteral("Unknown")),
            .avatarUrl = textAt(other, "avatar_url"),
            .preview = previewOf(textAt(record, "last_message")),
            .timeText = formatTimeAgo(textAt(record, "last_time"), now),
            .unread = int(std::clamp<qint64>(intAt(record, "unread_count"), 0, 1'000'000))};
}

bool isStickerMessage(const QString& text) {
    const QString lower = text.toLower();
    for (const char* sign : {".gif", ".png", ".jpg", ".jpeg", ".webp", ".bmp", ".json", "assets/emoji/"})
        if (lower.contains(QLatin1String(sign)))
            return true;
    const bool isAddress = text.startsWith(u"http://") || text.startsWith(u"https://");
    // A bare address counts whatever its ending; with a blank or a line break in it, it is
    // ordinary text.
    return (isAddress && !text.contains(u' ') && !text.contains(u'\n')) || text.startsWith(u"data:image/");
}
