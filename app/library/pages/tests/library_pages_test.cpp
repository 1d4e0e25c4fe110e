/*
 * Tests the pages of the library against the stores behind them, mostly without views: a page is
 * created as a bare QML object and called as its view would call it. The stores of the fixture
 * outlive the pages, so a test can close one page and look at what the next one finds. Where a
 * page asks a question, the test starts the task, answers through the navigator and then waits for
 * the task. The later tests check parsing, sorting and wording by themselves.
 */
#include "app/library/favorites_store.h"
#include "app/library/library.h"
#include "app/library/pages/favorites_page.h"
#include "app/library/pages/library_pages.h"
#include "app/library/pages/video_detail_page.h"
#include "app/library/pages/video_notice.h"
#include "app/library/pages/viewing_archive_page.h"
#include "app/library/pages/watch_history_page.h"
#include "app/library/playback_progress_store.h"
#include "app/library/watch_history_store.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

// The present moment for records and labels made by hand, fixed so that today, yesterday and the
// ages come out the same whenever the tests run.
const QDateTime evening(QDate(2026, 3, 6), QTime(20, 0));

LibraryItem item(Json record) { return LibraryItem::fromJson(std::move(record), evening); }

QStringList titles(const std::vector<LibraryItem>& items) {
    QStringList titles;
    for (const LibraryItem& one : items)
        titles.append(one.title());
    return titles;
}

/// The stores and the pages of one client; a page without its view.
struct LibraryPagesTest : testing::Test {
    // Stands first because members are initialised in this order and the references below come
    // from its context.
    TestClient client{addLibrary, addLibraryPages};
    FavoritesStore& favorites = client.context.get<FavoritesStore>();
    WatchHistoryStore& history = client.context.get<WatchHistoryStore>();
    PlaybackProgressStore& progress = client.context.get<PlaybackProgressStore>();

    template <class Page> std::unique_ptr<Page> create() {
        return client.create<Page>("Kivora.LibraryPages");
    }
    std::unique_ptr<VideoDetailPage> openVideo(const char* title, const char* playText) {
        // The JSON goes into the QML as a script expression. The round brackets around it there
        // make it an object rather than a block.
        const QByteArray video = jsonBytes({{"title", title}, {"videoUrl", playText}});
        auto page = client.create("import Kivora.LibraryPages\nVideoDetailPage { video: (" + video + ") }");
        return std::unique_ptr<VideoDetailPage>(qobject_cast<VideoDetailPage*>(page.release()));
    }
    /// Answers the question on top.
    void answer(bool yes) {
        // The question appears once the pending task has reached it. Call this before waiting for
        // that task, which cannot end while its question is open.
        ASSERT_TRUE(waitUntil([this] { return client.navigator.top(); }));
        client.navigator.top()->close(yes);
    }
    static int countAfterLoading(PagedListModel* rows) {
        // Loading may end later than this call, so the count is read once the rows say that they
        // are done.
        rows->refresh();
        waitUntil([rows] { return !rows->isLoading(); });
        return rows->count();
    }
};

} // namespace

