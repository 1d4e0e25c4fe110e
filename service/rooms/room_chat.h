#pragma once

#include "service/accounts/sessions.h"

#include <QJsonArray>

/// What was said in the rooms. The service itself writes who spoke and when.
class RoomChat {
public:
    /// That a room keeps.
    static constexpr int mostLines = 500;

    explicit RoomChat(Database& database);

    /// Takes what a client sent, a text or the description of a sticker, and gives the line as everyone
    /// gets it; an empty one when there is nothing to say.
    QJsonObject add(qint64 roomId, const User& speaker, const QJsonValue& message, bool isSystem);
    /// The newest lines that people wrote, and what happened between them; oldest first.
    QJsonArray history(qint64 roomId, int limit) const;

    /// Something to read in the demo's own room, where nobody has said anything yet.
    void addDemo();

private:
    Database& database_;
};
