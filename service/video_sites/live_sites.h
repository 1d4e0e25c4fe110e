#pragma once

#include "service/common/http_server.h"
#include "service/content/configuration.h"
#include "service/video_sites/live_stream.h"

/// Two sites with live streams, for demos and tests: bilibili's under /bilibili-live, Douyin under /douyin.
/// Room 520 is on the air on both, for ever; every other one has closed. "v.douyin.com/lake" leads there.
/// POST /live/pause?seconds=12 interrupts the broadcast.
class LiveSites {
public:
    LiveSites(HttpServer& server, Configuration& configuration);

private:
    Reply watch(Request request);
    Reply pause(Request request);
    Reply bilibiliRoom(Request request);
    Reply douyinDetails(Request request);
    Reply douyinRoom(Request request);
    Reply douyinShortLink(Request request);

    LiveStream stream_{QStringLiteral(KIVORA_MEDIA_FOLDER "/live.flv")};
};
