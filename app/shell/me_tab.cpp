#include "app/shell/me_tab.h"

#include "app/core/app_config_provider.h"
#include "app/core/auth_session.h"
#include "app/core/crash_log_service.h"
#include "app/core/locale_notifier.h"
#include "app/core/version.h"
#include "app/me/check_in.h"
#include "app/server_content/announcements/announcements.h"
#include "platform/text/log.h"
#include "platform/text/versions.h"

void MeTab::opened() {
    connect(&app<AppConfigProvider>(), &AppConfigProvider::changed, this, &MeTab::readDestinations);
    connect(&app<LocaleNotifier>(), &LocaleNotifier::changed, this, &MeTab::readDestinations);
    readDestinations();
    app<CheckIn>().refresh();
    app<Announcements>().refresh();
    checkForUpdate();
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
    if (groups == groups_ && others == others_ && shortcuts == shortcuts_)
        return;
    groups_ = groups;
    others_ = others;
    shortcuts_ = shortcuts;
    emit destinationsChanged();
}

QString MeTab::updateText() const {
    return latestRelease_
               ? QStringLiteral("v%1 → v%2").arg(QLatin1String(kivoraVersion), latestRelease_->version)
               : QString();
}

Task<> MeTab::checkForUpdate() {
    try {
        const UpdateManifest latest = co_await app<AppUpdate>().fetchManifest();
        if (compareVersions(latest.version, CrashLogService::appVersionText()) <= 0)
            co_return;
        latestRelease_ = latest;
        emit latestReleaseChanged();
    } catch (const Failure& failure) {
        logLine(QStringLiteral("检查更新失败: ") + failure.message());
    }
}

void MeTab::openUpdateDialog() {
    if (latestRelease_)
        app<AppUpdate>().showUpdateDialog(*latestRelease_);
}

Task<> MeTab::refreshAccount() {
    setRefreshing(true);
    const Task<> checkIn = app<CheckIn>().refresh();
    const Task<> announcements = app<Announcements>().refresh();
    co_await app<AuthSession>().refreshUserInfo();
    co_await checkIn;
    co_await announcements;
    setRefreshing(false);
}

void MeTab::setRefreshing(bool isRefreshing) {
    isRefreshing_ = isRefreshing;
    emit isRefreshingChanged();
}
