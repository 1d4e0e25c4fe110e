#pragma once

#include "service/common/http_server.h"
#include "service/content/configuration.h"

/// Plays a repository of search rules and the video sites that they read, each built in its own way: one with
/// CSS selectors, one in GBK with XPath, one that is searched by a form and has a single film on each page.
/// They find whatever is looked for; a word that begins with "没有" finds nothing. The repository can also be
/// had through a mirror.
class RuleSites {
public:
    RuleSites(HttpServer& server, Configuration& configuration);

private:
    Reply index(Request request);
    Reply rule(Request request);
    Reply mirror(Request request);
    Reply search(Request request);
    Reply title(Request request);
    Reply play(Request request);
};
