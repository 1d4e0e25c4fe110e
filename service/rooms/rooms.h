#pragma once

#include "service/accounts/sessions.h"
#include "service/accounts/wrong_tries.h"
#include "service/common/http_server.h"

/// The rooms as the lobby sees them: made, listed, joined, left, changed and deleted. What happens inside a
/// room goes over its socket, which fills `onlineUsers`.
class Rooms {
public:
    Rooms(HttpServer& server, Database& database, Sessions& sessions);

    /// Gives the code of the new room. `body` is what a client sends to create one. Without a code it gets
    /// one.
    QString add(qint64 ownerId, const QJsonObject& body, QString code = {});
    void join(const QString& code, qint64 userId);
    /// Rooms keep the full address of this service's own media, which changes with the port.
    void moveMedia(const QString& oldOrigin, const QString& newOrigin);

    struct Entry {
        qint64 roomId;
        qint64 ownerId;
    };
    /// The room that somebody names by its code. Refuses when there is none, and for a while whoever tries
    /// out codes.
    QVariantMap find(const QString& code, qint64 userId) const;
    /// For the room's socket; refuses everybody but its members.
    Entry enter(const QString& code, qint64 userId) const;

    /// For the administration: rooms whose name, code or owner holds the text, the newest first, without
    /// their playlists.
    QJsonArray find(const QString& text) const;
    /// Changes or deletes a room in the name of whoever may, and tells those who are in it. Refuses when
    /// there is none. `source` tells them why: "quark_refresh".
    void apply(qint64 roomId, const QJsonObject& changes, const QString& source = {});
    void erase(qint64 roomId);

    /// All about the room, for those who are in it.
    QJsonObject record(qint64 roomId) const;
    /// What the room plays, as its owner has set it.
    QJsonObject content(qint64 roomId) const;

    struct Place {
        int episode;
        qint64 positionMs;
    };
    /// How far the owner has watched.
    Place savedPlace(qint64 roomId) const;
    void savePlace(qint64 roomId, Place place);

    /// What the room's socket knows, and what it wants to know.
    /// The members who are in a room now, as {"id", "username", "avatar_url"}.
    std::function<QJsonArray(qint64 roomId)> onlineUsers = [](qint64) { return QJsonArray(); };
    /// None while nobody has asked for the room's film; then it is where it was saved.
    std::function<std::optional<Place>(qint64 roomId)> placeNow = [](qint64) {
        return std::optional<Place>();
    };
    std::function<void(qint64 roomId, const QJsonObject& changes)> changed = [](qint64, const QJsonObject&) {
    };
    std::function<void(qint64 roomId)> removed = [](qint64) {};
    /// Somebody is no member any more.
    std::function<void(qint64 roomId, qint64 userId)> left = [](qint64, qint64) {};

private:
    Reply create(Request request);
    Reply list(Request request);
    Reply listSlim(Request request);
    /// Rooms with somebody in them, for the administrators.
    Reply listActive(Request request);
    /// What everybody may see of somebody's rooms.
    Reply listPublicOf(Request request);
    Reply details(Request request);
    Reply join(Request request);
    Reply leave(Request request);
    Reply change(Request request);
    Reply import(Request request);
    /// Where a link that was sent to a friend leads.
    Reply invitation(Request request);
    Reply remove(Request request);

    QVariantMap room(const QString& code) const;
    /// The one row that fits; refuses when there is none.
    QVariantMap roomWhere(const QString& condition, const QVariant& value) const;
    /// The room of the request's address; refuses everybody but its owner.
    QVariantMap ownRoom(const Request& request) const;
    bool isMember(qint64 roomId, qint64 userId) const;
    /// What the room plays, and where it is now.
    QJsonObject contentNow(const QVariantMap& room) const;
    QJsonObject record(const QVariantMap& room) const;
    /// What plays a film, with the passwords of its owner's servers and drives, is for those who watch with
    /// him.
    QJsonObject recordFor(const User& reader, const QVariantMap& room) const;
    QJsonObject lists(const User& user, bool slim) const;
    void save(const QVariantMap& room, const QJsonObject& changes);

    Database& database_;
    Sessions& sessions_;
    mutable WrongTries wrongCodes_;
};

/// A list of a room's content; clients write it as a list or as its text.
QJsonArray listOf(const QJsonValue& value);
