#include "app/library/favorites_store.h"
#include "app/library/library.h"
#include "app/library/playback_progress_store.h"
#include "app/library/video_sources.h"
#include "app/library/watch_history_store.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

const QDateTime evening(QDate(2026, 3, 6), QTime(20, 0));

LibraryItem item(Json record) { return LibraryItem::fromJson(std::move(record), evening); }

struct LibraryTest : testing::Test {
    void signIn(const char* name) { waitFor(client.session.login(name, "secret1")); }
    void signOut() { waitFor(client.session.logout()); }

    TestService service;
    TestClient client{service.origin(), {addLibrary}};
    TestClock& clock = client.clock;
    FavoritesStore& favorites = client.context.get<FavoritesStore>();
    WatchHistoryStore& history = client.context.get<WatchHistoryStore>();
    PlaybackProgressStore& progress = client.context.get<PlaybackProgressStore>();
};

QStringList titles(const std::vector<LibraryItem>& items) {
    QStringList titles;
    for (const LibraryItem& one : items)
        titles.append(one.title());
    return titles;
}

} // namespace

TEST(LibraryItem, IsKnownByItsContent) {
    const struct {
        Json record;
        const char *contentKey, *groupKey, *progressKey, *label;
    } cases[] = {
        {{{"videoUrl", "emby://abc"}, {"serverId", " s1 "}},
         "emby:s1:abc",
         "emby:s1:abc",
         "emby://abc",
         "Emby"},
        {{{"videoUrl", "emby://abc"}}, "emby:default:abc", "emby:default:abc", "emby://abc", "Emby"},
        {{{"videoUrl", "emby://abc"}, {"sourceType", "Emby"}},
         "video:emby://abc",
         "video:emby://abc",
         "emby://abc",
         "视频"},
        {{{"videoUrl", "quark://personal/abc123"}},
         "quark:abc123",
         "quark:abc123",
         "quark://personal/abc123",
         "夸克网盘"},
        {{{"videoUrl", "anime://p?url=x"}, {"pluginName", "p"}, {"initialUrl", "x"}, {"title", "T"}},
         "anime:p:x",
         "anime:p:T",
         "anime://p?url=x",
         "p"},
        {{{"videoUrl", "netdisk://tianyi/7"}, {"provider", "tianyi"}, {"fileId", 7}},
         "netdisk:tianyi:7",
         "netdisk:tianyi:7",
         "netdisk:tianyi:7",
         "天翼云盘"},
        {{{"videoUrl", "room://123456"}}, "room:123456", "room:123456", "room://123456", "房间"},
        {{{"videoUrl", "https://a/b.mp4?Sign=1"}, {"title", " T "}},
         "video:https://a/b.mp4?Sign=1",
         "video:T",
         "https://a/b.mp4?Sign=1",
         "直链"},
        {{{"title", "T"}}, "video:T", "video:T", "", "视频"},
        {{{"videoUrl", "https://a/b?sign=1"}, {"sourceType", "sniffer"}, {"contentKey", " k "}},
         "k",
         "k",
         "https://a/b?sign=1",
         "视频"},
    };
    VideoSources sources;
    sources.add({.id = "emby", .name = "Emby"});
    sources.add({.id = "room", .name = "房间"});
    sources.add({.id = "anime", .records = {.nameKey = "pluginName"}});
    for (const auto& [record, contentKey, groupKey, progressKey, label] : cases) {
        const LibraryItem one = item(record);
        const std::string text = record.dump();
        EXPECT_EQ(one.contentKey(), QString(contentKey)) << text;
        EXPECT_EQ(one.groupKey(), QString(groupKey)) << text;
        EXPECT_EQ(one.progressKey(), QString(progressKey)) << text;
        EXPECT_EQ(sources.sourceLabel(one), QString(label)) << text;
        EXPECT_EQ(item(one.record()).record(), one.record()) << "normalising again changes nothing";
    }
}

TEST(LibraryItem, AMediaServersAddressBelongsToOneServer) {
    const LibraryItem known = item({{"videoUrl", "emby://7"}, {"serverId", "s1"}});
    EXPECT_FALSE(known.isSameAs(item({{"videoUrl", "emby://7"}, {"serverId", "s2"}})));
    EXPECT_TRUE(known.isSameAs(item({{"videoUrl", "emby://7"}})));
}

