#include "tests/shots/shots.h"

#include "app/chat/stickers/my_stickers_store.h"
#include "app/core/api_client.h"
#include "app/core/home_tabs.h"
#include "app/core/navigator.h"
#include "app/danmaku/vantelo_danmu_video_player_state.h"
#include "app/library/favorites_store.h"
#include "app/library/watch_history_store.h"
#include "app/room/panels/room_speech.h"
#include "app/settings/home_appearance.h"
#include "app/sources/media_server/emby_account_changes.h"

#include <QElapsedTimer>

namespace {

auto section(HomeTabs::Tab tab) {
    return [tab](AppContext& context) {
        context.get<HomeAppearance>().setHomeV2Enabled(true);
        context.get<HomeTabs>().selectHomeTab(tab);
    };
}

void classicHome(AppContext& context) { context.get<HomeAppearance>().setHomeV2Enabled(false); }

void ownStickers(AppContext& context) {
    const QString pictures = context.get<ApiClient>().baseUrl() + "/storage/picture/";
    for (const char* name : {"cat-happy", "bear-love", "rabbit-sleepy", "panda-surprised", "chick-angry"})
        context.get<MyStickersStore>().addStickerUrlToMine(pictures + name + ".gif", {});
    context.get<Notices>().dismiss();
}

const QVariantMap newVersion{
    {"version", "4.4.0"},
    {"downloadUrl", "https://downloads.kivora.example/kivora-4.4.0.exe"},
    {"notes", "### 一起看更顺畅\n- 房间里的进度**更快对齐**\n- 弹幕可以按颜色筛选\n\n### 修复\n"
              "- 切换剧集后字幕不再丢失\n- 窗口最小化时不再占用显卡"},
    {"isForced", false}};

const QVariantMap announcement{
    {"id", 1},
    {"type", "feature"},
    {"title", "一起看，现在更近了"},
    {"created_at", "2024-03-09T10:00:00Z"},
    {"content", "**语音聊天**来了：进入房间后点一下麦克风。\n\n- 声音更清楚\n- 断线会自己接上\n\n"
                "有问题就告诉我们。"}};

QString media(const char* file) {
    return qEnvironmentVariable("KIVORA_API_ORIGIN") + "/media/" + QLatin1String(file);
}

QVariantList episodes(int count) {
    QVariantList episodes;
    for (int number = 1; number <= count; ++number)
        episodes.append(
            QVariantMap{{"name", QStringLiteral("第%1集").arg(number)},
                        {"url", QStringLiteral("https://video.example/lake/%1.mp4").arg(number)}});
    return episodes;
}

QVariantMap demoRoom() {
    const QVariantList episodes{QVariantMap{{"name", "湖上的夜晚"}, {"url", media("lake.mp4")}}};
    return {{"room_code", "520520"}, {"name", "周末放映室"},       {"owner_username", "demo"},
            {"is_private", false},   {"video_name", "湖上的夜晚"}, {"video_urls", episodes}};
}

QVariantMap series() {
    QStringList episodes;
    for (int number = 1; number <= 24; ++number)
        episodes.append(QStringLiteral("第%1集$%2?episode=%1").arg(number).arg(media("lake.mp4")));
    return {{"title", "湖边四季"},
            {"videoUrl", episodes.join('#')},
            {"imageUrl", media("lake.jpg")},
            {"subtitle", "纪录片 / 全24集"},
            {"description", "导演: 林小满\n演员: 湖水,野鸭,守船的老人\n年份: 2026\n地区: 中国\n类型: 纪录片\n"
                            "简介: 同一片湖，十二个月。每一集是一个月里的一天，从清晨到夜里。"}};
}

void watchSomething(AppContext& context) {
    auto& history = context.get<WatchHistoryStore>();
    history.addEntry(variantToJson(series()));
    history.addEntry({{"title", "湖上的夜晚"},
                      {"videoUrl", media("lake.mp4") + "?sign=1"},
                      {"imageUrl", media("lake.jpg")}});
    history.addEntry({{"title", "周末放映室"}, {"videoUrl", "room://123456"}, {"position", 3725}});
}

void syncFavorites(AppContext& context) { context.get<FavoritesStore>().syncWithServer(); }
const QVariantMap loudspeakers{
    {"options", QVariantList{QVariantMap{{"id", ""}, {"label", "跟随系统"}},
                             QVariantMap{{"id", "1"}, {"label", "内置扬声器"}},
                             QVariantMap{{"id", "2"}, {"label", "客厅的蓝牙耳机"}}}},
    {"current", "1"}};

/// The demo's own media server, with somebody signed in.
void mediaServer(AppContext& context) {
    if (!context.get<EmbyProvider>().hasAccount())
        context.get<EmbyAccountChanges>().addAccount(
            {qEnvironmentVariable("KIVORA_API_ORIGIN") + "/media-server/home", "demo", "kivora-demo"});
    QElapsedTimer waiting;
    waiting.start();
    while (!context.get<EmbyProvider>().isLoggedIn() && waiting.elapsed() < 3000)
        QCoreApplication::processEvents(QEventLoop::AllEvents, 50);
}

const QVariantMap season{{"seriesId", "201"},
                         {"seasonId", "s201-1"},
                         {"seriesName", "雪国特快"},
                         {"seasonName", "第1季"},
                         {"seriesItem", QVariantMap{{"Id", "201"}}}};

/// A sheet of a room that speaks with an object of it.
void speechSettings(AppContext& context) {
    auto* speech = new RoomSpeech(context);
    speech->setParent(&context);
    context.get<Navigator>().show("TtsSettingsSheet", {{"speech", QVariant::fromValue(speech)}});
}

const QVariantMap chatWithXiaoyu{{"chatId", 1}, {"otherUserId", 2}, {"otherUsername", "xiaoyu"}};
void knowsRules(AppContext& context) { context.get<Preferences>().set("community_rules_shown", true); }

const QVariantMap watched{{"videoName", "湖上的夜晚"}, {"episode", 0},     {"playedSeconds", 5400},
                          {"withCompany", true},       {"totalCount", 12}, {"todayCount", 2}};
const QVariantList bots{QVariantMap{{"id", 1}, {"name", "影评人老周"}},
                        QVariantMap{{"id", 2}, {"name", "小舟"}}};

} // namespace

