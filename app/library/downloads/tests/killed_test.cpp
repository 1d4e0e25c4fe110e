/*
 * Kills a client process at ever later moments and checks that one last undisturbed run still
 * leaves the same files as a run that was never killed. The second test starts its own test binary
 * again as a child, with the disabled test as the only one to run, and hands it the profile folder
 * and the address of the host through environment variables. The host lives in the parent, so it
 * outlasts each kill, and its list of requests shows when the child has begun to ask.
 */
#include "app/library/downloads/downloads.h"
#include "app/library/downloads/downloads_controller.h"
#include "app/library/downloads/tests/film_host.h"
#include "tests/support/core_client.h"
#include "tests/support/wait_for.h"

#include <QCoreApplication>
#include <QDirIterator>
#include <QProcess>
#include <gtest/gtest.h>

namespace {

constexpr int episodes = 10;

/// What lies in the folders of the downloads, whichever profile they are in.
QMap<QString, QByteArray> downloadsOf(const QTemporaryDir& profile) {
    QMap<QString, QByteArray> files;
    const QString folder = profile.filePath("downloads");
    for (QDirIterator all(folder, QDir::Files, QDirIterator::Subdirectories); all.hasNext();) {
        QFile file(all.next());
        file.open(QIODevice::ReadOnly);
        // The name counts from the downloads folder and the path of the profile is cut out of the
        // content, or two profiles could not be equal where a file names whole paths.
        files[file.fileName().mid(folder.size())] = file.readAll().replace(profile.path().toUtf8(), "");
    }
    return files;
}

} // namespace

/// The client that the test below starts and kills.
TEST(Killed, DISABLED_Client) {
    CoreClient client("http://127.0.0.1:9", qEnvironmentVariable("KIVORA_TEST_PROFILE"));
    addDownloads(client.context);
    auto& downloads = client.context.get<DownloadsController>();
    for (int number = 0; number < episodes; ++number) {
        const QString film = number % 2 ? "/%1/list.m3u8" : "/%1.mp4";
        DownloadWish wish{.episodeNumber = number,
                          .url = qEnvironmentVariable("KIVORA_TEST_HOST") + film.arg(number)};
        waitFor(downloads.downloadEpisode(std::move(wish)));
    }
    const QString id = downloads.records().front().id;
    downloads.resumeRecord(id);
    const auto isDone = [&] {
        return std::ranges::all_of(downloads.records().front().episodes, [](const auto& episode) {
            return episode.second->status == DownloadStatus::completed;
        });
    };
    EXPECT_TRUE(waitUntil(isDone));
    client.context.get<PendingWork>().finish();
}

TEST(Killed, AtAnyMomentDownloadsEndAsIfNothingHadHappened) {
    FilmHost host;
    host.headers = "ETag: \"1\"\r\n";
    for (int number = 0; number < episodes; ++number) {
        const QString name = '/' + QString::number(number);
        // Has to fit the addresses that the client builds: 3 is asked for as /3/list.m3u8 and 4 as
        // /4.mp4.
        if (number % 2)
            host.addHls(name, 12, 80'000, true);
        else
            host.files[name + ".mp4"] = FilmHost::bytes(name, 4'000'000);
    }
    QTemporaryDir calm;
    QTemporaryDir wild;
    /// True when it ended by itself. Below 0 it may take its time.
    const auto run = [&](const QTemporaryDir& profile, int killedAfter) {
        QProcess client;
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        environment.insert("KIVORA_TEST_PROFILE", profile.path());
        environment.insert("KIVORA_TEST_HOST", host.url(""));
        client.setProcessEnvironment(environment);
        // Emptied before the start, or a request of the previous child would end the wait below at
        // once.
        host.asked.clear();
        client.start(QCoreApplication::applicationFilePath(),
                     {"--gtest_also_run_disabled_tests", "--gtest_filter=Killed.DISABLED_Client"});
        const auto hasEnded = [&client] { return client.state() == QProcess::NotRunning; };
        // The time until the kill counts from the first request, so that a slow start of the
        // process does not use it up.
        waitUntil([&] { return hasEnded() || !host.asked.isEmpty(); });
        if (waitUntil(hasEnded, killedAfter < 0 ? 20000 : killedAfter))
            return client.exitStatus() == QProcess::NormalExit && client.exitCode() == 0;
        client.kill();
        client.waitForFinished();
        return false;
    };
    ASSERT_TRUE(run(calm, -1));
    int kills = 0;
    // The moments are 1, 4, 7 and so on up to 199. Each run goes on in the profile that the killed
    // one before it left behind.
    for (int after = 1; after < 200 && !run(wild, after); after += 3)
        ++kills;
    EXPECT_GT(kills, 3);
    ASSERT_TRUE(run(wild, -1));
    EXPECT_EQ(downloadsOf(wild), downloadsOf(calm));
    // Five films of 2 files and five playlists of 15 make 85. Without this, two empty folders
    // would pass as equal.
    EXPECT_EQ(downloadsOf(calm).size(), 5 * 2 + 5 * 15);
}
