/*
 * Runs the live side of the rooms: connections, chat, who is there and where the film is. open()
 * puts a connection into guests_, receive() passes its messages to the handler of their type, and
 * close() takes it out and tells the others. Until a connection has sent "join" it counts as
 * absent and hears nothing that goes to the room. A film is loaded into playing_ from its saved
 * place on first use, moved by the owner's messages, by changes of the room or by project(), and
 * written back by save(). When the owner has several connections, leaders_ says whose reports
 * count.
 */
#include "service/rooms/room_socket.h"

#include "service/common/live_socket.h"

#include <QJsonDocument>
#include <QTimer>

#include <set>

namespace {

// Changes of these fields are passed on to the guests by onRoomChanged().
const QStringList videoFields = {"video_url", "video_urls", "tag",   "base_url",
                                 "headers",   "subtitles",  "source"};

const QString comes = QStringLiteral("加入了房间");
const QString leaves = QStringLiteral("离开了房间");

/// While a film plays, its place is written down this often.
constexpr qint64 saveEveryMs = 5000;
/// While a film plays, its owner's machine is heard every second.
constexpr qint64 leaderSilenceMs = 3000;
/// Of a crowd everybody hears no more often who is there.
constexpr int crowdPauseMs = 250;
/// A film that the service shows and that is further off than this was given another time.
constexpr qint64 projectorSlackMs = 3000;
/// The owner follows what another machine of his does.
const QString otherDevice = QStringLiteral("from_other_device");

QString compact(const QJsonObject& message) {
    return QString::fromUtf8(QJsonDocument(message).toJson(QJsonDocument::Compact));
}

} // namespace

void RoomGuest::send(const QJsonObject& message) const { socket->sendTextMessage(compact(message)); }

RoomSockets::RoomSockets(HttpServer& server, Database& database, Sessions& sessions, Rooms& rooms)
    : database_(database)
    , sessions_(sessions)
    , rooms_(rooms)
    , chat_(database) {
    // Rooms reaches the live state through these callbacks. They capture this object, so Rooms
    // must not call them once it is gone.
    rooms_.onlineUsers = [this](qint64 roomId) { return onlineUsers(roomId); };
    rooms_.placeNow = [this](qint64 roomId) -> std::optional<Rooms::Place> {
        const auto film = playing_.find(roomId);
        // playbackOf() would load the film just to answer a question, so a film that is not in
        // memory gives nothing.
        if (film == playing_.end())
            return {};
        return Rooms::Place{film->second.episode(), film->second.position()};
    };
    rooms_.changed = [this](qint64 roomId, const QJsonObject& changes) { onRoomChanged(roomId, changes); };
    rooms_.removed = [this](qint64 roomId) {
        playing_.erase(roomId);
        leaders_.erase(roomId);
        visitors_.erase(roomId);
        projectionists_.erase(roomId);
        // The guests are taken out before their sockets are closed. close() then finds no entry
        // and neither announces a departure nor loads and saves the film of a deleted room.
        std::vector<QWebSocket*> inside;
        std::erase_if(guests_, [&](const auto& entry) {
            if (entry.second.roomId == roomId)
                inside.push_back(entry.first);
            return entry.second.roomId == roomId;
        });
        for (QWebSocket* socket : inside)
            closeWith(socket, 404, QStringLiteral("房间已删除"));
    };

    rooms_.left = [this](qint64 roomId, qint64 userId) {
        // Closing a socket can lead to close(), which erases from guests_, so the sockets are
        // collected before the first is closed. Their entries stay, and the departure is told as
        // usual.
        std::vector<QWebSocket*> theirs;
        for (const auto& [socket, guest] : guests_)
            if (guest.roomId == roomId && guest.user.id == userId)
                theirs.push_back(socket);
        for (QWebSocket* socket : theirs)
            closeWith(socket, 403, QStringLiteral("您不在该房间中"));
    };
    sessions_.whenAllClose([this](qint64 userId) { closeSocketsOf(userId, guests_); });

    handle("join", [this](const RoomGuest& guest, const QJsonObject&) { join(guest); });
    handle("get_chat_history", [this](const RoomGuest& guest, const QJsonObject& message) {
        guest.send({{"type", "chat_history"},
                    {"messages", chat_.history(guest.roomId, message["limit"].toInt(50))}});
    });
    handle("chat_message", [this](const RoomGuest& guest, const QJsonObject& message) {
        // Only the owner's word that a line is a system line counts; from others the flag is
        // ignored.
        say(guest.roomId, guest.user, message["message"], guest.isOwner && message["is_system"].toBool());
    });
    handle("reaction", [this](const RoomGuest& guest, const QJsonObject& message) {
        // A reaction is passed on and not stored, so it never shows up in the history.
        sendToAll(guest.roomId,
                  {{"type", "reaction"},
                   {"emoji", message["emoji"].toString().left(32)},
                   {"username", guest.user.username}},
                  guest.socket);
    });
    handle("playback",
           [this](const RoomGuest& guest, const QJsonObject& message) { playback(guest, message); });
    handle("speed_change",
           [this](const RoomGuest& guest, const QJsonObject& message) { changeSpeed(guest, message); });
    handle("switch_episode",
           [this](const RoomGuest& guest, const QJsonObject& message) { switchEpisode(guest, message); });
    handle("room_update", [this](const RoomGuest& guest, const QJsonObject& message) {
        if (guest.isOwner)
            sendToAll(guest.roomId, {{"type", "room_update"}, {"data", message["data"]}}, guest.socket);
    });
    server.socketRoute("/ws/room/{}", [this](std::unique_ptr<QWebSocket> socket, const Request& request) {
        open(std::move(socket), request);
    });
}

