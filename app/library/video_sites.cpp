#include "app/library/video_sites.h"

#include "platform/text/regex_text.h"

namespace {

struct Site {
    QStringList domains;
    /// On a badge; empty for a site that has none.
    QString label;
    /// In a sentence; empty for a site that the classic form does not warn of.
    QString chinese = {};
    QString english = {};

    bool isIn(const QString& link) const {
        return std::ranges::any_of(
            domains, [&](const QString& domain) { return link.contains(domain, Qt::CaseInsensitive); });
    }
    /// Some links name the site without being on its domain.
    bool isNamedIn(const QString& link) const {
        return isIn(link) || link.contains(domains.first().section('.', 0, 0));
    }
};

const std::vector<Site>& sites() {
    static const std::vector<Site> all{{bilibiliDomains(), "B站", "哔哩哔哩", "Bilibili"},
                                       {{"iqiyi.com"}, "爱奇艺"},
                                       {{"v.qq.com"}, "腾讯视频"},
                                       {{"youku.com"}, "优酷"},
                                       {{"mgtv.com"}, "芒果TV"},
                                       {{"douyin.com"}, "抖音", "抖音", "Douyin"},
                                       {{"kuaishou.com"}, "", "快手", "Kuaishou"},
                                       {{"youtube.com", "youtu.be"}, "", "YouTube", "YouTube"}};
    return all;
}

} // namespace

QStringList bilibiliDomains() { return {"bilibili.com", "b23.tv"}; }

QString platformLabelForUrl(const QString& address) {
    for (const Site& site : sites())
        if (!site.label.isEmpty() && site.isIn(address))
            return site.label;
    for (const char* ending : {".m3u8", ".mp4"})
        if (address.contains(QLatin1String(ending), Qt::CaseInsensitive))
            return QStringLiteral("直链");
    return {};
}

QString videoPlatformLabel(const QString& link, bool isChinese) {
    for (const Site& site : sites())
        if (!site.chinese.isEmpty() && site.isNamedIn(link))
            return isChinese ? site.chinese : site.english;
    return isChinese ? QStringLiteral("视频平台") : QStringLiteral("Video Platform");
}

bool isDirectVideoLink(const QString& link) {
    static const auto file = browserRegex("\\.(mp4|m3u8|flv|mov|avi|mkv|ts|webm)($|\\?)");
    for (const Site& site : sites())
        if (!site.chinese.isEmpty() && site.isIn(link))
            return false;
    return file.match(link).hasMatch();
}
