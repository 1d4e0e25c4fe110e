/*
 * Recognises the site of a shared link by its host and answers with one fixed work, whose media
 * lie on this server. Words in the link's path then choose between a missing work, pictures and a
 * video. Failures are told in the JSON body, through "succ" and an error code.
 */
#include "service/video_sites/link_parser.h"

#include <QUrl>

namespace {

QString platformOf(const QString& host) {
    const std::pair<const char*, const char*> platforms[] = {
        {"douyin.com", "抖音"},        {"iesdouyin.com", "抖音"}, {"kuaishou.com", "快手"},
        {"xiaohongshu.com", "小红书"}, {"xhslink.com", "小红书"}, {"weibo.com", "微博"},
        {"weibo.cn", "微博"},          {"zhihu.com", "知乎"}};
    for (const auto& [domain, name] : platforms)
        if (host == QLatin1String(domain) || host.endsWith('.' + QLatin1String(domain)))
            return QString::fromUtf8(name);
    return {};
}

QJsonObject failed(const char* code, const QString& message) {
    return {{"succ", false}, {"error_code", code}, {"message", message}};
}

} // namespace

LinkParser::LinkParser(HttpServer& server, Sessions& sessions)
    : sessions_(sessions) {
    server.route("GET", "/api/video/parse", this, &LinkParser::parse);
}

Reply LinkParser::parse(Request request) {
    sessions_.user(request);
    // A link without a scheme, such as "douyin.com/a", has no host for QUrl, so it ends as an
    // unsupported platform.
    const QUrl link(request.query.value("url"));
    const QString platform = platformOf(link.host());
    if (platform.isEmpty())
        return failed("PLATFORM_NOT_SUPPORTED", QStringLiteral("不支持该平台"));
    if (link.path().contains("gone"))
        return failed("MEDIA_NOT_FOUND", QStringLiteral("作品不存在"));
    const QString media = originOf(request) + "/media/";
    // Pictures keep title and cover; only the video's address is left empty.
    const bool hasVideo = !link.path().contains("photo");
    return QJsonObject{{"succ", true},
                       {"data", QJsonObject{{"platform", platform},
                                            {"title", QStringLiteral("傍晚在湖边等到了满天星星")},
                                            {"cover_url", media + "lake.jpg"},
                                            {"video_url", hasVideo ? media + "lake.mp4" : QString()},
                                            {"author", QJsonObject{{"nickname", QStringLiteral("湖边的小鱼")},
                                                                   {"avatar", media + "cover-dusk.jpg"}}}}}};
}
