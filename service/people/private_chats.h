#pragma once

#include "service/people/social_graph.h"

/// What two people write to each other. Each has a side of his own: who clears a chat clears it for himself.
class PrivateChats {
public:
    PrivateChats(HttpServer& server, Database& database, Sessions& sessions, SocialGraph& graph);

    /// What a client sends; a sticker's name is not kept.
    struct Line {
        QString type = "text";
        QString content;
        QString time = {}; ///< now, when empty
    };

    /// The chat of two people; 0 when there is none.
    qint64 find(qint64 userId, qint64 otherId) const;
    /// The same, made when there is none.
    qint64 open(qint64 userId, qint64 otherId);
    /// The other one in a chat; refuses everybody who is not in it.
    qint64 partner(qint64 chatId, qint64 userId) const;
    /// Gives the message as both sides get it. Refuses what may not be said.
    QJsonObject add(qint64 chatId, const User& sender, const Line& line);
    /// {"messages", "has_more"}: pages count from the newest message, which stands last in its page. Whatever
    /// somebody fetches he has read, unless a client says that nobody looks.
    QJsonObject page(qint64 chatId, qint64 userId, int number, int size, bool marksRead);
    void moveMedia(const QString& oldOrigin, const QString& newOrigin);

    /// True when somebody has the chat open, and so reads what is said in it.
    std::function<bool(qint64 chatId, qint64 userId)> isOpen = [](qint64, qint64) { return false; };
    std::function<void(qint64 chatId, const QJsonObject& message)> said = [](qint64, const QJsonObject&) {};

private:
    Reply list(Request request);
    Reply create(Request request);
    Reply send(Request request);
    Reply remove(Request request);
    Reply unreadCount(Request request);
    void clear(qint64 chatId, qint64 userId);

    Database& database_;
    Sessions& sessions_;
    SocialGraph& graph_;
};