RoomSockets::~RoomSockets() {
    for (const auto& [socket, guest] : guests_) {
        // Without this, deleting a socket could still signal the disconnect and run close(), which
        // would erase from guests_ in the middle of this loop.
        socket->disconnect(this);
        delete socket;
    }
}

void RoomSockets::open(std::unique_ptr<QWebSocket> opened, const Request& request) {
    // The entry is added as the last step, so an exception over the token or the room leaves
    // nothing in guests_. Whether the guest is the owner is settled here for as long as the
    // connection lasts.
    QWebSocket* socket = admit(std::move(opened), [&](QWebSocket* asking) {
        RoomGuest guest{.user = sessions_.userOfToken(request.query["token"].toUtf8()), .socket = asking};
        const Rooms::Entry entry = rooms_.enter(request.arguments[0], guest.user.id);
        guest.roomId = entry.roomId;
        guest.isOwner = entry.ownerId == guest.user.id;
        guests_.emplace(asking, guest);
    });
    if (!socket)
        return;
    connect(socket, &QWebSocket::textMessageReceived, this,
            [this, socket](const QString& text) { receive(socket, text); });
    connect(socket, &QWebSocket::disconnected, this, [this, socket] { close(socket); });
}

void RoomSockets::receive(QWebSocket* socket, const QString& text) {
    // Text that is no JSON object gives an empty message, whose type has no handler, and is
    // dropped without an answer.
    const QJsonObject message = QJsonDocument::fromJson(text.toUtf8()).object();
    const Handler handler = handlers_.value(message["type"].toString());
    const auto found = guests_.find(socket);
    if (!handler || found == guests_.end() || (!found->second.hasJoined && message["type"] != "join"))
        return;
    // A handler may change or erase the entry, so it gets a copy. What it wants to keep about the
    // guest has to be written through guests_, as join() does.
    const RoomGuest guest = found->second;
    // A failing message costs that message and not the connection, and no exception gets out into
    // Qt's event loop.
    try {
        handler(guest, message);
    } catch (const std::exception& error) {
        qCritical().noquote() << "socket message" << message["type"].toString() << "failed:" << error.what();
    }
}

void RoomSockets::close(QWebSocket* socket) {
    const auto found = guests_.find(socket);
    if (found == guests_.end())
        return;
    // The entry is copied and erased first, so that isThere() below answers for the user's other
    // connections alone.
    const RoomGuest guest = found->second;
    guests_.erase(found);
    // Without a leader, another machine of the owner's may report at once instead of waiting for
    // the silence to run out.
    std::erase_if(leaders_, [&](const auto& leader) { return leader.second.socket == socket; });
    if (!guest.hasJoined)
        return;
    emit left(guest);
    if (isThere(guest.roomId, guest.user.id))
        return;
    // The owner's last connection is gone, so the film stops where it has run to by now. The place
    // is read while the film still counts as playing, and saved for the next start.
    if (guest.isOwner) {
        RoomPlayback& film = playbackOf(guest.roomId);
        film.pause(film.position(), "owner_offline");
        save(guest.roomId);
    }
    tellWhoIsThere(guest.roomId);
    say(guest.roomId, guest.user, leaves, true);
}

