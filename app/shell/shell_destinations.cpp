/*
 * Keeps one table of the ways onward and picks from it by place. offeredDestinations() takes an
 * entry if the navigator knows its page and its condition holds; allDestinations() asks neither.
 * Both turn entries into ShellDestination values in the order of the table, with view and label
 * looked up at the time of the call. Nothing here signals a change, so callers have to ask again
 * after news about configuration, language, updates or a person's wishes.
 */
#include "app/shell/shell_destinations.h"

#include "app/core/locale_notifier.h"
#include "app/core/navigator.h"
#include "app/settings/home_settings_provider.h"
#include "app/update/app_update.h"

namespace {

/// Whether an entry is offered at the moment; without one it always is.
using Condition = std::function<bool(const AppContext&)>;

// The returned condition keeps the bare pointer, so the name has to outlive it, as a string
// literal does. The configuration is asked anew at every call. Only the annual report passes false
// for byDefault.
Condition feature(const char* name, bool byDefault = true) {
    return [=](const AppContext& context) {
        return context.get<AppConfigProvider>().isFeatureEnabled(QLatin1String(name), byDefault);
    };
}

/// The person can do without the tab.
Condition wanted(bool (HomeSettingsProvider::*isShown)() const) {
    // Takes a getter of HomeSettingsProvider and calls it on the provider of the context that is
    // asked about, so the table itself is tied to no context.
    return [=](const AppContext& context) { return (context.get<HomeSettingsProvider>().*isShown)(); };
}

/// The service can hide the invitation of friends, and make more of it.
enum class Promotion { hidden, normal, highlighted };

// Accepts a boolean as well as a word: false and "hidden" hide, true and "highlight" highlight.
// Whatever else comes, such as "soon", counts as normal, so an unknown word does not take the
// invitation away.
Promotion promotion(const AppContext& context) {
    const Json& mode = context.get<AppConfigProvider>().valueAtPath("features.promotion");
    if (mode == Json(false) || mode == "hidden")
        return Promotion::hidden;
    return mode == Json(true) || mode == "highlight" ? Promotion::highlighted : Promotion::normal;
}

// Demands exactly one state. The row asks for normal and the highlight for highlighted, so the
// profile page shows the invitation in one of the two or, when hidden, in neither.
Condition promoted(Promotion wanted) {
    return [=](const AppContext& context) { return promotion(context) == wanted; };
}

// For the "me" section, which has a single entry for both normal and highlighted.
bool isPromotionOffered(const AppContext& context) { return promotion(context) != Promotion::hidden; }

bool hasNewerVersion(const AppContext& context) { return !context.get<AppUpdate>().newerText().isEmpty(); }

// One line of the table. The texts are plain pointers to literals and become Qt strings only in
// toDestination(); the last three members may be left out.
struct Entry {
    ShellPlace place;
    const char* page;
    const char* chinese;
    const char* english;
    const char* icon;
    Condition condition = {};
    QVariantMap arguments = {};
    // Left empty, it becomes an invalid QColor, which leaves the choice to the view.
    const char* color = "";
};

// clang-format off
const std::vector<Entry>& table() {
    using enum ShellPlace;
    using Home = HomeSettingsProvider;
    // Built on first use and shared by all contexts, hence conditions that are given the context
    // instead of results. The order within a place is the order on screen, and for tabs and
    // sections also the index by which they are chosen. One page may stand in several places under
    // other labels and conditions: EmbyHomePage depends on the person's wish as a tab but has no
    // condition among the tools.
    static const std::vector<Entry> entries{
        {tab, "CmsSourcePage", "资源", "Resources", "dashboard", wanted(&Home::showResourceHall)},
        {tab, "AnimeTabPage", "动漫", "Anime", "live_tv", wanted(&Home::showAnime)},
        {tab, "RoomListPage", "房间", "Room", "home", wanted(&Home::showRoom)},
        {tab, "EmbyHomePage", "Emby", "Emby", "movie_filter", wanted(&Home::showEmby)},
        {tab, "ToolsCenterPage", "工具", "Tools", "handyman"},
        {tab, "MePage", "我的", "Profile", "person", wanted(&Home::showProfile)},

        {section, "RoomLobbyPage", "房间", "房间", "connected_tv"},
        {section, "SourcePickerPage", "片源", "片源", "explore"},
        {section, "MeTab", "我的", "我的", "person"},

        {cloudStorage, "QuarkDrivePage", "夸克云盘", "Quark Cloud Drive", "cloud_circle", feature("quark"),
            {{"folderId", "0"}, {"title", "夸克云盘"}}},
        {cloudStorage, "WebDavBrowserPage", "WebDAV", "WebDAV", "cloud", feature("webdav")},
        {cloudStorage, "EmbyHomePage", "Emby", "Emby", "movie_filter"},
        {cloudStorage, "PanSearchPage", "网盘搜索", "Pan Search", "search", feature("pan_search")},
        {cloudStorage, "NetdiskParsePage", "网盘解析", "网盘解析", "link", feature("pan_search")},
        {video, "LinkParsePage", "视频解析", "Video Parser", "link", feature("video_parser")},
        {video, "BilibiliParsePage", "阿B", "阿B", "play_circle_outlined", feature("bilibili_parser")},
        {video, "LiveParsePage", "直播解析", "Live Parser", "live_tv_outlined", feature("live_parser")},
        {video, "VideoSniffPage", "视频嗅探", "Video Sniffer", "video_collection", feature("universal_spider")},
        {resources, "AnimeTabPage", "动漫搜索", "Anime Search", "live_tv_outlined", feature("anime_search")},
        {resources, "BangumiSchedulePage", "番剧排期", "Bangumi Schedule", "calendar_month", feature("bangumi_schedule")},
        {social, "ReviewsPage", "影片评论", "Movie Reviews", "comment", feature("user_reviews")},
        {social, "UserLeaderboardPage", "用户排行榜", "User Ranking", "leaderboard", feature("user_ranking")},

        {meShortcut, "FavoritesPage", "收藏", "Favorites", "star"},
        {meShortcut, "WatchHistoryPage", "历史", "History", "history"},
        {meShortcut, "ViewingArchivePage", "观影档案", "Archive", "bar_chart"},
        {meShortcut, "OfflineDownloadsPage", "离线下载", "Downloads", "download"},
        {meCommunity, "ReviewsPage", "影评", "Reviews", "", feature("user_reviews")},
        {meCommunity, "UserLeaderboardPage", "排行榜", "Ranking", "", feature("user_ranking")},
        {meBenefits, "CheckInPage", "每日签到", "Daily Check-in", ""},
        {meBenefits, "InvitePage", "邀请好友", "Invite Friends", "", &isPromotionOffered},
        {meOther, "AnnualReportPage", "年度报告", "Annual Report", "", feature("annual_report", false)},

        {profileShortcut, "FavoritesPage", "我的收藏", "My Favorites", "star", {}, {}, "#F44336"},
        {profileShortcut, "CoupleSpacePage", "情侣空间", "Couple Space", "favorite", {}, {}, "#FF4081"},
        {profileShortcut, "WatchHistoryPage", "观看历史", "History", "history", {}, {}, "#4CAF50"},
        {profileShortcut, "OfflineDownloadsPage", "离线下载", "离线下载", "download_done", {}, {}, "#2196F3"},
        {profileRow, "AnnualReportPage", "年度报告", "年度报告", "insights", feature("annual_report", false), {}, "#3D6B87"},
        {profileRow, "CheckInPage", "每日签到", "Daily Check-in", "event_available", {}, {}, "#C08A2E"},
        {profileRow, "UpdateSheet", "检查更新", "Check Update", "system_update", &hasNewerVersion, {}, "#B3542C"},
        {profileRow, "ViewingArchivePage", "观影档案", "观影档案", "movie_filter", {}, {}, "#673AB7"},
        {profileRow, "InvitePage", "推广大厅", "Promotion Hall", "campaign", promoted(Promotion::normal), {}, "#57795A"},
        {profileHighlight, "InvitePage", "推广大厅", "Promotion Hall", "campaign", promoted(Promotion::highlighted)},
    };
    return entries;
}
// clang-format on

ShellDestination toDestination(const Entry& entry, const AppContext& context) {
    // The table marks an outlined icon by the end of its name: "live_tv_outlined" becomes
    // "live_tv" with isIconOutlined set, while "live_tv" stays as it is.
    const QString outlined = QStringLiteral("_outlined");
    QString icon = QLatin1String(entry.icon);
    const bool isOutlined = icon.endsWith(outlined);
    if (isOutlined)
        icon.chop(outlined.size());
    const QString page = QLatin1String(entry.page);
    // The label is fixed in the language of the moment, which is why holders of these values read
    // them again when the language changes.
    return {.page = page,
            .view = context.get<Navigator>().viewOf(page),
            .arguments = entry.arguments,
            .label = context.get<LocaleNotifier>().text(QString::fromUtf8(entry.chinese),
                                                        QString::fromUtf8(entry.english)),
            .iconName = icon,
            .isIconOutlined = isOutlined,
            .color = QColor(QLatin1String(entry.color))};
}

} // namespace

// The check for an empty condition has to come first, because calling an empty std::function
// throws.
ShellDestinations offeredDestinations(const AppContext& context, ShellPlace place) {
    ShellDestinations offered;
    for (const Entry& entry : table())
        if (entry.place == place && context.get<Navigator>().knows(QLatin1String(entry.page)) &&
            (!entry.condition || entry.condition(context)))
            offered.append(toDestination(entry, context));
    return offered;
}

// Since it depends on neither conditions nor known pages, its length and order stay the same,
// which the constant lists allTabs and sections rely on.
ShellDestinations allDestinations(const AppContext& context, ShellPlace place) {
    ShellDestinations all;
    for (const Entry& entry : table())
        if (entry.place == place)
            all.append(toDestination(entry, context));
    return all;
}

// Each value is wrapped whole, and its operator== lets two such lists be compared by content.
QVariantList asModel(const ShellDestinations& destinations) {
    QVariantList model;
    for (const ShellDestination& destination : destinations)
        model.append(QVariant::fromValue(destination));
    return model;
}
