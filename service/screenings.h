#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"

/// The films that are shown to everybody at a set time, each in a room of its own.
class Screenings {
public:
    Screenings(HttpServer& server, Database& database, Sessions& sessions);

    bool isEmpty() const;
    /// `record` has "title", "description" in Markdown, "cover_url", "room_code", "open_at", "start_at",
    /// "end_at" and "daily_repeat".
    void add(const QJsonObject& record);
    void moveMedia(const QString& oldOrigin, const QString& newOrigin);

private:
    /// Those that are not over yet, the next one first. What is repeated daily is told at its next time.
    Reply list(Request request);

    Database& database_;
    Sessions& sessions_;
};
