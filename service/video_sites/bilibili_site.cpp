/*
 * Answers a video site's requests from one local server, with invented films, seasons, search hits
 * and a sign-in. The constructor points the configured hosts here, registers the routes and puts
 * itself in front of the existing maker of room addresses. Play addresses are built by
 * fileAddress(), which stamps them with a deadline and a set number; file() checks both before it
 * sends the film, and expire() raises the number to void the older ones. Signing in runs from
 * signInCode() through repeated calls of signInState() to a cookie, which later requests bring
 * back for better qualities.
 */
#include "service/video_sites/bilibili_site.h"

#include "service/content/media.h"

#include <QDateTime>
#include <QUrl>
#include <QUrlQuery>
#include <QUuid>

namespace {

// The last episode of the first season, whose ids run from 1001 to 1012.
constexpr int blockedEpisode = 1012;

// Wraps a payload in the envelope for success, with code 0. The payload usually stands under
// "data", but season() puts it under "result".
Reply good(const QJsonValue& data, const char* key = "data") {
    return QJsonObject{{"code", 0}, {"message", "0"}, {QLatin1String(key), data}};
}

// Failure is told by the code in the body, and no HTTP status is set here, so callers have to read
// the code.
Reply bad(int code, const QString& message) { return QJsonObject{{"code", code}, {"message", message}}; }

// Looks for the user id that signInState() hands out; the two have to change together. A request
// without a cookie counts as signed out.
bool isSignedIn(const Request& request) { return request.headers.value("cookie").contains("DedeUserID=520"); }

QJsonArray qualityIds(bool isMember) { return isMember ? QJsonArray{112, 80, 64, 32} : QJsonArray{64, 32}; }

// Runs parallel to qualityIds(): the name at each place belongs to the id at the same place, so
// both lists need the same order and length.
QJsonArray qualityNames(bool isMember) {
    return isMember ? QJsonArray{QStringLiteral("1080P 高码率"), QStringLiteral("1080P 高清"),
                                 QStringLiteral("720P 准高清"), QStringLiteral("480P 标清")}
                    : QJsonArray{QStringLiteral("720P 准高清"), QStringLiteral("480P 标清")};
}

QJsonObject playData(const QString& address, const Request& request, int quality) {
    const bool isMember = isSignedIn(request);
    // Caps the wish at the best quality the viewer may have: 80 becomes 64 when signed out and
    // stays 80 when signed in. The address is the same for every quality.
    return {{"quality", std::min(quality, isMember ? 112 : 64)},
            {"accept_quality", qualityIds(isMember)},
            {"accept_description", qualityNames(isMember)},
            {"durl", QJsonArray{QJsonObject{{"order", 1}, {"url", address}}}}};
}

QJsonObject hit(const QString& title, const QString& cover, const Request& request) {
    // Whoever knows the site asks for its covers over https where they begin with "http://", which nobody
    // answers here.
    const QString address = "HTTP" + originOf(request).mid(4) + "/media/cover-" + cover + ".jpg";
    // Both keys hold the same address, so video hits and series hits can share this function.
    return {{"title", title}, {"pic", address}, {"cover", address}};
}

} // namespace

