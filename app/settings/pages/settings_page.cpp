/*
 * Answers the rows of the settings hub from the app-wide stores and hands the person's choices on
 * to them. The page keeps no copy of a setting: its getters ask the stores anew, and opened()
 * passes the stores' signals on as changed, which makes the view read again. Steps that must wait,
 * such as a dialog or a save, run as tasks that the invokable methods start and leave to
 * themselves, so these tasks report their own outcome.
 */
#include "app/settings/pages/settings_page.h"

#include "app/account/sign_out.h"
#include "app/core/app_config_provider.h"
#include "app/core/auth_session.h"
#include "app/core/notices.h"
#include "app/settings/home_settings_provider.h"
#include "app/settings/pages/publisher.h"
#include "app/settings/player_settings_provider.h"
#include "app/settings/plugin_settings.h"
#include "app/ui/overlays/text_question.h"
#include "platform/text/log.h"

// One signal serves all the properties that can change, so a change in one of these four stores
// makes the view read every one of them again.
void SettingsPage::opened() {
    connect(&app<AuthSession>(), &AuthSession::changed, this, &SettingsPage::changed);
    connect(&app<HomeSettingsProvider>(), &HomeSettingsProvider::changed, this, &SettingsPage::changed);
    connect(&app<PlayerSettingsProvider>(), &PlayerSettingsProvider::changed, this, &SettingsPage::changed);
    connect(&app<PluginSettings>(), &PluginSettings::changed, this, &SettingsPage::changed);
    const auto& session = app<AuthSession>();
    logLine(QStringLiteral("Settings page: userId=%1, isAdmin=%2")
                .arg(session.userId())
                .arg(session.isAdmin() ? QStringLiteral("true") : QStringLiteral("false")));
}

// Holds for a signed-in person with a name, once the page is registered. openProfile() repeats
// none of these checks, so its row must depend on this.
bool SettingsPage::canOpenProfile() const {
    const auto& session = app<AuthSession>();
    return session.userId() && !session.username().isEmpty() && app<Navigator>().knows("UserProfilePage");
}

bool SettingsPage::offersResourceHall() const { return app<HomeSettingsProvider>().offersResourceHall(); }

bool SettingsPage::offersRoom() const { return app<HomeSettingsProvider>().offersRoom(); }

bool SettingsPage::offersEmby() const {
    // The tab is there before the service has said anything; the switch for it is not.
    const auto& config = app<AppConfigProvider>();
    // Debug mode stands in for the service's switch, but not for the tab: that must be on offer
    // either way.
    return app<HomeSettingsProvider>().offersEmby() &&
           (config.isDebugModeActive() || config.isFeatureEnabled(QStringLiteral("emby"), false));
}

bool SettingsPage::offersAnime() const { return app<HomeSettingsProvider>().offersAnime(); }

int SettingsPage::playerCore() const { return int(app<PlayerSettingsProvider>().playerCore()); }

QString SettingsPage::danmakuServer() const { return app<PlayerSettingsProvider>().danmakuServer().baseUrl; }

bool SettingsPage::isPluginMirrorEnabled() const { return app<PluginSettings>().isMirrorEnabled(); }

QString SettingsPage::rightsNotice() const { return Publisher(context()).rightsNotice; }

void SettingsPage::openProfile() {
    const auto& session = app<AuthSession>();
    app<Navigator>().open("UserProfilePage",
                          {{"userId", session.userId()}, {"username", session.username()}});
}

// A setter answers false when it refuses the change, and the tab then stays as it was. The chain
// ends in Anime without testing for it, so a new Tab needs a branch of its own or it would switch
// Anime.
void SettingsPage::setTabShown(Tab tab, bool isShown) {
    auto& tabs = app<HomeSettingsProvider>();
    const bool isDone = tab == ResourceHall ? tabs.setShowResourceHall(isShown)
                        : tab == Room       ? tabs.setShowRoom(isShown)
                        : tab == Emby       ? tabs.setShowEmby(isShown)
                                            : tabs.setShowAnime(isShown);
    if (!isDone)
        app<Notices>().showSnackBar(
            tab == ResourceHall ? inLanguage({QStringLiteral("至少保留一个功能页面"),
                                              QStringLiteral("At least one feature page must be kept")})
                                : inLanguage({QStringLiteral("至少需要保留一个页面"),
                                              QStringLiteral("At least one page must be kept")}));
}

// The number is cast unchecked, so the view has to keep to those of PlayerCore, 0 to 2.
void SettingsPage::choosePlayerCore(int core) {
    app<PlayerSettingsProvider>().setPlayerCore(PlayerCore(core));
}

Task<> SettingsPage::setPluginMirrorEnabled(bool isOn) {
    app<PluginSettings>().setMirrorEnabled(isOn);
    // The message comes after the save, not merely after the switch has moved.
    co_await app<Preferences>().saved();
    app<Notices>().showSnackBar(isOn ? QStringLiteral("已启用镜像加速") : QStringLiteral("已禁用镜像加速"));
}

// Nobody waits for this task. It tells of a failure itself, and it takes the path by value, so the
// text outlives this call.
void SettingsPage::openWebPage(const QString& path) { openPublisherPage(context(), path); }

void SettingsPage::openAdminConsole() {
    logLine(QStringLiteral("进入管理员控制台"));
    app<Navigator>().open("AdminConsolePage");
}

Task<> SettingsPage::openDebugCodeDialog() {
    TextQuestion question{
        .title = inLanguage({QStringLiteral("输入调试代码"), QStringLiteral("Input Debug Code")}),
        .message = inLanguage({QStringLiteral("请输入开发者提供的调试代码，用于排查特定问题"),
                               QStringLiteral("Please enter the debug code provided by the developer for "
                                              "troubleshooting specific issues")}),
        .hint = QStringLiteral("输入调试代码")};
    const std::optional<QString> code = co_await askForText(app<Navigator>(), std::move(question));
    // No value means that the dialog was left, which ends this without a word; a text that was
    // entered goes on to the check.
    if (!code)
        co_return;
    // Spaces and line breaks around the entry do not count. A "debug_code" in the preferences
    // takes the place of the built-in one and is compared as it is stored.
    if (code->trimmed() != app<Preferences>().text("debug_code").value_or(QStringLiteral("青山绿水长流"))) {
        app<Notices>().showErrorToast(QStringLiteral("调试代码无效"));
        co_return;
    }
    try {
        co_await activateDebugMode();
        app<Notices>().showSuccessToast(QStringLiteral("调试模式已激活"));
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(QStringLiteral("调试模式激活失败: ") + failure.message());
    }
}

// Turns on debug mode and three features, then shows the resource hall's tab. The task ends after
// the save, so the success toast of openDebugCodeDialog() follows it, and a Failure on the way
// ends up in that method's catch.
Task<> SettingsPage::activateDebugMode() {
    auto& config = app<AppConfigProvider>();
    config.setDebugModeActive();
    for (const char* feature : {"resource_hall", "video_parser", "public_rooms"})
        config.enableFeatureOnAllPlatforms(QLatin1String(feature));
    auto& tabs = app<HomeSettingsProvider>();
    // Names the resource hall alone; the other fields keep the defaults of their type.
    tabs.applyTabVisibility({.resourceHall = true});
    tabs.save();
    co_await app<Preferences>().saved();
}

// The leading :: picks the free function. Without it the name would find this member, which takes
// no context.
Task<> SettingsPage::confirmLogout() { return ::confirmLogout(context()); }
