/*
 * Registers shots of the downloads page, empty and filled, and of the episode picker. The filled
 * state is made by asking the real controller for downloads and then overwriting the state of two
 * episodes by hand. The picker's series has the same title and source as the prepared downloads,
 * so both speak of the same record.
 */
#include "tests/shots/shots.h"

#include "app/library/downloads/downloads_controller.h"

namespace {

// The query makes each of the 24 URLs distinct although they all lead to the same film; the third
// ends in ?episode=3.
QVariantList episodes() {
    QVariantList list;
    for (int number = 1; number <= 24; ++number)
        list.append(QVariantMap{{"name", QStringLiteral("第%1集").arg(number)},
                                {"url", demoMedia("lake.mp4") + "?episode=" + QString::number(number)}});
    return list;
}

// The number counts from 0 while the name counts from 1, so number 3 is called 第4集.
void download(DownloadsController& downloads, const QString& title, const QString& cover, int number,
              const QString& url) {
    // The source follows from the title: 夜航 gets a quark address, any other title gets "lake". The
    // record id looked up later depends on this value.
    const DownloadWish wish{.title = title,
                            .sourceVideoUrl = title == QStringLiteral("夜航") ? "quark://7" : "lake",
                            .coverUrl = cover,
                            .episodeNumber = number,
                            .episodeName = QStringLiteral("第%1集").arg(number + 1),
                            .url = url};
    downloads.downloadEpisode(wish);
}

/// Some are there, one is on its way, one is gone from its host, others wait for somebody to go on.
void downloadSomething(AppContext& context) {
    auto& downloads = context.get<DownloadsController>();
    const QString film = demoMedia("lake.mp4");
    download(downloads, QStringLiteral("夜航"), {}, 0, film);
    // Numbers 0 and 1 of the series point to the same film file, while number 2 below asks for a
    // file under another name.
    for (int number = 0; number < 2; ++number)
        download(downloads, QStringLiteral("湖边四季"), demoMedia("lake.jpg"), number, film);
    download(downloads, QStringLiteral("湖边四季"), demoMedia("lake.jpg"), 2, demoMedia("gone.mp4"));
    // Title and source must be the same as in download() above, or the id would name another
    // record and the calls below would miss these episodes.
    const QString id = DownloadsController::recordIdFor(QStringLiteral("湖边四季"), "lake");
    for (const int number : {3, 4, 5}) {
        download(downloads, QStringLiteral("湖边四季"), demoMedia("lake.jpg"), number, film);
        // Paused right after being asked for, so that the three do not run on while the picture is
        // taken.
        downloads.pauseEpisode(id, number);
    }
    // On one machine it would be there before the picture is taken.
    const std::shared_ptr<DownloadEpisode> running = downloads.findEpisode(id, 4);
    // The pointer is used without a check, which holds because the loop above has just asked for
    // number 4. The values are chosen to agree: 210 of 496 segments is about 0.423, so the
    // progress is a fraction of 1.
    running->status = DownloadStatus::downloading;
    running->progressPercent = 0.4237;
    running->downloadedSegments = 210;
    running->totalSegments = 496;
    // Changes number 5 only, so of the three paused episodes number 3 keeps the state that pausing
    // gave it.
    downloads.findEpisode(id, 5)->status = DownloadStatus::resolving;
}

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    const QVariantMap series{{"title", "湖边四季"},
                             {"sourceVideoUrl", "lake"},
                             {"coverUrl", demoMedia("lake.jpg")},
                             {"libraryRecord", QVariantMap()},
                             {"episodes", episodes()}};
    return {
        {.name = "downloads-empty", .page = "OfflineDownloadsPage"},
        {.name = "downloads", .page = "OfflineDownloadsPage", .prepare = downloadSomething},
        {.name = "download-episodes",
         .page = "DownloadEpisodePicker",
         .arguments = series,
         .prepare = downloadSomething},
    };
});

} // namespace
