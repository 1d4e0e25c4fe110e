#pragma once

#include "service/common/http_server.h"
#include "service/content/configuration.h"
#include "service/rooms/room_addresses.h"

/// Plays bilibili under /bilibili, for demos and tests: all its hosts at a single address. There are a video
/// (BV1Lake00001), one in three parts (BV1Parts0003), a series of two seasons (ss100, ss101) whose last
/// episode is blocked in every region (ep1012), and "b23.tv/lake" leads to the video. A code to sign in with
/// confirms itself when it is asked about for the third time.
///
/// POST /bilibili/expire ends all play addresses given out so far; with ?seconds=120 later ones last that
/// long.
class BilibiliSite {
public:
    BilibiliSite(HttpServer& server, Configuration& configuration, RoomAddresses& addresses,
                 QString mediaFolder);

private:
    /// A new address for what stands in a room's "base_url"; empty for other sources.
    QString playAddress(const QString& origin, const QString& source) const;
    Reply nav(Request request);
    Reply view(Request request);
    Reply playUrl(Request request);
    Reply season(Request request);
    Reply playview(Request request);
    Reply search(Request request);
    Reply signInCode(Request request);
    Reply signInState(Request request);
    Reply shortLink(Request request);
    Reply page(Request request);
    Reply file(Request request);
    Reply expire(Request request);

    QString fileAddress(const QString& origin, const QString& film) const;

    QString mediaFolder_;
    /// Counts up when all addresses have run out.
    int addresses_ = 1;
    int lifetimeSeconds_ = 2 * 60 * 60;
    QHash<QString, int> codes_;
};
