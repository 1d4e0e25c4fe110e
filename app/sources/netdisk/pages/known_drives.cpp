#include "app/sources/netdisk/pages/known_drives.h"

#include "app/core/navigator.h"
#include "app/library/video_sources.h"
#include "app/sources/netdisk/drive_credentials.h"
#include "app/sources/netdisk/share_drives.h"
#include "app/sources/quark/quark_drive_client.h"

const std::vector<KnownDrive>& knownDrives() {
    static const std::vector<KnownDrive> drives = [] {
        static const QHash<QString, QString> credentials{{"pan123", QStringLiteral("账号和密码")},
                                                         {"tianyi", QStringLiteral("手机号和密码")}};
        const QString code = QStringLiteral("扫码或 Cookie");
        std::vector<KnownDrive> all;
        for (const ShareDrive& drive : shareDrives())
            all.push_back({drive.id, drive.name, drive.badge, credentials.value(drive.id, code)});
        all.push_back({"quark", QStringLiteral("夸克网盘"), QStringLiteral("夸"), code});
        return all;
    }();
    return drives;
}

KnownDrive knownDrive(const QString& id) {
    const auto found = std::ranges::find(knownDrives(), id, &KnownDrive::id);
    return found == knownDrives().end() ? KnownDrive{id, QStringLiteral("网盘"), QStringLiteral("云")}
                                        : *found;
}

Task<std::vector<KnownDrive>> loadNetdiskConfiguredFlags(AppContext& context) {
    std::vector<KnownDrive> drives = knownDrives();
    for (KnownDrive& drive : drives) {
        if (drive.id == QLatin1String("quark")) {
            const QString cookie = co_await context.get<QuarkDriveClient>().currentCookie();
            drive.isConfigured = !cookie.trimmed().isEmpty();
        } else {
            drive.isConfigured = co_await context.get<DriveCredentials>().isConfigured(drive.id);
        }
    }
    co_return drives;
}

QString recognizeShareProvider(const AppContext& context, const QString& link) {
    for (const KnownDrive& drive : knownDrives()) {
        const VideoSource* source = context.get<VideoSources>().find(drive.id);
        if (source && source->takesLink(link) && context.get<Navigator>().knows(source->links.page))
            return drive.id;
    }
    return {};
}

Task<> openDriveShare(AppContext& context, QString drive, QString link, QString passcode, QString titleHint) {
    QVariantMap arguments{{"link", link}, {"passcode", passcode}};
    if (findShareDrive(drive))
        arguments.insert("titleHint", titleHint);
    const QString page = context.get<VideoSources>().find(drive)->links.page;
    co_await context.get<Navigator>().open(page, arguments);
}

Task<> openFoundShare(AppContext& context, QString link, QString titleHint) {
    QString drive = recognizeShareProvider(context, link);
    if (drive.isEmpty())
        drive = QStringLiteral("quark");
    co_await openDriveShare(context, drive, link, {}, titleHint);
}
