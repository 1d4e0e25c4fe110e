#include "app/sources/media_server/emby_api.h"

#include "app/sources/media_server/media_items.h"

#include "platform/text/log.h"
#include "platform/text/url_text.h"

/// What an operation always sends. {user} and {} in the path stand for the session's user and an item.
struct EmbyApi::Operation {
    const char* method;
    const char* path;
    const char* failure;
    const char* query = "";
    long emptyStatus = 0; ///< a status that only says that there is nothing
};

namespace {

const QString notSignedIn = QStringLiteral("未登录，请先登录");
/// Of a large library, on a server that the person has chosen.
constexpr qint64 mostBytes = 64 << 20;

/// "A=1&B=2", written by us, so there is nothing to decode.
EmbyApi::Query parsed(const char* text) {
    EmbyApi::Query query;
    for (const QString& pair : QString(QLatin1String(text)).split('&', Qt::SkipEmptyParts))
        query.emplace_back(pair.section('=', 0, 0), pair.section('=', 1));
    return query;
}

QString messageOf(const HttpReply& reply) { return textAt(reply.json().value_or(Json()), "Message"); }

/// What a server says to a sign-in that it does not accept.
EmbyFailure loginFailure(const HttpReply& reply) {
    const QString start = QStringLiteral("登录失败: ");
    if (reply.status == 403)
        return {start + QStringLiteral("登录被拒绝(403)，请检查用户名和密码。服务器可能不支持当前客户端。"),
                403};
    if (reply.status == 401)
        return {start + QStringLiteral("用户名或密码错误。"), 401};
    if (const QString message = messageOf(reply); !message.isEmpty())
        return {start + message, reply.status};
    if (reply.status >= 500)
        return mapEmbyError(reply, QStringLiteral("登录失败"));
    return {QStringLiteral("登录失败，状态码: %1").arg(reply.status), reply.status};
}

} // namespace

EmbyApi::Session EmbyApi::session() const {
    Session session = session_;
    session.profile = QLatin1String(profile().name);
    return session;
}

void EmbyApi::resume(const Session& session) {
    session_ = session;
    for (size_t index = 0; index < embyClientProfiles.size(); ++index)
        if (session.profile == QLatin1String(embyClientProfiles[index].name))
            profile_ = index;
}

HttpHeaders EmbyApi::headers() const {
    QString authorization =
        QStringLiteral(R"(Emby Client="%1", Device="%2", DeviceId="%3", Version="%4")")
            .arg(profile().appName, profile().deviceName, deviceId_, profile().appVersion);
    if (!session_.accessToken.isEmpty())
        authorization += QStringLiteral(R"(, Token="%1")").arg(session_.accessToken);
    return {{"X-Emby-Authorization", authorization},
            {"Content-Type", "application/json"},
            {"User-Agent", profile().userAgent},
            {"Accept", "*/*"},
            {"Accept-Language", "zh-CN,zh;q=0.9,en;q=0.8"}};
}

HttpRequest EmbyApi::request(const QString& method, const QString& path, const Query& query) const {
    QStringList pairs;
    for (const auto& [name, value] : query)
        pairs.append(name + '=' + queryComponent(value));
    return {.method = method,
            .url = server_ + path + (pairs.isEmpty() ? QString() : '?' + pairs.join('&')),
            .headers = headers(),
            .connectTimeout = 30s,
            .idleTimeout = 30s,
            .maxBytes = mostBytes};
}

