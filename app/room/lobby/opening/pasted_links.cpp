#include "app/room/lobby/opening/pasted_links.h"

#include "app/core/notices.h"
#include "app/core/outside_addresses.h"
#include "platform/text/regex_text.h"

#include <QClipboard>
#include <QGuiApplication>

namespace {

bool containsAny(const QString& text, const QStringList& parts) {
    return std::ranges::any_of(parts, [&text](const QString& part) { return text.contains(part); });
}

struct Destination {
    QString page;
    QVariantMap arguments;
    /// Told when the link has to be pasted once more there.
    QString hint;
};

Destination destinationOf(const PastedLinkTarget& target, const DriveShares& drives) {
    switch (classifyVideoLink(target.url, drives)) {
    case VideoLinkKind::netdisk:
        return {drives.pageFor(target.url), {{"link", target.url}, {"passcode", target.passcode}}, {}};
    case VideoLinkKind::bilibili:
        return {QStringLiteral("BilibiliParsePage"), {{"link", target.url}}, {}};
    case VideoLinkKind::live:
        return {QStringLiteral("LiveParsePage"), {}, QStringLiteral("直播链接已复制，在输入框里粘贴即可")};
    case VideoLinkKind::direct:
        return {QStringLiteral("CreateRoomFromLinkSheet"), {{"link", target.url}}, {}};
    case VideoLinkKind::video:
        break;
    }
    return {QStringLiteral("LinkParsePage"), {}, QStringLiteral("链接已复制，在输入框里粘贴即可自动解析")};
}

} // namespace

std::optional<PastedLinkTarget> extractShareLink(const QString& text) {
    static const auto link = browserRegex("https?://[^\\s<>\"“”()（），。；：！？、【】《》]+");
    static const auto tail = browserRegex("[.,，。;；:：!?！？)）\\]】》#]+$");
    static const auto passcode =
        browserRegex("(?:提取码|提取碼|访问码|密碼|密码|pwd|password)\\s*[:：=]?\\s*([a-zA-Z0-9]{4,8})", "i");
    const QString url = link.match(text).captured().remove(tail);
    if (url.isEmpty())
        return std::nullopt;
    return PastedLinkTarget{url, passcode.match(text).captured(1)};
}

QString DriveShares::pageFor(const QString& link) const {
    for (const auto& [isShareLink, page] : drives_)
        if (isShareLink(link))
            return page;
    return {};
}

VideoLinkKind classifyVideoLink(const QString& link, const DriveShares& drives) {
    static const auto file = browserRegex("\\.(mp4|m3u8|flv|mov|mkv|ts|webm)($|\\?)", "i");
    using namespace OutsideAddresses;
    if (!drives.pageFor(link).isEmpty())
        return VideoLinkKind::netdisk;
    if (containsAny(link, liveDomains))
        return VideoLinkKind::live;
    if (containsAny(link, {bilibiliDomain, bilibiliShortDomain}))
        return VideoLinkKind::bilibili;
    return file.match(link).hasMatch() ? VideoLinkKind::direct : VideoLinkKind::video;
}

bool canOpenPastedLink(const AppContext& context, const QString& text) {
    const auto target = extractShareLink(text);
    return target && context.get<Navigator>().knows(destinationOf(*target, context.get<DriveShares>()).page);
}

Task<> openPastedLink(AppContext& context, QString text) {
    auto& notices = context.get<Notices>();
    const auto target = extractShareLink(text);
    if (!target)
        co_return notices.showWarningToast(QStringLiteral("没有识别到链接"));
    const Destination destination = destinationOf(*target, context.get<DriveShares>());
    if (!destination.hint.isEmpty()) {
        QGuiApplication::clipboard()->setText(target->url);
        notices.showInfoToast(destination.hint);
    }
    co_await context.get<Navigator>().open(destination.page, destination.arguments);
}

bool isDirectVideoLink(const QString& link) {
    static const auto file = browserRegex("\\.(mp4|m3u8|flv|mov|avi|mkv|ts|webm)($|\\?)");
    using namespace OutsideAddresses;
    const QStringList sites{bilibiliDomain, bilibiliShortDomain, douyinDomain,
                            kuaishouDomain, youtubeDomain,       youtubeShortDomain};
    return !containsAny(link, sites) && file.match(link).hasMatch();
}

QString videoPlatformLabel(const QString& link, bool isChinese) {
    using namespace OutsideAddresses;
    const struct {
        QStringList signs;
        QString chinese, english;
    } platforms[] = {{{"bilibili", bilibiliShortDomain}, "哔哩哔哩", "Bilibili"},
                     {{"douyin"}, "抖音", "Douyin"},
                     {{"kuaishou"}, "快手", "Kuaishou"},
                     {{"youtube", youtubeShortDomain}, "YouTube", "YouTube"},
                     {{""}, "视频平台", "Video Platform"}};
    for (const auto& [signs, chinese, english] : platforms)
        if (containsAny(link, signs))
            return isChinese ? chinese : english;
    return {};
}
