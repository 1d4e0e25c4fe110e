/*
 * Runs the downloads controller against a film host on this machine and a temporary folder, then
 * compares the episodes, the files on disk and the host's list of requests. Tests add episodes,
 * spoil or mend the host between steps and poll until a status is reached; polling also moves a
 * test clock, so that long pauses between attempts cost little real time. A restart is played by
 * dropping the client and building another on the same folder, so that only what was saved lives
 * on.
 */
#include "app/library/downloads/downloads.h"
#include "app/library/downloads/downloads_controller.h"
#include "app/library/downloads/tests/film_host.h"
#include "tests/support/core_client.h"
#include "tests/support/wait_for.h"

#include <QDirIterator>
#include <gtest/gtest.h>

namespace {

/// What lies in a folder and below it.
QMap<QString, QByteArray> filesIn(const QString& folder) {
    QMap<QString, QByteArray> files;
    for (QDirIterator all(folder, QDir::Files, QDirIterator::Subdirectories); all.hasNext();) {
        QFile file(all.next());
        if (!file.open(QIODevice::ReadOnly))
            continue; // it went just now
        // Cutting off the folder leaves the slash in front, so the keys look like "/playlist.m3u8"
        // or, further down, "/0/playlist.m3u8".
        files[file.fileName().mid(folder.size())] = file.readAll();
    }
    return files;
}

/// A client without screens; each new one is the same after a restart.
struct Client {
    explicit Client(const QString& folder)
        : core(QStringLiteral("http://127.0.0.1:9"), folder, std::make_unique<TestClock>()) {}
    // The body runs before the members are destroyed, so pending work ends while core and
    // controller are still there. Tests that read the folder right after client.reset() depend on
    // this.
    ~Client() { core.context.get<PendingWork>().finish(); }

    CoreClient core;
    // The comma operator adds the downloads to the context first and then fetches the controller
    // from it. Both need core, so core must stay declared above.
    DownloadsController& downloads = (addDownloads(core.context), core.context.get<DownloadsController>());
    TestClock& clock = static_cast<TestClock&>(core.clock);
};

// Members go in reverse order: the client ends before the host it talks to and before the folder
// it writes to.
struct Downloads : testing::Test {
    QTemporaryDir folder;
    FilmHost host;
    std::unique_ptr<Client> client = std::make_unique<Client>(folder.path());
    const QString id = DownloadsController::recordIdFor("湖", "lake");

    // A path is put behind the host's address; anything else is passed on untouched, so that a
    // test can wish for an address of another kind. Number 0 is called 第1集.
    DownloadWish wish(int number, const QString& address) const {
        return {.title = "湖",
                .sourceVideoUrl = "lake",
                .episodeNumber = number,
                .episodeName = QStringLiteral("第%1集").arg(number + 1),
                .url = address.startsWith('/') ? host.url(address) : address};
    }
    // Returns once the controller has taken the wish, not when the film is there; becomes() waits
    // for that.
    std::shared_ptr<DownloadEpisode> add(int number, const QString& address) {
        waitFor(client->downloads.downloadEpisode(wish(number, address)));
        return episode(number);
    }
    std::shared_ptr<DownloadEpisode> episode(int number) { return client->downloads.findEpisode(id, number); }
    /// Goes through the pauses between attempts as well.
    bool becomes(int number, DownloadStatus status) {
        // Each poll moves the test clock by half a second, so a pause of 10 s is over after 20
        // polls. The episode must exist already, as it is read without a check.
        return waitUntil(
            [&] {
                client->clock.advance(500ms);
                return episode(number)->status == status;
            },
            5000);
    }
    // The old client must be gone before the new one starts, or two would work in one folder.
    // Waiting for a record needs at least one to have been saved.
    void restart() {
        client.reset();
        client = std::make_unique<Client>(folder.path());
        waitUntil([&] { return client->downloads.count() > 0; });
    }
    QString folderOf(int number) const {
        return QStringLiteral("%1/downloads/%2/%3").arg(folder.path(), id).arg(number);
    }
};

} // namespace

