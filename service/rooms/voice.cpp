/*
 * Keeps a list for each room of the guests in its voice call, and hands connection messages from
 * one of them to another. Messages from the room sockets arrive in join, leave and pass, which
 * share calls_. After a change the whole list is sent to the room, so a client can replace what it
 * had and need not work out differences. The lists are held in memory, while names and pictures
 * are read from the database each time a list is sent.
 */
#include "service/rooms/voice.h"

namespace {

/// Everyone sends to everyone, so a call cannot grow for ever.
constexpr size_t mostMembers = 10;

} // namespace

Voice::Voice(HttpServer& server, Database& database, Sessions& sessions, RoomSockets& sockets)
    : database_(database)
    , sessions_(sessions)
    , sockets_(sockets) {
    server.route("GET", "/rtc/ice-servers", this, &Voice::iceServers);
    sockets.handle("voice_join", [this](const RoomGuest& guest, const QJsonObject&) { join(guest); });
    sockets.handle("voice_leave", [this](const RoomGuest& guest, const QJsonObject&) { leave(guest); });
    // One handler serves all three, since pass leaves "type" in the message for the receiver to
    // tell them apart.
    for (const char* type : {"voice_offer", "voice_answer", "voice_ice_candidate"})
        sockets.handle(type,
                       [this](const RoomGuest& guest, const QJsonObject& message) { pass(guest, message); });
    // A guest who enters the room while a call is going on learns of it without joining. When
    // nobody is in the call, nothing is sent.
    connect(&sockets, &RoomSockets::joined, this, [this](const RoomGuest& guest) {
        if (!calls_[guest.roomId].empty())
            guest.send(members(guest.roomId));
    });
    connect(&sockets, &RoomSockets::left, this, &Voice::leave);
}

Reply Voice::iceServers(Request request) {
    sessions_.user(request);
    // Whoever reaches this service over loopback reaches the others without help.
    return QJsonObject{{"ice_servers", QJsonArray()}};
}

void Voice::join(const RoomGuest& guest) {
    Call& call = calls_[guest.roomId];
    // Someone who joins again starts anew, and the others have to hear that he was gone.
    const auto same = std::find_if(call.begin(), call.end(),
                                   [&](const RoomGuest& other) { return other.user.id == guest.user.id; });
    if (same != call.end()) {
        call.erase(same);
        sockets_.sendToAll(guest.roomId, members(guest.roomId));
    }
    // Counted after the old entry is gone, so someone who joins again does not stand in his own
    // way: of 10 members 9 are left, and he is the tenth again.
    if (call.size() >= mostMembers) {
        guest.send({{"type", "voice_error"},
                    {"code", "voice_room_full"},
                    {"message", QStringLiteral("语音通话人数已满")}});
        return;
    }
    call.push_back(guest);
    sockets_.sendToAll(guest.roomId, members(guest.roomId));
}

void Voice::leave(const RoomGuest& guest) {
    Call& call = calls_[guest.roomId];
    // Compared by socket and not by user: when someone has joined again over a new socket, the
    // closing of the old one must not remove him. It also runs for guests who were never in the
    // call; then nothing is erased and nothing is sent.
    if (std::erase_if(call, [&](const RoomGuest& other) { return other.socket == guest.socket; }))
        sockets_.sendToAll(guest.roomId, members(guest.roomId));
}

void Voice::pass(const RoomGuest& guest, QJsonObject message) {
    const Call& call = calls_[guest.roomId];
    // Taken out of the message, so the receiver gets the sender's id but not this one.
    const qint64 target = message.take("target_user_id").toInteger();
    const auto isIn = [&](qint64 userId) {
        return std::find_if(call.begin(), call.end(),
                            [&](const RoomGuest& member) { return member.user.id == userId; });
    };
    const auto to = isIn(target);
    // Both have to be in the call of the sender's room; otherwise the message is dropped without
    // an answer.
    if (to == call.end() || isIn(guest.user.id) == call.end())
        return;
    // Set from the guest's own session data, replacing whatever the sender may have written there.
    message["from_user_id"] = guest.user.id;
    to->send(message);
}

QJsonObject Voice::members(qint64 roomId) {
    QJsonArray members;
    for (const RoomGuest& guest : calls_[roomId]) {
        QJsonObject member = QJsonObject::fromVariantMap(
            database_.row("SELECT id, username, avatar_url FROM users WHERE id = ?", {guest.user.id}));
        member["muted"] = false;
        members.append(member);
    }
    return {{"type", "voice_members"}, {"members", members}};
}