const std::vector<Shot>& shots() {
    static const std::vector<Shot> all{
        {.name = "sign-in", .isSignedIn = false},
        {.name = "register", .page = "/register", .isSignedIn = false},
        {.name = "reset-password", .page = "ResetPasswordDialog", .isSignedIn = false},
        {.name = "code-sign-in", .page = "CodeLoginDialog", .isSignedIn = false},
        {.name = "home", .prepare = section(HomeTabs::Room)},
        {.name = "home-sources", .prepare = section(HomeTabs::Sources)},
        {.name = "home-me", .prepare = section(HomeTabs::Me)},
        {.name = "home-classic", .prepare = classicHome},
        {.name = "announcement", .page = "AnnouncementSheet", .arguments = {{"announcement", announcement}}},
        {.name = "my-rooms",
         .page = "MyRoomsPage",
         .arguments = {{"title", "我的房间"}, {"rooms", QVariantList()}, {"isPublic", false}}},
        {.name = "public-rooms",
         .page = "MyRoomsPage",
         .arguments = {{"title", "大家在看"}, {"rooms", QVariantList()}, {"isPublic", true}}},
        {.name = "screenings", .page = "ScreeningsPage"},
        {.name = "active-rooms", .page = "ActiveRoomsAdminPage"},
        {.name = "open-room", .page = "SourcePickerSheet"},
        {.name = "room-from-link",
         .page = "CreateRoomFromLinkSheet",
         .arguments = {{"link", "https://a.example/page"}}},
        {.name = "create-room-classic", .page = "CreateRoomSheet"},
        {.name = "room-created",
         .page = "RoomCreatedDialog",
         .arguments = {{"title", "房间开好了"},
                       {"message", "把邀请消息发给 TA，输入房间码就能一起看："},
                       {"roomCode", "482913"}}},
        {.name = "playlist-editor",
         .page = "RoomPlaylistEditor",
         .arguments = {{"title", "湖边四季"}, {"playlist", episodes(12)}, {"candidates", episodes(2)}}},
        {.name = "import-to-room",
         .page = "ImportToRoomSheet",
         .arguments = {{"title", "湖上的夜晚"},
                       {"rooms",
                        QVariantList{demoRoom(), QVariantMap{{"room_code", "482913"}, {"name", "小客厅"}}}},
                       {"episodeCount", 12},
                       {"canAppend", true},
                       {"canEdit", true}}},
        {.name = "room-from-source",
         .page = "DetailCreateRoomDialog",
         .arguments = {{"name", "湖边四季"},
                       {"video", QVariantMap()},
                       {"limit", 3},
                       {"canImport", true},
                       {"note", "已选择 12 集，从 第1集 到 第12集"},
                       {"noteIcon", "playlist_play"}}},
        {.name = "pick-episodes",
         .page = "EpisodeSelectionDialog",
         .arguments = {{"names", QStringList(48, "第1集")}, {"current", 2}}},
        {.name = "many-episodes", .page = "TooManyEpisodesDialog", .arguments = {{"episodeCount", 48}}},
        {.name = "rename-episodes", .page = "RenameFormatDialog"},
        {.name = "add-link", .page = "AddLinkSheet"},
        {.name = "share-room",
         .page = "RoomSharePanel",
         .arguments = {{"room", QVariantMap{{"room_code", "482913"},
                                            {"name", "周五电影夜：湖上的夜晚"},
                                            {"owner_username", "demo"}}}}},
        {.name = "maintenance",
         .page = "MaintenanceDialog",
         .arguments = {{"message", "系统正在维护中，请稍后再试"}}},
        {.name = "change-email", .page = "ChangeEmailPage", .arguments = {{"email", "demo@kivora.local"}}},
        {.name = "update", .page = "UpdateSheet", .arguments = newVersion},
        {.name = "settings", .page = "SettingsPage"},
        {.name = "title-style", .page = "HomeTitleStyleSheet"},
        {.name = "theme", .page = "ThemeSettingsPage"},
        {.name = "language", .page = "LanguageSettingsPage"},
        {.name = "about", .page = "AboutPage"},
        {.name = "contact", .page = "ContactSheet"},
        {.name = "crash-log", .page = "CrashLogPage"},
        {.name = "loading-animation", .page = "LoadingAnimationSettingsPage"},
        {.name = "player-settings", .page = "PlayerSettingsPage"},
        {.name = "starter-guide", .page = "StarterGuidePage"},
        {.name = "favorites", .page = "FavoritesPage", .prepare = syncFavorites},
        {.name = "watch-history", .page = "WatchHistoryPage", .prepare = watchSomething},
        {.name = "viewing-archive", .page = "ViewingArchivePage"},
        {.name = "video", .page = "VideoDetailPage", .arguments = {{"video", series()}}},
        {.name = "stickers", .page = "StickerSheet", .prepare = ownStickers},
        {.name = "sticker-store", .page = "StickerStorePage"},
        {.name = "sticker-admin", .page = "GifStickerAdminPage"},
        {.name = "sticker-edit",
         .page = "GifStickerEditDialog",
         .arguments = {{"name", "小猫开心"}, {"url", "https://stickers.kivora.example/cat.gif"}}},
        {.name = "room", .page = "RoomPage", .arguments = {{"room", demoRoom()}}},
        {.name = "room-report",
         .page = "ReportRoomDialog",
         .arguments = {{"roomCode", "520520"}, {"roomName", "周末放映室"}}},
        {.name = "my-reports", .page = "MyReportsPage"},
        {.name = "report-any-room", .page = "ReportRoomDialog"},
        {.name = "room-greeting", .page = "FestivalGreetingDialog"},
        {.name = "room-episodes",
         .page = "EpisodePickerSheet",
         .arguments = {{"episodes", QVariantList{QVariantMap{{"name", "黄昏"}}, QVariantMap{{"name", "夜航"}},
                                                 QVariantMap{{"name", "大结局"}}}},
                       {"currentEpisode", 1},
                       {"canSwitch", true}}},
        {.name = "reactions", .page = "ReactionEmojiEditorPage"},
        {.name = "reaction-add", .page = "ReactionEmojiDialog"},
        {.name = "cast",
         .page = "CastDeviceDialog",
         .arguments = {{"url", "http://127.0.0.1/film.mp4"}, {"title", "湖"}}},
        {.name = "cast-room",
         .page = "RoomCastDialog",
         .arguments = {{"room", QVariantMap()}, {"playingUrl", "http://127.0.0.1/film.mp4"}}},
        {.name = "voice-output", .page = "AudioOutputSheet", .arguments = loudspeakers},
        {.name = "danmaku-settings",
         .page = "DanmakuSettingsSheet",
         .arguments = {{"video", QVariant::fromValue<VanteloDanmuVideoPlayerState*>(nullptr)}}},
        {.name = "danmaku-server", .page = "DanmakuServerSettingsPage"},
        {.name = "speech", .prepare = speechSettings},
        {.name = "bots", .page = "BotSummonSheet", .arguments = {{"candidates", bots}}},
        {.name = "media-logged-out", .page = "EmbyHomePage"},
        {.name = "media-home", .page = "EmbyHomePage", .prepare = mediaServer},
        {.name = "media-accounts", .page = "EmbyAccountsPage", .prepare = mediaServer},
        {.name = "media-account", .page = "EmbyAccountDialog"},
        {.name = "media-library",
         .page = "EmbyLibraryItemsPage",
         .arguments = {{"libraryId", "1"}, {"libraryName", "电影"}, {"collectionType", "movies"}},
         .prepare = mediaServer},
        {.name = "media-film",
         .page = "EmbyMoviePage",
         .arguments = {{"itemId", "1000"}},
         .prepare = mediaServer},
        {.name = "media-series",
         .page = "EmbyItemDetailPage",
         .arguments = {{"itemId", "201"}},
         .prepare = mediaServer},
        {.name = "media-season", .page = "EmbySeriesPage", .arguments = season, .prepare = mediaServer},
        {.name = "media-player",
         .page = "EmbyPlayerPage",
         .arguments = {{"itemId", "1002"}},
         .prepare = mediaServer},
        {.name = "media-search", .page = "EmbySearchPage", .prepare = mediaServer},
        {.name = "media-favorites", .page = "EmbyFavoritesPage", .prepare = mediaServer},
        {.name = "media-long-season", .page = "LongSeasonDialog", .arguments = {{"episodeCount", 12}}},
        {.name = "chats", .page = "ChatListPage"},
        {.name = "chat", .page = "PrivateChatPage", .arguments = chatWithXiaoyu, .prepare = knowsRules},
        {.name = "chat-rules", .page = "CommunityRulesDialog"},
        {.name = "share-to-friends", .page = "ShareToFriendsSheet", .arguments = {{"room", demoRoom()}}},
        {.name = "settlement", .page = "WatchSettlementCard", .arguments = {{"report", watched}}},
    };
    return all;
}
