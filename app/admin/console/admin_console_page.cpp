/*
 * Builds the administration's menu from a fixed table of sections and entries. Each call of
 * sections() filters that table by what the Navigator knows, so an entry shows up only when its
 * page has been registered, and a section that loses all its entries is left out with its heading.
 * The user's rights play no part in this.
 */
#include "app/admin/console/admin_console_page.h"

#include "app/core/navigator.h"

namespace {

// Bare pointers are enough, as the table fills them with string literals, which live as long as
// the program.
struct Entry {
    const char* title;
    const char* subtitle;
    const char* icon;
    // Has to match the registered name letter for letter; an unknown name hides the entry without
    // any message.
    const char* page;
};
struct Section {
    const char* title;
    std::vector<Entry> entries;
};

// Built at the first call and shared from then on. The order here is the order in the menu.
const std::vector<Section>& allSections() {
    static const std::vector<Section> all{
        {"配置",
         {{"应用配置", "", "settings_applications", "AdminAppConfigPage"},
          {"房间 Bot 管理", "配置空房占位、指定房间和模型服务", "smart_toy", "BotAdminPage"},
          {"动态UI管理", "", "dynamic_form", "DynamicUiAdminPage"},
          {"定时放映管理", "配置每日自动开房、开播与首页运营位联动", "schedule_send", "AdminScreeningsPage"},
          {"表情商店管理", "", "emoji_emotions", "GifStickerAdminPage"}}},
        {"内容与举报",
         {{"举报管理（房间）", "", "report", "ReportsAdminPage"},
          {"举报管理（用户）", "", "report", "ReportedUsersAdminPage"},
          {"活跃房间", "", "analytics", "ActiveRoomsAdminPage"}}},
        {"数据与统计",
         {{"访问统计", "", "analytics", "VisitStatsPage"},
          {"用户运营分析", "", "monitor_heart", "ObservabilityDashboardPage"},
          {"用户注册统计", "查看每日注册人数等详细信息", "analytics", "RegistrationStatsPage"}}},
        {"用户与房间",
         {{"账号注销管理", "", "person_off", "DeletionRequestsAdminPage"},
          {"房间管理", "", "meeting_room", "AdminRoomsPage"},
          {"公告管理", "", "announcement", "AnnouncementsAdminPage"},
          {"用户管理", "", "people_outline", "AdminUsersPage"},
          {"设备封禁管理", "", "block", "DeviceBansAdminPage"},
          {"头衔管理", "", "military_tech", "TitleAdminPage"}}},
        {"运营与商业化",
         {{"版本管理", "", "system_update", "AdminAppVersionsPage"},
          {"调查管理", "", "poll", "SurveyAdminPage"}}}};
    return all;
}

} // namespace

// The property is CONSTANT, so a view is not told of pages registered after it has read the list.
QVariantList AdminConsolePage::sections() const {
    const auto& navigator = app<Navigator>();
    QVariantList shown;
    for (const Section& section : allSections()) {
        QVariantList entries;
        for (const Entry& entry : section.entries)
            if (navigator.knows(QLatin1String(entry.page)))
                entries.append(QVariantMap{{"title", entry.title},
                                           {"subtitle", entry.subtitle},
                                           {"icon", entry.icon},
                                           {"page", entry.page}});
        // Tested after the filter: if neither "AdminAppVersionsPage" nor "SurveyAdminPage" is
        // known, the last section disappears.
        if (!entries.isEmpty())
            shown.append(QVariantMap{{"title", section.title}, {"entries", entries}});
    }
    return shown;
}
