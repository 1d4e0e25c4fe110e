/*
 * Sends the lobby's requests and turns the replies into records and lists, or throws a RoomRefusal
 * when the status or the shape is wrong. Listing and creating share state: listRooms() stores the
 * codes of the person's rooms, and createRoom() copies them into unanswered_ before it posts. When
 * the outcome of that post stays unknown, repeating the same request first looks for a room that
 * was not among those codes. The invitation code is kept per user, and a Failure while fetching it
 * ends in an empty result instead of an exception.
 */
#include "app/room/record/room_api.h"

#include "app/room/record/room_readers.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

const TextPair joinFailed{"加入房间失败", "Failed to join room"};
const TextPair detailsFailed{"获取房间详情失败", "Failed to get room details"};
const TextPair leaveFailed{"退出房间失败", "Failed to leave room"};
const TextPair deleteFailed{"删除房间失败", "Failed to delete room"};
const TextPair createFailed{"创建房间失败", "Failed to create room"};

/// A person waits for these behind a dialog that only their end closes, so one must come.
constexpr auto patience = 30s;
/// An invitation is complete without this code, and somebody waits to paste it.
constexpr auto invitationPatience = 5s;

// Only the code goes through pathSegment(). The action is appended as it stands, so it brings its
// own slash and may carry a query.
QString roomPath(const QString& code, const char* action = "") {
    return QStringLiteral("/rooms/") + pathSegment(code) + QLatin1String(action);
}

/// Creating and changing may answer with either.
bool isAccepted(const HttpReply& reply) { return reply.status == 200 || reply.status == 201; }

// Looks at the shape alone; the status has to be checked before, since an error may be a JSON
// object too.
Json objectIn(const HttpReply& reply, const QString& problem) {
    auto record = reply.json();
    if (!record || !record->is_object())
        throw RoomRefusal(problem, reply);
    return std::move(*record);
}

/// Nothing can be done with a room that has no code.
Json roomIn(const HttpReply& reply, const QString& problem) {
    Json room = objectIn(reply, problem);
    if (roomCodeOf(room).isEmpty())
        throw RoomRefusal(problem, reply);
    return room;
}

/// A record that is none makes the whole list unreadable: the service has changed.
Json roomsIn(const HttpReply& reply, const char* key, const QString& problem) {
    const Json rooms = listAt(objectIn(reply, problem), key);
    for (const Json& room : rooms)
        if (!room.is_object())
            throw RoomRefusal(problem, reply);
    return rooms;
}

// The status becomes part of the message, as in "房间列表加载失败（500）". Both lists have to be readable,
// or neither is given.
RoomApi::Lists listsIn(const HttpReply& reply, const QString& problem) {
    const QString text = QStringLiteral("%1（%2）").arg(problem).arg(reply.status);
    if (reply.status != 200)
        throw RoomRefusal(text, reply);
    return {roomsIn(reply, "public_rooms", text), roomsIn(reply, "private_rooms", text)};
}

/// The "detail" of a refusal as text, whatever it is; the fallback when there is none.
QString serverDetailOr(const HttpReply& reply, const QString& fallback) {
    const QString detail = roomText(reply.json().value_or(Json()), "detail");
    return detail.isEmpty() ? fallback : detail;
}

} // namespace

Task<RoomApi::Lists> RoomApi::listRooms() {
    const HttpReply reply = co_await api_.get("/rooms_new/?slim=1", {}, 15s);
    if (reply.status == 401)
        throw RoomRefusal(QStringLiteral("登录已过期"), reply);
    Lists lists = listsIn(reply, QStringLiteral("房间列表加载失败"));
    // The codes are replaced only after the whole reply was read, so a refused or broken list
    // leaves the earlier ones in place. They are stored with their owner because another account's
    // codes say nothing about what is new.
    codesOwner_ = session_.userId();
    codes_.emplace();
    for (const Json& room : lists.myRooms)
        codes_->insert(roomCodeOf(room));
    co_return lists;
}

// Leaves codes_ alone: only listRooms() and createRoom() keep those up to date.
Task<RoomApi::Lists> RoomApi::listRoomsFull() {
    const HttpReply reply = co_await session_.sendAuthorized("/rooms/", "GET", {}, patience);
    co_return listsIn(reply, QStringLiteral("获取房间列表失败"));
}