// Picture and sound come from two lists under one master list. All files must end up in one
// folder, told apart by their names, with lists that point to the copies.
TEST_F(Downloads, BringAFilmWithAllThatItNeeds) {
    host.addHls("/a", 5, 20'000, true);
    host.files["/film"] = "#EXTM3U\n#EXT-X-MEDIA:TYPE=AUDIO,GROUP-ID=\"s\",URI=\"b/list.m3u8\"\n"
                          "#EXT-X-STREAM-INF:BANDWIDTH=1,AUDIO=\"s\"\na/list.m3u8\n";
    host.addHls("/b", 2);
    host.headers = "Content-Type: text/html\r\n"; // as hosts say of lists, keys and segments
    add(0, "/film");
    ASSERT_TRUE(becomes(0, DownloadStatus::completed)) << episode(0)->errorMessage.toStdString();
    const auto files = filesIn(folderOf(0));
    EXPECT_EQ(files["/picture_key_0.key"], host.files["/a/film.key"]);
    EXPECT_EQ(files["/picture_seg_00004.ts"], host.files["/a/4.ts"]);
    EXPECT_EQ(files["/sound_seg_00001.ts"], host.files["/b/1.ts"]);
    EXPECT_TRUE(files["/playlist.m3u8"].contains("/0/sound_playlist.m3u8\""));
    // 5 × 20,000 bytes of picture, 2 × 20,000 of sound and 16 of the key; the lists are not
    // counted.
    EXPECT_EQ(episode(0)->totalBytes, 140'016);
    // 5 of picture and 2 of sound; the key is no segment.
    EXPECT_EQ(episode(0)->totalSegments, 7);
    const QString copy = folderOf(0) + "/playlist.m3u8";
    EXPECT_EQ(waitFor(client->downloads.findCompletedFile(host.url("/film"))), copy);

    restart();
    EXPECT_EQ(waitFor(client->downloads.findCompletedLocalFile(id, 0)), copy);
    EXPECT_EQ(episode(0)->status, DownloadStatus::completed);
    // The record still says completed, so the empty answer shows that the file itself is looked
    // for.
    QFile::remove(copy);
    EXPECT_EQ(waitFor(client->downloads.findCompletedFile(host.url("/film"))), "");
}

TEST_F(Downloads, AFilmInOneFileGoesOnWhereItStopped) {
    host.files["/film.mp4"] = FilmHost::bytes("film", 300'000);
    host.faults["/film.mp4"] = {.cutAfter = 100'000};
    add(0, "/film.mp4");
    // Waits until the first part is on disk before the host refuses everything; otherwise there
    // would be nothing to go on from.
    ASSERT_TRUE(waitUntil([&] { return episode(0)->totalBytes == 100'000; }));
    host.faults["/film.mp4"] = {.status = 403};
    ASSERT_TRUE(becomes(0, DownloadStatus::failed)) << "what was cut short is not done";
    host.faults.clear();
    host.asked.clear();
    restart();
    client->downloads.resumeEpisode(id, 0);
    ASSERT_TRUE(becomes(0, DownloadStatus::completed)) << episode(0)->errorMessage.toStdString();
    // The first request finds out what the address holds, the second asks just for the bytes
    // behind the 100,000 that survived the restart.
    EXPECT_EQ(host.asked, (QStringList{"/film.mp4", "/film.mp4 100000-"}));
    EXPECT_EQ(filesIn(folderOf(0))["/video.mp4"], host.files["/film.mp4"]);
    EXPECT_EQ(episode(0)->receivedBytes, 200'000) << "its speed is that of the new bytes";

    // Another film lies there when it goes on.
    host.faults["/next.mp4"] = {.cutAfter = 100'000};
    host.files["/next.mp4"] = host.files["/film.mp4"];
    add(1, "/next.mp4");
    ASSERT_TRUE(waitUntil([&] { return episode(1)->totalBytes == 100'000; }));
    host.faults.clear();
    // The first 100,000 bytes on disk belong to the old film. Adding the rest of the new one to
    // them would give a mixed file, so the whole content is compared.
    host.files["/next.mp4"] = FilmHost::bytes("next", 290'000);
    ASSERT_TRUE(becomes(1, DownloadStatus::completed)) << episode(1)->errorMessage.toStdString();
    EXPECT_EQ(filesIn(folderOf(1))["/video.mp4"], host.files["/next.mp4"]);
}

TEST_F(Downloads, AFilmComesWholeFromHostsThatSendItInPieces) {
    const QByteArray film = FilmHost::bytes("film", 300'000);
    host.files["/film.mp4"] = film;
    host.faults["/film.mp4"] = {.cutAfter = 100'000, .times = 2};
    // A host may send less than the range it was asked for, which must not be taken for the end of
    // the film.
    host.mostOfRange = 70'000;
    add(0, "/film.mp4");
    ASSERT_TRUE(becomes(0, DownloadStatus::completed)) << episode(0)->errorMessage.toStdString();
    EXPECT_EQ(filesIn(folderOf(0))["/video.mp4"], film);
    // After the first three requests each answer brings 70,000 bytes: 100,000 becomes 170,000,
    // then 240,000, and the last 60,000 make up 300,000.
    EXPECT_EQ(host.asked.mid(3),
              (QStringList{"/film.mp4 100000-", "/film.mp4 170000-", "/film.mp4 240000-"}));

    host.files["/next.mp4"] = film;
    host.faults["/next.mp4"] = {.cutAfter = 100'000, .times = 2};
    // With 0 the host still answers a range with 206, but its last byte lies before the first and
    // the body is empty. No attempt gets any further, so the download has to give up.
    host.mostOfRange = 0;
    add(1, "/next.mp4");
    ASSERT_TRUE(becomes(1, DownloadStatus::failed)) << "it would never end";
    EXPECT_EQ(episode(1)->errorMessage, "视频服务器没有发送视频的其余部分");
}

TEST_F(Downloads, WaitForTheLineBeforeTheyFail) {
    host.addHls("/a", 6);
    host.faults["/a/list.m3u8"] = {.status = 503};
    const milliseconds start = client->clock.elapsed();
    add(0, "/a/list.m3u8");
    ASSERT_TRUE(becomes(0, DownloadStatus::failed));
    // Measured on the test clock, which becomes() moves; the test itself takes far less.
    EXPECT_GE(client->clock.elapsed() - start, 104s);
    EXPECT_EQ(host.asked.size(), 13) << "a line that is back is used after 10 s";
    EXPECT_EQ(episode(0)->errorMessage, "视频服务器返回错误（503）");

    // Each time it gets further, there is as much patience as before.
    host.files["/film.mp4"] = FilmHost::bytes("film", 300'000);
    // The film takes 300,000 / 20,000 = 15 pieces, while 13 requests without success ended the
    // download above. It can complete only if progress renews the patience.
    host.faults["/film.mp4"] = {.cutAfter = 20'000};
    add(1, "/film.mp4");
    ASSERT_TRUE(becomes(1, DownloadStatus::completed)) << episode(1)->errorMessage.toStdString();
    EXPECT_EQ(filesIn(folderOf(1))["/video.mp4"], host.files["/film.mp4"]);

    // A hotel's network answers everything with its own page until one has signed in there.
    const QByteArray film = std::exchange(host.files["/film.mp4"], "<html>");
    host.headers = "Content-Type: text/html\r\n";
    host.asked.clear();
    add(2, "/film.mp4");
    ASSERT_TRUE(becomes(2, DownloadStatus::failed));
    EXPECT_EQ(episode(2)->errorMessage, "这个地址是一个网页，不是视频");
    // Twice the 13 requests for the list above: the page gets as much patience as a broken line,
    // since it may give way to the film.
    EXPECT_EQ(host.asked.size(), 26);
    client->downloads.resumeEpisode(id, 2);
    // The page is served twice more before the film returns, so the resumed download has to get
    // past it by itself.
    ASSERT_TRUE(waitUntil([&] { return host.asked.size() == 28; }));
    host.files["/film.mp4"] = film;
    host.headers.clear();
    ASSERT_TRUE(becomes(2, DownloadStatus::completed)) << episode(2)->errorMessage.toStdString();

    // Now the list can be read but each of its segments is refused. As they agree on the status,
    // it is shown instead of the number of segments that failed.
    for (int segment = 0; segment < 6; ++segment)
        host.faults[QStringLiteral("/a/%1.ts").arg(segment)] = {.status = 403};
    host.faults.remove("/a/list.m3u8");
    client->downloads.resumeEpisode(id, 0);
    ASSERT_TRUE(becomes(0, DownloadStatus::failed));
    EXPECT_EQ(episode(0)->errorMessage, "视频地址已失效（403）") << "all of them say the same";
}

TEST_F(Downloads, AFilmWhoseFileIsThereIsNotFetchedAgain) {
    host.files["/film.mp4"] = FilmHost::bytes("film", 300'000);
    add(0, "/film.mp4");
    ASSERT_TRUE(becomes(0, DownloadStatus::completed));
    client.reset();
    // As it stands when the program ends right behind the last byte.
    QFile record(folder.path() + "/download_meta/" + id + ".json");
    // Edits a saved record in place, which needs the client to be gone so that it cannot write
    // over it. Shrinking the file to 0 also moves the position back to its start, so the new text
    // does not begin behind a gap.
    const auto write = [&record](const QByteArray& from, const QByteArray& to) {
        ASSERT_TRUE(record.open(QIODevice::ReadWrite));
        const QByteArray text = record.readAll().replace(from, to);
        record.resize(0);
        record.write(text);
        record.close();
    };
    // Turns completed (2) back into downloading (1) while the video file stays whole. The resumed
    // download must find that out from the disk, without a single request.
    write("\"status\":2", "\"status\":1");
    host.asked.clear();
    restart();
    client->downloads.resumeEpisode(id, 0);
    ASSERT_TRUE(becomes(0, DownloadStatus::completed));
    EXPECT_TRUE(host.asked.isEmpty());
    EXPECT_EQ(episode(0)->totalBytes, 300'000);

    client.reset();
    write("\"status\":2", "\"status\":1");
    // The record holds the id of the system's current run. With another one in its place the
    // machine seems to have restarted since, and the host is asked again.
    write(QSysInfo::bootUniqueId(), "an earlier one");
    restart();
    client->downloads.resumeEpisode(id, 0);
    ASSERT_TRUE(becomes(0, DownloadStatus::completed));
    EXPECT_FALSE(host.asked.isEmpty()) << "a power cut may have taken some of it";

    // The record is completed at this point, so adding the episode again has to look for the file
    // rather than go by the status.
    QFile::remove(episode(0)->localFilePath);
    add(0, "/film.mp4");
    ASSERT_TRUE(becomes(0, DownloadStatus::completed));
    EXPECT_EQ(filesIn(folderOf(0))["/video.mp4"], host.files["/film.mp4"]) << "somebody had deleted it";
}

TEST_F(Downloads, OnlyMissingSegmentsAreFetchedAgain) {
    host.addHls("/a", 6);
    host.faults["/a/3.ts"] = {.status = 404};
    add(0, "/a/list.m3u8");
    ASSERT_TRUE(becomes(0, DownloadStatus::failed));
    EXPECT_EQ(episode(0)->errorMessage, "1 个分片下载失败");
    // A segment that is not found is tried three times, far fewer than a list that answers 503.
    EXPECT_EQ(host.asked.count("/a/3.ts"), 3);
    host.faults.clear();
    host.asked.clear();
    client->downloads.resumeEpisode(id, 0);
    ASSERT_TRUE(becomes(0, DownloadStatus::completed));
    // The list is read anew and then only segment 3 is fetched; the other five are kept from the
    // first run.
    EXPECT_EQ(host.asked, (QStringList{"/a/list.m3u8", "/a/3.ts"}));

    // The same address has another film by then.
    host.addHls("/b", 6);
    host.faults["/b/3.ts"] = {.status = 403};
    add(1, "/b/list.m3u8");
    ASSERT_TRUE(becomes(1, DownloadStatus::failed));
    // Puts "/a/" before each segment's name, so "0.ts" becomes "/a/0.ts". Number and length of the
    // segments stay the same, and only their addresses tell that the five on disk are from another
    // film.
    host.files["/b/list.m3u8"].replace(",\n", ",\n/a/");
    client->downloads.resumeEpisode(id, 1);
    ASSERT_TRUE(becomes(1, DownloadStatus::completed)) << episode(1)->errorMessage.toStdString();
    EXPECT_EQ(filesIn(folderOf(1))["/seg_00000.ts"], host.files["/a/0.ts"]);

    // Or the same picture with another sound.
    host.files["/film"] = "#EXTM3U\n#EXT-X-MEDIA:TYPE=AUDIO,GROUP-ID=\"s\",URI=\"c/list.m3u8\"\n"
                          "#EXT-X-STREAM-INF:BANDWIDTH=1,AUDIO=\"s\"\na/list.m3u8\n";
    host.addHls("/c", 6);
    // Only the sound lacks a segment; the picture is complete and stays the same. A check of the
    // picture's list alone would keep the old sound.
    host.faults["/c/3.ts"] = {.status = 403};
    add(2, "/film");
    ASSERT_TRUE(becomes(2, DownloadStatus::failed));
    host.files["/c/list.m3u8"].replace(",\n", ",\n/a/");
    client->downloads.resumeEpisode(id, 2);
    ASSERT_TRUE(becomes(2, DownloadStatus::completed)) << episode(2)->errorMessage.toStdString();
    EXPECT_EQ(filesIn(folderOf(2))["/sound_seg_00000.ts"], host.files["/a/0.ts"]);
}

TEST_F(Downloads, FailWithWhatIsWrong) {
    host.files["/page"] = "<html>";
    // An EVENT list without an end mark may still grow, so it counts as live even though it names
    // a segment.
    host.files["/live"] = "#EXTM3U\n#EXT-X-PLAYLIST-TYPE:EVENT\n#EXTINF:4,\n1.ts\n";
    host.files["/empty"] = "#EXTM3U\n#EXT-X-ENDLIST\n";
    // The entry stands where a segment would, but the message is that of a missing address, not
    // the count of failed segments.
    host.files["/nested"] = "#EXTM3U\n#EXTINF:4,\ngone.m3u8\n";
    host.files["/master"] = "#EXTM3U\n#EXT-X-STREAM-INF:BANDWIDTH=1\npage\n";
    host.headers = "Content-Type: text/html\r\n";
    // The master list leads to "page", which is no list, so its message differs from the one for
    // asking for that page directly. The last address is not on the web at all and is refused as
    // it stands.
    const std::vector<std::pair<QString, QString>> cases{{"/page", "这个地址是一个网页，不是视频"},
                                                         {"/gone", "视频地址已失效（404）"},
                                                         {"/live", "不支持下载直播流"},
                                                         {"/empty", "M3U8 中未找到可下载的分片"},
                                                         {"/nested", "视频地址已失效（404）"},
                                                         {"/master", "URL 不是 M3U8 播放列表"},
                                                         {"file:///etc/passwd", "地址无效"}};
    for (int number = 0; number < int(cases.size()); ++number) {
        add(number, cases[size_t(number)].first);
        ASSERT_TRUE(becomes(number, DownloadStatus::failed)) << number;
        EXPECT_EQ(episode(number)->errorMessage, cases[size_t(number)].second);
    }
    const auto text = [](std::errc code) {
        return storageErrorText(std::system_error(std::make_error_code(code)));
    };
    EXPECT_EQ(text(std::errc::no_space_on_device), "存储空间不足，请清理后重试");
    EXPECT_EQ(text(std::errc::permission_denied), "存储权限被拒绝");
    EXPECT_EQ(text(std::errc::read_only_file_system), "存储为只读，无法写入");
    // What follows the prefix is the system's own wording, which differs between platforms.
    EXPECT_TRUE(text(std::errc::io_error).startsWith("存储错误: "));
}

TEST_F(Downloads, APageIsSearchedAgainWhenItsAddressHasExpired) {
    const auto page = [](const QByteArray& film) { return "<video src='" + film + "' autoplay></video>"; };
    host.headers = "Content-Type: text/html\r\n";
    host.files["/watch"] = page("/a/list.m3u8");
    host.files["/more"] = "<p>nothing</p>";
    host.addHls("/a", 5);
    // Segment 3 never gets an answer, so the download stays at 4 of 5 until it is paused.
    host.faults["/a/3.ts"] = {.isSilent = true};
    auto& downloads = client->downloads;
    waitFor(downloads.startEpisodeDownload(wish(0, "/watch")));
    waitFor(downloads.startEpisodeDownload(wish(1, "/more")));
    // The page is searched after the call returns; until a film is found the episode is resolving.
    EXPECT_EQ(episode(0)->status, DownloadStatus::resolving);
    ASSERT_TRUE(waitUntil([&] { return episode(0)->downloadedSegments == 4; }));
    EXPECT_EQ(episode(0)->networkUrl, host.url("/a/list.m3u8"));
    downloads.pauseRecord(id);
    EXPECT_EQ(episode(1)->status, DownloadStatus::paused) << "its page is not searched any more";

    restart();
    host.faults = {{"/a/list.m3u8", {.status = 403}}};
    host.files["/watch"] = page("/signed/a/list.m3u8");
    // The same bytes lie under the new address. The segments on disk may therefore be kept,
    // although each address has changed.
    for (const char* name : {"list.m3u8", "0.ts", "1.ts", "2.ts", "3.ts", "4.ts"})
        host.files[QStringLiteral("/signed/a/") + name] = host.files[QStringLiteral("/a/") + name];
    host.asked.clear();
    client->downloads.resumeEpisode(id, 0);
    ASSERT_TRUE(waitUntil([&] { return !isActive(episode(0)->status); }));
    EXPECT_EQ(episode(0)->status, DownloadStatus::completed) << episode(0)->errorMessage.toStdString();
    // Segments 0, 1, 2 and 4 are on disk. Segment 4 is fetched once more for comparison, and then
    // 3, which is missing; 0, 1 and 2 are not asked for.
    EXPECT_EQ(host.asked.filter(".ts"), (QStringList{"/signed/a/4.ts", "/signed/a/3.ts"}))
        << "one tells that the film is the same";

    // What was found just now expires before its turn comes.
    host.faults = {{"/old/list.m3u8", {.status = 403}}, {"/film.mp4", {.isSilent = true}}};
    host.files["/watch"] = page("/old/list.m3u8");
    add(2, "/film.mp4");
    add(3, "/film.mp4");
    waitFor(client->downloads.startEpisodeDownload(wish(4, "/watch")));
    ASSERT_TRUE(waitUntil([&] { return episode(4)->status == DownloadStatus::waiting; }));
    host.files["/watch"] = page("/signed/a/list.m3u8");
    // Frees a place only after the page has changed. Episode 4 then meets 403 at the old address
    // and completes only if its page is searched a second time.
    client->downloads.pauseEpisode(id, 2);
    ASSERT_TRUE(waitUntil([&] { return !isActive(episode(4)->status); }));
    EXPECT_EQ(episode(4)->status, DownloadStatus::completed) << episode(4)->errorMessage.toStdString();
}

TEST_F(Downloads, AddressesMayExpireAgainAndAgainDuringAFilm) {
    host.headers = "Content-Type: text/html\r\n";
    host.addHls("/a", 6);
    for (int segment = 0; segment < 6; ++segment)
        host.faults[QStringLiteral("/a/%1.ts").arg(segment)] = {.status = 403};
    host.files["/watch"] = "<video src='/a/list.m3u8' autoplay></video>";
    // The line is away at first.
    host.faults["/watch"] = {.hangsUp = true, .times = 3};
    waitFor(client->downloads.startEpisodeDownload(wish(0, "/watch")));
    int searches = 0;
    bool wasSearching = false;
    // Serves as condition and as script: each time the status turns to resolving, two more
    // segments are set free. Search 1 frees 0 and 1, search 2 frees 2 and 3, search 3 only 4, as 5
    // stays refused. The clock moves in small steps so that a short search is not missed.
    const auto hasEnded = [&] {
        client->clock.advance(20ms);
        const DownloadStatus status = episode(0)->status;
        const bool isSearching = status == DownloadStatus::resolving;
        // Each search brings two more segments, but none the last.
        if (isSearching && !std::exchange(wasSearching, isSearching) && ++searches <= 3)
            for (const int segment : {2 * searches - 2, 2 * searches - 1})
                if (segment < 5)
                    host.faults.remove(QStringLiteral("/a/%1.ts").arg(segment));
        // The exchange above is skipped while nothing is searched, so the way back to false is
        // recorded here. Without it only the first search would be counted.
        wasSearching = isSearching;
        return !isActive(status);
    };
    ASSERT_TRUE(waitUntil(hasEnded));
    EXPECT_EQ(episode(0)->status, DownloadStatus::failed);
    EXPECT_EQ(episode(0)->downloadedSegments, 5) << episode(0)->errorMessage.toStdString();
    // The first search starts the download and three more follow refusals. After the fourth no
    // segment was gained, and that ends it; otherwise it would search for ever.
    EXPECT_EQ(searches, 4) << "the last one brought nothing";
}

TEST_F(Downloads, TwoAtATimeAndNoneTwice) {
    for (const char* name : {"/0.mp4", "/1.mp4", "/2.mp4", "/3.mp4"}) {
        host.files[name] = FilmHost::bytes(name, 1000);
        // Silent files keep their downloads running, so the places stay taken until a test step
        // frees them.
        host.faults[name] = {.isSilent = true};
    }
    for (int number = 0; number < 4; ++number)
        add(number, QStringLiteral("/%1.mp4").arg(number));
    // Episode 2 is waiting already; wishing for it again must not queue it twice.
    add(2, "/2.mp4");
    ASSERT_TRUE(waitUntil([&] { return host.asked.size() == 2; }));
    // One digit for each episode, in order: 0 is waiting, 1 downloading, 2 completed and 4 paused.
    const auto statuses = [&] {
        QString text;
        for (int number = 0; number < 4; ++number)
            text += QString::number(int(episode(number)->status));
        return text;
    };
    EXPECT_EQ(statuses(), "1100");
    // The waiting episode is paused first. When pausing 0 then frees a place, 2 would be next in
    // line, but 3 has to start.
    client->downloads.pauseEpisode(id, 2);
    client->downloads.pauseEpisode(id, 0);
    ASSERT_TRUE(waitUntil([&] { return host.asked.size() == 3; }));
    EXPECT_EQ(statuses(), "4141") << "the one that was paused while it waited is passed over";

    // Pressed again and again, it still is one download.
    host.faults.clear();
    host.asked.clear();
    // Episodes 1 and 3 still hold both places, so each press only changes the queue. The pauses
    // below let episode 0 start, and a second entry of it would show as extra requests.
    for (int press = 0; press < 3; ++press) {
        client->downloads.resumeEpisode(id, 0);
        client->downloads.pauseEpisode(id, 0);
    }
    client->downloads.resumeEpisode(id, 0);
    client->downloads.pauseEpisode(id, 1);
    client->downloads.pauseEpisode(id, 3);
    ASSERT_TRUE(becomes(0, DownloadStatus::completed));
    EXPECT_EQ(host.asked.count("/0.mp4"), 2) << "to see what it is, and to fetch it";

    restart();
    EXPECT_EQ(statuses(), "2444") << "nothing goes on by itself";
}

TEST_F(Downloads, WhatIsDeletedStaysAway) {
    host.addHls("/a", 30, 200'000);
    add(0, "/a/list.m3u8");
    add(1, "/a/list.m3u8");
    ASSERT_TRUE(waitUntil([&] { return episode(0)->downloadedSegments > 3; }));
    // Deletes in the middle of the download, so segments may still be arriving while the files are
    // taken away.
    client->downloads.deleteEpisode(id, 0);
    // It is wanted again before its files have gone.
    add(0, "/a/list.m3u8");
    ASSERT_TRUE(becomes(0, DownloadStatus::completed));
    // 30 segments and two more files. If the earlier deletion reached into the new download, some
    // would be missing.
    EXPECT_EQ(filesIn(folderOf(0)).size(), 32);

    client->downloads.deleteRecord(id);
    // The record goes at once, while its files follow later; that is why the next check waits.
    EXPECT_EQ(client->downloads.count(), 0);
    EXPECT_TRUE(waitUntil([&] { return filesIn(folder.path() + "/downloads").isEmpty(); }));
    client.reset();
    EXPECT_TRUE(filesIn(folder.path() + "/download_meta").isEmpty());

    // The program ended while it deleted, and one record was damaged.
    for (const char* name : {"gone/0", "kept/0"})
        QDir(folder.path()).mkpath(QStringLiteral("downloads/") + name);
    QDir(folder.path()).mkpath("download_meta");
    // An empty file is no readable record, but it shows that "kept" once had one, whereas "gone"
    // has none. Only the folder without any record may be cleared away.
    QFile damaged(folder.path() + "/download_meta/kept.json");
    damaged.open(QIODevice::WriteOnly);
    damaged.close();
    // Not restart(), which waits for a record to appear; here none can be read.
    client = std::make_unique<Client>(folder.path());
    EXPECT_TRUE(waitUntil([&] { return !QFile::exists(folder.path() + "/downloads/gone"); }));
    EXPECT_TRUE(QFile::exists(folder.path() + "/downloads/kept/0"));
}

TEST_F(Downloads, RecordsOfEveryAgeAreRead) {
    client.reset();
    QDir(folder.path()).mkpath("download_meta");
    // Writes records by hand, as the controller itself would not save such contents. The client is
    // gone by then and reads them when it is built anew.
    const auto put = [&](const QString& name, const QByteArray& text) {
        QFile file(folder.path() + "/download_meta/" + name + ".json");
        file.open(QIODevice::WriteOnly);
        file.write(text);
    };
    // The key "x" is no number, and key 10 disagrees with the number inside. Status 5 is
    // resolving: the search did not outlive the program, so the episode comes back paused, with
    // the address as its page.
    put("a",
        R"({"id":"a","createdAt":"2026-01-01T00:00:00.123456","episodes":{"x":{},"10":{"episodeNumber":11,
             "status":5,"progressPercent":1,"networkUrl":"http://a/page","completedAt":"never"}}})");
    // A creation time that cannot be read does not cost the record; it is placed before the dated
    // one.
    put("b", R"({"id":"b","createdAt":"soon"})");
    put("c", R"({"id":7})");
    // The id becomes part of a folder's path, and this one would lead out of the downloads folder,
    // so the record is left out.
    put("d", R"({"id":"../a"})");
    put("e", R"({"id":"e","episodes":{"1":{"episodeNumber":"1"}}})");
    client = std::make_unique<Client>(folder.path());
    ASSERT_TRUE(waitUntil([&] { return client->downloads.count() > 0; }));
    // Only a and b remain: c has a number as its id, d a path, and e a text where the number of an
    // episode belongs.
    ASSERT_EQ(client->downloads.count(), 2);
    EXPECT_EQ(client->downloads.records()[0].id, "b") << "the newest first";
    const auto episode = client->downloads.findEpisode("a", 10);
    ASSERT_TRUE(episode);
    EXPECT_EQ(episode->episodeNumber, 10) << "or its download could not be paused";
    EXPECT_EQ(episode->status, DownloadStatus::paused);
    EXPECT_EQ(episode->pageUrl, "http://a/page") << "it was a page that was searched";
    EXPECT_EQ(episode->progressPercent, 1.0);
    EXPECT_FALSE(episode->completedAt.isValid());
}
