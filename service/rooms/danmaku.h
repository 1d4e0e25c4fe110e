#pragma once

#include "service/common/http_server.h"

/// Plays the outside service that comments over videos come from, with a few thousand of them for the demo's
/// film.
class Danmaku {
public:
    explicit Danmaku(HttpServer& server);

private:
    Reply match(Request request);
    Reply search(Request request);
    Reply episodes(Request request);
    Reply comments(Request request);
};
