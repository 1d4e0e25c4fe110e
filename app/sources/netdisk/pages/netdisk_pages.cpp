#include "app/sources/netdisk/pages/netdisk_pages.h"

#include "app/core/notices.h"
#include "app/library/video_sources.h"
#include "app/room/making/room_entry.h"
#include "app/sources/netdisk/netdisk_sources.h"
#include "app/sources/netdisk/share_drives.h"

namespace {

Task<> openNetdiskLibraryItem(AppContext& context, LibraryItem item) {
    auto& notices = context.get<Notices>();
    const QString drive = item.text("provider").trimmed();
    const ShareFileEntry file = ShareFileEntry::fromRecord(item.record());
    if (drive.isEmpty() || file.fileId.isEmpty())
        co_return notices.showWarningToast(QStringLiteral("网盘记录缺少文件信息"));
    if (findShareDrive(drive)) {
        const bool canAsk = co_await ensureDriveCredentials(context, drive);
        if (!canAsk)
            co_return;
    }
    NetdiskPlaySource source;
    try {
        Task<NetdiskPlaySource> asking = context.get<NetdiskSourceService>().resolvePlaySource(file, drive);
        source = co_await runWithProgressDialog(context, QStringLiteral("正在获取播放地址"),
                                                std::move(asking), true);
    } catch (const NetdiskError& error) {
        co_return notices.showWarningToast(error.message());
    } catch (const Failure& failure) {
        co_return notices.showErrorToast(QStringLiteral("获取播放地址失败: ") + failure.message());
    }
    const QVariantMap arguments{
        {"drive", drive}, {"file", QVariant::fromValue(file)}, {"source", QVariant::fromValue(source)}};
    co_await context.get<Navigator>().open("ShareFilePlayerPage", arguments);
}

/// Other clients' rooms and records made the drives known already; here they get their doors.
void addSources(VideoSources& sources) {
    for (const ShareDrive& drive : shareDrives()) {
        VideoSource source = *sources.find(drive.id);
        source.links.isOwn = drive.isOwnLink;
        source.links.page = drive.sharePage;
        source.links.hasPasscode = true;
        source.records.open = openNetdiskLibraryItem;
        sources.add(std::move(source));
    }
    VideoSource others = *sources.find("netdisk");
    others.records.open = openNetdiskLibraryItem;
    sources.add(std::move(others));
}

} // namespace

void addNetdiskPages(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/NetdiskPages");
    pages.add("NetdiskParsePage", "NetdiskParsePageView");
    pages.add("NetdiskAccountsPage", "NetdiskAccountsPageView");
    pages.add("Pan123SharePage", "Pan123SharePageView");
    pages.add("TianyiSharePage", "TianyiSharePageView");
    pages.add("Pan115SharePage", "Pan115SharePageView");
    pages.add("ShareFilePlayerPage", "ShareFilePlayerPageView");
    pages.add("ShareQualitySheet", "ShareQualitySheet", Route::Sheet);
    pages.add("DriveCredentialsSheet", "DriveCredentialsSheetView", Route::Sheet);
    pages.add("Pan115CookieDialog", "Pan115CookieDialogView", Route::Dialog);
    pages.add("Pan115LoginPage", "Pan115LoginPageView");
    for (const char* name : {"PanSearchPage", "/pansearch"})
        pages.add(name, "PanSearchPageView");
    pages.add("ShareResultSheet", "ShareResultSheet", Route::Sheet);
    addSources(context.get<VideoSources>());
}
