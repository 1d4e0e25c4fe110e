/*
 * Turns the JSON records of a chat into ChatMessage values and merges lists of them. A record
 * passes through contentObject() first, because its content may be plain text, an object, or text
 * that holds an object; text, type and sticker are then looked up in that object and in the record
 * around it. Each message gets a key, by which mergeChatHistory() recognises the same message from
 * two sources. Values of an unexpected type end as empty text, 0, false or no time.
 */
#include "app/chat/chat_message.h"

#include "app/chat/stickers/built_in_animations.h"
#include "platform/text/date_text.h"
#include "platform/text/url_text.h"

#include <QSet>
#include <QUrl>

#include <cmath>

namespace {

/// Clients send 300 characters at most, bots some more. A text without end, from somebody who speaks to the
/// service by other means, would hold up everybody in the room.
constexpr qsizetype longestText = 5000;

/// Any value as text; null for none.
QString textOf(const Json& value) {
    if (value.is_null())
        return {};
    const QString text = value.is_string() ? value.get<QString>() : jsonText(value);
    // A value that is there but empty must not come out as a null string: null stands for "no
    // value", and the timeline relies on that to tell a message without a sender.
    return text.isNull() ? QStringLiteral("") : text;
}

/// The content when it is an object, or a text that holds one; null otherwise.
Json contentObject(const Json& record) {
    const Json& content = valueAt(record, "content");
    if (content.is_object())
        return content;
    // Looking for a brace first spares ordinary lines the parser. Text such as "{hi" gets past
    // this check, fails to parse and is shown as it was written.
    if (!content.is_string() || content.get_ref<const std::string&>().find('{') == std::string::npos)
        return {};
    const std::optional<Json> decoded = parseJson(content.get<QString>());
    return decoded && decoded->is_object() ? *decoded : Json();
}

QString contentText(const Json& record, const Json& object) {
    return textOf(object.is_object() ? valueAt(object, "content") : valueAt(record, "content"));
}

/// The first of these members that is there.
QString firstText(const Json& object, const Json& record, std::initializer_list<const char*> names) {
    // Every name is tried in the inner object before the record is asked. An empty string counts
    // as there and ends the search; null does not.
    for (const Json* source : {&object, &record})
        for (const char* name : names)
            if (const Json& value = valueAt(*source, name); !value.is_null())
                return textOf(value);
    return {};
}

} // namespace

QString harmlessSticker(const QString& address) {
    const QString builtIn = builtInAnimationUrl(address);
    return !builtIn.isEmpty() ? builtIn : urlOrigin(address).isEmpty() ? QString() : address;
}

QString shownChatText(const QString& text) { return text.left(longestText); }

ChatMessagePtr readChatMessage(const Json& record) {
    auto message = std::make_shared<ChatMessage>();
    const Json object = contentObject(record);
    message->key = chatMessageKey(record);
    message->username = textOf(valueAt(record, "username"));
    message->sender = message->username;
    message->userId = parseChatUserId(valueAt(record, "user_id"));
    message->text = shownChatText(contentText(record, object));
    message->time = chatTimestampOf(record);
    message->isSystem = isSystemChatMessage(record);
    // The two readings can differ: "TRUE" or 2 sets isSystemLine but not isSystem, so the line can
    // be hidden with the system messages, yet is laid out as a person's message.
    message->isSystemLine = parseLooseBool(valueAt(record, "is_system"));

    const QString ownType = textOf(valueAt(record, "type"));
    // The record's own type wins; the one inside the content counts when that is missing or empty.
    // Types other than the two below leave the form at Text.
    const QString type = !ownType.isEmpty() ? ownType : textOf(valueAt(object, "type"));
    if (type == u"lottie") {
        message->form = ChatMessage::Form::Animation;
        message->sticker = harmlessSticker(firstText(object, record, {"url", "asset"}));
    } else if (type == u"gif") {
        message->form = ChatMessage::Form::Gif;
        message->sticker = harmlessSticker(firstText(object, record, {"url"}));
        message->stickerName = textOf(valueAt(object, "name"));
    }
    return message;
}

QString chatMessageKey(const Json& record) {
    const QString id = textOf(valueAt(record, "id"));
    if (!id.isEmpty())
        return QStringLiteral("id:") + id;
    // Without an id, five raw fields make the key, so records equal in all five count as one
    // message. Time "t", user "ann" and content "hi" alone give "t|ann|hi||".
    QStringList parts;
    for (const char* name : {"timestamp", "username", "content", "type", "is_system"})
        parts.append(textOf(valueAt(record, name)));
    return parts.join(u'|');
}

std::optional<QDateTime> chatTimestampOf(const Json& record) {
    const std::optional<QDateTime> time = tryParseDateTime(textOf(valueAt(record, "timestamp")));
    return time ? std::optional(time->toLocalTime()) : std::nullopt;
}

bool isSystemChatMessage(const Json& record) {
    const Json& value = valueAt(record, "is_system");
    if (value.is_number_integer())
        return value == 1;
    return value == true || value == "1" || value == "true";
}

bool parseLooseBool(const Json& value) {
    // Text is compared, not converted: "2" is false although the number 2 is true.
    if (value.is_string())
        return value == "1" || value.get<QString>().compare(u"true", Qt::CaseInsensitive) == 0;
    return value.is_number_integer() ? value != 0 : value == true;
}

QString chatContentText(const Json& record) { return contentText(record, contentObject(record)); }

qint64 parseChatUserId(const Json& value) {
    if (value.is_number_integer())
        return value.get<qint64>();
    if (value.is_number_float()) {
        const double number = std::trunc(value.get<double>());
        // Below 9e15 a double holds every whole number exactly, so 42.0 becomes 42. Larger values
        // and NaN fail the comparison and give 0, as does text that is no number.
        return std::abs(number) < 9e15 ? qint64(number) : 0;
    }
    return value.is_string() ? value.get<QString>().toLongLong() : 0;
}

ChatMessages mergeChatHistory(const ChatMessages& current, const ChatMessages& history) {
    ChatMessages merged;
    QSet<QString> seen;
    // The history goes first, so its copy is kept when both have a message, and the stable sort
    // leaves it ahead of current messages with an equal time.
    for (const ChatMessages* source : {&history, &current})
        for (const ChatMessagePtr& message : *source)
            if (!seen.contains(message->key)) {
                seen.insert(message->key);
                merged.push_back(message);
            }
    // An absent time is less than any other.
    std::stable_sort(
        merged.begin(), merged.end(),
        [](const ChatMessagePtr& one, const ChatMessagePtr& other) { return one->time < other->time; });
    return merged;
}

QString chatAvatarUrl(qint64 userId, const QString& ownAvatarUrl) {
    const QUrl own(ownAvatarUrl);
    // The last folder of the path: "/icons/user7_icon.jpg" gives "icons", and member 42 is then
    // looked for at "/icons/user42_icon.jpg" on the same host.
    const QString folder = own.path(QUrl::FullyEncoded).section(u'/', -2, -2);
    if (own.scheme().isEmpty() || own.host().isEmpty() || folder.isEmpty())
        return {};
    // The port stays part of the origin, while a user name or password in the address is left out.
    const QString origin = own.toString(QUrl::RemoveUserInfo | QUrl::RemovePath | QUrl::RemoveQuery |
                                        QUrl::RemoveFragment | QUrl::FullyEncoded);
    return QStringLiteral("%1/%2/user%3_icon.jpg").arg(origin, folder).arg(userId);
}