void RoomSockets::join(const RoomGuest& guest) {
    // This has to be asked before the flag is set, or the guest would find himself. A second
    // device, or a second "join", brings no new line in the chat.
    const bool wasThere = isThere(guest.roomId, guest.user.id);
    guests_.at(guest.socket).hasJoined = true;
    tellWhoIsThere(guest.roomId);
    if (!wasThere)
        say(guest.roomId, guest.user, comes, true);
    // The guest passed in is a copy from before the join, so listeners get the updated entry.
    emit joined(guests_.at(guest.socket));
}

void RoomSockets::say(qint64 roomId, const User& speaker, const QJsonValue& message, bool isSystem) {
    // The line is stored before it is sent, so everyone, the speaker included, gets it with its
    // id.
    const QJsonObject line = chat_.add(roomId, speaker, message, isSystem);
    if (line.isEmpty())
        return;
    sendToAll(roomId, {{"type", "chat_message"}, {"message", line}});
    emit said(roomId, line);
}

void RoomSockets::letIn(qint64 roomId, const User& visitor) {
    // A room has one visitor at most. The earlier one leaves with his own line before the new one
    // is entered.
    sendAway(roomId);
    visitors_[roomId] = visitor;
    tellWhoIsThere(roomId);
    say(roomId, visitor, comes, true);
}

void RoomSockets::sendAway(qint64 roomId) {
    // Taking the entry out first keeps him off the list that is sent next, while the extracted
    // node still holds his name for the last line.
    const auto visitor = visitors_.extract(roomId);
    if (!visitor)
        return;
    tellWhoIsThere(roomId);
    say(roomId, visitor.mapped(), leaves, true);
}

std::optional<User> RoomSockets::visitor(qint64 roomId) const {
    const auto found = visitors_.find(roomId);
    return found == visitors_.end() ? std::nullopt : std::optional(found->second);
}

bool RoomSockets::project(qint64 roomId, const User& owner, qint64 positionMs) {
    RoomPlayback& film = playbackOf(roomId);
    // emplace() leaves an existing entry alone, so this is true on the first call for a room only,
    // and the list of those present is sent just then.
    const bool isNew = projectionists_.emplace(roomId, owner).second;
    if (isNew)
        tellWhoIsThere(roomId);
    const bool isRunning = positionMs >= 0;
    // With the film at 61000, a call with 63500 is 2500 off and changes nothing, while 65000 is
    // 4000 off and moves it. A negative position means that the film has not begun, and it is then
    // held paused at 0.
    const bool isInTime = !isRunning || std::abs(film.position() - positionMs) < projectorSlackMs;
    // Repeated calls that agree with the film end here, so they neither raise its version nor send
    // a message.
    if (!isNew && film.isPlaying() == isRunning && isInTime)
        return false;
    if (isRunning)
        film.play(positionMs);
    else
        film.pause(0, "owner");
    sendToAll(roomId,
              {{"type", "playback_state"}, {"op", isRunning ? "play" : "pause"}, {"state", film.state()}});
    return isNew;
}

void RoomSockets::lead(const RoomGuest& guest) {
    Leader& leader = leaders_[guest.roomId];
    leader.socket = guest.socket;
    leader.heard.start();
}

bool RoomSockets::isLedByAnother(const RoomGuest& guest) const {
    // With no leader, or when the guest leads himself, nobody stands in his way.
    const auto leader = leaders_.find(guest.roomId);
    if (leader == leaders_.end() || leader->second.socket == guest.socket)
        return false;
    // Who has paused has nothing to tell.
    return !isRunning(guest.roomId) || !leader->second.heard.hasExpired(leaderSilenceMs);
}

bool RoomSockets::isRunning(qint64 roomId) const {
    const auto film = playing_.find(roomId);
    return film != playing_.end() && film->second.isPlaying();
}

