#pragma once

#include "service/accounts/sessions.h"
#include "service/common/day_range.h"
#include "service/common/http_server.h"

/// How the service is used, counted from the records of all its areas.
class Figures {
public:
    Figures(HttpServer& server, Database& database, Sessions& sessions);

private:
    Reply registrations(Request request);
    Reply observability(Request request);

    QJsonArray records(const QString& sql, const QVariantList& values) const;
    /// What the statement calls "number".
    int number(const QString& sql, const QVariantList& values = {}) const;
    int visitorsIn(const DayRange& range) const;
    int registeredIn(const DayRange& range) const;
    /// Of those who registered in the range: how many came back between these days after. Who registered so
    /// lately that the first of them is still to come does not count.
    QJsonObject retention(const DayRange& range, int firstDay, int lastDay) const;
    QJsonArray audienceOf(const DayRange& range) const;
    QJsonArray roomActivityOf(const DayRange& range) const;
    /// The clients in use, told apart by a member of their reports.
    QJsonArray clientsBy(const QString& member, const DayRange& range) const;
    /// What clients told of searches, troubles and the rest.
    QJsonObject eventsIn(const DayRange& range) const;

    Database& database_;
};
