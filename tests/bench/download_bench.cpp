/*
 * Writes the film and its segments into the media folder of a local service, then lets curl and
 * the client fetch them by turns and prints the best time of each. A download by the client also
 * checks its result, samples the memory while it runs, and deletes its record so that the next run
 * begins anew. The highest sample over both comparisons makes the last line.
 */
#include "app/library/downloads/downloads.h"
#include "app/library/downloads/downloads_controller.h"
#include "service/test_service.h"
#include "tests/support/core_client.h"
#include "tests/support/measuring.h"
#include "tests/support/wait_for.h"

#include <QElapsedTimer>
#include <QGuiApplication>

/// A film of 1 GB over loopback, as one file and as 500 segments, against curl, which fetches the same from
/// the same service in turn with us. The shortest of three runs counts: others may be using the machine.

namespace {

// Has to divide by the number of segments without a rest: 2,000,000 bytes each. Otherwise the
// segments would not add up to the size that is checked after a download.
constexpr qint64 filmSize = 1'000'000'000;
constexpr int segments = 500;
constexpr int runs = 3;

void writeFile(const QString& path, const QByteArray& block, qint64 size) {
    QFile file(path);
    file.open(QIODevice::WriteOnly);
    // The last piece is cut to what is left, and the size then falls to zero or below, which ends
    // the loop. The film takes 953 whole blocks and 707,072 bytes.
    for (; size > 0; size -= block.size())
        file.write(block.left(size));
}

double secondsOf(const std::function<void()>& work) {
    QElapsedTimer timer;
    timer.start();
    work();
    return double(timer.elapsed()) / 1000;
}

/// Waits on the event loop, like the client's own.
void runCurl(const QStringList& arguments) {
    QProcess curl;
    curl.start("curl", QStringList{"-s", "--create-dirs"} + arguments);
    waitUntil([&curl] { return curl.state() == QProcess::NotRunning; }, 120000);
}

// Both times begin far above any real one, so the first run replaces them. The last figure is ours
// divided by curl's: 2.0 s against 1.6 s is 1.25 times.
void compare(const char* what, const std::function<void()>& ours, const std::function<void()>& curls) {
    double we = 1e9;
    double curl = 1e9;
    for (int run = 0; run < runs; ++run) {
        curl = std::min(curl, secondsOf(curls));
        we = std::min(we, secondsOf(ours));
    }
    std::printf("%-28s %5.2f s, curl %5.2f s: %.2f times\n", what, we, curl, we / curl);
    std::fflush(stdout);
}

} // namespace

int main(int argc, char** argv) {
    // Before the application, which chooses its platform when it is made.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication application(argc, argv);
    TestService service;
    const QString media = service.mediaFolder();
    QByteArray block(1 << 20, 'f');
    writeFile(media + "/film.mp4", block, filmSize);
    QByteArray list = "#EXTM3U\n";
    for (int index = 0; index < segments; ++index) {
        writeFile(QStringLiteral("%1/%2.ts").arg(media).arg(index), block, filmSize / segments);
        list += "#EXTINF:4,\n" + QByteArray::number(index) + ".ts\n";
    }
    // The closing line has 15 bytes with its line break. The size must count them, or the end of
    // the list would be cut off.
    writeFile(media + "/list.m3u8", list + "#EXT-X-ENDLIST\n", list.size() + 15);

    // Declared before the client, so the folder is removed only after the client is gone.
    const QTemporaryDir folder;
    CoreClient client(service.origin(), folder.filePath("client"));
    addDownloads(client.context);
    auto& downloads = client.context.get<DownloadsController>();
    const qint64 self = QCoreApplication::applicationPid();
    // Taken with the client already set up, so that its start does not count as memory for
    // downloads.
    const double before = memoryOf(self, "Private_Dirty");
    double most = before;
    const auto download = [&](const QString& name) {
        DownloadWish wish{.url = service.origin() + "/media/" + name};
        waitFor(downloads.downloadEpisode(std::move(wish)));
        // The record of a finished run is deleted below, so the one in front belongs to this
        // download.
        const QString id = downloads.records().front().id;
        const auto episode = downloads.findEpisode(id, 0);
        waitUntil(
            [&] {
                // Sampled whenever the condition is checked; a peak between two checks is not
                // seen.
                most = std::max(most, memoryOf(self, "Private_Dirty"));
                return !isActive(episode->status);
            },
            120000);
        // A download that broke off would look fast, so it ends the bench instead of giving a
        // time.
        if (episode->status != DownloadStatus::completed || episode->totalBytes != filmSize)
            qFatal("not downloaded: %s", qPrintable(episode->errorMessage));
        downloads.deleteRecord(id);
    };
    const QString copy = folder.filePath("curl/");
    compare(
        "1 GB in one file", [&] { download("film.mp4"); },
        [&] {
            runCurl({"-o", copy + "film.mp4", service.origin() + "/media/film.mp4"});
        });
    QFile::remove(copy + "film.mp4");
    // curl itself counts through the brackets, here from 0 to 499, and puts the number in the
    // place of #1 in the file name.
    const QString each = QStringLiteral("%1/media/[0-%2].ts").arg(service.origin()).arg(segments - 1);
    compare(
        "1 GB in 500 segments", [&] { download("list.m3u8"); },
        [&] {
            runCurl({"--parallel", "--parallel-max", "3", "-o", copy + "#1.ts", each});
        });
    std::printf("%-28s %5.1f MiB more than before\n", "memory", most - before);
}
