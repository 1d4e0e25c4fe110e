#include "app/sources/quark/pages/quark_pages.h"

#include "app/core/navigator.h"
#include "app/core/outside_addresses.h"
#include "app/library/video_sources.h"
#include "app/sources/quark/quark_drive_client.h"
#include "platform/text/url_text.h"

namespace {

Task<> openQuarkLibraryItem(AppContext& context, LibraryItem item) {
    const QVariantMap arguments{{"fid", item.videoUrl().remove(QStringLiteral("quark://personal/"))},
                                {"folderId", item.text("folderId")},
                                {"folderName", item.text("folderName")}};
    co_await context.get<Navigator>().open("QuarkVideoPage", arguments);
}

VideoSource quarkSource(const AppContext& context) {
    VideoSource drive{.id = "quark",
                      .name = QStringLiteral("夸克网盘"),
                      .icon = "cloud",
                      .tone = "drive",
                      .scheme = "quark://"};
    drive.links.isOwn = [&context](const QString& link) {
        return link.contains(urlHost(OutsideAddresses::quarkWebOrigin)) ||
               parseQuarkShareLink(QuarkHosts::of(context).linkOrigins(), link);
    };
    drive.links.page = QStringLiteral("QuarkSharePage");
    drive.links.hasPasscode = true;
    drive.records.open = openQuarkLibraryItem;
    drive.renewal.kind = QStringLiteral("quark");
    drive.renewal.name = QStringLiteral("夸克");
    return drive;
}

} // namespace

void addQuarkPages(AppContext& context) {
    const PagesOf pages(context.get<Navigator>(), "Kivora/QuarkPages");
    for (const char* name : {"QuarkLoginPage", "/quark_login"})
        pages.add(name, "QuarkLoginPageView");
    pages.add("QuarkVideoPage", "QuarkVideoPageView");
    pages.add("QuarkSubtitlePicker", "QuarkSubtitlePickerView", Route::Dialog);
    context.get<VideoSources>().add(quarkSource(context));
}
