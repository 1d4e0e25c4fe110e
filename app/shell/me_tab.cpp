/*
 * Fills the lists of the "me" section from the table of destinations and reloads the account on
 * request. readDestinations() runs at the start and after each change of configuration or
 * language, and signals only if a list differs. refreshAccount() holds isRefreshing_ for as long
 * as its three requests take.
 */
#include "app/shell/me_tab.h"

#include "app/core/app_config_provider.h"
#include "app/core/auth_session.h"
#include "app/core/locale_notifier.h"
#include "app/me/check_in.h"
#include "app/server_content/announcements/announcements.h"
#include "app/update/app_update.h"

void MeTab::opened() {
    connect(&app<AppConfigProvider>(), &AppConfigProvider::changed, this, &MeTab::readDestinations);
    connect(&app<LocaleNotifier>(), &LocaleNotifier::changed, this, &MeTab::readDestinations);
    readDestinations();
    app<CheckIn>().refresh();
    app<Announcements>().refresh();
    app<AppUpdate>().lookForNewer();
}

void MeTab::readDestinations() {
    const struct {
        ShellPlace place;
        QString title;
        QString englishTitle;
    } places[] = {
        {ShellPlace::meCommunity, "社区", "Community"},
        {ShellPlace::meBenefits, "福利", "Benefits"},
    };
    QVariantList groups;
    for (const auto& [place, title, englishTitle] : places)
        if (const auto rows = offeredDestinations(context(), place); !rows.isEmpty())
            groups.append(QVariantMap{{"title", app<LocaleNotifier>().text(title, englishTitle)},
                                      {"rows", asModel(rows)}});
    const QVariantList others = asModel(offeredDestinations(context(), ShellPlace::meOther));
    const QVariantList shortcuts = asModel(offeredDestinations(context(), ShellPlace::meShortcut));
    // Comparing by value keeps the view from rebuilding its lists when a new configuration changes
    // nothing that is shown here.
    if (groups == groups_ && others == others_ && shortcuts == shortcuts_)
        return;
    groups_ = groups;
    others_ = others;
    shortcuts_ = shortcuts;
    emit destinationsChanged();
}

Task<> MeTab::refreshAccount() {
    setRefreshing(true);
    // Also when a newer look at the check-in has replaced this one.
    const Finally over(this, [this] { setRefreshing(false); });
    // The check-in and the announcements are started before the first wait, so the three requests
    // overlap; the awaits below only collect their ends, and the slowest decides how long the
    // refresh lasts.
    const Task<> checkIn = app<CheckIn>().refresh();
    const Task<> announcements = app<Announcements>().refresh();
    co_await app<AuthSession>().refreshUserInfo();
    co_await checkIn;
    co_await announcements;
}

void MeTab::setRefreshing(bool isRefreshing) {
    isRefreshing_ = isRefreshing;
    emit isRefreshingChanged();
}