Task<Json> RoomApi::listActiveRooms() {
    const HttpReply reply = co_await api_.get("/room/active");
    if (reply.status == 401)
        throw RoomRefusal(QStringLiteral("登录已过期，请重新登录"), reply);
    const QString problem = QStringLiteral("获取活跃房间失败");
    if (reply.status != 200)
        throw RoomRefusal(problem, reply);
    co_return roomsIn(reply, "active_rooms", problem);
}

// Needs unanswered_.codesBefore to be set, which createRoom() checks. A room matches when owner
// and name agree and its code was not known before the attempt; without the last condition an
// older room of the same name would be taken for the new one. Null means that nothing was found.
Task<Json> RoomApi::findUnanswered() {
    const Lists lists = co_await listRooms();
    for (const Json& room : lists.myRooms)
        if (intAt(room, "owner_id") == unanswered_.owner &&
            roomText(room, "name") == roomText(unanswered_.room, "name") &&
            !unanswered_.codesBefore->contains(roomCodeOf(room)))
            co_return room;
    co_return Json();
}

Task<Json> RoomApi::createRoom(Json room, HttpHeaders headers) {
    if (!session_.isSignedIn())
        throw Failure(QStringLiteral("未登录"));
    const qint64 owner = session_.userId();
    // Another owner or another content starts a new attempt. The codes are copied, so the list
    // that findUnanswered() loads later cannot change what counted as known before. Codes of
    // another account are dropped.
    if (unanswered_.owner != owner || unanswered_.room != room) {
        unanswered_ = {owner, room, codesOwner_ == owner ? codes_ : std::nullopt};
    } else if (unanswered_.codesBefore) {
        // The same request again: if the first one did create the room, that room is given and
        // nothing is posted. When this listing fails, the exception leaves unanswered_ as it is,
        // so the next try looks again. Without known codes there is nothing to compare, and the
        // request is posted anew.
        const Json found = co_await findUnanswered();
        if (!found.is_null()) {
            unanswered_ = {};
            co_return found;
        }
    }
    HttpReply reply;
    try {
        reply = co_await api_.post("/rooms/", room, headers, patience);
    } catch (const Failure&) {
        // Whether the room exists is unknown here. unanswered_ stays set, which is what lets a
        // repeated call look for it.
        emit perhapsCreated();
        throw;
    }
    const QString problem = language_.text(createFailed);
    // A status below 500 is taken as a definite no and ends the attempt; from 500 on the room may
    // exist, so the attempt is kept.
    if (!isAccepted(reply)) {
        // Then it may have been somebody on the way who answered.
        if (reply.status >= 500)
            emit perhapsCreated();
        else
            unanswered_ = {};
        throw RoomRefusal(serverDetailOr(reply, problem), reply);
    }
    unanswered_ = {};
    Json created = roomIn(reply, problem);
    // The new code counts as known at once. Otherwise, if a second room of the same name were
    // created and its answer lost, findUnanswered() could return this first one.
    if (codes_)
        codes_->insert(roomCodeOf(created));
    co_return created;
}

// Two requests in this order: when the second fails, the person has already joined, although the
// call ends in an exception.
Task<Json> RoomApi::joinAndFetch(QString code) {
    const HttpReply joined = co_await api_.post(roomPath(code, "/join"), {}, {}, patience);
    if (joined.status != 200)
        throw RoomRefusal(serverDetailOr(joined, language_.text(joinFailed)), joined);
    co_return co_await fetchRoom(code);
}

Task<Json> RoomApi::fetchRoom(QString code) {
    const HttpReply details = co_await api_.get(roomPath(code), {}, patience);
    const QString problem = language_.text(detailsFailed);
    if (details.status != 200)
        throw RoomRefusal(serverDetailOr(details, problem), details);
    co_return roomIn(details, problem);
}

Task<> RoomApi::leaveRoom(QString code) {
    const HttpReply reply = co_await api_.post(roomPath(code, "/leave"), {}, {}, patience);
    if (reply.status != 200)
        throw RoomRefusal(serverDetailOr(reply, language_.text(leaveFailed)), reply);
}