TEST_F(LibraryTest, FavouritesFollowTheirUserAndReachTheService) {
    favorites.add({{"title", "before any sign-in"}, {"videoUrl", "https://a/0"}});
    service.addUser("li", "li@example.com", "secret1");
    service.addUser("wang", "wang@example.com", "secret1");

    signIn("li");
    EXPECT_EQ(titles(favorites.load()), QStringList("before any sign-in"));
    EXPECT_TRUE(favorites.toggleFavorite({{"title", "film"}, {"videoUrl", "https://a/1 2"}, {"mine", 7}}));
    EXPECT_FALSE(favorites.add({{"title", "again"}, {"videoUrl", "https://a/1 2"}}));
    EXPECT_FALSE(favorites.toggleFavorite({{"title", "film"}, {"videoUrl", "https://a/1 2"}}));
    EXPECT_TRUE(favorites.toggleFavorite({{"title", "film"}, {"videoUrl", "https://a/1 2"}, {"mine", 7}}));
    EXPECT_TRUE(favorites.add({{"title", "on this machine"}, {"videoUrl", "/home/li/film.mp4"}}));
    client.context.get<PendingWork>().finish();
    const QString li = *waitFor(client.session.validToken());
    const auto onService = [&] { return service.get("/api/favorites", li).json()["data"].toArray(); };
    ASSERT_EQ(onService().size(), 1) << "the last toggle holds, and no path of this machine is told";
    EXPECT_EQ(onService()[0].toObject()["videoUrl"].toString(), "https://a/1 2");

    signOut();
    progress.saveProgress("https://a/1 2", 9s, "film"); // by the page that closes
    signIn("wang");
    EXPECT_TRUE(favorites.load().empty());
    EXPECT_TRUE(progress.loadAll().empty());
    signOut();
    signIn("li");
    client.preferences.setRecord("favorites", {{{"title", "left behind"}, {"videoUrl", "https://a/3"}}});
    EXPECT_EQ(titles(favorites.load()),
              (QStringList{"before any sign-in", "film", "on this machine", "left behind"}));
    EXPECT_EQ(progress.loadAll().size(), 1u);
    EXPECT_EQ(intAt(favorites.load()[1].record(), "mine"), 7);
}

TEST_F(LibraryTest, ASyncKeepsWhatTheServiceCannotKnow) {
    service.addUser("li", "li@example.com", "secret1");
    signIn("li");
    favorites.add({{"title", "not accepted"}, {"videoUrl", "https://a/1"}});
    favorites.add({{"title", "without address"}});
    favorites.add({{"title", "removed meanwhile"}, {"videoUrl", "https://a/2"}});
    favorites.add({{"title", "old name"}, {"videoUrl", "https://a/3"}, {"mine", 7}});
    const std::vector<LibraryItem> before = favorites.load();
    favorites.remove("https://a/2");
    favorites.add({{"title", "added meanwhile"}, {"videoUrl", "https://a/4"}});
    favorites.mergeServerFavorites({{{"videoUrl", "https://a/2"}, {"title", "removed meanwhile"}},
                                    {{"videoUrl", "https://a/3"}, {"title", "new name"}},
                                    {{"videoUrl", "https://a/5"}, {"title", "from elsewhere"}}},
                                   before);
    EXPECT_EQ(titles(favorites.load()), (QStringList{"new name", "from elsewhere", "not accepted",
                                                     "without address", "added meanwhile"}));
    EXPECT_EQ(intAt(favorites.load()[0].record(), "mine"), 7);

    service.breakNext({.path = "/api/favorites/add", .times = 3, .status = 500});
    favorites.add({{"title", "still to be sent"}, {"videoUrl", "https://a/6"}});
    client.context.get<PendingWork>().finish();
    for (const char* path : {"/api/favorites", "/api/favorites/sync"}) {
        service.breakNext({.path = path, .status = 500, .body = R"({"detail": "忙"})"});
        EXPECT_THROW(waitFor(favorites.syncWithServer()), Failure);
    }
    EXPECT_FALSE(favorites.load().empty());
}

