/*
 * Chooses by a file's name how to open it: videos go to the player, images to a viewer, sub-titles
 * to a dialog with their link, and the rest get a notice. What lies beside the file is read from
 * folder_, which the page shares and may move elsewhere while a task waits, so folder facts needed
 * later are copied first. Videos and images take neighbours along as arguments of the next screen.
 * Watching ends with watched().
 */
#include "app/sources/quark_browser/drive_opener.h"

#include "app/core/notices.h"
#include "app/sources/quark/matching_subtitles.h"
#include "app/sources/quark/quark_drive_client.h"
#include "app/sources/quark/share_links.h"
#include "app/ui/overlays/run_cancellable.h"
#include "platform/text/log.h"

#include <QClipboard>
#include <QGuiApplication>

Task<> DriveOpener::open(QuarkEntry file) {
    const QString name = file.name();
    if (isPlayableName(name))
        co_return co_await playVideo(file);
    switch (quarkFileKind(name)) {
    case QuarkFileKind::image:
        co_return co_await openImage(file);
    case QuarkFileKind::subtitle:
        co_return co_await showSubtitleLink(file);
    default:
        break;
    }
    const Notices::Question news{
        .title = QStringLiteral("无法打开此文件"),
        .message = QStringLiteral("「%1」不是支持的格式，当前仅支持视频、图片和字幕文件。").arg(name),
        .confirmLabel = QStringLiteral("确定")};
    co_await page_.context().get<Notices>().inform(news);
}

Task<QVariantList> DriveOpener::subtitlesFor(QuarkEntry video) {
    // The sub-titles are copied out of the folder before anything is awaited, so the indexes used
    // further down keep pointing at the same files.
    const std::vector<QuarkEntry> all = subtitlesAmong(folder_.contents().others);
    const std::vector<QuarkEntry> subtitles = findMatchingSubtitles(video, all);
    const QString text = subtitles.size() == all.size() ? QStringLiteral("正在获取%1个字幕文件链接...")
                                                        : QStringLiteral("正在获取%1个匹配字幕文件链接...");
    auto& clock = page_.context().get<Clock>();
    // The deadline is worked out once, before the first request, so all the sub-titles share one
    // span of patience instead of each getting its own.
    const auto fetch = [&drive = page_.context().get<QuarkDriveClient>(), &clock,
                        latest = clock.elapsed() + patienceForSubtitles](QuarkEntry subtitle, CancelToken) {
        return subtitleLink(drive, clock, subtitle.fid(), latest);
    };
    const auto fetching =
        runCancellable(page_.context().get<Navigator>(), text.arg(subtitles.size()), 4, subtitles, fetch);
    const PartialResults<QString> links = co_await fetching;
    // A sub-title without a link is only logged; the video still opens with the others.
    for (const auto& leftOut : links.leftOut)
        logLine(QStringLiteral("获取字幕直链失败: ") + subtitles[leftOut.place].name() + " (" +
                leftOut.reason + ')');
    QVariantList found;
    for (size_t index = 0; index < links.results.size(); ++index) {
        // Results are packed without gaps, and places leads back to the request. If the second of
        // three sub-titles fails, places holds 0 and 2, so index 1 belongs to subtitles[2].
        const QuarkEntry& subtitle = subtitles[links.places[index]];
        found.append(QVariantMap{{"url", links.results[index]},
                                 {"name", subtitle.name()},
                                 {"fid", subtitle.fid()},
                                 {"type", quarkNameExtension(subtitle.name())}});
    }
    co_return found;
}

Task<> DriveOpener::playVideo(QuarkEntry video) {
    // Read before the wait for sub-titles: by the time the player opens, the person may be in
    // another folder.
    const QString folderId = folder_.id();
    const QString folderName = folder_.name();
    const QVariantList subtitles = co_await subtitlesFor(video);
    const QVariantMap arguments{
        {"fid", video.fid()}, {"subtitles", subtitles}, {"folderId", folderId}, {"folderName", folderName}};
    co_await page_.context().get<Navigator>().open("QuarkVideoPage", arguments);
    emit watched();
}

Task<> DriveOpener::playElsewhere(QuarkEntry video) {
    // The video need not lie in folder_, so its parent comes from its own record, and no
    // sub-titles are taken from the folder on screen.
    const QVariantMap arguments{{"fid", video.fid()}, {"folderId", textAt(video.record(), "pdir_fid")}};
    co_await page_.context().get<Navigator>().open("QuarkVideoPage", arguments);
    emit watched();
}

Task<> DriveOpener::showSubtitleLink(QuarkEntry file) {
    auto& drive = page_.context().get<QuarkDriveClient>();
    const auto fetch = [&drive, file](CancelToken) { return drive.directDownloadUrl(file.fid()); };
    try {
        const auto fetching =
            runCancellable(page_.context().get<Navigator>(), QStringLiteral("正在获取字幕链接..."), fetch);
        const QString url = co_await fetching;
        const QVariantMap arguments{{"name", file.name()}, {"url", url}};
        const QVariant isWanted =
            co_await page_.context().get<Navigator>().open("QuarkSubtitleLinkDialog", arguments);
        // A dialog closed without an answer gives an empty QVariant, which counts as false and
        // leaves the clipboard alone.
        if (!isWanted.toBool())
            co_return;
        QGuiApplication::clipboard()->setText(url);
        page_.context().get<Notices>().showSnackBar(QStringLiteral("已复制到剪贴板"));
    } catch (const Failure& failure) {
        page_.context().get<Notices>().showSnackBar(QStringLiteral("获取字幕文件直链出错: ") +
                                                    failure.message());
    }
}

Task<> DriveOpener::openImage(QuarkEntry image) {
    QVariantList images;
    int index = 0;
    for (const QuarkEntry& file : folder_.contents().others) {
        if (quarkFileKind(file.name()) != QuarkFileKind::image)
            continue;
        // Compared before the append, so the size is the place this image is about to get among
        // the images alone. With a text file, then two pictures, the second picture gets index 1.
        if (file == image)
            index = int(images.size());
        images.append(QVariant::fromValue(file));
    }
    const QVariantMap arguments{{"images", images}, {"index", index}};
    co_await page_.context().get<Navigator>().open("QuarkImageViewer", arguments);
}
