/*
 * Two clients share a room of the local service while addresses expire, a host fails or a stream
 * ends. Rooms are made over the service's HTTP interface with the owner's token, then the clients
 * enter and the test disturbs what they play. Most tests judge the outcome with areAllWithOwner(),
 * which wants everyone ready, playing, at or past a given place and close to the owner. The live
 * tests look at the players directly.
 */
#include "app/room/session/room_socket.h"
#include "tests/support/room_viewer.h"

#include <gtest/gtest.h>

/// Whole clients in one room of the local service, with real players, while what they play from runs
/// out.

namespace {

// The bound itself is excluded: 2999 ms apart is in step, 3000 ms is not.
constexpr milliseconds inStep = 3s;
// Every source has to offer this many, which the test checks before it makes a room of them.
constexpr int episodes = 10;

struct RoomRenewalTest : testing::Test {
    TestService service{{"--demo"}};
    // Declared after the service, so the clients are destroyed while it still exists. The first of
    // them is the owner, and the pointer below stays valid because each Viewer has its own
    // allocation.
    std::vector<std::unique_ptr<Viewer>> people;
    Viewer* owner = nullptr;
    QString token;

    void SetUp() override {
        // So long that another place in it takes another request.
        QProcess::execute("ffmpeg", {"-v", "error", "-stream_loop", "24", "-i", KIVORA_DEMO_FILM, "-c",
                                     "copy", service.mediaFolder() + "/lake-long.mp4"});
        for (const char* name : {"demo", "xiaoyu"})
            people.push_back(std::make_unique<Viewer>(service, name));
        owner = people.front().get();
        token = owner->context().get<ApiClient>().accessToken();
    }

    // Both %1 take the same number, so the first entry has ep_id=1001 and cid=1001 and the last
    // has 1010.
    QJsonArray siteOrigins() const {
        QJsonArray origins;
        for (int episode = 1001; episode < 1001 + episodes; ++episode)
            origins.append(QStringLiteral("bilibili://bangumi?ep_id=%1&cid=%1&quality=64").arg(episode));
        return origins;
    }
    QJsonArray driveOrigins() {
        QJsonArray origins;
        const QString list =
            QStringLiteral("/quark/1/clouddrive/file/category?_page=1&_size=%1").arg(episodes);
        // If the service lists fewer films than asked for, the result is simply shorter, and the
        // size check in the test reports it.
        const QJsonObject answer = service.get(list, {}, {{"Cookie", "__pus=demo-1"}}).json();
        for (const QJsonValue& film : answer["data"]["list"].toArray())
            origins.append("quark://personal/" + film["fid"].toString());
        return origins;
    }
    QJsonArray shareOrigins() {
        const QJsonObject account{{"provider", "pan123"}, {"account", "li"}, {"password", "kivora-demo"}};
        // The account has to be stored first, because each address carries the id the service
        // gives back. This needs the token, so it works only after SetUp().
        const QString credential = service.send("POST", "/api/netdisk/credentials", account, token)
                                       .json()["credential_id"]
                                       .toString();
        QJsonArray origins;
        for (int file = 101; file < 101 + episodes; ++file)
            origins.append(QStringLiteral("netdisk://pan123/%1?credential_id=%2").arg(file).arg(credential));
        return origins;
    }

    /// Two minutes as a list of segments; gives its file.
    QString makeSegments(const QString& name) {
        // A list size of 0 keeps every segment in the list instead of the latest few. As ffmpeg
        // finishes the file it also writes the end mark that the broadcast test takes out again.
        const QString list = service.mediaFolder() + '/' + name;
        QProcess::execute("ffmpeg", {"-v", "error", "-stream_loop", "4", "-i", KIVORA_DEMO_FILM, "-c", "copy",
                                     "-f", "hls", "-hls_time", "2", "-hls_list_size", "0", list});
        return list;
    }

    /// Gives the room's code.
    QString makeRoom(const QString& kind, const QString& tag, const QJsonArray& origins) {
        // The episodes go out with empty urls, and their origins travel beside them in base_url,
        // matched by position.
        QJsonArray list;
        for (int episode = 1; episode <= origins.size(); ++episode)
            list.append(QJsonObject{{"name", QStringLiteral("第%1集").arg(episode)}, {"url", ""}});
        const QJsonObject room{{"name", "周五放映室"},
                               {"tag", tag},
                               {"video_urls", list},
                               {"base_url", origins},
                               {"headers", R"({"Cookie": "__pus=demo-1"})"}};
        const QString code = service.send("POST", "/rooms/", room, token).json()["room_code"].toString();
        // Asks for the address of every episode before anyone enters. The index counts from 0
        // while the names count from 1, so 第1集 is target_index=0.
        for (int episode = 0; episode < origins.size(); ++episode)
            service.send("POST",
                         QStringLiteral("/rooms/%1/refresh_%2_url?force=true&target_index=%3")
                             .arg(code, kind)
                             .arg(episode),
                         {}, token);
        return code;
    }

