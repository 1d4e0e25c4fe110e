#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"
#include "service/content/configuration.h"

/// The sources of videos that the service itself offers, searches by way of the service, and what people
/// search for. It reaches no other sources than those of CmsSites.
class SearchSources {
public:
    SearchSources(HttpServer& server, Sessions& sessions, Configuration& configuration);

private:
    Reply sources(Request request);
    Reply search(Request request);
    Reply hotSearches(Request request);
    Reply suggestions(Request request);

    Sessions& sessions_;
};
