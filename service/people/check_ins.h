#pragma once

#include "service/content/configuration.h"

/// One check-in a day for each user, and the points that come of it.
class CheckIns {
public:
    CheckIns(HttpServer& server, Database& database, Sessions& sessions, Configuration& configuration);

    /// Some weeks of everybody's, today left out for the one who shows the client.
    void addDemo();

private:
    int pointsADay() const { return configuration_.value("points_per_check_in").toInt(); }
    Reply status(Request request);
    Reply transactions(Request request);
    Reply checkIn(Request request);
    /// Of today, or of all days.
    Reply leaderboard(Request request);

    Database& database_;
    Sessions& sessions_;
    Configuration& configuration_;
};
