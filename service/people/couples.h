#pragma once

#include "service/accounts/accounts.h"
#include "service/common/http_server.h"

#include <QDate>

/// Two users who belong together: asking, accepting, breaking up, and finding back to each other within the
/// cooling period.
class Couples {
public:
    Couples(HttpServer& server, Database& database, Sessions& sessions);

    struct Pair {
        qint64 id = 0;
        qint64 userId = 0;
        qint64 partnerId = 0;
        QString since;
    };
    /// The couple that whoever asks is half of; refuses everybody else.
    Pair pairOf(const Request& request) const;

    qint64 bind(qint64 firstId, qint64 secondId, const QDate& since);
    void ask(qint64 requesterId, qint64 targetId, const QString& message, bool isRestoring);
    void breakUp(qint64 coupleId, qint64 userId);

private:
    /// The latest one, also when it has broken up; empty for who never had one.
    QVariantMap latestOf(qint64 userId) const;
    QVariantMap latestOf(const Request& request) const { return latestOf(sessions_.user(request).id); }
    QJsonObject person(qint64 userId) const;
    Reply listRequests(const Request& request, bool isRestoring) const;
    /// Gives the request when it was accepted, and an empty one when it was refused.
    QVariantMap handle(const Request& request, bool isRestoring);
    void refuseTaken(qint64 userId, const QString& detail) const;

    Reply info(Request request);
    Reply change(Request request);
    Reply end(Request request);
    Reply bindRequests(Request request) { return listRequests(request, false); }
    Reply restoreRequests(Request request) { return listRequests(request, true); }
    Reply askToBind(Request request);
    Reply askToRestore(Request request);
    Reply handleBind(Request request);
    Reply handleRestore(Request request);
    Reply cleanUp(Request request);
    Reply rank(Request request);

    Database& database_;
    Sessions& sessions_;
};
