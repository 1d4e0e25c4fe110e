#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"

/// What users have watched in rooms, with whom and for how long: one record for each episode and day.
class WatchRecords {
public:
    WatchRecords(HttpServer& server, Database& database, Sessions& sessions);

    /// `report` is what a client sends at the end of an episode. A later one of the same day replaces it. One
    /// from the past has no time at which it was reported.
    void add(qint64 userId, const QJsonObject& report, const QString& date, const QVariant& reportedAt = {});
    bool isEmpty(qint64 userId) const;

private:
    Reply complete(Request request);
    Reply stats(Request request);
    Reply remove(Request request);

    /// The day to which a report belongs: a film that is reported again after midnight was seen the evening
    /// before.
    QString eveningOf(qint64 userId, const QJsonObject& report) const;
    /// How many episodes the user finished on days that begin with `date`.
    int countFinished(qint64 userId, const QString& date, int moreCompanionsThan = -1) const;

    Database& database_;
    Sessions& sessions_;
};