// Only 200 is success here, as in joining and leaving; creating and importing also accept 201.
Task<> RoomApi::deleteRoom(QString code) {
    const HttpReply reply = co_await api_.remove(roomPath(code), {}, patience);
    if (reply.status != 200)
        throw RoomRefusal(serverDetailOr(reply, language_.text(deleteFailed)), reply);
}

Task<Json> RoomApi::listScreenings() {
    const HttpReply reply = co_await session_.sendAuthorized("/api/screenings");
    const QString problem = QStringLiteral("排片表加载失败");
    if (reply.status != 200)
        throw RoomRefusal(serverDetailOr(reply, problem), reply);
    co_return roomsIn(reply, "screenings", problem);
}

Task<> RoomApi::importPlaylist(QString code, Json body) {
    const HttpReply reply =
        co_await session_.sendAuthorized(roomPath(code, "/import"), "PUT", body, patience);
    if (!isAccepted(reply))
        throw RoomRefusal(serverDetailOr(reply, QStringLiteral("未知错误")), reply);
}

Task<RoomApi::Renewal> RoomApi::renewEpisode(QString code, QString kind, int episode, bool isForced) {
    // For kind "x", episode 2 and a forced renewal the path ends in
    // "/refresh_x_url?force=true&target_index=2".
    const QString address = roomPath(code, "/refresh_%1_url?force=%2&target_index=%3")
                                .arg(kind, isForced ? QStringLiteral("true") : QStringLiteral("false"))
                                .arg(episode);
    const HttpReply reply = co_await session_.sendAuthorized(address, "POST", {}, patience);
    const QString problem = QStringLiteral("链接更新失败");
    if (reply.status != 200)
        throw RoomRefusal(serverDetailOr(reply, problem), reply);
    const Json answer = objectIn(reply, problem);
    // A missing "refreshed" counts as false, but a missing room is a refusal, because callers get
    // the record from here.
    Renewal renewal{valueAt(answer, "room"), flagAt(answer, "refreshed", false)};
    if (!renewal.room.is_object())
        throw RoomRefusal(problem, reply);
    co_return renewal;
}

Task<> RoomApi::shareAddresses(QString code, QString kind, Addresses found) {
    Json sources = Json::array();
    // The source has to be read before it is erased. The three lists of the body belong together
    // by position: an entry {"url": "u", "base_url": "b"} for episode 4 is sent as {"url": "u"}, 4
    // and "b".
    for (Json& entry : found.entries) {
        sources.push_back(textAt(entry, "base_url"));
        entry.erase("base_url");
    }
    const Json body{
        {"video_urls", found.entries}, {"target_indices", found.episodes}, {"base_urls", sources}};
    const QString address = roomPath(code, "/update_%1_urls").arg(kind);
    const HttpReply reply = co_await session_.sendAuthorized(address, "POST", body, 10s);
    const Json answer = reply.json().value_or(Json());
    // A 200 alone is not enough, the answer must also say "success". The text shown is its
    // "detail", else its "message", else the fixed one.
    if (reply.status != 200 || !flagAt(answer, "success"))
        throw RoomRefusal(serverDetailOr(reply, textAt(answer, "message", QStringLiteral("链接更新失败"))),
                          reply);
}

Task<std::optional<QString>> RoomApi::fetchInvitationCode() {
    const qint64 user = session_.userId();
    // A code is reused only for the user it was fetched for.
    if (invitationCode_ && invitationCodeOwner_ == user)
        co_return invitationCode_;
    try {
        const HttpReply reply = co_await api_.get("/api/promotion/info", {}, invitationPatience);
        const QString code = roomText(reply.json().value_or(Json()), "promotion_code");
        // The account may change during the wait. Comparing with the user from before the request
        // keeps one person's code from being stored or shown for another.
        if (reply.status != 200 || code.isEmpty() || session_.userId() != user)
            co_return std::nullopt;
        invitationCode_ = code;
        invitationCodeOwner_ = user;
        co_return code;
    } catch (const Failure& failure) {
        // Nothing is stored on failure, so the next call asks again.
        logLine(QStringLiteral("获取邀请码失败: ") + failure.message());
    }
    co_return std::nullopt;
}