void RoomSockets::playback(const RoomGuest& guest, const QJsonObject& message) {
    const QString operation = message["op"].toString();
    RoomPlayback& film = playbackOf(guest.roomId);
    // Everyone who has joined may ask, and the answer goes to the asker alone, with his request_id
    // so that he can match it. What follows is for the owner.
    if (operation == "get") {
        QJsonObject answer{{"type", "playback_state"}, {"op", "sync"}, {"state", film.state()}};
        if (message.contains("request_id"))
            answer["request_id"] = message["request_id"];
        guest.send(answer);
        return;
    }
    // A missing position becomes -1 and is refused. The upper bound keeps the conversion to qint64
    // within range.
    const double position = message["position"].toDouble(-1);
    if (!guest.isOwner || !(position >= 0 && position < 1e12))
        return;
    // A film that begins on one more machine, or was paused on one that comes back, is news to nobody.
    const bool isFirst = !std::exchange(guests_.at(guest.socket).hasReported, true);
    // The first report with a valid position uses up this chance, whatever its operation; after
    // that, play and pause from this connection always count.
    const bool isBeginning = isFirst && (operation == "play" || operation == "pause");
    // Say machine A is at 600000 and reporting when B opens the film and sends play at 0. B is
    // sent A's place and the film does not jump back. If B sends play once more, it counts and B
    // leads. Progress from a machine that does not lead is dropped without an answer.
    if ((operation == "progress" || isBeginning) && isLedByAnother(guest)) {
        if (isBeginning)
            guest.send(
                {{"type", "playback_state"}, {"op", "sync"}, {"state", film.state()}, {otherDevice, true}});
        return;
    }
    if (operation == "play")
        film.play(qint64(position));
    else if (operation == "pause")
        film.pause(qint64(position), "owner");
    else if (operation == "seek" || operation == "progress")
        film.report(qint64(position));
    else
        return;
    // Unknown operations have returned by now, so they neither take the lead nor reach the room.
    lead(guest);
    tellFilm(guest, operation);
    // Play, pause and seek are saved at once. Progress comes far more often and is saved only when
    // the last save is long enough ago.
    if (operation != "progress" || savedAt_[guest.roomId].hasExpired(saveEveryMs))
        save(guest.roomId);
}

void RoomSockets::tellFilm(const RoomGuest& leader, const QString& operation) {
    QJsonObject message{
        {"type", "playback_state"}, {"op", operation}, {"state", playbackOf(leader.roomId).state()}};
    // Both texts are made once, before the loop, and not again for each guest. The leader himself
    // gets the plain one back.
    const QString text = compact(message);
    message[otherDevice] = true;
    const QString textForOwner = compact(message);
    for (const auto& [socket, guest] : guests_)
        if (guest.hasJoined && guest.roomId == leader.roomId)
            socket->sendTextMessage(guest.isOwner && socket != leader.socket ? textForOwner : text);
}

void RoomSockets::changeSpeed(const RoomGuest& guest, const QJsonObject& message) {
    // A missing speed reads as 0 and is refused.
    const double speed = message["speed"].toDouble();
    if (!guest.isOwner || !(speed > 0 && speed <= 16))
        return;
    // Before its film begins there.
    if (!guest.hasReported && isLedByAnother(guest))
        return;
    // The way run so far is settled at the old speed first: 10 seconds at speed 1 and then 10 at
    // speed 2 make 30 seconds of film.
    playbackOf(guest.roomId).setSpeed(speed);
    sendToAll(guest.roomId, {{"type", "speed_change"}, {"speed", speed}}, guest.socket);
}

void RoomSockets::switchEpisode(const RoomGuest& guest, const QJsonObject& message) {
    const int episode = message["episode_index"].toInt(-1);
    if (!guest.isOwner || episode < 0)
        return;
    // Where the film ends on several machines at once, the first has already said what comes next.
    if (isLedByAnother(guest) && playbackOf(guest.roomId).episode() == episode)
        return;
    // The lead is taken before the switch, so the same switch from another of the owner's machines
    // is recognised and does not set the position back to 0 again.
    lead(guest);
    playbackOf(guest.roomId).switchEpisode(episode);
    sendToAll(guest.roomId, {{"type", "switch_episode"}, {"episode_index", episode}}, guest.socket);
    save(guest.roomId);
}