BilibiliSite::BilibiliSite(HttpServer& server, Configuration& configuration, RoomAddresses& addresses,
                           QString mediaFolder)
    : mediaFolder_(std::move(mediaFolder)) {
    // The first two hosts can share a prefix because their paths below it differ.
    configuration.addStandIn("bilibili_api", "/bilibili");
    configuration.addStandIn("bilibili_passport", "/bilibili");
    configuration.addStandIn("bilibili_short", "/bilibili/short");
    configuration.change(
        {{"bilibili_tv", {{"key", "0123456789abcdef"}, {"secret", "0123456789abcdef0123456789abcdef"}}}});
    // Keeps a copy of the earlier function before replacing it, and asks it whenever a source
    // isn't ours. Capturing a reference instead would make the new function call itself without
    // end. It also holds this object, which therefore has to outlive its use by the addresses.
    addresses.newAddress = [this, others = addresses.newAddress](const QJsonObject& content, int episode,
                                                                 const Request& request) {
        const QString source = listOf(content["base_url"]).at(episode).toString();
        const QString own = playAddress(originOf(request), source);
        return own.isEmpty() ? others(content, episode, request) : own;
    };
    server.route("GET", "/bilibili/x/web-interface/nav", this, &BilibiliSite::nav);
    server.route("GET", "/bilibili/x/web-interface/view", this, &BilibiliSite::view);
    server.route("GET", "/bilibili/x/player/playurl", this, &BilibiliSite::playUrl);
    server.route("GET", "/bilibili/x/web-interface/wbi/search/type", this, &BilibiliSite::search);
    server.route("GET", "/bilibili/pgc/view/web/season", this, &BilibiliSite::season);
    server.route("POST", "/bilibili/ogv/player/playview", this, &BilibiliSite::playview);
    server.route("POST", "/bilibili/x/passport-tv-login/qrcode/auth_code", this, &BilibiliSite::signInCode);
    server.route("POST", "/bilibili/x/passport-tv-login/qrcode/poll", this, &BilibiliSite::signInState);
    // What stands in place of {} arrives as request.arguments[0].
    server.route("GET", "/bilibili/short/{}", this, &BilibiliSite::shortLink);
    server.route("GET", "/bilibili/video/{}", this, &BilibiliSite::page);
    server.route("GET", "/bilibili/live.bilibili.com/{}", this, &BilibiliSite::page);
    server.route("GET", "/bilibili/file/{}", this, &BilibiliSite::file);
    server.route("POST", "/bilibili/expire", this, &BilibiliSite::expire);
}

// The deadline is in seconds since 1970: with the initial lifetime of 7200, an address made at
// second 1000 ends at 8200. The film's name only tells addresses apart, since file() sends the
// same film for each.
QString BilibiliSite::fileAddress(const QString& origin, const QString& film) const {
    return origin + QStringLiteral("/bilibili/file/%1?deadline=%2&set=%3")
                        .arg(film)
                        .arg(QDateTime::currentSecsSinceEpoch() + lifetimeSeconds_)
                        .arg(addresses_);
}

QString BilibiliSite::playAddress(const QString& origin, const QString& source) const {
    if (source.startsWith("bilibili://"))
        return fileAddress(origin, "ep" + QUrlQuery(source.section('?', 1)).queryItemValue("ep_id"));
    const bool isOwn = source.contains("bilibili.com/video/");
    return isOwn ? fileAddress(origin, source.section('/', -1).section('#', 0, 0)) : QString();
}

Reply BilibiliSite::nav(Request request) {
    const QString folder = QStringLiteral("https://images.example/wbi/");
    QJsonObject data{{"isLogin", isSignedIn(request)},
                     {"wbi_img", QJsonObject{{"img_url", folder + "7cd084941338484aae1ad9425b84077c.png"},
                                             {"sub_url", folder + "4932caff0ff746eab6f01bf08b70ac45.png"}}}};
    // The refusal carries the data as well, so that "wbi_img" also reaches callers who are not
    // signed in.
    if (!isSignedIn(request))
        return QJsonObject{{"code", -101}, {"message", QStringLiteral("账号未登录")}, {"data", data}};
    data["uname"] = QStringLiteral("湖边的人");
    data["face"] = "";
    data["vipType"] = 2;
    return good(data);
}

Reply BilibiliSite::view(Request request) {
    // The number 1 is another name for the lake video; with any other "aid" the bvid decides.
    const QString bvid = request.query.value("aid") == "1" ? "BV1Lake00001" : request.query.value("bvid");
    const bool hasParts = bvid == "BV1Parts0003";
    if (!hasParts && bvid != "BV1Lake00001")
        return bad(-404, QStringLiteral("啥都木有"));
    QJsonArray pages;
    for (const char* name : {"启程", "山路", "湖边的清晨"}) {
        // The size is read before the page is added, so the parts get cids 500, 501 and 502 and
        // last 180, 275 and 370 seconds. The single video stops after the first.
        pages.append(QJsonObject{{"cid", 500 + pages.size()},
                                 {"part", hasParts ? QString::fromUtf8(name) : QStringLiteral("湖")},
                                 {"duration", 180 + 95 * pages.size()},
                                 {"dimension", QJsonObject{{"width", 1280}, {"height", 720}}}});
        if (!hasParts)
            break;
    }
    return good(QJsonObject{
        {"bvid", bvid},
        {"title", hasParts ? QStringLiteral("徒步三日：从山口到湖边") : QStringLiteral("今晚的湖很安静")},
        {"pic", originOf(request) + "/media/" + (hasParts ? "cover-forest.jpg" : "lake.jpg")},
        {"owner", QJsonObject{{"name", QStringLiteral("山里的小林")}, {"face", ""}}},
        {"pages", pages}});
}

