#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"

/// Finds the video behind a link that people share from other applications. On this machine every link of a
/// known site leads to the same lake; one with "gone" in it was deleted, one with "photo" has only pictures.
class LinkParser {
public:
    LinkParser(HttpServer& server, Sessions& sessions);

private:
    Reply parse(Request request);

    Sessions& sessions_;
};
