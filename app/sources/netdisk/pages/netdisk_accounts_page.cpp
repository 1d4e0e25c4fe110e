#include "app/sources/netdisk/pages/netdisk_accounts_page.h"

#include "app/core/notices.h"
#include "app/sources/netdisk/drive_credentials.h"
#include "app/sources/netdisk/share_drives.h"
#include "app/sources/quark/quark_drive_client.h"

void NetdiskAccountsPage::opened() {
    drives_.show(knownDrives());
    reload();
}

Task<> NetdiskAccountsPage::reload() {
    std::vector<KnownDrive> drives = co_await loadNetdiskConfiguredFlags(context());
    drives_.show(std::move(drives));
}

Task<> NetdiskAccountsPage::configure(QString drive) {
    // These two have a page of their own to sign in on.
    if (drive == QLatin1String("pan115"))
        co_await app<Navigator>().open("Pan115LoginPage");
    else if (drive == QLatin1String("quark"))
        co_await app<Navigator>().open("QuarkLoginPage");
    else
        co_await configureDriveCredentials(context(), drive);
    co_await reload();
}

Task<> NetdiskAccountsPage::clear(QString drive) {
    const Notices::Question question{.title = QStringLiteral("清除配置"),
                                     .message = QStringLiteral("清除后需要重新填写才能播放该网盘的视频。"),
                                     .confirmLabel = QStringLiteral("清除"),
                                     .cancelLabel = QStringLiteral("取消"),
                                     .isDestructive = true};
    const bool isSure = co_await app<Notices>().confirm(question);
    if (!isSure)
        co_return;
    if (drive == QLatin1String("quark"))
        app<QuarkDriveClient>().logout();
    else
        app<DriveCredentials>().clear(drive);
    co_await reload();
}
