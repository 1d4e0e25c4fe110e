#include "app/library/downloads/downloads.h"
#include "app/library/downloads/downloads_controller.h"
#include "app/player/core/tests/test_media.h"
#include "app/player/page/room_player_handle.h"
#include "app/player/page/tests/player_client.h"
#include "service/test_service.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

/// An encrypted film with advertising before it and a border in the middle, where its times begin anew. Each
/// part is encrypted with its number in the list alone.
static void writeSecretFilm(const QString& folder) {
    const QByteArray key = "0123456789abcdef";
    QFile keyFile(folder + "/film.key");
    QFile list(folder + "/list.m3u8");
    ASSERT_TRUE(keyFile.open(QIODevice::WriteOnly) && list.open(QIODevice::WriteOnly));
    keyFile.write(key);
    list.write("#EXTM3U\n#EXT-X-TARGETDURATION:2\n#EXT-X-MEDIA-SEQUENCE:26\n#EXTINF:2,\nadvert.ts\n"
               "#EXT-X-DISCONTINUITY\n#EXT-X-KEY:METHOD=AES-128,URI=\"film.key\"\n");
    QFile::copy(testMediaFolder() + "/part0.ts", folder + "/advert.ts");
    int number = 27;
    for (const int part : {5, 6, 7, 8, 9, 0, 1, 2, 3, 4}) {
        const QString name = QStringLiteral("/part%1.ts").arg(part);
        const QString start = QString::number(number++, 16).rightJustified(32, '0');
        ASSERT_EQ(QProcess::execute("openssl",
                                    {"enc", "-aes-128-cbc", "-K", QString::fromLatin1(key.toHex()), "-iv",
                                     start, "-in", testMediaFolder() + name, "-out", folder + name}),
                  0);
        list.write((part == 0 ? "#EXT-X-DISCONTINUITY\n#EXTINF:2,\n" : "#EXTINF:2,\n") +
                   name.mid(1).toUtf8() + '\n');
    }
    list.write("#EXT-X-ENDLIST\n");
}

TEST(PlayerPage, ADownloadedFilmPlaysToItsEndWithoutItsHost) {
    TestService service;
    writeSecretFilm(service.mediaFolder());
    MediaHost host;
    TestClient client{addDownloads};
    auto& downloads = client.context.get<DownloadsController>();
    const QStringList addresses{service.origin() + "/media/list.m3u8", host.address("fragments.m3u8"),
                                host.address("apart.m3u8")};
    for (const QString& address : addresses) {
        const DownloadWish wish{.title = "湖", .sourceVideoUrl = address, .url = address};
        waitFor(downloads.downloadEpisode(wish));
        ASSERT_TRUE(waitUntil(
            [&] { return downloads.episodeStatus("湖", address, 0) == DownloadStatus::completed; }));
    }
    service.stop();
    host.refuses = true;

    for (const QString& address : addresses) {
        SCOPED_TRACE(address.toStdString());
        HeardPlayer heard(client.context);
        auto& [player, handle, ends] = heard;
        player.videoUrl = address;
        player.startPosition = 9000;
        player.start();
        ASSERT_TRUE(waitUntil([&] {
            return player.opening()->isInitialized() && handle->position() > 9200ms;
        })) << player.opening()->error().toStdString();
        EXPECT_NEAR(player.duration(), 20000, 300) << "without the advertising";
        EXPECT_TRUE(waitUntil([&] { return handle->position() > 10500ms; }));
        waitFor(handle->seekTo(18s));
        EXPECT_TRUE(waitUntil([&] { return ends == 1; }));
        EXPECT_GT(handle->position(), 19s);
    }
}
