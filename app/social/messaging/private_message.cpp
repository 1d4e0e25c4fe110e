/*
 * Turns the service's records into chat messages and merges pages of history into those already
 * held. Merging lays the page along the held messages and accepts a place only if all identities
 * that overlap there are equal. The vectors passed in keep their elements, but messages are shared
 * through pointers, so a join also writes the old keys into the page's own messages.
 */
#include "app/social/messaging/private_message.h"

#include "platform/text/date_text.h"

namespace {

QByteArray identityOf(const Json& record) {
    const Json& id = valueAt(record, "id");
    if (id.is_number_integer() || id.is_string())
        return "id:" + jsonBytes(id);
    // Reading a message changes "is_read"; left in, it would make the same message look like
    // another.
    Json said = record;
    said.erase("is_read");
    return jsonBytes(said);
}

/// How many messages lie over each other; -1 when some of them differ.
int commonCount(int start, const PrivateMessages& held, const PrivateMessages& page) {
    // With 5 held and a page of 3, start 3 compares places 3 and 4, and start -2 only place 0.
    const int first = std::max(start, 0);
    const int end = std::min(int(held.size()), start + int(page.size()));
    for (int place = first; place < end; ++place)
        if (held[place].identity != page[place - start].identity)
            return -1;
    // Ranges that do not touch would give a negative number, which must not pass for the -1 of a
    // difference.
    return std::max(end - first, 0);
}

} // namespace

PrivateMessage readPrivateMessage(const Json& record, const QString& otherName) {
    auto message = std::make_shared<ChatMessage>();
    message->userId = parseChatUserId(valueAt(record, "sender_id"));
    message->sender = QString::number(message->userId);
    message->username = textAt(record, "sender_name", otherName);
    const auto time = tryParseDateTime(textAt(record, "created_at"));
    if (time)
        message->time = time->toLocalTime();
    // Anything but a JSON true counts as unread.
    message->isRead = valueAt(record, "is_read") == Json(true);

    const QString type = textAt(record, "message_type");
    const QString content = textAt(record, "content");
    if (type == u"gif" || type == u"lottie") {
        message->form = type == u"gif" ? ChatMessage::Form::Gif : ChatMessage::Form::Animation;
        message->sticker = harmlessSticker(content);
    } else {
        // Types that are not known here are shown as text.
        message->form = type == u"room_card" ? ChatMessage::Form::RoomCard : ChatMessage::Form::Text;
        message->text = shownChatText(content);
    }
    return {identityOf(record), std::move(message)};
}

PrivateMessages readPrivateMessages(const Json& records, const QString& otherName) {
    PrivateMessages messages;
    for (const Json& record : records)
        if (record.is_object())
            messages.push_back(readPrivateMessage(record, otherName));
    return messages;
}

std::optional<PrivateMessages> joinMessagesAt(int start, const PrivateMessages& held,
                                              const PrivateMessages& page) {
    const int heldCount = int(held.size());
    const int pageCount = int(page.size());
    // Bordering without overlap is enough: with 5 held, start 5 is accepted, while 6 would leave a
    // gap.
    if (start + pageCount < 0 || start > heldCount || commonCount(start, held, page) < 0)
        return std::nullopt;
    PrivateMessages joined(held.begin(), held.begin() + std::max(start, 0));
    for (int place = 0; place < pageCount; ++place) {
        joined.push_back(page[place]);
        if (const int old = start + place; old >= 0 && old < heldCount)
            joined.back().shown->key = held[old].shown->key;
    }
    // Held messages beyond the page follow it: with 5 held and a page of 2 at start 1, places 3
    // and 4 are added.
    if (start + pageCount < heldCount)
        joined.insert(joined.end(), held.begin() + std::max(start + pageCount, 0), held.end());
    return joined;
}

std::optional<PrivateMessages> joinMessages(const PrivateMessages& held, const PrivateMessages& page) {
    int best = 0;
    int bestStart = 0;
    // Tries each place with at least one message in common. Held A B C and page B C D meet best at
    // start 1, which gives A B C D. On a tie the later place wins.
    for (int start = 1 - int(page.size()); start < int(held.size()); ++start)
        if (const int common = commonCount(start, held, page); common > 0 && common >= best) {
            best = common;
            bestStart = start;
        }
    return best > 0 ? joinMessagesAt(bestStart, held, page) : std::nullopt;
}