TEST_F(LibraryTest, TwoMachinesHaveTheSameFavourites) {
    service.addUser("li", "li@example.com", "secret1");
    signIn("li");
    TestClient laptop{service.origin(), {addLibrary}};
    waitFor(laptop.session.login("li", "secret1"));
    auto& others = laptop.context.get<FavoritesStore>();
    const auto sync = [](FavoritesStore& store) {
        waitFor(store.syncWithServer());
        return titles(store.load());
    };
    const QString anime = "anime://p?url=x";
    favorites.add({{"title", "动画"}, {"videoUrl", anime}, {"pluginName", "p"}, {"initialUrl", "x"}});
    favorites.add({{"title", "film"}, {"videoUrl", "https://a/1"}});
    // As older clients told it.
    others.add({{"title", "动画"}, {"videoUrl", anime}, {"subtitle", nullptr}});
    client.context.get<PendingWork>().finish();
    EXPECT_EQ(sync(others), (QStringList{"动画", "film"}));
    EXPECT_EQ(others.load()[0].text("initialUrl"), "x");
    EXPECT_EQ(others.load()[0].contentKey(), "anime:p:x");

    // Taken up again there it stands last, and this machine does not put it back.
    others.remove(anime);
    others.add({{"title", "动画"}, {"videoUrl", anime}});
    EXPECT_EQ(sync(others), (QStringList{"film", "动画"}));
    EXPECT_EQ(sync(favorites), (QStringList{"film", "动画"}));

    others.remove(anime);
    EXPECT_EQ(sync(others), QStringList("film"));
    EXPECT_EQ(sync(favorites), QStringList("film")) << "it is not sent again from here";

    // The service hears nothing of it, twice.
    for (int times = 0; times < 2; ++times)
        service.breakNext({.path = "/api/favorites/remove", .status = 500});
    favorites.remove("https://a/1");
    EXPECT_TRUE(sync(favorites).isEmpty());
    EXPECT_EQ(sync(others), QStringList("film"));
    EXPECT_TRUE(sync(favorites).isEmpty());
    EXPECT_TRUE(sync(others).isEmpty());

    // Whoever changes their mind keeps it.
    favorites.add({{"title", "film"}, {"videoUrl", "https://a/1"}});
    service.breakNext({.path = "/api/favorites/remove", .status = 500});
    favorites.remove("https://a/1");
    favorites.add({{"title", "film"}, {"videoUrl", "https://a/1"}});
    EXPECT_EQ(sync(favorites), QStringList("film"));
    EXPECT_EQ(sync(others), QStringList("film"));
}

TEST_F(LibraryTest, WhatTheServiceHasLostStaysWhenThePersonWantsIt) {
    service.addUser("li", "li@example.com", "secret1");
    signIn("li");
    const QString li = *waitFor(client.session.validToken());
    const auto onService = [&] { return service.get("/api/favorites", li).json()["data"].toArray().size(); };
    const auto lose = [&] {
        for (const LibraryItem& favorite : favorites.load())
            service.send("DELETE", "/api/favorites/remove", QJsonObject{{"videoUrl", favorite.videoUrl()}},
                         li);
    };
    for (const char* film : {"1", "2", "3", "4"})
        favorites.add({{"title", film}, {"videoUrl", film}});
    favorites.add({{"title", "series"}, {"videoUrl", "第1集$a"}});
    client.context.get<PendingWork>().finish();
    lose();
    // What another machine has opened since.
    service.send("POST", "/api/favorites/add",
                 QJsonObject{{"title", "series"}, {"videoUrl", "第1集$a#第2集$b"}}, li);
    const auto sync = [&](bool mayRemove) {
        int asked = 0;
        waitFor(favorites.syncWithServer([&](int count) {
            asked = count;
            // As if the service kept only what it is sent next.
            lose();
            return readyTask(mayRemove);
        }));
        return asked;
    };
    favorites.add({{"title", "series"}, {"videoUrl", "第1集$a#第2集$b#第3集$c"}});
    EXPECT_EQ(sync(false), 4);
    EXPECT_EQ(titles(favorites.load()), (QStringList{"series", "1", "2", "3", "4"}));
    client.context.get<PendingWork>().finish();
    EXPECT_EQ(onService(), 5);
    lose();
    EXPECT_EQ(sync(true), 5);
    EXPECT_TRUE(favorites.load().empty());

    for (const char* film : {"1", "2"})
        favorites.add({{"title", film}, {"videoUrl", film}});
    client.context.get<PendingWork>().finish();
    lose();
    EXPECT_EQ(sync(false), 2) << "few, but all that there were";
    EXPECT_EQ(titles(favorites.load()), (QStringList{"1", "2"}));
}

TEST_F(LibraryTest, TheServiceHearsOfFavouritesAfterASignOutThatCutOneShort) {
    service.addUser("li", "li@example.com", "secret1");
    signIn("li");
    service.breakNext({.path = "/api/favorites/add", .delayMs = 500, .drop = true});
    favorites.add({{"title", "cut short"}, {"videoUrl", "https://a/1"}});
    ASSERT_TRUE(waitUntil([this] { return service.requestCount("/api/favorites/add") == 1; }));
    signOut();
    signIn("li");
    const QString address = "第1集$" + QString(3000, 'x');
    favorites.add({{"title", "a long series"}, {"videoUrl", address}});
    waitFor(favorites.syncWithServer());
    const QString li = *waitFor(client.session.validToken());
    const auto onService = [&] { return service.get("/api/favorites", li).json()["data"].toArray().size(); };
    EXPECT_EQ(onService(), 2);
    favorites.remove(address);
    client.context.get<PendingWork>().finish();
    EXPECT_EQ(onService(), 1);
}