void RoomSockets::onRoomChanged(qint64 roomId, const QJsonObject& changes) {
    // A film that is not in memory needs nothing here, since playbackOf() will read the saved
    // place when it is first wanted.
    if (changes.contains("current_episode") && playing_.contains(roomId)) {
        RoomPlayback& film = playbackOf(roomId);
        const int episode = changes["current_episode"].toInt();
        // A new list of videos means another film even under the same episode number.
        // switchEpisode() puts the position to 0, so the saved place has to be reported after it.
        if (episode != film.episode() || changes.contains("video_urls")) {
            film.switchEpisode(episode);
            film.report(rooms_.savedPlace(roomId).positionMs);
        }
    }
    QJsonObject update{{"type", "room_update"}};
    for (const QString& field : videoFields)
        if (changes.contains(field))
            update[field] = changes[field];
    // An import begins with one of its episodes, which has nothing to do with where the old list was.
    if (changes.contains("video_urls") && changes.contains("current_episode"))
        update["current_episode"] = changes["current_episode"];
    // With nothing but its type in it, the update has no news for the guests.
    if (update.size() > 1)
        sendToAll(roomId, update);
}

void RoomSockets::sendToAll(qint64 roomId, const QJsonObject& message, const QWebSocket* except) const {
    const QString text = compact(message);
    for (const auto& [socket, guest] : guests_)
        if (guest.hasJoined && guest.roomId == roomId && socket != except)
            socket->sendTextMessage(text);
}

int RoomSockets::sendToEveryRoom(const QJsonObject& message) const {
    std::set<qint64> rooms;
    // insert() succeeds for the first joined guest of a room, so each room is served once however
    // many are in it.
    for (const auto& [socket, guest] : guests_)
        if (guest.hasJoined && rooms.insert(guest.roomId).second)
            sendToAll(guest.roomId, message);
    return int(rooms.size());
}

bool RoomSockets::isEmpty(qint64 roomId) const {
    // Unlike isThere(), this also counts connections that have not joined yet.
    return std::ranges::none_of(guests_, [&](const auto& entry) { return entry.second.roomId == roomId; });
}

bool RoomSockets::isThere(qint64 roomId, qint64 userId) const {
    return std::any_of(guests_.begin(), guests_.end(), [&](const auto& entry) {
        const RoomGuest& guest = entry.second;
        return guest.hasJoined && guest.roomId == roomId && guest.user.id == userId;
    });
}

QJsonArray RoomSockets::onlineUsers(qint64 roomId) const {
    QJsonArray users;
    const QString there = "SELECT id, username, avatar_url FROM users WHERE id = ?";
    QList<qint64> told;
    for (const auto& [socket, guest] : guests_) {
        // Somebody with two connections is listed once.
        if (!guest.hasJoined || guest.roomId != roomId || told.contains(guest.user.id))
            continue;
        told.append(guest.user.id);
        users.append(QJsonObject::fromVariantMap(database_.row(there, {guest.user.id})));
    }
    const auto add = [&users](const User& user) {
        users.append(QJsonObject{{"id", user.id}, {"username", user.username}, {"avatar_url", ""}});
    };
    if (const auto visiting = visitor(roomId))
        add(*visiting);
    if (const auto found = projectionists_.find(roomId); found != projectionists_.end())
        add(found->second);
    return users;
}

void RoomSockets::tellWhoIsThere(qint64 roomId) {
    // The first call sends at once and leaves an entry for 250 ms; calls in that time just mark
    // it. If ten guests come within that time, the room gets one list at the first and one when
    // the time is up. Each list is made as it is sent, so the last one is up to date.
    const auto [told, isFirst] = toldWhoIsThere_.emplace(roomId, false);
    if (!isFirst) {
        told->second = true;
        return;
    }
    sendToAll(roomId, {{"type", "online_users_update"}, {"online_users", onlineUsers(roomId)}});
    QTimer::singleShot(crowdPauseMs, this, [this, roomId] {
        // The entry has to be gone before the call below, which would otherwise find it and merely
        // mark it again.
        if (toldWhoIsThere_.extract(roomId).mapped())
            tellWhoIsThere(roomId);
    });
}

RoomPlayback& RoomSockets::playbackOf(qint64 roomId) {
    const auto found = playing_.find(roomId);
    if (found != playing_.end())
        return found->second;
    const Rooms::Place place = rooms_.savedPlace(roomId);
    // The film starts out paused at its saved place. References into a std::map survive other
    // insertions, so callers may hold this one until the room is removed.
    return playing_.emplace(roomId, RoomPlayback(place.episode, place.positionMs)).first->second;
}

void RoomSockets::save(qint64 roomId) {
    const RoomPlayback& film = playbackOf(roomId);
    rooms_.savePlace(roomId, {film.episode(), film.position()});
    // Starting the clock here makes every save, whatever caused it, put off the next one that
    // progress would bring.
    savedAt_[roomId].start();
}