TEST_F(LibraryPagesTest, AVideoOpensWhereOneStopped) {
    auto page = openVideo("show", "第1集$a#第2集$b");
    EXPECT_EQ(page->startUrl(), "a");
    // Episodes are counted from 0, so this is 第2集.
    page->noteEpisode(1);
    // The place is kept in whole seconds: 95.9 seconds come back below as 95'000 milliseconds and
    // are shown as 1:35.
    page->watched()->notePosition(95'900, 0);
    // Closing the page is what saves the place here; nothing else in this test asks for it.
    page.reset();
    EXPECT_EQ(history.load().front().title(), "show");
    EXPECT_TRUE(favorites.add({{"title", "show"}, {"videoUrl", "第1集$a#第2集$b"}}));

    // The series has gained an episode, and so another play text. Another machine knew an even shorter one.
    EXPECT_TRUE(favorites.add({{"title", "show"}, {"videoUrl", "第1集$a"}}));
    page = openVideo("show", "第1集$a#第2集$b#第3集$c");
    EXPECT_TRUE(page->watched()->isFavorite());
    // Two adds and an opening, with three different play texts, leave one favourite and not one
    // for each text.
    EXPECT_EQ(favorites.load().size(), 1u);
    EXPECT_EQ(page->currentEpisodeName(), "第2集");
    EXPECT_EQ(page->startPosition(), 95'000);
    EXPECT_EQ(page->lastWatchedLine(), "上次观看到 1:35 · 第2集 · 2026-03-06 20:00");
    // The five seconds are noted before the episode changes, so they belong to 第2集, and 第3集 starts
    // at 0.
    page->watched()->notePosition(5'000, 0);
    page->noteEpisode(2);
    page.reset();
    page = openVideo("show", "第1集$a#第2集$b#第3集$c");
    EXPECT_EQ(page->currentEpisodeName(), "第3集");
    EXPECT_EQ(page->startPosition(), 0) << "the position of one episode is not that of the next";

    // The saved record names an episode that the play text does not contain, so its 60 seconds are
    // not applied to 第1集.
    progress.saveProgress("第1集$x", 60s, "gone", "第9集");
    EXPECT_EQ(openVideo("gone", "第1集$x")->startPosition(), 0);
}

TEST_F(LibraryPagesTest, AnEpisodeGoesOnWhereItWasLeftWhoeverOpensIt) {
    const auto leaveAt = [this](const char* playText, int episode, double position) {
        // Gives each visit a time of its own, so that it is clear which episode was left last.
        client.clock.advance(1s);
        const auto page = openVideo("show", playText);
        page->noteEpisode(episode);
        page->watched()->notePosition(position, 0);
    };
    leaveAt("第1集$a#第2集$b", 1, 95'000);
    // As downloads are played.
    EXPECT_EQ(openVideo("show", "第2集$b")->startPosition(), 95'000);
    // The 95 seconds belong to 第2集. Opened alone, 第1集 has no place yet.
    EXPECT_EQ(openVideo("show", "第1集$a")->startPosition(), 0);
    leaveAt("第1集$a", 0, 30'000);
    // The latest visit decides. 第1集 was played alone after the series, so the series now opens
    // there at 30 seconds and not at the 95 seconds of 第2集.
    const auto series = openVideo("show", "第1集$a#第2集$b");
    EXPECT_EQ(series->currentEpisodeName(), "第1集");
    EXPECT_EQ(series->startPosition(), 30'000);

    // One that was downloaded when the series had one episode stands for all of it.
    favorites.add({{"title", "show"}, {"videoUrl", "第1集$a#第2集$b"}});
    // The video names the one episode to play, while libraryRecord says which series it belongs
    // to. The favourite is found through the record, the place through the episode.
    const auto download =
        client.create("import Kivora.LibraryPages\nVideoDetailPage { video: ({title: 'show', "
                      "videoUrl: '第2集$b', libraryRecord: {title: 'show', "
                      "videoUrl: '第1集$a'}}) }");
    auto* page = qobject_cast<VideoDetailPage*>(download.get());
    EXPECT_TRUE(page->watched()->isFavorite());
    EXPECT_EQ(page->startPosition(), 95'000);
    // The entry keeps the longer play text, although the record given had one episode, and its
    // progress key points to the episode that was played.
    EXPECT_EQ(history.load().front().videoUrl(), "第1集$a#第2集$b");
    EXPECT_EQ(history.load().front().progressKey(), "第2集$b");

    const size_t entries = history.load().size();
    // A blank play text names nothing to play, so neither opening nor closing the page adds an
    // entry.
    openVideo("nowhere", " ");
    EXPECT_EQ(history.load().size(), entries);
}

TEST_F(LibraryPagesTest, ThePlaceIsSavedWhileTheVideoPlays) {
    const auto page = openVideo("film", "https://a/film.mp4");
    // Asks the store and not the page, to see what would remain if the page were gone now.
    const auto saved = [this] {
        return intAt(progress.loadSavedPlaybackProgress("https://a/film.mp4"), "position");
    };
    page->watched()->notePosition(95'000, 0);
    // Noting a position leaves the store alone; savePlace() brings it there.
    EXPECT_EQ(saved(), 0);
    page->watched()->savePlace();
    EXPECT_EQ(saved(), 95);
    page->watched()->notePosition(155'000, 0);
    // Nobody calls savePlace() this time. A minute on the client's clock is enough for the 155
    // seconds to be stored.
    client.clock.advance(1min);
    EXPECT_EQ(saved(), 155);
}

TEST_F(LibraryPagesTest, TheNoticeCanBeClosedAfterThreeDays) {
    EXPECT_FALSE(create<VideoNotice>()->isClosable());
    // The days pass on the client's clock, so the test does not wait for them.
    client.clock.advance(std::chrono::days(3));
    const auto notice = create<VideoNotice>();
    EXPECT_TRUE(notice->isShown() && notice->isClosable());
    notice->dismiss();
    // This is a new object, so the dismissal must be kept outside the notice that took it.
    EXPECT_FALSE(create<VideoNotice>()->isShown());
}

TEST_F(LibraryPagesTest, FavouritesAreFoundAndRemoved) {
    favorites.add({{"title", "湖"}, {"videoUrl", "https://a/1"}});
    favorites.add({{"title", "海"}, {"videoUrl", "https://a/2"}});
    const auto page = create<FavoritesPage>();
    page->toggleSearch();
    // Has to follow toggleSearch(), which clears the query.
    page->applyFilter("湖");
    EXPECT_EQ(countAfterLoading(page->favorites()), 1);
    // The content key of a plain video is its type and its address. The task is held in a variable
    // because it is still waiting for the answer.
    const Task<> removal = page->confirmRemove("video:https://a/1");
    answer(true);
    waitFor(removal);
    EXPECT_EQ(titles(favorites.load()), QStringList("海"));
    page->toggleSearch();
    // Closing the search drops the query. With 湖 still in force, the remaining 海 would be filtered
    // out and the count would be 0.
    EXPECT_EQ(countAfterLoading(page->favorites()), 1);
    // Nobody has logged in, so the store fails, and the page shows the reason behind its own
    // prefix.
    waitFor(page->syncWithServer());
    EXPECT_EQ(client.notices.text(), "同步失败: 未登录");
}

TEST_F(LibraryPagesTest, GroupsOfTheHistoryAreSelectedAndDeleted) {
    for (const char* title : {"a", "b", "c"})
        history.addEntry({{"title", title}, {"videoUrl", std::string("https://") + title}});
    const auto page = create<WatchHistoryPage>();
    ASSERT_EQ(countAfterLoading(page->groups()), 3);
    // Groups go by title here, not by address. The first call starts the selection with one group,
    // the second takes that group out and so ends it.
    page->toggleSelection("video:a");
    page->toggleSelection("video:a");
    EXPECT_FALSE(page->isSelecting()) << "nothing is left to select for";
    // Started by hand, the selection may be empty. toggleAll() then marks all three groups, and
    // taking out b leaves a and c to be deleted.
    page->startSelection();
    page->toggleAll();
    EXPECT_TRUE(page->isAllSelected());
    page->toggleSelection("video:b");
    const Task<> deletion = page->confirmDeleteSelected();
    answer(true);
    waitFor(deletion);
    EXPECT_EQ(titles(history.load()), QStringList("b"));
    EXPECT_FALSE(page->isSelecting());
}

TEST(ViewingArchive, ADeletedRecordLeavesTheTotals) {
    TestService service({"--demo"});
    TestClient client{service.origin(), {addLibrary, addLibraryPages}};
    waitFor(client.session.login("demo", "kivora-demo"));
    const auto page = client.create<ViewingArchivePage>("Kivora.LibraryPages");
    page->records()->refresh();
    ASSERT_TRUE(waitUntil([&] { return page->records()->count() == 4; }));
    // Read before the deletion, which changes the total.
    const qint64 finished = page->finishedCount();
    const WatchRecord newest = page->records()->index(1, 0).data(Qt::UserRole).value<WatchRecord>();
    const Task<> deletion = page->confirmDeleteRecord(newest.id());
    ASSERT_TRUE(waitUntil([&] { return client.navigator.top(); }));
    client.navigator.top()->close(true);
    waitFor(deletion);
    // The deleted record was a finished one, so this total falls by one together with the rows,
    // from 4 to 3.
    EXPECT_EQ(page->finishedCount(), finished - 1);
    EXPECT_EQ(page->records()->count(), 3);
}

TEST(PlayList, TakesTheSecondSource) {
    using Episodes = std::vector<Episode>;
    EXPECT_EQ(parsePlayList("第1集$a#第2集$b"), (Episodes{{"第1集", "a"}, {"第2集", "b"}}));
    // Three dollar signs part the sources. The middle one of these three holds two episodes, and
    // the names and addresses of the others are ignored.
    EXPECT_EQ(parsePlayList("线路1集$a$$$第1集$b#第2集$c$$$第1集$d"),
              (Episodes{{"第1集", "b"}, {"第2集", "c"}}));
    // Empty pieces and a piece without a dollar sign are dropped. The first dollar sign ends the
    // name, so the address may contain another.
    EXPECT_EQ(parsePlayList("#名字$h/p$q##no address"), (Episodes{{"名字", "h/p$q"}}));
    EXPECT_TRUE(parsePlayList("https://a/film.mp4").empty());
    // The order of the arguments counts: two episodes continue a text that holds the first of
    // them, but not the other way round.
    EXPECT_TRUE(continuesSeries("第1集$a#第2集$b", "第1集$a"));
    EXPECT_FALSE(continuesSeries("第1集$a", "第1集$a#第2集$b")) << "one episode alone";
    EXPECT_FALSE(continuesSeries("https://a", "https://a"));
}

TEST(VideoFacts, AreReadFromLabelledLines) {
    // 年份 has a label but no value and makes no chip, which leaves two. The last line has no label
    // and does not become part of the synopsis.
    const VideoFacts facts =
        parseDescriptionFacts("导演: 某人\n 演员:甲,乙 \n年份:\n简介:第一行\n第二行没有标签");
    ASSERT_EQ(facts.chips.size(), 2);
    EXPECT_EQ(facts.chips[0].toMap()["value"], "某人");
    EXPECT_EQ(facts.chips[1].toMap()["value"], "甲,乙");
    EXPECT_EQ(facts.synopsis, "第一行");
    // With no label anywhere, the whole text is the synopsis, line break included.
    EXPECT_EQ(parseDescriptionFacts("两个人，\n一条船").synopsis, "两个人，\n一条船");
}

TEST(Favorites, AreSortedByTheDayTheyWereAdded) {
    // The undated one is given first, so its last place below comes from sorting and not from the
    // order of input.
    const std::vector<LibraryItem> favorites{item({{"title", "undated"}}),
                                             item({{"title", "old"}, {"addTime", "2026-03-01T10:00:00"}}),
                                             item({{"title", "new"}, {"addTime", "2026-03-05T23:59:00"}})};
    EXPECT_EQ(titles(sortedByAddTime(favorites)), (QStringList{"new", "old", "undated"}));
    const VideoSources sources;
    const FavoriteCard undated(favorites[0], evening, sources);
    EXPECT_EQ(undated.section(), "更早");
    EXPECT_EQ(undated.addedText(), "");
    // The record has no title to match; the query is found in the label of its source.
    EXPECT_TRUE(matchesQuery(item({{"videoUrl", "quark://1"}}), sources, "夸克"));
    // The platform of a plain video is worked out for the card's label and is not among the texts
    // that are searched.
    EXPECT_FALSE(matchesQuery(item({{"videoUrl", "https://www.bilibili.com/1"}}), sources, "B站"));
}

TEST(WatchHistory, SaysHowFarOneHasCome) {
    const VideoSources sources;
    const auto text = [&sources](Json record, Json progress = {}, int entries = 1) {
        return WatchHistoryGroup{std::vector<LibraryItem>(size_t(entries), item(std::move(record))),
                                 std::move(progress), evening, &sources}
            .progressText();
    };
    const Json film{{"title", "T"}, {"videoUrl", "https://a"}};
    // 3725 seconds are one hour, 2 minutes and 5 seconds. The position comes from the record
    // itself, as no progress is given.
    EXPECT_EQ(text({{"videoUrl", "room://1"}, {"position", 3725}}), "看到 1:02:05");
    // An episode named like the film would only repeat the title, so it is left out; the next case
    // has a name of its own and shows it.
    EXPECT_EQ(text(film, {{"position", 307}, {"currentEpisode", "T"}}), "已看 5:07");
    EXPECT_EQ(text(film, {{"position", 307}, {"currentEpisode", "第2集"}}), "第2集 · 5:07");
    // A position of 0 says nothing about progress, so the number of entries is shown instead.
    EXPECT_EQ(text(film, {{"position", 0}}, 3), "共 3 条记录");
    // 1536 bytes divided by 1024 are 1.5.
    EXPECT_EQ(text({{"videoUrl", "netdisk://x/1"}, {"size", 1536}}), "1.5KB");
    EXPECT_EQ(text({{"videoUrl", "quark://1"}, {"subtitle", "夸克网盘"}}), "点击继续观看");
}

TEST(WatchHistory, GroupsByShow) {
    const auto groups = groupEntries({item({{"title", "show"}, {"videoUrl", "https://a/2"}}),
                                      item({{"title", "film"}, {"videoUrl", "https://b?x-amz-date=1"}}),
                                      item({{"title", "show"}, {"videoUrl", "https://a/1"}})});
    // The two entries of the show join in one group although the film stands between them, and the
    // group keeps the place of its first entry.
    ASSERT_EQ(groups.size(), 2u);
    EXPECT_EQ(groups[0].entries.size(), 2u);
    WatchHistoryGroup film = groups[1];
    // The record had no time and got the evening in its place, so a present 120 seconds later
    // makes it two minutes old. The signed address adds the second half of the text.
    film.now = evening.addSecs(120);
    EXPECT_EQ(film.metaText(), "2分钟前 · 链接可能已失效");
}

TEST(ViewingArchive, SaysTimesAsPeopleDo) {
    using Parts = std::pair<QString, QString>;
    // Minutes are rounded before the unit is chosen: 59 minutes and 29 seconds stay 59, and one
    // second more makes 60, which is shown as 1.0 hours.
    EXPECT_EQ(ViewingArchivePage::durationParts(59 * 60 + 29), Parts("59", "分钟"));
    EXPECT_EQ(ViewingArchivePage::durationParts(59 * 60 + 30), Parts("1.0", "小时"));
    EXPECT_EQ(ViewingArchivePage::durationParts(90 * 60), Parts("1.5", "小时"));
    EXPECT_EQ(ViewingArchivePage::durationParts(2 * 3600), Parts("2", "小时"));
    // Ten and a half hours are shown without a decimal and rounded up to 11.
    EXPECT_EQ(ViewingArchivePage::durationParts(10 * 3600 + 1800), Parts("11", "小时"));

    // A day still to come gets its date and no word such as today, another year is written out,
    // and text that is no date stays as it is.
    const std::pair<const char*, const char*> dates[] = {{"2026-03-06", "今天"},
                                                         {"2026-03-05T23:59:00Z", "昨天"},
                                                         {"2026-03-07", "3月7日"},
                                                         {"2025-12-31", "2025.12.31"},
                                                         {"soon", "soon"}};
    for (const auto& [date, label] : dates)
        EXPECT_EQ(ViewingArchivePage::dateLabel(date, evening), QString(label)) << date;

    const WatchRecord left{{{"video_name", "T"},
                            {"episode", 1},
                            {"watch_seconds", 90},
                            {"completed", false},
                            {"companion_count", 3},
                            {"watch_date", "2026-03-06"}},
                           evening};
    // Episodes are counted from 0 in the record, so 1 is shown as the second.
    EXPECT_EQ(left.title(), "T · 第 2 集");
    // 90 seconds are one and a half minutes, rounded up to 2.
    EXPECT_EQ(left.detail(), "今天 · 看了 2 分钟 · 未看完");
    // The number of companions alone does not make it a viewing together.
    EXPECT_FALSE(left.wasTogether());
}