// Neither the bvid nor the part is checked here, so unknown videos get an address too.
Reply BilibiliSite::playUrl(Request request) {
    const QString address = fileAddress(originOf(request), request.query.value("bvid"));
    return good(playData(address, request, request.query.value("qn").toInt()));
}

Reply BilibiliSite::season(Request request) {
    const int episode = request.query.value("ep_id").toInt();
    // Either the season or one of its episodes selects the second season: episode 2003 does, since
    // the first season ends at 1012. Anything else, missing values included, gives the first.
    const bool isSecond = request.query.value("season_id") == "101" || episode > 2000;
    QJsonArray episodes;
    const int first = isSecond ? 2001 : 1001;
    const char* names[] = {"雪夜的列车", "第二节车厢", "没有名字的站", "远方来信", "停电的夜晚", "回声"};
    // Six names serve twelve episodes, so the seventh begins again with the first name. Each cid
    // is the id plus 9000, as in 10001 for episode 1001. The badge starts at the tenth episode,
    // which the second season doesn't reach.
    for (int number = 0; number < (isSecond ? 6 : 12); ++number)
        episodes.append(QJsonObject{{"id", first + number},
                                    {"cid", 9000 + first + number},
                                    {"title", QString::number(number + 1)},
                                    {"long_title", QString::fromUtf8(names[number % 6])},
                                    {"duration", 1'420'000 + 1000 * number},
                                    {"badge", number > 8 ? QStringLiteral("会员") : QString()}});
    const QJsonArray seasons{QJsonObject{{"season_id", 100}, {"season_title", QStringLiteral("第一季")}},
                             QJsonObject{{"season_id", 101}, {"season_title", QStringLiteral("第二季")}}};
    return good(
        QJsonObject{{"season_id", isSecond ? 101 : 100},
                    {"title", isSecond ? QStringLiteral("雪国特快 第二季") : QStringLiteral("雪国特快")},
                    {"cover", originOf(request) + "/media/cover-snow.jpg"},
                    {"seasons", seasons},
                    {"episodes", episodes}},
        "result");
}

Reply BilibiliSite::playview(Request request) {
    // Only the length of the signature is looked at, and this comes first, so an unsigned request
    // for the blocked episode gets -403 and not -10403.
    if (request.query.value("w_rid").size() != 32)
        return bad(-403, QStringLiteral("访问权限不足"));
    const QJsonObject body = request.json();
    // Missing objects read as empty ones, so a body without an episode leads to episode 0 and not
    // to a failure.
    const int episode = body["video_index"].toObject()["ogv_episode_id"].toInt();
    if (episode == blockedEpisode)
        return bad(-10403, QStringLiteral("抱歉您所在地区不可观看！"));
    const int quality = body["video_param"].toObject()["qn"].toInt();
    const QString address = fileAddress(originOf(request), QStringLiteral("ep%1").arg(episode));
    return good(QJsonObject{{"video_info", playData(address, request, quality)}});
}

