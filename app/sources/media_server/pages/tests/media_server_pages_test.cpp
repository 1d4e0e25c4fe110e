/*
 * Runs the media server's pages against a test service that listens at a real origin, with a
 * client that has the library, the media server and its pages. Pages are made through QML and wait
 * for their answers in the event loop, so the tests poll with `waitUntil` or finish a task with
 * `waitFor`. `breakNext` spoils or delays a coming answer on one path, which shows what the pages
 * keep after a failure. The expected names, counts and ids come from the service's own data.
 */
#include "app/library/library.h"
#include "app/library/library_openers.h"
#include "app/library/watch_history_store.h"
#include "app/sources/media_server/emby_account_changes.h"
#include "app/sources/media_server/media_server.h"
#include "app/sources/media_server/pages/emby_home_page.h"
#include "app/sources/media_server/pages/emby_item_detail_page.h"
#include "app/sources/media_server/pages/emby_library_items_page.h"
#include "app/sources/media_server/pages/emby_movie_page.h"
#include "app/sources/media_server/pages/emby_player_page.h"
#include "app/sources/media_server/pages/emby_search_page.h"
#include "app/sources/media_server/pages/media_rooms.h"
#include "app/sources/media_server/pages/media_server_pages.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

struct MediaServerPagesTest : testing::Test {
    // Declared before the client, which needs its origin, and therefore destroyed after it.
    TestService service;
    TestClient client{service.origin(), {addLibrary, addMediaServer, addMediaServerPages}};
    EmbyProvider& provider = client.context.get<EmbyProvider>();
    const QString home = service.origin() + "/media-server/home";

    MediaServerPagesTest() {
        // Each test starts with one account at the home server; the pages would have nobody to ask
        // without it.
        waitFor(client.context.get<EmbyAccountChanges>().addAccount({home, "demo", "kivora-demo"}));
    }
    bool isOnTop(const char* page) const {
        return client.navigator.top() && client.navigator.top()->name() == QLatin1String(page);
    }
    /// A page as its view makes it, with the properties that its opener gives.
    template <class Page> std::unique_ptr<Page> create(const QByteArray& properties = {}) {
        // Builds a small QML document such as `EmbyMoviePage { itemId: '1000' }`. The name comes
        // from the meta object, so the class must be known to QML under its C++ name.
        return std::unique_ptr<Page>(qobject_cast<Page*>(
            client
                .create("import Kivora.MediaServerPages\n" + QByteArray(Page::staticMetaObject.className()) +
                        " {" + properties + "}")
                .release()));
    }
};

} // namespace

TEST_F(MediaServerPagesTest, TheHomePageShowsWhatHasArrivedAndSaysWhatHasNot) {
    const auto page = create<EmbyHomePage>();
    EXPECT_TRUE(waitUntil([&] { return page->latest().size() == 4 && !page->isLoading(); }));
    EXPECT_EQ(page->state(), EmbyHomePage::Content);
    EXPECT_EQ(page->libraries().size(), 3);
    EXPECT_EQ(page->begun().front().value<MediaSection*>()->cards().size(), 4);
    EXPECT_TRUE(waitUntil([&] { return page->recommended().size() == 6; }));

    // Clears earlier messages, so that the text checked below can only come from this refresh.
    client.notices.dismiss();
    service.breakNext({.path = "/media-server/home/Shows/NextUp", .status = 500});
    waitFor(page->refresh());
    EXPECT_EQ(client.notices.text(), "加载内容失败: 服务器错误 (500): 服务器内部错误");
    // `MediaSection::load` replaces its cards only after the answer has arrived, so a failed
    // request does not empty the row.
    EXPECT_EQ(page->begun().back().value<MediaSection*>()->cards().size(), 3) << "what was there stays";
}

TEST_F(MediaServerPagesTest, ALibraryEndsWhereTheServerSays) {
    const auto page = create<EmbyLibraryItemsPage>("libraryId: '1'; collectionType: 'movies'");
    PagedListModel& items = *page->items();
    // Two full portions of 20 and a last one of 5; each needs its own `fetchMore`.
    for (const int count : {20, 40, 45}) {
        items.fetchMore();
        EXPECT_TRUE(waitUntil([&] { return items.count() == count; })) << count;
    }
    EXPECT_TRUE(items.isAtEnd());
    // Holds back the answer to the first order, so that the second order's answer can overtake it.
    service.breakNext({.path = "/media-server/home/Users/demo/Items", .delayMs = 200});
    page->selectSort("SortName");
    items.fetchMore();
    page->toggleSortOrder();
    items.fetchMore();
    EXPECT_TRUE(waitUntil([&] { return items.count() == 20; }));
    const QString first = items.data(items.index(0), Qt::UserRole).value<MediaCard>().title;
    // Longer than the delay of 200 ms: a late answer to the older order would have come by now and
    // changed the first card.
    runFor(300);
    EXPECT_EQ(items.data(items.index(0), Qt::UserRole).value<MediaCard>().title, first)
        << "the newest order holds";
}