    bool areAllWithOwner(milliseconds from) {
        // Once is enough: right after a jump the distances still change.
        bool wereTogether = false;
        // The lower bound matters after a jump: with from at 300 s, clients still together at the
        // old place do not pass. The owner is among the people and has to meet the same
        // conditions.
        const auto isWithOwner = [&](const auto& person) {
            return person->isReady() && person->player()->isPlaying() &&
                   person->player()->position() >= from && apart(*owner, *person) < inStep;
        };
        // Gives false if the moment has not come within 60 seconds.
        return waitUntil(
            [&] { return wereTogether = wereTogether || std::ranges::all_of(people, isWithOwner); }, 60'000);
    }

    /// In a new room.
    bool areAllWatching(const QString& path) {
        const QJsonObject film{{"name", "湖上的夜晚"}, {"url", service.origin() + path}};
        const QJsonObject room{{"name", "周五放映室"}, {"video_urls", QJsonArray{film}}};
        const QString code = service.send("POST", "/rooms/", room, token).json()["room_code"].toString();
        for (const auto& person : people)
            person->enter(code);
        return areAllWithOwner(0ms);
    }

    /// The owner looks for another place, and nobody's address leads there any more.
    void watchWhileAddressesRunOut(const QString& code, const QString& expire) {
        for (const auto& person : people)
            person->enter(code);
        ASSERT_TRUE(areAllWithOwner(0ms));
        // Sized once, before the lambdas below take references to it; it must not grow afterwards.
        std::vector<int> restarts(people.size());
        for (size_t place = 0; place < people.size(); ++place) {
            RoomPlayer* const player = people[place]->page()->player();
            QObject::connect(player, &RoomPlayer::keyChanged, people[place]->page(),
                             [&restarts, player, place] {
                                 // A key that comes while the address is still pending adds 0, one
                                 // with an address adds 1.
                                 restarts[place] += !player->parameters()["isAddressPending"].toBool();
                             });
        }
        // Has to come before the jump, so that the request for the new place meets an address that
        // has run out.
        service.send("POST", expire);
        // In milliseconds, the same place as the 300 s that everyone has to reach next.
        owner->picture()->seeking()->onProgressSeek(300'000);
        EXPECT_TRUE(areAllWithOwner(300s));
        // Whoever found a new address has told the others by now.
        runFor(1000);
        // Being in step at the end is not enough: a client whose player was given an address three
        // times fails here.
        for (const int count : restarts)
            EXPECT_LE(count, 2);
        // The pages have to be gone before the next source makes its room, and with them go the
        // connections that count into restarts.
        for (const auto& person : people)
            person->leave();
        EXPECT_TRUE(waitUntil(
            [&] { return std::ranges::none_of(people, [](const auto& person) { return person->page(); }); }));
    }
};

} // namespace

TEST_F(RoomRenewalTest, EveryoneGoesOnAtTheOwnersPlace) {
    // The kind chooses the refresh request and the tag goes into the room. They differ for the
    // shared files, where netdisk is the kind and pan123 the tag.
    const struct {
        const char *kind, *tag, *expire;
        QJsonArray origins;
    } sources[] = {{"bilibili", "bilibili", "/bilibili/expire?seconds=120", siteOrigins()},
                   {"quark", "quark", "/quark/expire?what=addresses", driveOrigins()},
                   {"netdisk", "pan123", "/shared-files/expire", shareOrigins()}};
    for (const auto& [kind, tag, expire, origins] : sources) {
        SCOPED_TRACE(kind);
        ASSERT_EQ(origins.size(), episodes);
        watchWhileAddressesRunOut(makeRoom(kind, tag, origins), expire);
    }
}

TEST_F(RoomRenewalTest, AFilmGoesOnByItselfOnceItsHostIsBack) {
    const QString path = "/media/lake-long.mp4";
    ASSERT_TRUE(areAllWatching(path));
    // So many failures that they should last until forgetFaults(), however often the players try
    // again.
    service.breakNext({.path = path, .times = 10'000, .status = 503});
    owner->picture()->seeking()->onProgressSeek(300'000);
    runFor(15'000);
    // Nobody presses retry after this, so the players have to recover on their own.
    service.forgetFaults();
    EXPECT_TRUE(areAllWithOwner(300s));
}

TEST_F(RoomRenewalTest, WhoComesLateToALiveStreamSeesItAsTheOwnerDoes) {
    const QJsonObject stream{{"name", "直播"}, {"url", service.origin() + "/live/520"}};
    const QString code =
        service.send("POST", "/rooms/", {{"name", "直播间"}, {"video_urls", QJsonArray{stream}}}, token)
            .json()["room_code"]
            .toString();
    Viewer& member = *people.back();
    owner->enter(code);
    // The owner is let past 8 seconds first, so that the member really joins a stream that is
    // already under way.
    ASSERT_TRUE(waitUntil([&] { return owner->isReady() && owner->player()->position() > 8s; }, 30'000));
    member.enter(code);
    ASSERT_TRUE(waitUntil([&] { return member.isReady(); }, 30'000));
    int waits = 0;
    // Connected only once the member is ready, so the buffering of its start does not count; from
    // here on a single wait fails the test.
    QObject::connect(&member.picture()->core(), &BasePlayerCore::bufferingStream, member.page(),
                     [&](bool isBuffering) { waits += isBuffering; });
    // Positions are compared with this one, as a live stream need not begin at 0 for whoever joins
    // it.
    const milliseconds begin = member.player()->position();
    EXPECT_TRUE(waitUntil([&] { return member.player()->position() > begin + 5s; }, 20'000));
    EXPECT_EQ(waits, 0);
    EXPECT_EQ(member.player()->speed(), 1);

    waitFor(owner->picture()->setPlaying(false));
    EXPECT_TRUE(waitUntil([&] { return !member.player()->isPlaying(); }));
    waitFor(owner->picture()->setPlaying(true));
    EXPECT_TRUE(waitUntil([&] { return member.player()->isPlaying(); }));
}

TEST_F(RoomRenewalTest, AFilmInSegmentsIsNotOverForAPlaceBehindItsEnd) {
    makeSegments("film.m3u8");
    ASSERT_TRUE(areAllWatching("/media/film.m3u8"));
    // What the owner said of the film before.
    const Json state{{"playing", true}, {"position", 900'000}, {"episode", 0}};
    // Emitted on the member's own channel, so only this client hears it, as if the service had
    // sent it. The place is 900 s, far behind the end of a film of two minutes.
    emit static_cast<RoomSocket*>(people.back()->page()->channel())
        ->frameReceived(jsonText({{"type", "playback_state"}, {"op", "progress"}, {"state", state}}));
    // Waits until the member has really gone astray. Without this the next check could pass at
    // once, while both are still together from before.
    EXPECT_TRUE(waitUntil([&] { return apart(*people.back(), *owner) > 3s; }));
    EXPECT_TRUE(areAllWithOwner(0ms));
}

TEST_F(RoomRenewalTest, WhoComesAfterABroadcastHearsThatItIsOver) {
    const QString list = makeSegments("broadcast.m3u8");
    const QJsonObject stream{{"name", "直播"}, {"url", service.origin() + "/media/broadcast.m3u8"}};
    const QJsonObject room{
        {"name", "直播间"}, {"tag", "live"}, {"video_urls", QJsonArray{stream}}, {"current_time", 300}};
    const QString code = service.send("POST", "/rooms/", room, token).json()["room_code"].toString();
    // A person without a picture yet counts as not saying it, so this can be polled right after
    // enter().
    const auto says = [](const Viewer& person, const QString& error) {
        const VanteloVideoPlayerState* player = person.picture();
        return player && player->opening()->error() == error;
    };
    for (const auto& person : people) {
        person->enter(code);
        EXPECT_TRUE(waitUntil([&] { return says(*person, QStringLiteral("直播已结束或中断")); }, 30'000));
    }
    QFile file(list);
    ASSERT_TRUE(file.open(QIODevice::ReadWrite));
    // A list without its end mark reads as a stream that still runs.
    const QByteArray running = file.readAll().replace("#EXT-X-ENDLIST", "");
    file.resize(0);
    // Reading left the position at the end, and resize() does not move it back; writing there
    // would leave a gap of zeros in front.
    file.seek(0);
    file.write(running);
    file.close();
    // Only the owner tries again, yet both have to lose the error and play.
    owner->picture()->retry();
    for (const auto& person : people)
        EXPECT_TRUE(waitUntil([&] { return says(*person, {}) && person->picture()->isPlaying(); }, 30'000));
}
