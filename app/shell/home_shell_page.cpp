/*
 * Runs the home page: the tabs it offers, the work done at its start and the dialog that closes it
 * for maintenance. Changed home settings or language lead to readTabs(), a changed configuration
 * to followMaintenance(). initializeApp() gets the page ready with the configuration at hand, and
 * the fetch that follows applies the server's features once more. selectedTab_ is an index into
 * tabs_, so whoever replaces the list must also settle the index before tabsChanged() goes out.
 */
#include "app/shell/home_shell_page.h"

#include "app/core/client_identity.h"
#include "app/core/home_tabs.h"
#include "app/core/locale_notifier.h"
#include "app/core/quiet_moments.h"
#include "app/server_content/surveys/surveys.h"
#include "app/settings/home_settings_provider.h"
#include "app/social/unread_message_counter.h"
#include "platform/text/log.h"

namespace {
const QString roomTab = QStringLiteral("RoomListPage");
}

void HomeShellPage::opened() {
    popups_ = std::make_unique<AnnouncementPopups>(context());
    // Made before anything can call followMaintenance(), which uses the timer without checking for
    // null.
    maintenanceWatch_ = std::make_unique<Timer>(app<Clock>(), [this] { refreshConfiguration(); });
    connect(&app<HomeSettingsProvider>(), &HomeSettingsProvider::changed, this, &HomeShellPage::readTabs);
    connect(&app<LocaleNotifier>(), &LocaleNotifier::changed, this, &HomeShellPage::readTabs);
    connect(&app<HomeTabs>(), &HomeTabs::homeTabRequested, this, &HomeShellPage::selectTabOfSection);
    connect(&app<AppConfigProvider>(), &AppConfigProvider::changed, this, &HomeShellPage::followMaintenance);
    // Has to come before initializeApp(), whose starter guide looks for the room tab in tabs_.
    readTabs();
    initializeApp();
}

void HomeShellPage::selectTabOfSection(int section) {
    // Pages stand in order of preference: without a CmsSourcePage tab, Sources opens
    // ToolsCenterPage. An unknown section gives an empty list, and when nothing matches the
    // selection stays.
    const QMap<int, QStringList> pages{{HomeTabs::Room, {roomTab}},
                                       {HomeTabs::Sources, {"CmsSourcePage", "ToolsCenterPage"}},
                                       {HomeTabs::Me, {"MePage"}}};
    for (const QString& page : pages[section]) {
        const auto tab = std::ranges::find(tabs_, page, &ShellDestination::page);
        if (tab != tabs_.end())
            return selectTab(int(tab - tabs_.begin()));
    }
}

void HomeShellPage::readTabs() {
    const ShellDestinations tabs = offeredDestinations(context(), ShellPlace::tab);
    if (tabs == tabs_)
        return;
    // The person stays on the tab that is open, wherever it stands now.
    const auto selected = std::ranges::find(tabs, selectedPage(), &ShellDestination::page);
    // If the third tab is open and one before it goes, the index moves from 2 to 1. If the open
    // page itself is gone, the index stays while it is in range, and otherwise the first tab
    // opens.
    if (selected != tabs.end())
        selectedTab_ = int(selected - tabs.begin());
    else if (selectedTab_ >= tabs.size())
        selectedTab_ = 0;
    // Replaced only now, because the search above asks for the page selected in the old list.
    tabs_ = tabs;
    emit tabsChanged();
}

QVariantList HomeShellPage::groups() const {
    QVariantList browse;
    QVariantList workspace;
    // Each entry carries its place in tabs_, not in its group, so that it suits selectTab().
    for (int index = 0; index < tabs_.size(); ++index) {
        const ShellDestination& tab = tabs_[index];
        (tab.page == "ToolsCenterPage" || tab.page == "MePage" ? workspace : browse)
            .append(QVariantMap{{"index", index}, {"destination", QVariant::fromValue(tab)}});
    }
    const auto& language = app<LocaleNotifier>();
    QVariantList groups;
    if (!browse.isEmpty())
        groups.append(QVariantMap{{"title", language.text("浏览", "Browse")}, {"entries", browse}});
    if (!workspace.isEmpty())
        groups.append(QVariantMap{{"title", language.text("工作区", "Workspace")}, {"entries", workspace}});
    return groups;
}

void HomeShellPage::selectTab(int index) {
    if (index < 0 || index >= tabs_.size())
        return;
    selectedTab_ = index;
    emit tabsChanged();
    // Choosing the room tab while it is open counts as well, since nothing above compares the
    // index with the current one.
    if (selectedPage() == roomTab)
        app<HomeTabs>().bumpRoomTabSelectToken();
}

Task<> HomeShellPage::initializeApp() {
    auto& config = app<AppConfigProvider>();
    // Held and not awaited outright, so that the wait below can give up after a second.
    const Task<bool> ready = config.ensureInitialized();
    // A copy from the last start is good enough to begin with, and so are the defaults when there is none
    // and the service takes its time.
    if (config.revision() == 0)
        co_await doneWithin(app<Clock>(), ready, 1s);
    applyServerFeatures();
    isInitialized_ = true;
    emit isInitializedChanged();

    // Neither this nor the next call is awaited, so a slow answer to them does not hold up the
    // steps below.
    refreshConfiguration();
    learnWhoThisIs();
    app<UnreadMessageCounter>().startPolling();
    // From here the steps run in turn. A Failure while reporting is caught in there, so the survey
    // and the announcements still get their chance.
    co_await reportUsageStats();
    co_await showActiveSurvey(context());
    popups_->showPopupAnnouncements();
}

