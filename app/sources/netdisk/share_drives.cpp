#include "app/sources/netdisk/share_drives.h"

#include "app/core/navigator.h"
#include "app/sources/netdisk/drive_share_links.h"
#include "app/sources/netdisk/netdisk_sources.h"
#include "app/sources/netdisk/pan115_shares.h"
#include "app/sources/netdisk/pan123_client.h"
#include "app/sources/netdisk/pan123_shares.h"
#include "app/sources/netdisk/tianyi_shares.h"

namespace {

Task<NetdiskPlaySource> findPan123Source(AppContext& context, ShareFileEntry file) {
    const DriveAccount account = co_await context.get<DriveCredentials>().account("pan123");
    const NetdiskPlaySource source = co_await context.get<Pan123Client>().getPlaySource(file, account);
    co_return source;
}

Task<NetdiskPlaySource> findPan115Source(AppContext& context, ShareFileEntry file) {
    return context.get<NetdiskSourceService>().resolvePlaySource(file, "pan115");
}

Task<NetdiskPlaySource> findTianyiSource(AppContext& context, ShareFileEntry file) {
    return context.get<NetdiskSourceService>().resolvePlaySource(file, "tianyi");
}

} // namespace

const std::vector<ShareDrive>& shareDrives() {
    static const std::vector<ShareDrive> drives{
        {.id = "pan123",
         .name = QStringLiteral("123 云盘"),
         .badge = "123",
         .untitledShare = QStringLiteral("123 云盘分享"),
         .sharePage = "Pan123SharePage",
         .isOwnLink = isPan123ShareLink,
         .listShare = listPan123Share,
         .findPlaySource = findPan123Source,
         .credentialsView = "DriveCredentialsSheet",
         .credentialsTitle = QStringLiteral("配置 123 云盘"),
         .accountLabel = QStringLiteral("账号")},
        {.id = "tianyi",
         .name = QStringLiteral("天翼云盘"),
         .badge = QStringLiteral("天"),
         .untitledShare = QStringLiteral("天翼云盘分享"),
         .sharePage = "TianyiSharePage",
         .isOwnLink = isTianyiShareLink,
         .listShare = listTianyiShare,
         .findPlaySource = findTianyiSource,
         .credentialsView = "DriveCredentialsSheet",
         .credentialsTitle = QStringLiteral("配置天翼云盘"),
         .accountLabel = QStringLiteral("手机号")},
        {.id = "pan115",
         .name = QStringLiteral("115 网盘"),
         .badge = "115",
         .untitledShare = QStringLiteral("115网盘分享"),
         .sharePage = "Pan115SharePage",
         .isOwnLink = isPan115ShareLink,
         .listShare = listPan115Share,
         .findPlaySource = findPan115Source,
         .credentialsView = "Pan115CookieDialog"},
    };
    return drives;
}

const ShareDrive* findShareDrive(const QString& id) {
    const auto found = std::ranges::find(shareDrives(), id, &ShareDrive::id);
    return found == shareDrives().end() ? nullptr : &*found;
}

Task<bool> ensureDriveCredentials(AppContext& context, QString drive) {
    auto& credentials = context.get<DriveCredentials>();
    const bool isConfigured = co_await credentials.isConfigured(drive);
    if (isConfigured)
        co_return true;
    co_await configureDriveCredentials(context, drive);
    const bool isNow = co_await credentials.isConfigured(drive);
    co_return isNow;
}

Task<> configureDriveCredentials(AppContext& context, QString drive) {
    const ShareDrive* known = findShareDrive(drive);
    if (!known)
        co_return;
    const QVariantMap arguments{{"drive", drive}};
    co_await context.get<Navigator>().open(known->credentialsView, arguments);
}
