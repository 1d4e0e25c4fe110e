#pragma once

#include "service/accounts/accounts.h"
#include "service/common/http_server.h"

/// Who follows whom, and who has blocked whom.
class SocialGraph {
public:
    SocialGraph(HttpServer& server, Database& database, Sessions& sessions);

    void follow(qint64 userId, qint64 followedId);
    void block(qint64 userId, qint64 blockedId, const QString& reason);
    bool hasBlocked(qint64 userId, qint64 blockedId) const;

    /// Whether others may see who follows somebody ("followers"), or whom they follow ("following").
    std::function<bool(qint64 userId, const QString& list)> isListPublic = [](qint64, const QString&) {
        return true;
    };
    /// Whether strangers may begin a chat with somebody.
    std::function<bool(qint64 userId)> takesPrivateChats = [](qint64) { return true; };
    /// Told when one of two has blocked the other.
    std::function<void(qint64 userId, qint64 blockedId)> blocked = [](qint64, qint64) {};

private:
    Reply follow(Request request);
    Reply unfollow(Request request);
    /// Of the list that the address ends with.
    Reply listFollows(Request request);
    Reply listBlocked(Request request);
    Reply checkBlock(Request request);
    Reply block(Request request);
    Reply unblock(Request request);

    Database& database_;
    Sessions& sessions_;
};
