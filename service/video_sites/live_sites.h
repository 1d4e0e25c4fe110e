#pragma once

#include "service/common/http_server.h"
#include "service/content/configuration.h"

/// Two sites with live streams, for demos and tests: bilibili's under /bilibili-live, Douyin under /douyin.
/// Room 520 is on the air on both; every other one has closed. "v.douyin.com/lake" leads there.
class LiveSites {
public:
    LiveSites(HttpServer& server, Configuration& configuration);

private:
    Reply bilibiliRoom(Request request);
    Reply douyinDetails(Request request);
    Reply douyinRoom(Request request);
    Reply douyinShortLink(Request request);
};
