/*
 * Checks that an owner's change of episode reaches the room's channel and the service, and how
 * later snapshots are weighed against it. Each test drives an EpisodeSwitcher with real room
 * objects against a TestService that holds a room of three films. The service can drop or delay
 * the next PUT, which opens the gap between what was said and what is saved. The channel only
 * notes what it was told, so the two ways can be checked apart.
 */
#include "app/room/session/episode_switcher.h"

#include "service/test_service.h"
#include "tests/support/core_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

#include <QJsonArray>

namespace {

/// Takes whatever it is given, as a line does that went dead a moment ago.
class DeadChannel : public RoomChannel {
public:
    bool isOpen() const override { return true; }
    // Answers true for every message, so a sender cannot learn from the result that nobody heard
    // it. Only the episode indices are kept, in the order of sending.
    bool send(const Json& message) override {
        if (textAt(message, "type") == QLatin1String("switch_episode"))
            episodes.append(int(intAt(message, "episode_index")));
        return true;
    }
    QList<int> episodes;
};

// Members are destroyed in reverse order, so each object must be declared after those it is given
// by reference; the switcher, which uses most of them, comes last.
struct EpisodeSwitching : testing::Test {
    TestService service;
    QTemporaryDir folder;
    CoreClient client{service.origin(), folder.path()};
    // Given to the switcher alone. Advancing it leaves the time of the player, the seeks and the
    // owner's operations where it was, for they run on client.clock.
    TestClock clock;
    QString path;
    DeadChannel channel;
    SnapshotRequestTracker tracker{client.clock};
    RoomQualityController quality{client.clock, client.preferences, "quality",
                                  [](int, QString, QString, bool) { return readyTask(Json()); }};
    std::unique_ptr<RoomState> state;
    std::unique_ptr<RoomPlayer> player;
    std::unique_ptr<RemoteSeeks> seeks;
    std::unique_ptr<OwnerOperations> owner;
    std::unique_ptr<EpisodeSwitcher> episodes;

    void SetUp() override {
        service.addUser("li", "li@example.com", "secret1");
        waitFor(client.session.login("li", "secret1"));
        QJsonArray films;
        for (const char* name : {"1", "2", "3"})
            films.append(QJsonObject{{"name", name}, {"url", QStringLiteral("http://a/") + name}});
        const QJsonObject room{{"name", "Friday"}, {"video_urls", films}};
        // Needs the access token of the login above; the service chooses the room code that
        // completes the path.
        path = "/rooms/" +
               service.send("POST", "/rooms/", room, client.api.accessToken()).json()["room_code"].toString();
        state = std::make_unique<RoomState>(waitFor(client.api.get(path)).json().value_or(Json()), "li");
        player = std::make_unique<RoomPlayer>(client.clock, *state, tracker, quality);
        seeks = std::make_unique<RemoteSeeks>(client.clock, *state, tracker, *player);
        owner = std::make_unique<OwnerOperations>(client.clock, channel, *state, tracker, *player, *seeks);
        episodes =
            std::make_unique<EpisodeSwitcher>(clock, client.api, channel, *state, *player, *seeks, *owner);
    }
    int episodeOfRoom() {
        return service.get(path, client.api.accessToken()).json()["current_episode"].toInt();
    }
};

TEST_F(EpisodeSwitching, TheRoomIsToldUntilTheServiceKnows) {
    // The PUT is lost while the channel takes its message, so the service still has episode 0
    // after the wait. The repeat goes out on the channel again, hence 1 twice, and this time the
    // PUT arrives.
    service.breakNext({.path = path, .method = "PUT", .drop = true});
    episodes->switchEpisodeByUser(1);
    runFor(300);
    EXPECT_EQ(episodeOfRoom(), 0);
    episodes->tellUntoldEpisode();
    EXPECT_EQ(channel.episodes, (QList{1, 1}));
    EXPECT_TRUE(waitUntil([&] { return state->view().savedEpisode == 1; }));
    // With savedEpisode at 1 nothing is left to tell, so the count stays at 2.
    episodes->tellUntoldEpisode();
    EXPECT_EQ(channel.episodes.size(), 2);
}

TEST_F(EpisodeSwitching, TheLastOfTwoQuickChangesHolds) {
    // The PUT for episode 2 is held for 500 ms. If the one for episode 1 could overtake it, the
    // late 2 would be what the service keeps.
    service.breakNext({.path = path, .method = "PUT", .delayMs = 500});
    episodes->switchEpisodeByUser(2);
    episodes->switchEpisodeByUser(1);
    runFor(1000);
    EXPECT_EQ(episodeOfRoom(), 1);
}

TEST_F(EpisodeSwitching, AnOwnerGoesWhereTheRoomIsOnceItKnowsWhereHeIs) {
    // Gives the same snapshot twice, 4 s apart on the switcher's clock, and returns the episode
    // the room is on afterwards.
    const auto hearForLong = [&](int episode) {
        const Json snapshot{{"state", {{"episode", episode}}}};
        episodes->joinRoom(snapshot);
        clock.advance(4s);
        episodes->joinRoom(snapshot);
        return state->episodeIndex();
    };
    // The delay keeps savedEpisode behind during the first call, so a snapshot with episode 0 must
    // not undo the switch to 1. Once the service has confirmed 1, a snapshot with 2 is followed.
    service.breakNext({.path = path, .method = "PUT", .delayMs = 300});
    episodes->switchEpisodeByUser(1);
    EXPECT_EQ(hearForLong(0), 1) << "said before the service knew";
    ASSERT_TRUE(waitUntil([&] { return state->view().savedEpisode == 1; }));
    EXPECT_EQ(hearForLong(2), 2);
}

} // namespace