TEST_F(LibraryTest, HistoryHoldsEachContentOnceAndTakesOverTheOldList) {
    const auto text = [](const char* title, const char* url, const char* time) {
        return jsonText({{"title", title}, {"videoUrl", url}, {"viewTime", time}});
    };
    client.preferences.set("watch_history_v2",
                           Json{text("a", "https://a", "2026-03-01T10:00:00"), "no JSON"});
    client.preferences.set("watch_history", Json{text("newer a", "https://a", "2026-03-02T10:00:00"),
                                                 text("b", "https://b", "2026-03-03T10:00:00")});
    EXPECT_EQ(titles(history.load()), (QStringList{"b", "newer a"}));
    EXPECT_FALSE(client.preferences.contains("watch_history"));

    history.addEntry({{"title", "a now"}, {"videoUrl", "https://a"}});
    EXPECT_EQ(titles(history.load()), (QStringList{"a now", "b"}));
    for (int number = 0; number < 100; ++number) {
        clock.advance(1s);
        history.addEntry({{"title", "show"}, {"videoUrl", "https://show/" + std::to_string(number)}});
    }
    EXPECT_EQ(history.load().size(), 100u);
    EXPECT_EQ(history.load().front().videoUrl(), "https://show/99");
    history.removeGroup("video:show");
    EXPECT_TRUE(history.load().empty());
}

TEST_F(LibraryTest, ProgressKeepsTheNewestAndWhatHasNoTime) {
    client.preferences.setRecord("video_progress", {{"timeless", {{"position", 3}}}, {"damaged", 7}});
    client.preferences.setRecord("user:9:video_progress", {{"https://c", {{"position", 4}}}});
    client.preferences.setRecord("user:9:watch_tracker_v1_520", {{"date", "2026-3-6"}});
    progress.saveProgress("https://a", 59900ms, "A", "第2集");
    const Json saved = progress.loadSavedPlaybackProgress("https://a");
    EXPECT_EQ(saved, Json({{"position", 59},
                           {"timestamp", evening.toMSecsSinceEpoch()},
                           {"currentEpisode", "第2集"},
                           {"title", "A"},
                           {"lastViewedTime", "2026-03-06 20:00"}}));
    ASSERT_EQ(progress.loadAll().size(), 2u);
    EXPECT_EQ(textAt(progress.loadAll()[0], "url"), "https://a");
    // Older versions kept them among the settings, which are megabytes long.
    EXPECT_TRUE(waitUntil([&] { return client.preferences.keys("user:9:").isEmpty(); }));
    EXPECT_FALSE(client.preferences.contains("video_progress"));
    Preferences places(client.folder.filePath("video_progress.json"));
    EXPECT_TRUE(places.contains("video_progress") && places.contains("user:9:video_progress"));
    EXPECT_TRUE(places.contains("user:9:watch_tracker_v1_520"));

    clock.advance(std::chrono::days(60));
    progress.saveProgress("https://b", 1s, "B");
    EXPECT_FALSE(progress.loadSavedPlaybackProgress("https://a").is_null()) << "exactly 60 days old";
    clock.advance(1ms);
    progress.saveProgress("https://b", 1s, "B");
    EXPECT_TRUE(progress.loadSavedPlaybackProgress("https://a").is_null());
    for (int number = 0; number < 200; ++number) {
        clock.advance(1ms);
        progress.saveProgress(QString::number(number), 1s, "many");
    }
    EXPECT_EQ(progress.loadAll().size(), 200u);
    EXPECT_TRUE(progress.loadSavedPlaybackProgress("https://b").is_null());
    progress.capEntries();
    EXPECT_EQ(progress.loadAll().size(), 100u);
}

TEST_F(LibraryTest, WhatCannotBeReadIsSetAside) {
    client.preferences.set("favorites", QString("[{\"title\": "));
    client.preferences.set("video_progress", QString("[]"));
    client.preferences.set("watch_history_v2", 7);
    EXPECT_TRUE(favorites.add({{"title", "new"}}));
    progress.saveProgress("https://a", 1s, "A");
    history.addEntry({{"title", "seen"}});
    EXPECT_EQ(favorites.load().size(), 1u);
    EXPECT_EQ(progress.loadAll().size(), 1u);
    EXPECT_EQ(history.load().size(), 1u);
    EXPECT_EQ(client.preferences.text("damaged:favorites"), "[{\"title\": ");
    EXPECT_EQ(client.preferences.integer("damaged:watch_history_v2"), 7);
}
