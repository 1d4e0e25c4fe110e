#include "app/sources/link_parsing/parsed_link.h"

#include "platform/text/regex_text.h"
#include "platform/text/url_text.h"

namespace {

LinkParseError errorOf(const Json& reply, const QString& host) {
    const QString code = textAt(reply, "error_code");
    if (code == QLatin1String("PLATFORM_NOT_SUPPORTED"))
        return {LinkParseErrorKind::unsupported,
                QStringLiteral("暂不支持 ") + (host.startsWith(QLatin1String("www.")) ? host.mid(4) : host),
                QStringLiteral("这个网站不在解析支持范围内。如果网页里能直接播放视频，可以试试视频嗅探。")};
    if (code == QLatin1String("MEDIA_NOT_FOUND"))
        return {LinkParseErrorKind::notFound, QStringLiteral("没有找到这个视频"),
                QStringLiteral("链接可能已经失效，或者作者删除了内容。换一个分享链接再试试。")};
    const QString message = textAt(reply, "message");
    return {LinkParseErrorKind::other, QStringLiteral("解析失败"),
            message.isEmpty() ? QStringLiteral("请稍后再试") : message};
}

} // namespace

std::variant<LinkParseResult, LinkParseError> readParsedLink(const Json& reply, const QString& host) {
    const Json& data = valueAt(reply, "data");
    if (valueAt(reply, "succ") != Json(true) || !data.is_object())
        return errorOf(reply, host);
    const Json& author = objectAt(data, "author");
    LinkParseResult result{textAt(data, "platform"),  textAt(data, "title"),      textAt(data, "cover_url"),
                           textAt(data, "video_url"), textAt(author, "nickname"), textAt(author, "avatar")};
    if (result.videoUrl.isEmpty())
        return LinkParseError{LinkParseErrorKind::noVideo, QStringLiteral("这条内容没有视频"),
                              QStringLiteral("解析到的是图文内容，没有可以播放的视频。"), result.platform};
    return result;
}

QString extractLinkFromText(const QString& text) {
    static const auto link = browserRegex("https?://[^\\s<>\"“”，。：；！？、（）【】「」《》]+");
    static const auto tail = browserRegex("[)\\]}.,;!?]+$");
    return link.match(text).captured().remove(tail);
}

QString platformLabelForHost(const QString& host) {
    const std::pair<const char*, const char*> platforms[] = {
        {"douyin.com", "抖音"},        {"iesdouyin.com", "抖音"},   {"kuaishou.com", "快手"},
        {"xiaohongshu.com", "小红书"}, {"xhslink.com", "小红书"},   {"weibo.com", "微博"},
        {"weibo.cn", "微博"},          {"hongguo.com", "红果短剧"}, {"ixigua.com", "西瓜视频"},
        {"toutiao.com", "今日头条"},   {"zhihu.com", "知乎"}};
    for (const auto& [domain, label] : platforms)
        if (hostMatchesDomain(host, QLatin1String(domain)))
            return QString::fromUtf8(label);
    return {};
}