Task<Json> EmbyApi::ask(Operation operation, QString itemId, Query more, Json body) {
    const QString failure = QString::fromUtf8(operation.failure);
    QString path = QLatin1String(operation.path);
    if (path.contains(QLatin1String("{user}")) || !more.empty())
        if (!isLoggedIn())
            throw EmbyFailure(notSignedIn, 0);
    HttpReply reply;
    try {
        path.replace(QLatin1String("{user}"), queryComponent(session_.userId));
        if (path.contains(QLatin1String("{}")))
            path.replace(QLatin1String("{}"), pathSegment(itemId));
        Query query = parsed(operation.query);
        query.insert(query.end(), more.begin(), more.end());
        HttpRequest asking = request(QLatin1String(operation.method), path, query);
        if (!body.is_null())
            asking.body = jsonBytes(body);
        reply = co_await http_.send(std::move(asking));
    } catch (const Failure& error) {
        throw mapEmbyError(error, failure);
    }
    if (reply.status == operation.emptyStatus)
        co_return Json::object();
    if (!reply.isSuccess())
        throw mapEmbyError(reply, failure);
    if (reply.body.trimmed().isEmpty())
        co_return Json::object();
    std::optional<Json> answer = reply.json();
    if (!answer)
        throw EmbyFailure(failure + QStringLiteral(": 服务器的回复无法识别"), reply.status);
    co_return std::move(*answer);
}

Task<Json> EmbyApi::askForItems(Operation operation, QString itemId, Query more) {
    const Json answer = co_await ask(operation, itemId, more);
    if (!valueAt(answer, "Items").is_array() && !valueAt(answer, "Items").is_null())
        throw EmbyFailure(QString::fromUtf8(operation.failure) + QStringLiteral(": 服务器的回复无法识别"),
                          200);
    co_return listAt(answer, "Items");
}

Task<> EmbyApi::login(QString username, QString password) {
    const size_t current = profile_;
    std::vector<size_t> order{current};
    for (size_t index = 0; index < embyClientProfiles.size(); ++index)
        if (index != current)
            order.push_back(index);
    for (const size_t next : order) {
        profile_ = next;
        try {
            co_await loginAsThisClient(username, password);
            co_return;
        } catch (const EmbyFailure& failure) {
            if (failure.status() != 403 || next == order.back())
                throw;
            logLine(QStringLiteral("Emby API: %1 配置被拒绝(403)，尝试下一个").arg(profile().name));
        }
    }
}

Task<> EmbyApi::loginAsThisClient(QString username, QString password) {
    session_ = {};
    HttpRequest asking = request(QStringLiteral("POST"), QStringLiteral("/Users/AuthenticateByName"));
    asking.headers.set("Accept", "application/json");
    asking.headers.set("X-Emby-Client", profile().appName);
    asking.headers.set("X-Emby-Device-Name", profile().deviceName);
    asking.headers.set("X-Emby-Device-Id", deviceId_);
    asking.headers.set("X-Emby-Client-Version", profile().appVersion);
    const Json given{{"Username", username}, {"Pw", password}};
    asking.body = jsonBytes(given);
    HttpReply reply;
    try {
        reply = co_await http_.send(std::move(asking));
    } catch (const Failure& error) {
        throw mapEmbyError(error, QStringLiteral("登录失败"));
    }
    logLine(QStringLiteral("Emby API: 登录响应状态码: %1").arg(reply.status));
    if (reply.status != 200)
        throw loginFailure(reply);
    const Json answer = reply.json().value_or(Json());
    const QString token = textAt(answer, "AccessToken");
    const QString userId = textAt(objectAt(answer, "User"), "Id");
    if (token.isEmpty() || userId.isEmpty())
        throw EmbyFailure(QStringLiteral("登录失败: 服务器的回复无法识别"), reply.status);
    session_ = {.accessToken = token, .userId = userId};
}

Task<> EmbyApi::logout() {
    if (session_.accessToken.isEmpty())
        co_return;
    HttpRequest leaving = request(QStringLiteral("POST"), QStringLiteral("/Sessions/Logout"));
    session_ = {};
    try {
        co_await http_.send(std::move(leaving));
    } catch (const Failure& error) {
        logLine(QStringLiteral("Emby API: 退出登录: ") + error.message());
    }
}

