/*
 * Offers the places a video can come from, as a fixed table filtered anew on each call. A row is
 * returned when its group matches, Navigator knows its page and its feature is switched on.
 * Nothing is cached, so a page registered later or a changed setting shows at the next call. A
 * page may stand in two groups under different subtitles, and the order of the table is the order
 * on screen.
 */
#include "app/room/lobby/opening/source_options.h"

#include "app/core/app_config_provider.h"
#include "app/core/navigator.h"

namespace {

// Rows are filled in by position, so the order of these fields must match the table below. The
// last two have defaults and can be left off.
struct Entry {
    SourceGroup group;
    /// Always offered when empty.
    const char* feature;
    const char* page;
    const char* icon;
    const char* title;
    const char* subtitle;
    QVariantMap arguments = {};
    bool isOnByDefault = true;
};

// The table is built on the first call and lives until the program ends, so the reference stays
// valid.
const std::vector<Entry>& entries() {
    using enum SourceGroup;
    // Both rows for the drive open it with these same arguments.
    static const QVariantMap wholeDrive{{"folderId", "0"}, {"title", "夸克云盘"}};
    static const std::vector<Entry> all{
        {drive, "quark", "QuarkDrivePage", "cloud", "夸克网盘", "从我的网盘文件里选", wholeDrive},
        {linkTool, "video_parser", "LinkParsePage", "link", "视频解析", "抖音、快手、B站、小红书等"},
        {linkTool, "live_parser", "LiveParsePage", "live_tv", "直播解析", "B站、抖音直播"},
        {linkTool, "pan_search", "NetdiskParsePage", "folder_shared", "网盘解析",
         "夸克、123、天翼、115 分享"},
        {linkTool, "universal_spider", "VideoSniffPage", "travel_explore", "网页嗅探", "任意网页里抓视频"},
        {anime, "anime_search", "AnimeTabPage", "animation", "动漫", "用规则源搜番剧"},
        {library, "webdav", "WebDavBrowserPage", "storage", "WebDAV", "连接 WebDAV 服务器播放视频"},
        {library, "emby", "EmbyHomePage", "video_library", "Emby", "连接 Emby 媒体库"},
        {ownLibrary, "quark", "QuarkDrivePage", "cloud", "夸克网盘", "个人文件，选好视频导入房间",
         wholeDrive},
        {ownLibrary, "bilibili_parser", "BilibiliParsePage", "smart_display", "B站",
         "登录 B 站账号，看更高画质"},
        {ownLibrary, "webdav", "WebDavBrowserPage", "storage", "WebDAV",
         "连接 WebDAV 服务器，播放自己存的视频"},
        {ownLibrary,
         "resource_hall",
         "CmsSourcePage",
         "dashboard",
         "CMS",
         "自己添加的 CMS 源，按分类浏览",
         {},
         false},
        {ownLibrary, "", "EmbyHomePage", "video_library", "Emby", "连接自己的 Emby 服务器"},
        {animeTool, "anime_search", "PluginMarketPage", "extension", "规则源管理",
         "安装、更新搜索用的规则源"},
        {animeTool, "bangumi_schedule", "BangumiSchedulePage", "calendar_month", "新番时间表",
         "本季每天更新什么"},
    };
    return all;
}

} // namespace

QList<SourceOption> sourceOptions(const AppContext& context, SourceGroup group) {
    const auto& config = context.get<AppConfigProvider>();
    QList<SourceOption> options;
    // An empty feature skips the setting: Emby in ownLibrary needs only its page, while Emby in
    // library needs the "emby" feature as well.
    const auto isOffered = [&](const Entry& entry) {
        const QLatin1String feature(entry.feature);
        return context.get<Navigator>().knows(QLatin1String(entry.page)) &&
               (feature.isEmpty() || config.isFeatureEnabled(feature, entry.isOnByDefault));
    };
    for (const Entry& entry : entries())
        if (entry.group == group && isOffered(entry))
            options.append({.page = QLatin1String(entry.page),
                            .iconName = QLatin1String(entry.icon),
                            .title = QString::fromUtf8(entry.title),
                            .subtitle = QString::fromUtf8(entry.subtitle),
                            .arguments = entry.arguments});
    return options;
}
