/*
 * Joins a real room state, quality controller, player and source refresher on a test clock and
 * puts small coroutines in the place of the service. A test opens a room, lets the player's page
 * fail or hands in a broadcast, and then reads which address the player would open next. Renewals,
 * shared addresses, openings and failure messages are noted in the fixture, so a test can also
 * tell that nothing happened. The second half adds a site that renews its own addresses, which
 * shows when the site is asked and when the service is.
 */
#include "app/room/session/room_source_refresher.h"

#include "tests/support/core_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

/// What a room does when its film has another address, or none that works.

namespace {

// Members are destroyed from the bottom up, so the refresher goes before the player, and the
// player before the tracker, the quality controller and the state it was built from. Keep this
// order when adding one.
struct RoomRecovery : testing::Test {
    struct Request {
        QString quality;
        bool isForced;
    };

    QTemporaryDir folder;
    CoreClient client{"http://127.0.0.1:9", folder.path(), std::make_unique<TestClock>()};
    // The cast holds because the client was given a TestClock when it was built. The client must
    // stay declared before this reference.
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
    std::unique_ptr<PlayerParameters> page;
    // Counts only renewals the service answered; one that fails for want of a line is not
    // included.
    int renewed = 0;
    QString renewedKind;
    bool isServiceThere = true;
    /// What the room is told of: the addresses by their episodes.
    QStringList shared;
    /// How often the player was given something to open.
    int openings = 0;
    QStringList failures;

    // Takes the answer by value, so the coroutine keeps its own copy when a test changes `answer`
    // later.
    static Task<Json> give(Json answer) {
        if (answer.is_null())
            throw Failure("no");
        co_return answer;
    }
    // Succeeds, but returns the room as the state already has it. A renewal here therefore never
    // brings a better address by itself; a new one has to come from a broadcast or a site.
    Task<RoomApi::Renewal> renew(QString kind) {
        if (!isServiceThere)
            throw Failure("no line");
        ++renewed;
        renewedKind = kind;
        co_return RoomApi::Renewal{state->currentRoom()};
    }
    Task<> share(RoomApi::Addresses found) {
        if (!isServiceThere)
            throw Failure("no line");
        // The two lists run in parallel: the entry at an index belongs to the episode number at
        // the same index. Each pair becomes one text, the episode number, a space and the address.
        for (size_t item = 0; item < found.episodes.size(); ++item)
            shared.append(
                QStringLiteral("%1 %2").arg(found.episodes[item]).arg(textAt(found.entries[item], "url")));
        co_return;
    }
    // May be called again within a test. Refresher and player go first because they were built
    // from the objects replaced below. The counters are not reset, so `renewed` and `openings` run
    // on across rooms.
    void open(Json room) {
        refresher.reset();
        player.reset();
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
        // Each new player instance gets a fresh page, which replaces the one before. Connected
        // before the first episode is started, so that the first instance finds a page too.
        QObject::connect(player.get(), &RoomPlayer::instanceChanged, [this] {
            page = std::make_unique<PlayerParameters>();
            player->adopt(page.get(), nullptr);
        });
        QObject::connect(player.get(), &RoomPlayer::keyChanged, [this] { ++openings; });
        const RoomSourceRefresher::Service service{
            .renew = [this](QString kind, int, bool) { return renew(kind); },
            .share = [this](QString, RoomApi::Addresses found) { return share(found); },
            .isThere = [this] { return readyTask(isServiceThere); }};
        // Has to exist before the first episode is started, or an address that is already over
        // would be opened without anybody looking at it.
        refresher = std::make_unique<RoomSourceRefresher>(clock, *state, *player, *quality, sources, service);
        player->initPlayerForEpisode();
        // A renewal started by the opening may still be under way, so it gets a moment to finish
        // before the test looks.
        runFor(1);
    }
    /// What the player is to open.
    QString address() const {
        const QVariantMap given = player->parameters();
        return given["isAddressPending"].toBool() ? "pending" : given["videoUrl"].toString();
    }
    void fail() { emit page->failed({}); }
};

/// A site whose addresses say how good they are, and whose next one is the old one with a "+".
struct Site {
    // Once set, renewing throws NotRenewable with this text. It is checked before `isThere`, so a
    // blocked film counts as blocked even when the site is away.
    QString problem;
    bool isThere = true;

