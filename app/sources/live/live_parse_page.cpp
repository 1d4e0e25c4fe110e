#include "app/sources/live/live_parse_page.h"

#include "app/core/auth_session.h"
#include "app/core/browser.h"
#include "app/core/navigator.h"
#include "app/core/notices.h"
#include "app/core/outside_addresses.h"
#include "app/library/video_sites.h"
#include "app/room/making/room_import.h"
#include "app/room/making/source_rooms.h"

#include <QClipboard>
#include <QGuiApplication>

namespace {

QString qualityNames(const Json& playData, std::optional<qint64> only = {}) {
    QStringList names;
    for (const Json& quality : listAt(playData, "quality_description"))
        if (!only || intAt(quality, "qn", -1) == *only)
            names.append(textAt(quality, "desc"));
    return names.join(QStringLiteral(", "));
}

QVariantMap fact(const QString& label, const QString& value) { return {{"label", label}, {"value", value}}; }

/// Where a link leads, whatever is chosen above it; empty for a room's number.
QString platformOf(const QString& input) {
    const auto names = [&input](const QString& domain) { return input.contains(domain); };
    const QStringList platforms = LiveParsePage::platforms();
    if (std::ranges::any_of(QStringList{"douyin.com", "amemv.com"}, names))
        return platforms.first();
    return std::ranges::any_of(bilibiliDomains(), names) ? platforms.last() : QString();
}

QString progressText(bool isDouyin, const QString& input) {
    if (isDouyin)
        return QStringLiteral("正在解析抖音直播链接...");
    const bool isRoom = input.toULongLong() > 0;
    return isRoom ? QStringLiteral("正在解析直播间...") : QStringLiteral("正在解析分享链接...");
}

} // namespace

QStringList LiveParsePage::platforms() { return {QStringLiteral("抖音"), QStringLiteral("哔哩哔哩")}; }

QString LiveParsePage::exampleLink() const {
    return isDouyin() ? QStringLiteral("https://v.douyin.com/xxx") : QStringLiteral("https://b23.tv/xxx");
}

QString LiveParsePage::title() const { return streamPlatform_ + QStringLiteral("直播"); }

QVariantList LiveParsePage::facts() const {
    const Json& data = stream_.playData;
    if (data.is_null())
        return {};
    const QString current = qualityNames(data, intAt(data, "current_qn"));
    QVariantList facts{fact(QStringLiteral("当前画质"), current.isEmpty() ? QStringLiteral("未知") : current),
                       fact(QStringLiteral("可用服务器数"), QString::number(listAt(data, "durl").size()))};
    if (listAt(data, "accept_quality").size() > 1)
        facts.append(fact(QStringLiteral("可选画质"), qualityNames(data)));
    return facts;
}

void LiveParsePage::showProblem(const QString& problem) {
    status_ = problem;
    emit changed();
}

Task<> LiveParsePage::find(QString input) {
    if (!app<AuthSession>().isSignedIn())
        co_return showProblem(QStringLiteral("请先登录账号再使用直播解析功能"));
    latest_.cancel();
    stream_ = {};
    isParsing_ = !input.isEmpty();
    if (input.isEmpty())
        co_return showProblem(QStringLiteral("解析失败: 请输入直播间ID"));
    if (const QString platform = platformOf(input); !platform.isEmpty())
        platform_ = platform;
    streamPlatform_ = platform_;
    showProblem(progressText(isDouyin(), input));
    auto& finder = app<LiveStreamFinder>();
    const Task<LiveStream> finding =
        isDouyin() ? finder.findDouyin(input, format_) : finder.findBilibili(input);
    QString problem;
    try {
        stream_ = co_await latest_(finding);
    } catch (const Failure& failure) {
        problem = QStringLiteral("解析失败: ") + failure.message();
    }
    isParsing_ = false;
    showProblem(problem);
}

void LiveParsePage::testPlay() {
    const QVariantMap video{{"videoUrl", streamAddress()}, {"title", title()}};
    app<Navigator>().show(QStringLiteral("VanteloVideoPlayer"), {{"video", video}});
}

void LiveParsePage::copyStreamUrl() {
    QGuiApplication::clipboard()->setText(streamAddress());
    app<Notices>().showSnackBar(QStringLiteral("已复制到剪贴板"), 1000);
}

void LiveParsePage::createRoom() {
    if (!app<AuthSession>().isSignedIn())
        return showProblem(QStringLiteral("请先登录账号再使用创建房间功能"));
    createRoomFromLive(context(), streamPlatform_ + QStringLiteral("直播房间"), title(), streamAddress());
}

void LiveParsePage::importToRoom() {
    const Json entry{{"name", title()}, {"url", streamAddress()}};
    ImportToRoomRequest request{.videoUrl = streamAddress(), .title = title(), .tag = QStringLiteral("live")};
    request.editorEntries = Json::array({entry});
    ::importToRoom(context(), std::move(request));
}

Task<> LiveParsePage::showUsage() {
    const QVariant wantsMore = co_await app<Navigator>().open(QStringLiteral("LiveUsageSheet"));
    if (!wantsMore.toBool())
        co_return;
    try {
        co_await openInBrowser(OutsideAddresses::webSite + QStringLiteral("/guide/live_parser"));
    } catch (const Failure& failure) {
        app<Notices>().showSnackBar(QStringLiteral("无法打开链接: ") + failure.message());
    }
}
