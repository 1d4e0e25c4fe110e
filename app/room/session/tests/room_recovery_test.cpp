#include "app/room/session/room_source_refresher.h"

#include "tests/support/core_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

/// What a room does when its film has another address, or none that works.

namespace {

struct RoomRecovery : testing::Test {
    struct Request {
        QString quality;
        bool isForced;
    };

    QTemporaryDir folder;
    CoreClient client{"http://127.0.0.1:9", folder.path(), std::make_unique<TestClock>()};
    TestClock& clock = static_cast<TestClock&>(client.clock);
    std::vector<Request> requests;
    /// What the service gives; null when it refuses.
    Json answer{{"source", "quark://1"}, {"url", "http://q/high"}, {"resolution", "high"}};
    std::unique_ptr<RoomState> state;
    std::unique_ptr<RoomQualityController> quality;
    std::unique_ptr<SnapshotRequestTracker> tracker;
    std::unique_ptr<RoomPlayer> player;
    VideoSources sources;
    std::unique_ptr<RoomSourceRefresher> refresher;
    int renewed = 0;
    QString renewedKind;
    /// The episodes of each message to the room.
    std::vector<std::vector<int>> shared;
    int players = 0;
    QStringList failures;

    static Task<Json> give(Json answer) {
        if (answer.is_null())
            throw Failure("no");
        co_return answer;
    }
    void open(Json room) {
        state = std::make_unique<RoomState>(std::move(room), "li");
        quality = std::make_unique<RoomQualityController>(clock, client.preferences, "quality",
                                                          [this](int, QString, QString id, bool force) {
                                                              requests.push_back({id, force});
                                                              return give(answer);
                                                          });
        QObject::connect(quality.get(), &RoomQualityController::failed,
                         [this](const QString& text) { failures.append(text); });
        tracker = std::make_unique<SnapshotRequestTracker>(clock);
        player = std::make_unique<RoomPlayer>(clock, *state, *tracker, *quality);
        QObject::connect(quality.get(), &RoomQualityController::playerChangeWanted, [this](bool isRetry) {
            player->rebuildPlayer({.reason = "personal_quality", .isForced = isRetry, .keepsTracking = true});
        });
        QObject::connect(player.get(), &RoomPlayer::keyChanged, [this] { ++players; });
        const RoomSourceRefresher::Service service{.renew =
                                                       [this](QString kind, int, bool) {
                                                           ++renewed;
                                                           renewedKind = kind;
                                                           return readyTask(RoomApi::Renewal{state->room});
                                                       },
                                                   .share =
                                                       [this](QString, RoomApi::Addresses found) {
                                                           shared.push_back(found.episodes);
                                                           return readyTask();
                                                       }};
        refresher = std::make_unique<RoomSourceRefresher>(clock, *state, *player, *quality, sources, service);
        player->initPlayerForEpisode();
    }
    QString address() const { return player->parameters()["videoUrl"].toString(); }
    void fail() { emit player->failed(); }
};

Task<Json> freshEntry(Task<> answered, Json entry) {
    co_await answered;
    entry["url"] = textAt(entry, "url") + ".new";
    co_return entry;
}

const Json quarkRoom{{"room_code", "520"}, {"video_url", "http://a/1"}, {"base_url", "[\"quark://1\"]"}};

TEST_F(RoomRecovery, AQualityOfOnesOwnPlaysAndGivesWayToTheRooms) {
    client.preferences.set("quality", "8k");
    open(quarkRoom);
    EXPECT_FALSE(quality->isOwnQualityChosen()) << "no such quality";
    waitFor(quality->selectQuality("follow"));
    EXPECT_EQ(players, 1) << "it plays that already";

    waitFor(quality->selectQuality("high"));
    EXPECT_EQ(address(), "http://q/high");
    EXPECT_EQ(client.preferences.text("quality"), "high");
    waitFor(quality->selectQuality("original"));
    EXPECT_EQ(players, 2) << "the same address";

    fail();
    EXPECT_TRUE(requests.back().isForced);
    EXPECT_EQ(players, 3) << "once more";
    answer = nullptr;
    waitFor(quality->selectQuality("high"));
    EXPECT_EQ(address(), "http://q/high") << "from the cache";
    fail();
    EXPECT_EQ(address(), "http://a/1");
    EXPECT_TRUE(failures.contains("当前画质暂不可用，已使用房间默认画质"));
}

TEST_F(RoomRecovery, LinksThatRanOutAreRenewedOnce) {
    open(quarkRoom);
    fail();
    fail();
    EXPECT_EQ(renewed, 1);

    Json news{{"type", "room_update"}, {"source", "quark_refresh"}, {"video_url", "http://a/1"}};
    EXPECT_TRUE(refresher->onRefreshBroadcast(news));
    EXPECT_EQ(players, 1) << "nothing new";
    news["video_url"] = "http://a/2";
    EXPECT_TRUE(refresher->onRefreshBroadcast(news));
    EXPECT_EQ(address(), "http://a/2");
    fail();
    EXPECT_EQ(renewed, 2);
    news["source"] = "bilibili_refresh";
    EXPECT_FALSE(refresher->onRefreshBroadcast(news)) << "not this room's";

    open({{"room_code", "520"},
          {"tag", "quark"},
          {"video_urls", {{{"url", "http://a/1"}}, {{"url", "http://a/2"}}}},
          {"current_episode", 1},
          {"base_url", {"quark://1", "netdisk://pan123/2"}}});
    fail();
    EXPECT_EQ(renewedKind, "netdisk") << "each episode where it comes from";
}

TEST_F(RoomRecovery, ASourceThatRenewsItselfIsTriedAgainFirst) {
    bool isBlocked = false;
    VideoSource site{.id = "bilibili", .scheme = "bilibili://"};
    site.renewal = {.kind = "bilibili", .name = "B站"};
    site.renewal.isStale = [](const Json& room, int, const QDateTime&) {
        return textAt(room, "video_url") == "http://a/1";
    };
    site.renewal.renew = [&](Json room, int episode, bool) -> Task<Json> {
        if (isBlocked)
            throw NotRenewable("地区限制");
        Json entry = room["video_urls"][size_t(episode)];
        entry["url"] = textAt(entry, "url") + "0";
        return readyTask(entry);
    };
    sources.add(site);
    open({{"room_code", "520"}, {"video_url", "http://a/1"}, {"tag", "bilibili"}});
    waitFor(refresher->renewStaleEpisode());
    EXPECT_EQ(address(), "http://a/10");
    fail();
    clock.advance(799ms);
    EXPECT_EQ(address(), "http://a/10");
    EXPECT_EQ(players, 2);
    clock.advance(1ms);
    EXPECT_EQ(players, 3);
    fail();
    EXPECT_EQ(address(), "http://a/100");
    EXPECT_EQ(renewed, 0) << "the service has nothing to do";
    EXPECT_EQ(textAt(state->currentRoom(), "video_url"), "http://a/100");

    isBlocked = true;
    emit player->ready();
    fail();
    clock.advance(800ms);
    const int before = players;
    fail();
    fail();
    clock.advance(800ms);
    EXPECT_EQ(players, before) << "nobody can help it";
    EXPECT_EQ(renewed, 0);
}

TEST_F(RoomRecovery, FiveMembersRenewTogetherAndGoOnWatching) {
    VideoSource site{.id = "bilibili", .scheme = "bilibili://"};
    site.renewal = {.kind = "bilibili", .name = "B站"};
    site.renewal.isStale = [](const Json& room, int episode, const QDateTime&) {
        return textAt(room["video_urls"][size_t(episode)], "url").endsWith("old");
    };
    Completer<> answered;
    site.renewal.renew = [&](Json room, int episode, bool) {
        return freshEntry(answered.task(), room["video_urls"][size_t(episode)]);
    };
    sources.add(site);
    const auto entry = [](const char* url) { return Json{{"name", "1"}, {"url", url}}; };
    const Json episodes{entry("http://a/1old"), entry("http://a/2old"), entry("http://a/3")};
    open({{"room_code", "520"},
          {"video_urls", episodes},
          {"base_url", {"bilibili://1", "bilibili://2", "bilibili://3"}}});

    const Task<> own = refresher->renewStaleEpisode();
    answered.complete();
    waitFor(own);
    EXPECT_EQ(address(), "http://a/1old.new");
    EXPECT_EQ(shared, (std::vector<std::vector<int>>{{0}, {1}})) << "the third is still good";
    EXPECT_EQ(players, 2);

    Json news{{"source", "bilibili_refresh"},
              {"video_urls", {entry("http://a/1b"), episodes[1], episodes[2]}}};
    EXPECT_TRUE(refresher->onRefreshBroadcast(news));
    EXPECT_EQ(players, 2) << "another member's address is no better";
    fail();
    clock.advance(800ms);
    EXPECT_EQ(address(), "http://a/1b") << "until one's own has run out";

    answered = Completer<>();
    emit player->ready();
    clock.advance(2min);
    fail();
    clock.advance(800ms);
    fail();
    news["video_urls"][0] = entry("http://a/1c");
    refresher->onRefreshBroadcast(news);
    answered.complete();
    EXPECT_EQ(address(), "http://a/1c") << "somebody was faster";
    EXPECT_EQ(shared.size(), 2u);
}

} // namespace