Task<Json> EmbyApi::getUser() {
    const Operation user{"GET", "/Users/{user}", "获取用户信息失败"};
    return ask(user);
}

Task<Json> EmbyApi::getPublicSystemInfo() {
    const Operation info{"GET", "/emby/System/Info/Public", "获取系统信息失败"};
    return ask(info);
}

Task<QString> EmbyApi::findServer() {
    const QString path = QStringLiteral("/emby/System/Info/Public");
    HttpReply reply;
    try {
        reply = co_await http_.send(request(QStringLiteral("GET"), path));
    } catch (const Failure& error) {
        throw mapEmbyError(error, QStringLiteral("获取系统信息失败"));
    }
    const Json info = reply.json().value_or(Json());
    if (reply.isSuccess() && info.is_object() && reply.url.endsWith(path))
        server_ = reply.url.chopped(path.size());
    co_return textAt(info, "ServerName");
}

Task<Json> EmbyApi::getViews() {
    const Operation views{
        "GET", "/Users/{user}/Views", "获取媒体库列表失败",
        "MediaTypes=Video&Fields=PrimaryImageAspectRatio,BasicSyncInfo,CanDelete,MediaSourceCount"};
    const Json all = co_await askForItems(views);
    Json videos = Json::array();
    std::ranges::copy_if(all, std::back_inserter(videos), isVideoLibraryView);
    co_return videos;
}

Task<Json> EmbyApi::getLatestItems(int limit, QString libraryId) {
    const Operation latest{
        "GET", "/Users/{user}/Items/Latest", "获取最新项目失败",
        "ImageTypeLimit=1&EnableImageTypes=Primary,Backdrop,Thumb&Fields=PrimaryImageAspectRatio,"
        "BasicSyncInfo,ProductionYear,PremiereDate,DateCreated,CommunityRating,OfficialRating"};
    Query query{{"UserId", session_.userId}, {"Limit", QString::number(limit)}};
    if (!libraryId.isEmpty())
        query.emplace_back("ParentId", libraryId);
    const QString noItem;
    const Json items = co_await ask(latest, noItem, query);
    if (!items.is_array())
        throw EmbyFailure(QStringLiteral("获取最新项目失败: 服务器的回复无法识别"), 200);
    // Whatever was added last, photos too.
    Json shown = Json::array();
    std::ranges::copy_if(items, std::back_inserter(shown), hasMediaPage);
    co_return shown;
}

Task<Json> EmbyApi::getNextUp() {
    const Operation next{"GET", "/Shows/NextUp", "获取下一集列表失败",
                         "Limit=12&ImageTypeLimit=1&EnableImageTypes=Primary,Backdrop,Thumb&"
                         "Fields=PrimaryImageAspectRatio,BasicSyncInfo,SeriesInfo,DateCreated"};
    return askForItems(next, {}, {{"UserId", session_.userId}});
}

Task<Json> EmbyApi::getResumeItems() {
    const Operation resume{
        "GET", "/Users/{user}/Items/Resume", "获取继续观看列表失败",
        "Limit=12&Fields=BasicSyncInfo,CanDelete,Container,PrimaryImageAspectRatio,ProductionYear,"
        "EndDate,CriticRating,OfficialRating,CommunityRating,Status&ImageTypeLimit=1&"
        "EnableImageTypes=Primary,Backdrop,Thumb&MediaTypes=Video&EnableTotalRecordCount=false"};
    return askForItems(resume);
}

Task<Json> EmbyApi::getRecommendedItems() {
    const Operation recommended{
        "GET", "/Users/{user}/Items", "获取推荐内容失败",
        "Limit=6&ImageTypeLimit=1&ImageTypes=Backdrop,Primary&EnableImageTypes=Logo,Backdrop,Primary&"
        "Recursive=true&"
        "IncludeItemTypes=Movie,Series&SortBy=IsFavoriteOrLiked,Random&EnableUserData=true&"
        "EnableTotalRecordCount=false&Fields=BasicSyncInfo,CanDelete,PrimaryImageAspectRatio,ProductionYear,"
        "Overview,"
        "CommunityRating,Genres,OfficialRating"};
    return askForItems(recommended);
}

