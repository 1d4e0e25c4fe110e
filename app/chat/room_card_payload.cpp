/*
 * Turns a room into the JSON record of an invitation, and the text of a message back into a
 * checked card. Reading is all or nothing: one value of a wrong type gives a card with isValid
 * false and empty fields.
 */
#include "app/chat/room_card_payload.h"

namespace {

const QString nameless = QStringLiteral("未命名房间");

} // namespace

RoomCardPayload RoomCardPayload::read(const QString& content) {
    const std::optional<Json> card = parseJson(content);
    if (!card || !card->is_object())
        return {};
    // Takes the type check as a member function pointer, so one lambda serves texts and integers.
    // Null passes, as fields may be left out.
    const auto isMissingOr = [&](const char* key, bool (Json::*isType)() const noexcept) {
        const Json& value = valueAt(*card, key);
        return value.is_null() || (value.*isType)();
    };
    for (const char* key : {"room_name", "room_code", "current_video_title"})
        if (!isMissingOr(key, &Json::is_string))
            return {};
    // `room_id` is checked although the card does not keep it.
    for (const char* key : {"room_id", "member_count"})
        if (!isMissingOr(key, &Json::is_number_integer))
            return {};
    return {.isValid = true,
            .name = textAt(*card, "room_name", nameless),
            .code = textAt(*card, "room_code"),
            .videoTitle = textAt(*card, "current_video_title"),
            .memberCount = intAt(*card, "member_count")};
}

Json RoomCardPayload::of(const Json& room) {
    Json card{{"room_id", valueAt(room, "id")},
              {"room_name", sharedRoomName(room)},
              {"room_code", valueAt(room, "room_code")}};
    if (const QString title = textAt(room, "current_video_title").trimmed(); !title.isEmpty())
        card["current_video_title"] = title;
    // `current_members` stands in when the room has no `member_count`.
    card["member_count"] = intAt(room, "member_count", intAt(room, "current_members"));
    return card;
}

QString describeRoomCard(const QString& message) {
    const RoomCardPayload card =
        message.startsWith(u'{') ? RoomCardPayload::read(message) : RoomCardPayload();
    // A card that could not be read has an empty code too, so this one check covers both cases.
    return card.code.isEmpty() ? QString() : QStringLiteral("【房间】") + card.name;
}

QString sharedRoomName(const Json& room) {
    const QString name = textAt(room, "name").trimmed();
    return name.isEmpty() ? nameless : name;
}