TEST_F(MediaServerPagesTest, AFilmIsRememberedWithoutTheKeyOfItsServer) {
    const auto page =
        create<EmbyMoviePage>("itemId: '1000'; serverId: '" + provider.accountId().toUtf8() + "'");
    EXPECT_TRUE(waitUntil([&] { return !page->isLoading(); }));
    EXPECT_EQ(page->name(), "湖上的夜晚");
    EXPECT_EQ(page->subtitleStreams().size(), 2);
    EXPECT_FALSE(page->isFavorite());
    // Starts from a film that is no favourite, so the switch has to turn it on.
    waitFor(page->toggleFavorite());
    EXPECT_TRUE(page->isFavorite());
    // Opening the page has written the entry; the newest stands first.
    const LibraryItem seen = client.context.get<WatchHistoryStore>().load().front();
    EXPECT_EQ(seen.videoUrl(), "emby://1000");
    EXPECT_FALSE(seen.imageUrl().contains("api_key"));

    // Not finished with `waitFor`, because the task lasts until the opened page is closed, which
    // nobody does here.
    const Task<> opening = openLibraryItem(client.context, seen);
    EXPECT_TRUE(waitUntil([this] { return isOnTop("EmbyMoviePage"); }));
}

TEST_F(MediaServerPagesTest, ARecordOpensAtTheServerItWasSeenOn) {
    auto& accounts = client.context.get<EmbyAccountChanges>();
    const QString first = provider.accountId();
    waitFor(accounts.addAccount({service.origin() + "/media-server/study", "demo", "kivora-study"}));
    // Moves to the second server, so that opening a record of the first has to switch back. The
    // assertion below makes sure that the test really starts elsewhere.
    waitFor(accounts.switchToAccount(client.context.get<EmbyAccountStore>().loadAccounts().back().id));
    ASSERT_NE(provider.accountId(), first);
    const auto record = [](const QString& account, const char* title, const QString& picture = {}) {
        // All records name item 1002; only account, title and picture differ, and these decide
        // which server is asked and whether its answer is accepted.
        return LibraryItem::fromJson(
            {{"videoUrl", "emby://1002"}, {"title", title}, {"serverId", account}, {"imageUrl", picture}},
            {});
    };
    openLibraryItem(client.context, record(first, "屋顶上的星期天"));
    EXPECT_TRUE(waitUntil([this] { return isOnTop("EmbyMoviePage"); }));
    EXPECT_EQ(provider.accountId(), first);

    // Closes the film page, so that the next steps do not find the old one on top.
    client.navigator.closeAll();
    const QString study = client.context.get<EmbyAccountStore>().loadAccounts().back().id;
    // Makes signing in at the second server fail. The switch there is given up, and
    // `findRecordedItem` goes back to the account that was current before.
    service.breakNext({.path = "/media-server/study/Users/AuthenticateByName", .status = 500});
    // Can be waited for, as no page opens and the task ends with the message.
    waitFor(openLibraryItem(client.context, record(study, "a film")));
    EXPECT_TRUE(client.notices.text().startsWith("加载详情失败: 自动登录失败"))
        << client.notices.text().toStdString();
    EXPECT_EQ(provider.accountId(), first) << "who could not go there is where they were";
    EXPECT_TRUE(provider.isLoggedIn());

    waitFor(accounts.switchToAccount(study));
    // The account id is unknown here, but the picture's address begins with the first server's,
    // and that is enough to find the saved account for it.
    openLibraryItem(client.context, record("that of another machine", "屋顶上的星期天",
                                           service.origin() + "/media-server/home/Items/1002/Images"));
    EXPECT_TRUE(waitUntil([this] { return isOnTop("EmbyMoviePage"); }));
    EXPECT_EQ(provider.accountId(), first) << "on the same server";
    client.navigator.closeAll();

    // Neither id nor picture leads to an account, so the current server is asked. It has an item
    // 1002 with another name, and the differing title turns the answer into a failure instead of
    // opening the wrong film.
    waitFor(openLibraryItem(client.context, record("deleted", "another film of that number")));
    EXPECT_EQ(client.notices.text(), "加载详情失败: 账号不存在");
}

TEST_F(MediaServerPagesTest, SeasonsSayHowManyEpisodesTheyHave) {
    const auto page = create<EmbyItemDetailPage>("itemId: '201'");
    // Waits for the badge as well as for the two seasons, since the number of episodes may come
    // later.
    EXPECT_TRUE(waitUntil([&] {
        return page->seasons().size() == 2 && page->seasons().back().value<MediaCard>().badge == "6 集";
    }));
    service.breakNext({.path = "/media-server/home/Shows/201/Seasons", .status = 503});
    page->reloadSeasons();
    EXPECT_TRUE(waitUntil([&] { return !page->areSeasonsLoading(); }));
    EXPECT_EQ(page->seasonsProblem(), "加载季列表失败: 服务不可用 (503): 服务器暂时不可用，请稍后再试");
    // The failed reload reports its problem but leaves the seasons that were already there.
    EXPECT_EQ(page->seasons().size(), 2);
}

