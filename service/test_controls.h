/*
 * Declares the object behind the /test/ routes, which keeps the planned faults and the request
 * counts itself and only refers to the parts of the service that it changes.
 */
#pragma once

#include "service/accounts/mailed_codes.h"
#include "service/accounts/sessions.h"
#include "service/common/http_server.h"
#include "service/content/configuration.h"
#include "service/content/releases.h"

/// Lets a test look behind the service and break it on purpose. There only with --test-controls.
class TestControls {
public:
    TestControls(HttpServer& server, Sessions& sessions, MailedCodes& codes, Configuration& configuration,
                 Releases& releases);

private:
    struct PlannedFault {
        QString pathPrefix;
        QByteArray method;
        // Hits still to come; nextFault() counts it down.
        int times = 1;
        Fault fault;
    };

    std::optional<Fault> nextFault(const Request& request);

    Reply planFault(Request request);
    Reply forgetFaults(Request request);
    Reply countRequests(Request request);
    Reply lastCode(Request request);
    Reply setLifetimes(Request request);
    Reply changeConfiguration(Request request);
    Reply publish(Request request);

    // These four belong to others and must outlive this object.
    Sessions& sessions_;
    MailedCodes& codes_;
    Configuration& configuration_;
    Releases& releases_;
    // Searched from the front, so of two plans that fit the older goes first.
    std::vector<PlannedFault> planned_;
    // By exact path, all methods together.
    QHash<QString, int> requests_;
};