Task<Json> EmbyApi::getSearchRecommendations() {
    const Operation recommended{
        "GET", "/Users/{user}/Items", "获取搜索推荐失败",
        "Limit=20&ImageTypeLimit=1&Recursive=true&EnableUserData=true&IncludeItemTypes=Movie,Series&"
        "SortBy=IsFavoriteOrLiked,Random&Fields=PrimaryImageAspectRatio,BasicSyncInfo,CanDelete,"
        "MediaSourceCount,"
        "Overview,ProductionYear,Status,PremiereDate,DateCreated"};
    return askForItems(recommended, {}, {{"UserId", session_.userId}});
}

Task<Json> EmbyApi::getLibraryItems(QString itemTypes, QString libraryId, QString sortBy, QString sortOrder,
                                    int start) {
    const Operation items{
        "GET", "/Users/{user}/Items", "获取媒体库内容失败",
        "Recursive=true&Limit=20&ExcludeItemTypes=BoxSet,Folder,CollectionFolder&"
        "Fields=PrimaryImageAspectRatio,BasicSyncInfo,CanDelete,MediaSourceCount,ProductionYear,"
        "PremiereDate,DateCreated,CommunityRating"};
    return ask(items, {},
               {{"ParentId", libraryId},
                {"UserId", session_.userId},
                {"StartIndex", QString::number(start)},
                {"SortBy", sortBy},
                {"SortOrder", sortOrder},
                {"IncludeItemTypes", itemTypes}});
}

Task<Json> EmbyApi::getFavoriteItems(QString itemTypes, int start) {
    const Operation favorites{
        "GET", "/Users/{user}/Items", "获取收藏列表失败",
        "Limit=20&Recursive=true&SortBy=SortName&SortOrder=Ascending&Filters=IsFavorite&"
        "ImageTypeLimit=1&EnableImageTypes=Primary,Backdrop,Thumb&Fields="
        "PrimaryImageAspectRatio,BasicSyncInfo,ProductionYear,PremiereDate,CommunityRating,"
        "OfficialRating"};
    return ask(favorites, {},
               {{"UserId", session_.userId},
                {"StartIndex", QString::number(start)},
                {"IncludeItemTypes", itemTypes.isEmpty() ? QStringLiteral("Movie,Series") : itemTypes}});
}

Task<Json> EmbyApi::searchItems(QString text) {
    const Operation search{
        "GET", "/Users/{user}/Items", "搜索失败",
        "Recursive=true&Limit=50&IncludeItemTypes=Movie,Episode,Video&ExcludeItemTypes=BoxSet&"
        "Fields=PrimaryImageAspectRatio,CanDelete,BasicSyncInfo,MediaSourceCount,ProductionYear,"
        "PremiereDate,DateCreated"};
    return askForItems(search, {}, {{"SearchTerm", text}, {"UserId", session_.userId}});
}

Task<Json> EmbyApi::getItem(QString itemId) {
    const Operation item{"GET", "/Users/{user}/Items/{}", "获取媒体详情失败",
                         "Fields=PrimaryImageAspectRatio,BasicSyncInfo,CanDelete,MediaSourceCount,Overview,"
                         "ProductionYear,PremiereDate,DateCreated,CommunityRating,Genres,People,Taglines"};
    return ask(item, itemId);
}

Task<Json> EmbyApi::getSimilarItems(QString itemId) {
    const Operation similar{
        "GET", "/Items/{}/Similar", "获取相似推荐失败",
        "Limit=10&Fields=PrimaryImageAspectRatio,BasicSyncInfo,ProductionYear,CommunityRating"};
    return askForItems(similar, itemId, {{"UserId", session_.userId}});
}

