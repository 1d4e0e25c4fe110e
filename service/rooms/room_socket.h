#pragma once

#include "service/rooms/room_chat.h"
#include "service/rooms/room_playback.h"
#include "service/rooms/rooms.h"

/// Somebody in a room, with one connection. The same user may be there twice.
struct RoomGuest {
    User user;
    qint64 roomId = 0;
    bool isOwner = false;
    bool hasJoined = false;
    /// It has told how its film runs.
    bool hasReported = false;
    QWebSocket* socket = nullptr;

    void send(const QJsonObject& message) const;
};

/// The sockets of the rooms, /ws/room/CODE?token=…: who is there, what is said and where the film is. Only
/// the owner moves the film. Features that speak through a room's socket add their own messages:
///
///     sockets.handle("voice_join", [this](const RoomGuest& guest, const QJsonObject&) { … });
class RoomSockets : public QObject {
    Q_OBJECT

public:
    using Handler = std::function<void(const RoomGuest&, const QJsonObject&)>;

    RoomSockets(HttpServer& server, Database& database, Sessions& sessions, Rooms& rooms);
    ~RoomSockets() override;

    RoomChat& chat() { return chat_; }
    void handle(const QString& type, Handler handler) { handlers_[type] = std::move(handler); }
    /// To everyone in the room, or to all but one connection.
    void sendToAll(qint64 roomId, const QJsonObject& message, const QWebSocket* except = nullptr) const;
    /// Gives how many rooms have somebody in them who heard it.
    int sendToEveryRoom(const QJsonObject& message) const;
    /// Nobody is connected to it.
    bool isEmpty(qint64 roomId) const;

    /// Somebody of the service's own who needs no connection; one in a room.
    void letIn(qint64 roomId, const User& visitor);
    void sendAway(qint64 roomId);
    std::optional<User> visitor(qint64 roomId) const;
    void say(qint64 roomId, const User& speaker, const QJsonValue& message, bool isSystem = false);

    /// Shows the film of a room whose owner never connects: he counts as there, and the others follow. The
    /// film stands still until the position reaches 0. True when he has only just come.
    bool project(qint64 roomId, const User& owner, qint64 positionMs);

signals:
    void said(qint64 roomId, const QJsonObject& line);
    void joined(const RoomGuest& guest);
    /// A connection is gone; its user may still be there with another one.
    void left(const RoomGuest& guest);

private:
    void open(std::unique_ptr<QWebSocket> socket, const Request& request);
    void receive(QWebSocket* socket, const QString& text);
    void close(QWebSocket* socket);

    void join(const RoomGuest& guest);
    /// The owner may be there with several machines; what one of them did last counts.
    void lead(const RoomGuest& guest);
    /// Another machine of the owner's tells how far the film is. One that has gone silent does not, although
    /// its connection may stay for a while.
    bool isLedByAnother(const RoomGuest& guest) const;
    bool isRunning(qint64 roomId) const;
    void playback(const RoomGuest& guest, const QJsonObject& message);
    /// The owner's other machines learn that it is not their own word that comes back.
    void tellFilm(const RoomGuest& leader, const QString& operation);
    void changeSpeed(const RoomGuest& guest, const QJsonObject& message);
    void switchEpisode(const RoomGuest& guest, const QJsonObject& message);
    void onRoomChanged(qint64 roomId, const QJsonObject& changes);

    bool isThere(qint64 roomId, qint64 userId) const;
    QJsonArray onlineUsers(qint64 roomId) const;
    /// At once, and when many come together a few times a second.
    void tellWhoIsThere(qint64 roomId);
    RoomPlayback& playbackOf(qint64 roomId);
    void save(qint64 roomId);

    Database& database_;
    Sessions& sessions_;
    Rooms& rooms_;
    RoomChat chat_;
    std::map<QWebSocket*, RoomGuest> guests_;
    std::map<qint64, User> visitors_;
    std::map<qint64, User> projectionists_;
    std::map<qint64, RoomPlayback> playing_;
    /// The connections that tell how far their rooms' films are.
    struct Leader {
        QWebSocket* socket;
        QElapsedTimer heard;
    };
    std::map<qint64, Leader> leaders_;
    std::map<qint64, QElapsedTimer> savedAt_;
    /// The rooms that have just been told who is there, and whether that is no longer true.
    std::map<qint64, bool> toldWhoIsThere_;
    QHash<QString, Handler> handlers_;
};