Reply BilibiliSite::search(Request request) {
    const QString keyword = request.query.value("keyword");
    // Titles contain markup around the keyword, which callers have to remove before showing them.
    const QString marked = "<em class=\"keyword\">" + keyword + "</em>";
    // Any type but "video", a missing one included, gets the series.
    if (request.query.value("search_type") != "video") {
        QJsonObject series = hit(marked + QStringLiteral(" · 雪国特快"), "snow", request);
        // Leads to the first season in season(), whose twelve episodes the text below promises.
        series["season_id"] = 100;
        series["index_show"] = QStringLiteral("全12集");
        series["desc"] = QStringLiteral("一列开往终点的夜车，十二节车厢里的十二个故事。");
        series["season_type_name"] = QStringLiteral("番剧");
        return good(QJsonObject{{"result", QJsonArray{series}}});
    }
    QJsonObject lake = hit(QStringLiteral("今晚的湖很安静 ") + marked, "dusk", request);
    lake["bvid"] = "BV1Lake00001";
    lake["author"] = QStringLiteral("山里的小林");
    // Matches the 180 seconds that view() gives for this video.
    lake["duration"] = "3:00";
    lake["description"] = QStringLiteral("没有旁白，只有风和水。");
    QJsonObject hike = hit(QStringLiteral("徒步三日：从山口到湖边"), "forest", request);
    hike["bvid"] = "BV1Parts0003";
    hike["author"] = QStringLiteral("山里的小林");
    // The sum of the three parts in view(): 180 + 275 + 370 = 825 seconds.
    hike["duration"] = "13:45";
    // This hit has no bvid, so callers must cope with results that can't be opened as a video.
    QJsonObject gone = hit(QStringLiteral("已经下架的课程"), "desert", request);
    gone["type"] = "ketang";
    return good(QJsonObject{{"result", QJsonArray{lake, hike, gone}}});
}

Reply BilibiliSite::signInCode(Request request) {
    if (request.query.value("sign").size() != 32)
        return bad(-3, QStringLiteral("API校验密匙错误"));
    const QString code = QUuid::createUuid().toString(QUuid::Id128);
    // Zero means that nobody has asked about the code yet; signInState() counts from here.
    codes_.insert(code, 0);
    return good(QJsonObject{{"auth_code", code}, {"url", "https://passport.example/scan?auth_code=" + code}});
}

Reply BilibiliSite::signInState(Request request) {
    const QString code = request.query.value("auth_code");
    // Must come before the counting, because operator[] would add an unknown code and let it
    // confirm itself.
    if (!codes_.contains(code))
        return bad(86038, QStringLiteral("二维码已失效"));
    // The first question finds the code unconfirmed, the second finds it scanned, and the third
    // brings the cookies. The code stays in the table, so later questions bring them again.
    const int asked = ++codes_[code];
    if (asked < 3)
        return asked == 1 ? bad(86039, QStringLiteral("二维码尚未确认"))
                          : bad(86090, QStringLiteral("已扫描"));
    const QJsonArray cookies{QJsonObject{{"name", "bili_jct"}, {"value", "demo"}},
                             QJsonObject{{"name", "DedeUserID"}, {"value", "520"}},
                             QJsonObject{{"name", "SESSDATA"}, {"value", "demo-session"}}};
    return good(QJsonObject{{"cookie_info", QJsonObject{{"cookies", cookies}}},
                            {"token_info", QJsonObject{{"access_token", "demo-token"}}}});
}

Reply BilibiliSite::shortLink(Request request) {
    Reply reply;
    reply.status = 302;
    // Every name but "live" leads to the lake video. The target has no host, so the client stays
    // on this server.
    const QString target =
        request.arguments[0] == "live" ? "/bilibili/live.bilibili.com/520" : "/bilibili/video/BV1Lake00001";
    reply.headers.emplaceBack("Location", target.toUtf8());
    return reply;
}

// Gives redirects a page to end on. The text is the same for all, so what was shared can only be
// read from the address.
Reply BilibiliSite::page(Request) {
    Reply reply;
    reply.type = "text/html; charset=utf-8";
    reply.body = "<!doctype html><title>bilibili</title>";
    return reply;
}

Reply BilibiliSite::file(Request request) {
    // A missing deadline reads as 0 and so has passed. The second of the deadline itself already
    // counts as over.
    const bool isOver = request.query.value("deadline").toLongLong() <= QDateTime::currentSecsSinceEpoch();
    if (isOver || request.query.value("set").toInt() != addresses_)
        throw Refusal(403, QStringLiteral("地址已过期"));
    return fileReply(mediaFile(mediaFolder_, "lake-long.mp4"), request);
}

Reply BilibiliSite::expire(Request request) {
    // Missing, zero or unreadable seconds keep the present lifetime.
    if (const int seconds = request.query.value("seconds").toInt(); seconds > 0)
        lifetimeSeconds_ = seconds;
    // An address with set=1 is refused once this is 2, however far off its deadline is.
    ++addresses_;
    return QJsonObject();
}
