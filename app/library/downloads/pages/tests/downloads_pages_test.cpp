/*
 * Checks the downloads screens from the texts on a tile up to a whole round of choosing, watching
 * and deleting. The fixture joins a test service, which serves the film, with a client that has
 * both the downloads and their pages. Screens are created from QML snippets and then driven
 * through their C++ methods, while results are read from the screens, the notices, the navigator
 * and the controller. Downloads and dialogs take time, so the test waits for each state before it
 * relies on it.
 */
#include "app/library/downloads/downloads.h"
#include "app/library/downloads/pages/download_episode_picker.h"
#include "app/library/downloads/pages/download_record_card.h"
#include "app/library/downloads/pages/downloads_pages.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

TEST(DownloadTexts, SayHowFarAnEpisodeIs) {
    constexpr qint64 mega = 1 << 20;
    const auto text = [](DownloadStatus status, double progress, int done, int segments, qint64 bytes,
                         double speed) {
        DownloadEpisode episode;
        episode.status = status;
        episode.progressPercent = progress;
        episode.downloadedSegments = done;
        episode.totalSegments = segments;
        episode.totalBytes = bytes;
        episode.speed = speed;
        return DownloadEpisodeTile(episode).statusText().toStdString();
    };
    EXPECT_EQ(text(DownloadStatus::downloading, 0.4237, 10, 24, 0, 1.5 * mega), "42.4% · 10/24 · 1.5 MB/s");
    EXPECT_EQ(text(DownloadStatus::downloading, 0.4237, 0, 1, 0, 512.4), "42.4% · 512 B/s");
    // Without progress or speed the size stands alone: no "0%" and no count for a single segment.
    EXPECT_EQ(text(DownloadStatus::downloading, 0, 0, 1, 3 * mega, 0), "3.0 MB");
    EXPECT_EQ(text(DownloadStatus::paused, 0, 0, 0, 0, 0), "已暂停");
    EXPECT_EQ(text(DownloadStatus::paused, 0.5, 0, 0, 0, 0), "已暂停 · 50.0%");
    EXPECT_EQ(text(DownloadStatus::completed, 1, 1, 1, 1024 * mega, 0), "已完成 · 1.00 GB");
    // One byte less than 1 GB stays in MB, though rounding to one decimal then shows 1024.0.
    EXPECT_EQ(text(DownloadStatus::completed, 1, 1, 1, 1024 * mega - 1, 0), "已完成 · 1024.0 MB");
    EXPECT_EQ(text(DownloadStatus::failed, 1, 1, 1, 0, 0), "下载失败");
    // A number without a text of its own falls back to the text for waiting.
    EXPECT_EQ(text(DownloadStatus(9), 1, 1, 1, 0, 0), "等待中");
}

namespace {

struct DownloadsPages : testing::Test {
    TestService service;
    // The downloads must be added along with their pages, and the client must stand before the
    // reference below is taken from its context.
    TestClient client{addDownloads, addDownloadsPages};
    DownloadsController& downloads = client.context.get<DownloadsController>();

    std::unique_ptr<DownloadEpisodePicker> openPicker(int episodes) {
        QByteArray list;
        // All episodes share one address, since only their numbers matter here. The comma after
        // the last one adds no element to a JavaScript array.
        for (int number = 0; number < episodes; ++number)
            list += "{ url: \"" + service.origin().toUtf8() + "/media/lake.mp4\" },";
        auto sheet =
            client.create("import Kivora.DownloadsPages\nDownloadEpisodePicker { title: \"湖\"; "
                          "sourceVideoUrl: \"lake\"; libraryRecord: ({ title: \"湖\" }); episodes: [" +
                          list + "] }");
        return std::unique_ptr<DownloadEpisodePicker>(qobject_cast<DownloadEpisodePicker*>(sheet.release()));
    }
    // Answers the question on top of the navigator. It has to wait, as the question may not be
    // open yet when the call that asks it returns.
    void answer(bool yes) {
        ASSERT_TRUE(waitUntil([this] { return client.navigator.top(); }));
        client.navigator.top()->close(yes);
    }
};

} // namespace

TEST_F(DownloadsPages, EpisodesAreChosenWatchedAndDeleted) {
    // The id follows from title and source address, so these must be the same as in openPicker().
    const QString id = DownloadsController::recordIdFor("湖", "lake");
    auto picker = openPicker(12);
    for (const int index : {10, 2, 5, 7})
        picker->toggleEpisode(index);
    // A second toggle takes 7 out again, which leaves 2, 5 and 10: three episodes.
    picker->toggleEpisode(7);
    picker->startDownloads();
    EXPECT_EQ(client.notices.text(), "已添加 3 集到下载队列");
    EXPECT_TRUE(waitUntil([&] { return picker->stateOf(2) == "busy"; }));
    ASSERT_TRUE(waitUntil([&] { return picker->stateOf(10) == "done"; }));
    picker = openPicker(12);
    picker->selectAll();
    EXPECT_FALSE(picker->isSelected(10)) << "it is there";

    const auto card = client.create("import Kivora.DownloadsPages\nDownloadRecordCard { recordId: \"" +
                                    id.toUtf8() + "\" }");
    auto* record = qobject_cast<DownloadRecordCard*>(card.get());
    ASSERT_TRUE(waitUntil([&] { return record->isDone(); }));
    EXPECT_EQ(record->doneText(), "3/3 已完成");
    ASSERT_EQ(record->episodes()->rowCount(), 3);
    // Sorted as text, 10 would come before 2 and 5, and the last row would be 5.
    const auto last = record->episodes()->index(2).data(Qt::UserRole).value<DownloadEpisodeTile>();
    EXPECT_EQ(last.number(), 10) << "by number, not by letter";

    // play() needs a route of this name to open; an empty page is enough to read its arguments.
    client.navigator.add("VideoDetailPage", QUrl());
    record->play(2);
    ASSERT_TRUE(waitUntil([&] { return client.navigator.top(); }));
    const QVariantMap opened = client.navigator.top()->arguments()["video"].toMap();
    EXPECT_EQ(opened["subtitle"], "第3集");
    EXPECT_EQ(opened["videoUrl"], "第3集$" + service.origin() + "/media/lake.mp4") << "as it is known online";
    EXPECT_EQ(opened["libraryRecord"].toMap()["title"], "湖");
    client.navigator.closeAll();

    // Takes the number of an episode, not its row. The refusal is proved further down, where
    // episode 2 is still found after 5 has gone.
    record->remove(2);
    answer(false);
    record->remove(5);
    answer(true);
    ASSERT_TRUE(waitUntil([&] { return record->episodes()->rowCount() == 2; }));
    EXPECT_TRUE(downloads.findEpisode(id, 2));
    record->removeAll();
    answer(true);
    EXPECT_TRUE(waitUntil([&] { return downloads.count() == 0; }));
}