Task<Json> EmbyApi::getSeasons(QString seriesId) {
    const Operation seasons{"GET", "/Shows/{}/Seasons", "获取季列表失败",
                            "Fields=PrimaryImageAspectRatio,BasicSyncInfo,ItemCounts"};
    return askForItems(seasons, seriesId, {{"UserId", session_.userId}});
}

Task<Json> EmbyApi::getEpisodes(QString seriesId, QString seasonId) {
    constexpr const char* query =
        "SortBy=IndexNumber&SortOrder=Ascending&"
        "Fields=PrimaryImageAspectRatio,BasicSyncInfo,CanDelete,MediaSourceCount,Overview";
    const Operation ofSeries{"GET", "/Shows/{}/Episodes", "获取剧集列表失败", query};
    const Operation ofSeason{"GET", "/Users/{user}/Items", "获取剧集列表失败", query};
    if (seasonId.isEmpty())
        return askForItems(ofSeries, seriesId, {{"UserId", session_.userId}});
    return askForItems(ofSeason, {}, {{"UserId", session_.userId}, {"ParentId", seasonId}});
}

Task<Json> EmbyApi::setFavorite(QString itemId, bool isFavorite) {
    const Operation change{isFavorite ? "POST" : "DELETE", "/Users/{user}/FavoriteItems/{}",
                           "切换收藏状态失败"};
    return ask(change, itemId);
}

Task<Json> EmbyApi::getPlaybackInfo(QString itemId) {
    const Operation info{
        "POST", "/Items/{}/PlaybackInfo", "获取播放信息失败",
        "StartTimeTicks=0&AutoOpenLiveStream=false&IsPlayback=false&MaxStreamingBitrate=600000000"};
    Json body = embyDeviceProfile();
    body["DeviceId"] = deviceId_;
    body["DeviceName"] = profile().deviceName;
    body["AppName"] = profile().appName;
    body["AppVersion"] = profile().appVersion;
    return ask(info, itemId, {{"UserId", session_.userId}}, body);
}

Task<Json> EmbyApi::getStreamAddress(QString itemId, Json mediaSource, QDateTime now) {
    const QString sourceId = textAt(mediaSource, "Id", itemId);
    const QString original = addresses().originalFile(itemId, sourceId, now);
    // As the player will ask, but for one byte.
    HttpRequest asking{.url = original, .headers = headers(), .timeout = 10s, .maxBytes = 64 << 10};
    asking.headers.set("Range", "bytes=0-0");
    try {
        const HttpReply reply = co_await http_.send(std::move(asking));
        if (reply.status == 404)
            co_return Json(addresses().staticStream(itemId, sourceId,
                                                    textAt(mediaSource, "Container", QStringLiteral("mp4"))));
    } catch (const Failure& error) {
        // The player will say what is wrong, if it still is.
        logLine(QStringLiteral("获取流媒体URL失败: ") + error.message());
    }
    co_return Json(original);
}

Task<Json> EmbyApi::getResumePosition(QString itemId) {
    const Operation data{"GET", "/Users/{user}/Items/{}/UserData", "获取播放进度失败", "", 404};
    const Json answer = co_await ask(data, itemId);
    co_return Json(intAt(answer, "PlaybackPositionTicks"));
}

Task<Json> EmbyApi::reportPlayback(EmbyPlayback playback) {
    using Event = EmbyPlayback::Event;
    const Operation telling = playback.event == Event::start
                                  ? Operation{"POST", "/Sessions/Playing", "播放开始请求失败"}
                              : playback.event == Event::progress
                                  ? Operation{"POST", "/Sessions/Playing/Progress", "进度更新请求失败"}
                                  : Operation{"POST", "/Sessions/Playing/Stopped", "播放停止请求失败"};
    return ask(telling, {}, {{"api_key", session_.accessToken}}, playbackReport(playback));
}