Task<> HomeShellPage::refreshConfiguration() {
    auto& config = app<AppConfigProvider>();
    co_await config.ensureInitialized();
    // Nobody waits an hour to learn that the service is back.
    co_await config.fetchFromServer(isClosedForMaintenance());
    applyServerFeatures();
}

Task<> HomeShellPage::learnWhoThisIs() {
    auto& session = app<AuthSession>();
    // Waits 2, 4, 8 seconds and so on between attempts, with no upper limit, until the id is known
    // or the session is signed out. Maintenance is then looked at again, because administrators
    // are let past it.
    for (milliseconds pause = 2s; session.isSignedIn() && session.userId() == 0; pause *= 2) {
        co_await session.refreshUserInfo();
        if (session.userId() == 0)
            co_await app<Clock>().wait(pause);
        else
            followMaintenance();
    }
}

void HomeShellPage::applyServerFeatures() {
    auto& config = app<AppConfigProvider>();
    // refreshConfiguration() ends in this method too, so the features are switched on again after
    // a fetch.
    if (config.isDebugModeActive())
        for (const char* feature : {"video_player", "video_parser", "webdav", "pan_search", "live_parser",
                                    "universal_spider", "anime_search", "user_reviews"})
            config.enableFeatureOnAllPlatforms(QLatin1String(feature));
    followMaintenance();
    checkStarterGuide();
}

bool HomeShellPage::isClosedForMaintenance() const {
    // Only the JSON boolean true closes the page; the text "true" does not.
    return app<AppConfigProvider>().valueAtPath("maintenance_mode") == Json(true) &&
           !app<AuthSession>().isAdmin();
}

Task<> HomeShellPage::followMaintenance() {
    if (!isClosedForMaintenance()) {
        maintenanceWatch_->stop();
        if (maintenance_)
            maintenance_->close();
        co_return;
    }
    // Several callers lead here while the dialog is up, and one dialog is enough. One that is
    // already closing does not count.
    if (maintenance_ && !maintenance_->isClosing())
        co_return;
    auto& moments = app<QuietMoments>();
    const Task<bool> moment = noticing_(moments.next());
    // Must be asked before the await, after which the moment is done in either case. If there was
    // a wait, the maintenance may be over, so the configuration is fetched anew and its applying
    // leads back here for a fresh decision.
    const bool isNow = moment.isDone();
    if (!co_await moment)
        co_return;
    // It may have taken an evening.
    if (!isNow)
        co_return co_await refreshConfiguration();
    const QString message = app<AppConfigProvider>().value("maintenance_message").toString();
    auto& navigator = app<Navigator>();
    navigator.show("MaintenanceDialog",
                   {{"message", message.isEmpty() ? QStringLiteral("系统正在维护中，请稍后再试") : message}});
    // Taken right after show(), while the dialog is still the topmost thing, so that it can be
    // closed later.
    maintenance_ = navigator.top();
    moments.holdHandsBack();
    // Looks again each minute. The first branch stops this once the page is open again.
    maintenanceWatch_->every(1min);
}

void HomeShellPage::checkStarterGuide() {
    auto& preferences = app<Preferences>();
    const auto say = [](const char* what) { logLine(QStringLiteral("新手引导: ") + what); };
    // Runs after each refresh, and the mark is set only when the tab is really switched. A missing
    // playlist or room tab therefore just puts the guide off.
    if (preferences.boolean("starter_guide_shown").value_or(false))
        return say("已展示过（starter_guide_shown=true），跳过");
    const Json& playlist = app<AppConfigProvider>().valueAtPath("starter_playlist");
    if (!playlist.is_array() || playlist.empty())
        return say("starter_playlist 未配置或为空，跳过");
    const auto room = std::ranges::find(tabs_, roomTab, &ShellDestination::page);
    if (room == tabs_.end())
        return say("房间 tab 未启用，跳过");
    say("条件满足，切换到房间 tab");
    // Set directly and not through selectTab(), so the room tab's select token is not bumped.
    selectedTab_ = int(room - tabs_.begin());
    emit tabsChanged();
    preferences.set("starter_guide_shown", true);
}

Task<> HomeShellPage::reportUsageStats() {
    try {
        const ClientIdentity identity = co_await ClientIdentity::current();
        Json report{{"app_version", identity.appVersion},
                    {"device_info", identity.computerName},
                    {"os_version", identity.osText},
                    {"platform", identity.platform}};
        // Left out of the report when unknown. The log line below shows only its first 16
        // characters.
        if (identity.deviceId)
            report["device_id"] = *identity.deviceId;
        logLine(QStringLiteral("发送使用统计数据: %1 %2 v%3 device_id=%4")
                    .arg(identity.platform, identity.osText, identity.appVersion,
                         identity.deviceId ? identity.deviceId->left(16) + "..." : QStringLiteral("null")));
        const ApiBody body(report);
        const HttpReply reply = co_await app<AuthSession>().sendAuthorized("/api/usage/record", "POST", body);
        // Thrown into the catch below, so a refused report ends like a failed connection: logged,
        // and not passed to the caller.
        if (reply.status != 200)
            throw Failure(QStringLiteral("服务器响应错误: %1\n%2").arg(reply.status).arg(reply.text()));
        logLine(QStringLiteral("使用统计记录成功"));
    } catch (const Failure& failure) {
        logLine(QStringLiteral("记录使用统计失败: ") + failure.message());
    }
}
