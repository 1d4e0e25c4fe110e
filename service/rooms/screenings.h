#pragma once

#include "service/accounts/accounts.h"
#include "service/content/bot_settings.h"
#include "service/rooms/room_socket.h"

#include <QTimer>

/// The films that are shown to everybody at a set time. Each gets a room when its doors open, in which the
/// service shows it; the room goes when the film is over and everybody has left.
class Screenings {
public:
    Screenings(HttpServer& server, Database& database, Sessions& sessions, Accounts& accounts, Rooms& rooms,
               RoomSockets& sockets, BotSettings& bots);

    /// `record` has "title", "description" in Markdown, "cover_url", "open_at", "start_at", "end_at",
    /// "daily_repeat", and what is shown: "video_url", or "source_room_code" for what that room plays.
    qint64 add(const QJsonObject& record);
    void moveMedia(const QString& oldOrigin, const QString& newOrigin);

private:
    /// Those that are not over yet, the next one first. What is repeated daily is told at its next time.
    Reply list(Request request);
    /// For administrators: those that are over, too, and all that was filled in.
    Reply everyOne(Request request);
    Reply create(Request request);
    Reply change(Request request);

    /// What was filled in, when it can be shown.
    QJsonObject checked(const Request& request) const;
    QList<QJsonObject> records() const;
    void keepTime();
    void show(const QVariantMap& row, const QJsonObject& record, const QDateTime& now);
    /// Lets the bot in that was chosen to keep the guests company.
    void seatBot(qint64 room, const QJsonObject& record);
    /// What its room plays.
    QJsonObject filmOf(const QVariantMap& row, const QJsonObject& record) const;
    /// The rooms belong to an account of the service itself, which nobody can sign in to.
    User host() const;
    QVariantMap roomOf(const QString& code) const;

    Database& database_;
    Sessions& sessions_;
    Accounts& accounts_;
    Rooms& rooms_;
    RoomSockets& sockets_;
    BotSettings& bots_;
    QTimer second_;
};