TEST_F(MediaServerPagesTest, TheServerLearnsHowFarThePersonIs) {
    auto page = create<EmbyPlayerPage>("itemId: '1002'");
    EXPECT_TRUE(waitUntil([&] { return !page->isLoading(); }));
    EXPECT_EQ(page->errorText(), "");
    EXPECT_EQ(page->video()["title"], "屋顶上的星期天");
    EXPECT_EQ(page->video()["subtitles"].toList().back().toMap()["title"], "中文 (SUBRIP)")
        << "the player shows the last";
    page->remember(12'345);
    // Destroys the page right after the report, which must reach the server all the same.
    page.reset();
    const auto position = [&] {
        return waitFor(provider.ask([](EmbyApi& api) { return api.getResumePosition("1002"); }))
            .get<qint64>();
    };
    // The page counts in milliseconds, the server in ticks of 100 nanoseconds: 12'345 × 10'000 =
    // 123'450'000.
    EXPECT_TRUE(waitUntil([&] { return position() == 123'450'000; })) << "although the page is closed";
    const auto film = create<EmbyMoviePage>("itemId: '1002'");
    const auto share = [&] { return film->item()["UserData"].toMap()["PlayedPercentage"].toDouble(); };
    EXPECT_TRUE(waitUntil([&] { return !film->isLoading() && share() > 50; }));
    page = create<EmbyPlayerPage>("itemId: '1002'");
    EXPECT_TRUE(waitUntil([&] { return !page->isLoading(); }));
    // The way back: the server's ticks are milliseconds again when the player opens.
    EXPECT_EQ(page->video()["startPosition"], 12'345.0);

    // More than 50 percent at 12'345 means that the film is shorter than 24'690 ms, so 23'900 is
    // beyond 96 percent and counts as seen.
    page->remember(23'900);
    page.reset();
    // `film` has stayed open and is not reloaded by the test; it has to hear of the change by
    // itself.
    EXPECT_TRUE(waitUntil([&] { return share() == 0; })) << "what was seen to its end begins anew";
}

TEST_F(MediaServerPagesTest, SearchKeepsTheNewestTenTexts) {
    const auto page = create<EmbySearchPage>();
    // The blanks around the text are there on purpose; the series must be found nevertheless.
    waitFor(page->search(" 雪国 "));
    EXPECT_EQ(page->groupedResults().size(), 1) << "one series with its episodes";
    // With the search above these are twelve texts. The newest ten remain, "10" down to "1", so
    // the first text and "0" drop out.
    for (int number = 0; number < 11; ++number)
        waitFor(page->search(QString::number(number)));
    EXPECT_EQ(page->recent()->words().size(), 10);
    EXPECT_EQ(page->recent()->words().front(), "10");
    page->recent()->remove("10");
    EXPECT_EQ(page->recent()->words().front(), "9");
    service.breakNext({.path = "/media-server/home/Users/demo/Items", .status = 500});
    waitFor(page->search("湖"));
    EXPECT_EQ(page->problem(), "搜索失败: 服务器错误 (500): 服务器内部错误");
    // A text of blanks alone is no search and takes the page back to its state before one.
    waitFor(page->search(" "));
    EXPECT_FALSE(page->hasSearched());
}

// The room is to begin at the third episode while the second cannot be played, so the wanted one
// moves from index 2 to 1.
TEST_F(MediaServerPagesTest, ARoomGetsWhatCanBePlayed) {
    MediaForRoom media{.name = "雪国特快 第1季", .posterId = "201", .currentId = "e201-1-3"};
    for (const char* id : {"e201-1-1", "e201-1-2", "e201-1-3"})
        media.episodes.push_back({id, id});
    service.breakNext({.path = "/media-server/home/Items/e201-1-2/PlaybackInfo", .status = 500});
    const Json video = waitFor(roomVideoOf(provider, media));
    EXPECT_EQ(video["video_urls"].size(), 2u);
    EXPECT_EQ(video["current_episode"], 1);
    EXPECT_EQ(video["video_url"], video["video_urls"][1]["url"]);
    // The first subtitle still points to the first video, although all subtitles share one list.
    EXPECT_EQ(video["subtitles"][0]["episode_url"], video["video_urls"][0]["url"]);
    EXPECT_FALSE(textAt(video, "video_avatar").contains("api_key"));
    // With no episodes there is nothing to play, which is a failure and not an empty room.
    media.episodes.clear();
    EXPECT_THROW(waitFor(roomVideoOf(provider, media)), Failure);
}
