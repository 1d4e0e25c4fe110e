#pragma once

#include "service/rooms/rooms.h"

/// Stands in for the drives and video sites whose addresses run out: what a room plays gets new ones, and
/// everybody in it hears of them.
class RoomAddresses {
public:
    RoomAddresses(HttpServer& server, Sessions& sessions, Rooms& rooms);

    /// A new address for an episode, from where it comes; empty when nobody knows one.
    std::function<QString(const QJsonObject& content, int episode, const Request&)> newAddress =
        [](const QJsonObject&, int, const Request&) { return QString(); };
    /// The same for a file of a drive, by its id: a room's sub-titles run out with their film.
    std::function<QString(const QString& fid, const Request&)> newFileAddress =
        [](const QString&, const Request&) { return QString(); };
    /// Nobody can play this address any more, as far as the service knows.
    std::function<bool(const QString& address)> hasRunOut = [](const QString&) { return false; };

private:
    Reply renew(Request request);
    QJsonArray renewedSubtitles(const QJsonObject& content, int episode, const Request& request) const;
    /// Those that a member has found.
    Reply take(Request request);
    /// `news` are the "video_urls" and whatever else is new. `kind` is "quark", "netdisk" or "bilibili".
    void save(qint64 roomId, QJsonObject news, const QString& kind);

    Sessions& sessions_;
    Rooms& rooms_;
};
