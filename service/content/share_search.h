#pragma once

#include "service/common/http_server.h"
#include "service/content/configuration.h"

/// Plays the search for shares of cloud drives: it finds 23 of whatever is looked for. A word that begins
/// with "没有" finds nothing.
class ShareSearch {
public:
    ShareSearch(HttpServer& server, Configuration& configuration);

private:
    Reply search(Request request);
};