    // The renewal refers to this object rather than to a copy of its fields, so a test can change
    // `problem` or `isThere` after adding the source.
    VideoSource source() {
        VideoSource site{.id = "bilibili", .scheme = "bilibili://"};
        site.renewal = {.kind = "bilibili", .name = "B站"};
        // Only the end of the address counts: "1over" is over, while its renewed form "1over+"
        // ends in "+" and is good again.
        site.renewal.addressState = [](const Json& room, int episode, const QDateTime&) {
            const QString url = textAt(room["video_urls"][size_t(episode)], "url");
            return url.endsWith("over")     ? AddressState::over
                   : url.endsWith("ending") ? AddressState::ending
                                            : AddressState::good;
        };
        site.renewal.renew = [this](Json room, int episode, bool) -> Task<Json> {
            Json entry = room["video_urls"][size_t(episode)];
            if (!problem.isEmpty())
                throw NotRenewable(problem);
            if (!isThere)
                throw Failure("no line");
            entry["url"] = textAt(entry, "url") + "+";
            co_return entry;
        };
        return site;
    }
    // Addresses and origins are filled side by side, so both have one entry per episode. The
    // origins are numbered from 0, as the size is read before the entry is added.
    static Json room(const QStringList& urls) {
        Json episodes = Json::array();
        Json origins = Json::array();
        for (const QString& url : urls) {
            episodes.push_back({{"name", "1"}, {"url", url}});
            origins.push_back("bilibili://" + QString::number(origins.size()));
        }
        return {{"room_code", "520"}, {"video_urls", episodes}, {"base_url", origins}};
    }
};

// Here the origins are a JSON array written as text; rooms further down give them as a real array.
const Json quarkRoom{{"room_code", "520"}, {"video_url", "http://a/1"}, {"base_url", "[\"quark://1\"]"}};

TEST_F(RoomRecovery, AQualityOfOnesOwnPlaysAndGivesWayToTheRooms) {
    client.preferences.set("quality", "8k");
    open(quarkRoom);
    EXPECT_FALSE(quality->isOwnQualityChosen()) << "no such quality";
    waitFor(quality->selectQuality("follow"));
    EXPECT_EQ(openings, 1) << "it plays that already";

    // The first address of this quality makes the second opening. "original" then gets the same
    // answer, and an unchanged address opens nothing.
    waitFor(quality->selectQuality("high"));
    EXPECT_EQ(address(), "http://q/high");
    EXPECT_EQ(client.preferences.text("quality"), "high");
    waitFor(quality->selectQuality("original"));
    EXPECT_EQ(openings, 2) << "the same address";

    // The first failure asks for the quality again by force, and the answer is opened although its
    // address is the same. Only the second failure falls back to the room's address and tells the
    // person.
    fail();
    EXPECT_TRUE(requests.back().isForced);
    EXPECT_EQ(openings, 3) << "once more";
    fail();
    EXPECT_EQ(address(), "http://a/1");
    EXPECT_EQ(failures.takeLast(), "当前画质暂不可用，已使用房间默认画质");

    waitFor(quality->selectQuality("high"));
    EXPECT_EQ(address(), "http://q/high") << "from the cache";
    // With the service refusing, the forced request fails at once, so a single failure is enough
    // to fall back.
    answer = nullptr;
    fail();
    EXPECT_EQ(address(), "http://a/1");
    EXPECT_EQ(failures.takeLast(), "当前画质暂不可用，已使用房间默认画质");
}

TEST_F(RoomRecovery, EachFailureAsksOnceAndEachRetryAgain) {
    open(quarkRoom);
    // The service answers with the address that has just failed, and it is tried once more. The
    // next failure asks nobody and is final until the person wants a retry, which allows one more
    // request.
    fail();
    EXPECT_EQ(renewed, 1);
    EXPECT_EQ(address(), "http://a/1") << "for want of a better one";
    fail();
    EXPECT_EQ(renewed, 1);
    EXPECT_TRUE(player->hasFailed());
    emit page->retryWanted();
    EXPECT_EQ(renewed, 2);

    Json news{
        {"type", "room_update"}, {"source", "quark_refresh"}, {"video_urls", Json::array({"http://a/2"})}};
    fail();
    EXPECT_TRUE(refresher->onRefreshBroadcast(news));
    EXPECT_EQ(address(), "http://a/2");
    EXPECT_TRUE(player->isPlaying()) << "nobody has paused";
    // A broadcast that comes while the film plays is taken but not opened. Its address is kept for
    // the next failure, which then needs no renewal.
    news["video_urls"][0] = "http://a/3";
    EXPECT_TRUE(refresher->onRefreshBroadcast(news));
    EXPECT_EQ(address(), "http://a/2") << "it plays";
    fail();
    EXPECT_EQ(address(), "http://a/3");
    EXPECT_EQ(renewed, 2) << "somebody has found one already";
    news["source"] = "bilibili_refresh";
    EXPECT_FALSE(refresher->onRefreshBroadcast(news)) << "not this room's";

    // The tag says quark, but the current episode is the second, whose origin is a netdisk one.
    // The kind comes from the episode's origin.
    open({{"room_code", "520"},
          {"tag", "quark"},
          {"video_urls", {{{"url", "http://a/1"}}, {{"url", "http://a/2"}}}},
          {"current_episode", 1},
          {"base_url", {"quark://1", "netdisk://pan123/2"}}});
    fail();
    EXPECT_EQ(renewedKind, "netdisk") << "each episode where it comes from";
}

TEST_F(RoomRecovery, RenewedSubtitlesOpenNoFilmThatPlays) {
    const auto with = [](Json message, const char* url) {
        message["subtitles"] = Json::array({Json{{"name", "中文"}, {"url", url}}});
        return message;
    };
    const auto subtitle = [this] {
        return player->parameters()["subtitles"].toList().value(0).toMap()["url"].toString();
    };
    open(with(quarkRoom, "http://s/1"));
    // One message renews both, with different effects: the subtitles change at once, the film's
    // address waits until the player fails.
    refresher->onRefreshBroadcast(
        with({{"source", "quark_refresh"}, {"video_urls", Json::array({"http://a/2"})}}, "http://s/2"));
    EXPECT_EQ(openings, 1);
    EXPECT_EQ(subtitle(), "http://s/2") << "the player may have missed them at their old address";
    fail();
    EXPECT_EQ(address(), "http://a/2");
}

TEST_F(RoomRecovery, AFilmWaitsForTheLineAndGoesOn) {
    // The second room has no origins, only an owner. Both have to wait for the service in the same
    // way.
    for (const Json& room : {quarkRoom, Json{{"video_url", "http://a/1"}, {"owner_username", "li"}}}) {
        open(room);
        isServiceThere = false;
        fail();
        // A missing line is no final failure: after 15 seconds the player still waits, and within
        // two seconds of the service's return it has an address and plays on.
        clock.advance(15s);
        EXPECT_EQ(address(), "pending");
        isServiceThere = true;
        clock.advance(2s);
        EXPECT_EQ(address(), "http://a/1");
        EXPECT_TRUE(player->isPlaying());
    }
    fail();
    EXPECT_TRUE(player->hasFailed());
    // A reconnection revives a failed film only for a while. The limit lies between the 4 minutes
    // that still work here and the 6 that no longer do.
    clock.advance(4min);
    refresher->onReconnected();
    EXPECT_FALSE(player->hasFailed()) << "the others have waited";
    fail();
    fail();
    clock.advance(6min);
    refresher->onReconnected();
    EXPECT_TRUE(player->hasFailed()) << "and are gone by now";
}

TEST_F(RoomRecovery, AnAddressThatIsOverIsNotOpened) {
    Site site;
    sources.add(site.source());
    open(
        Site::room({"http://a/1over", "http://a/2over", "http://a/3", "http://a/4ending", "http://a/5over"}));
    // Episode 0 is renewed before it is opened. Episodes 1 and 3 are renewed ahead, 2 is good as
    // it is, and 4 is left for later although it is over.
    EXPECT_EQ(address(), "http://a/1over+");
    EXPECT_EQ(openings, 2);
    EXPECT_EQ(shared, (QStringList{"0 http://a/1over+", "1 http://a/2over+", "3 http://a/4ending+"}));

    shared.clear();
    // This episode was renewed ahead, so it opens without another renewal and there is nothing to
    // share.
    state->update([](RoomPlaybackState& view) { view.currentEpisode = 3; });
    player->initPlayerForEpisode({.start = 0ms});
    runFor(1);
    EXPECT_EQ(address(), "http://a/4ending+");
    EXPECT_TRUE(shared.isEmpty());

    // With the site away the service is asked next. It knows nothing newer, so in the end the
    // address marked as over is tried after all.
    site.isThere = false;
    state->update([](RoomPlaybackState& view) { view.currentEpisode = 4; });
    player->initPlayerForEpisode({.start = 0ms});
    EXPECT_EQ(address(), "pending");
    runFor(1);
    EXPECT_EQ(renewed, 1) << "the service may know one";
    EXPECT_EQ(address(), "http://a/5over") << "or the clock is wrong";
}

TEST_F(RoomRecovery, AFilmThatPlaysIsRenewedBesideIt) {
    Site site;
    sources.add(site.source());
    open(Site::room({"http://a/1ending"}));
    // An address that is only ending still works: the new one is found and shared, but the film is
    // not interrupted.
    EXPECT_EQ(shared, QStringList("0 http://a/1ending+"));
    EXPECT_EQ(address(), "http://a/1ending");
    EXPECT_EQ(openings, 1);
    // The first failure moves to the address already found. The second opens again after 800 ms,
    // not before, and only the third has the site renew once more.
    fail();
    EXPECT_EQ(address(), "http://a/1ending+");
    fail();
    clock.advance(799ms);
    EXPECT_EQ(openings, 2);
    clock.advance(1ms);
    EXPECT_EQ(openings, 3) << "it may only have stumbled";
    fail();
    EXPECT_EQ(address(), "http://a/1ending++");
    EXPECT_EQ(renewed, 0) << "the service has nothing to do";
}

TEST_F(RoomRecovery, OnlyABlockedFilmStaysBlocked) {
    Site site{.problem = "地区限制"};
    sources.add(site.source());
    open(Site::room({"http://a/1over", "http://a/2"}));
    // The site's reason reaches the page, and the service is not asked at all.
    EXPECT_EQ(player->parameters()["addressProblem"], "地区限制");
    EXPECT_EQ(renewed, 0);
    site.problem.clear();
    // The block belongs to one episode. The next one goes through the usual steps, a second try
    // after 800 ms and then a renewal, and carries no problem text.
    state->update([](RoomPlaybackState& view) { view.currentEpisode = 1; });
    player->initPlayerForEpisode({.start = 0ms});
    fail();
    clock.advance(800ms);
    fail();
    EXPECT_EQ(address(), "http://a/2+");
    EXPECT_EQ(player->parameters()["addressProblem"], "");
}

TEST_F(RoomRecovery, WhatWasFoundWithoutALineIsToldLater) {
    Site site;
    sources.add(site.source());
    isServiceThere = false;
    const Json room = Site::room({"http://a/1over", "http://a/2"});
    open(room);
    EXPECT_EQ(address(), "http://a/1over+");
    EXPECT_TRUE(shared.isEmpty());
    isServiceThere = true;
    // The room arrives again with its old address, as the service never heard of the new one.
    // `restoreFound` puts the found address back, and `onReconnected` then shares it; the player
    // is not disturbed by either.
    state->takeVideo(room);
    refresher->restoreFound();
    refresher->onReconnected();
    EXPECT_EQ(shared, QStringList("0 http://a/1over+"));
    EXPECT_EQ(openings, 2) << "it plays";

    shared.clear();
    isServiceThere = false;
    open(room);
    isServiceThere = true;
    // This time the room brings an address that differs from the one that was over, so what was
    // found here is dropped and not shared.
    state->takeVideo(Site::room({"http://a/1better", "http://a/2"}));
    refresher->restoreFound();
    refresher->onReconnected();
    EXPECT_TRUE(shared.isEmpty()) << "somebody was faster";
}

} // namespace
