/*
 * Checks the small parts a room is built from: reading messages and playlists, choosing headers
 * and subtitles per film, describing the player and deciding on a return. Most tests pass JSON
 * literals to a function and compare the whole result, without a service or a shared fixture.
 * Tables of cases print their input on failure, which tells the rows apart. Where time matters, a
 * TestClock or a given moment stands in for the real one.
 */
#include "app/room/record/room_media_item.h"
#include "app/room/record/room_playlist.h"
#include "app/room/record/room_sources.h"
#include "app/room/session/festival_greeting.h"
#include "app/room/session/player_description.h"
#include "app/room/session/room_actions.h"
#include "app/room/session/room_connection_manager.h"
#include "app/room/session/room_messages.h"
#include "app/room/session/room_return.h"

#include "tests/support/core_client.h"

#include <gtest/gtest.h>

#include <QKeyEvent>
#include <QWindow>

namespace {

Json json(const char* text) { return Json::parse(text); }

TEST(RoomMessages, BackgroundAndSwitchedOffVoiceDropWhatNobodyNeeds) {
    using Kind = RoomMessageKind;
    using Drop = RoomMessageDropReason;
    struct Case {
        const char* message;
        bool inBackground;
        RoomMessageDecision expected;
    };
    // An expected value without a drop reason means the message is accepted. In the background a
    // chat line survives if its content mentions @li or it is a system line; a message that is
    // bare text instead of an object is dropped even with "@li" in it. Types are compared with
    // their case, so "Room_update" is unknown.
    const Case cases[] = {
        {R"({"type":"chat_message","message":{"content":"hi"}})", false, {Kind::chatMessage}},
        {R"({"type":"chat_message","message":{"content":"hi"}})",
         true,
         {Kind::chatMessage, Drop::background}},
        {R"({"type":"chat_message","message":{"content":"hi @li!"}})", true, {Kind::chatMessage}},
        {R"({"type":"chat_message","message":{"content":"x","is_system":true}})", true, {Kind::chatMessage}},
        {R"({"type":"chat_message","message":"@li"})", true, {Kind::chatMessage, Drop::background}},
        {R"({"type":"reaction","emoji":"🎉"})", true, {Kind::reaction, Drop::background}},
        {R"({"type":"playback_state"})", true, {Kind::playbackState}},
        {R"({"type":"voice_offer"})", false, {Kind::voiceOffer, Drop::voiceCallDisabled}},
        {R"({"type":"Room_update"})", false, {Kind::unknown, Drop::unknownType}},
        {R"([1])", false, {Kind::unknown, Drop::unknownType}},
    };
    // The last argument switches voice calls off for the whole table; the check below the loop
    // switches them on.
    for (const Case& one : cases)
        EXPECT_EQ(classifyRoomMessage(json(one.message), "li", one.inBackground, false), one.expected)
            << one.message;
    EXPECT_TRUE(classifyRoomMessage(json(R"({"type":"voice_offer"})"), "li", true, true).isAccepted());
    // With an empty name the mention to look for would shrink to "@", which any such line
    // contains.
    EXPECT_FALSE(isUrgentChatMessage(json(R"({"message":{"content":"@"}})"), "")) << "nobody is signed in";
}

TEST(RoomMessages, ReadsWhatTheOwnersLinesSay) {
    EXPECT_EQ(parseEpisodeSwitchLine("我切换到第 3 集"), 3);
    EXPECT_EQ(parseEpisodeSwitchLine("我切换到第三集"), std::nullopt);
    // Too large for an int: the answer is no episode, not a number that has wrapped round.
    EXPECT_EQ(parseEpisodeSwitchLine("我切换到第 99999999999 集"), std::nullopt);
    EXPECT_TRUE(isProgressLine("我将进度调整到了 75:03"));
    // Minutes may go beyond 59, so 75:03 is 4503 seconds.
    EXPECT_EQ(secondsInLine("我将进度调整到了 75:03"), 75 * 60 + 3);
    EXPECT_EQ(secondsInLine("我快进了 10 秒"), std::nullopt);
}

TEST(RoomPlaylist, TakesListsInEveryFormTheyComeIn) {
    struct Case {
        const char* urls;
        const char* expected;
    };
    // No entry is dropped, so places stay the same: null in third place becomes a film with an
    // empty address, and 5 becomes the text "5". A missing name is made from the place, counted
    // from 1. An empty, broken or absent list becomes a single film with the fallback address.
    const Case cases[] = {
        {R"(["a",{"url":"b","bangumi_cid":"7"},null,5])",
         R"([{"name":"第1集","url":"a"},{"url":"b","bangumi_cid":"7","name":"第2集"},{"name":"第3集","url":""},{"name":"第4集","url":"5"}])"},
        {R"("[{\"name\":\"x\",\"url\":\"a\"}]")", R"([{"name":"x","url":"a"}])"},
        {R"("[]")", R"([{"name":"第1集","url":"fallback"}])"},
        {R"("[{broken")", R"([{"name":"第1集","url":"fallback"}])"},
        {"null", R"([{"name":"第1集","url":"fallback"}])"},
    };
    for (const Case& one : cases)
        EXPECT_EQ(parseRoomEpisodeList(json(one.urls), "fallback"), json(one.expected)) << one.urls;
    EXPECT_TRUE(parseRoomEpisodeList(nullptr).empty());
    // The parser hides damage behind the fallback, so this is what tells a broken list from an
    // empty one.
    EXPECT_FALSE(isReadablePlaylist("[{broken"));
    EXPECT_TRUE(isReadablePlaylist(""));
}

TEST(RoomPlaylist, FindsTheSourceOfAnEpisode) {
    // The list is written as text and that text is quoted once more, so two layers have to be
    // unwrapped before the entries can be read.
    const Json twice = jsonText(Json(jsonText(json(R"(["quark://1","netdisk://2"])"))));
    EXPECT_EQ(quarkBaseUrlForEpisode(twice, 0), "quark://1");
    EXPECT_EQ(quarkBaseUrlForEpisode(twice, 1), "");
    EXPECT_EQ(quarkBaseUrlForEpisode(" quark://1", 0), "") << "kept as it is";
    // A single address that is not in a list belongs to episode 0 alone.
    EXPECT_EQ(quarkBaseUrlForEpisode("quark://1", 1), "");
    EXPECT_EQ(quarkBaseUrlForEpisode("[broken", 0), "");

    // The headers are themselves JSON in a text, and the number 5 is read as "5". Episode 1 has an
    // empty source, which costs it the Cookie but not the Referer.
    const Json room = json(R"({"base_url":["quark://1",""],"headers":"{\"Cookie\":\"c\",\"Referer\":5}"})");
    EXPECT_EQ(headersOfEpisode(room, 0).keys(), (QStringList{"Cookie", "Referer"}));
    EXPECT_EQ(headersOfEpisode(room, 1), (QMap<QString, QString>{{"Referer", "5"}}))
        << "another host than that of the cookie";
}

TEST(RoomPlaylist, FindsAFilmInAListThatHasChanged) {
    const Json entries =
        json(R"([{"url":"b"},{"url":"c"},{"url":"c"},{"url":"new","base_url":"quark://d"},{"url":"e"}])");
    // `before` is the index at which the film stood in the old list. It settles a tie, and it is
    // the answer when the film is not found.
    const auto place = [&entries](const char* film, int before) {
        return placeOfFilm(entries, json(film), before);
    };
    EXPECT_EQ(place(R"({"url":"b"})", 1), 0);
    EXPECT_EQ(place(R"({"url":"c"})", 2), 2) << "the same film may stand there twice";
    // No "c" stands at 5, so the first of the two wins.
    EXPECT_EQ(place(R"({"url":"c"})", 5), 1);
    EXPECT_EQ(place(R"({"url":"gone"})", 1), 1);
    // Sources are compared before addresses: equal ones match although the address changed, and
    // different ones do not match although the address is equal. Addresses decide when one side
    // has no source.
    EXPECT_EQ(place(R"({"url":"ran out","base_url":"quark://d"})", 0), 3) << "renewed, and still the same";
    EXPECT_EQ(place(R"({"url":"new","base_url":"quark://x"})", 0), 0) << "another one, whatever its address";
    EXPECT_EQ(place(R"({"url":"e","base_url":"quark://e"})", 0), 4) << "one of them does not say";
}

TEST(RoomPlaylist, ANewListWithoutSourcesHasNothingOfTheOld) {
    RoomState room(
        json(
            R"({"video_urls":[{"name":"1","url":"a"},{"name":"2","url":"b"}],"base_url":["quark://a","quark://b"]})"),
        "");
    room.update([](RoomPlaybackState& view) { view.currentEpisode = 1; });
    room.takeVideo(
        json(R"({"source":"quark_refresh","video_urls":[{"name":"1","url":"a"},{"name":"2","url":"b2"}]})"));
    EXPECT_EQ(room.film(), json(R"({"name":"2","url":"b2","base_url":"quark://b"})"));
    room.takeVideo(
        json(R"({"video_urls":[{"name":"0","url":"x"},{"name":"1","url":"a"},{"name":"2","url":"b2"}]})"));
    EXPECT_EQ(room.film(), json(R"({"name":"2","url":"b2"})"));
    // The film "b2" moved from index 1 to 2 in the new list, and the room follows the film, not
    // the number.
    EXPECT_EQ(room.episodeIndex(), 2);
}

TEST(RoomSources, EachHostGetsItsOwnSecrets) {
    const auto namesFor = [](const char* tag, const char* sources, int episode) {
        const Json room{{"tag", tag}, {"base_url", sources}, {"headers", R"({"Cookie":"c","Referer":"r"})"}};
        return headersOfEpisode(room, episode).keys();
    };
    const QStringList all{"Cookie", "Referer"};
    const QStringList harmless{"Referer"};
    // One source for each known host and an empty one at the end, so that every tag meets its own
    // entry, the foreign ones and one without a source.
    const char* mixed =
        R"(["quark://1","https://www.bilibili.com/video/BV1","netdisk://pan115/2","netdisk://pan123/3",""])";
    const std::pair<const char*, int> owners[] = {
        {"quark", 0}, {"bilibili", 1}, {"pan115", 2}, {"pan123", 3}};
    // For each of the four tags only one episode of five may see the Cookie; the Referer goes to
    // all.
    for (const auto& [tag, owner] : owners)
        for (int episode = 0; episode < 5; ++episode)
            EXPECT_EQ(namesFor(tag, mixed, episode), episode == owner ? all : harmless) << tag << episode;
    EXPECT_EQ(namesFor("anime", mixed, 1), all) << "nobody knows whose they are";
    EXPECT_EQ(namesFor("anime", mixed, 4), harmless);
    // Without any source there is nothing to tell the films apart by, so even episode 4 gets both
    // headers.
    EXPECT_EQ(namesFor("webdav", "", 4), all);

    const Json room{{"base_url", {"quark://1", ""}}, {"headers", R"({"Cookie":"c"})"}};
    // The headers stay, as the same text, when the new list has the source they came with;
    // otherwise the result is an empty text.
    EXPECT_EQ(headersForPlaylist(room, json(R"([{"url":"a","base_url":"quark://1"}])")), room["headers"]);
    EXPECT_EQ(headersForPlaylist(room, json(R"([{"url":"b"}])")), "") << "it would get the drive's cookie";
}

TEST(RoomSources, SubtitlesBelongToTheirFilm) {
    const Json film{{"url", "b2"}, {"base_url", "quark://b"}};
    // The entries cover each kind of tie: none at all, which fits every film, then a foreign and a
    // matching source, then a matching and a foreign episode address.
    const Json list =
        json(R"([{"url":"1"},{"url":"2","base_url":"quark://a"},{"url":"3","base_url":"quark://b"},
                               {"url":"4","episode_url":"b2"},{"url":"5","episode_url":"a"}])");
    QStringList own;
    for (const Json& subtitle : subtitlesOfFilm(jsonText(list), film))
        own.append(textAt(subtitle, "url"));
    EXPECT_EQ(own, (QStringList{"1", "3", "4"}));
    // 20,000 entries that all fit are cut to 100, so a huge list from a room stays bounded.
    EXPECT_EQ(subtitlesOfFilm(Json(Json::array_t(20'000, list[0])), film).size(), 100u);
    // A subtitle without a tie gets the address of the film it is saved with, so it no longer fits
    // every film.
    EXPECT_EQ(tiedSubtitles(json(R"([{"url":"1"}])"), json(R"([{"url":"a"}])")),
              json(R"([{"url":"1","episode_url":"a"}])"));
}

TEST(RoomPlaylist, SourcesMoveWithTheirEntriesThroughTheEditor) {
    const Json episodes = json(R"([{"name":"1","url":"a"},{"name":"2","url":"b"}])");
    // Each entry carries its source while it is edited, so swapping entries moves both together.
    // splitPlaylist() then writes the sources as a list of their own, with "" for the new film to
    // keep the places aligned.
    Json entries = playlistWithSources(episodes, R"(["quark://a","quark://b"])");
    std::swap(entries[0], entries[1]);
    entries.push_back({{"name", "3"}, {"url", "c"}});
    const EditedPlaylist edited = splitPlaylist(entries);
    EXPECT_EQ(edited.videoUrls,
              json(R"([{"name":"2","url":"b"},{"name":"1","url":"a"},{"name":"3","url":"c"}])"));
    EXPECT_EQ(edited.baseUrl, R"(["quark://b","quark://a",""])");
    // Without any source the result is an empty text, not a list of empty ones.
    EXPECT_EQ(splitPlaylist(playlistWithSources(episodes, nullptr)).baseUrl, "");
}

TEST(RoomState, ReadsARecord) {
    // Numbers may come as text. Episode 7 does not exist in a list of one and becomes 0; 12.3456
    // seconds are rounded to 12346 ms.
    const RoomState room(json(R"({"room_code":"1","name":"R","owner_username":"li","video_url":"a",
        "current_episode":"7","current_time":"12.3456","is_private":false})"),
                         "li");
    EXPECT_TRUE(room.isOwner());
    EXPECT_FALSE(room.view().isPrivate);
    EXPECT_EQ(room.view().currentEpisode, 0) << "there is one";
    EXPECT_EQ(room.view().savedPosition, 12346ms);
    const RoomState empty(json("{}"), "");
    // Owner and user are both empty here, and being equal in that must not make anybody the owner.
    // A record that says nothing about privacy counts as private.
    EXPECT_FALSE(empty.isOwner());
    EXPECT_TRUE(empty.view().isPrivate);
    EXPECT_EQ(empty.view().episodes, json(R"([{"name":"第1集","url":""}])"));
}

TEST(RoomState, AMemberWatchesAloneWhileTheOwnerIsAway) {
    RoomState room(json(R"({"owner_username":"li"})"), "wang");
    // updateRoomMode() answers whether the mode changed, not which one it is. The owner's absence
    // is a change, another member beside wang is none, and the owner's return is one again.
    const auto online = [&](const char* users) {
        room.update([&](RoomPlaybackState& view) { view.onlineUsers = json(users); });
        return room.updateRoomMode();
    };
    EXPECT_TRUE(online(R"([{"username":"wang"}])"));
    EXPECT_TRUE(room.canSteer());
    EXPECT_FALSE(online(R"([{"username":"wang"},{"username":"he"}])"));
    EXPECT_TRUE(online(R"([{"username":"li"}])"));
    EXPECT_FALSE(room.canSteer());
}

TEST(PlayerDescription, OnlyAnotherFilmAsksForAnotherPlayer) {
    const Json record = json(
        R"({"video_urls":[{"name":"1","url":"http://a"},{"name":"2","url":"http://b"}],"headers":"{}"})");
    const PlayerDescription first = describePlayer(RoomState(record, ""), {});
    // Replaces one field of the record, so a difference in the key can only come from that field.
    const auto changed = [&](const char* key, const Json& value) {
        Json other = record;
        other[key] = value;
        return describePlayer(RoomState(other, ""), {});
    };
    EXPECT_NE(first.key(0), first.key(1));
    EXPECT_EQ(first.key(0), changed("name", "other").key(0));
    EXPECT_NE(first.key(0), changed("headers", R"({"A":"b"})").key(0));
    EXPECT_NE(first.key(0), changed("subtitles", json(R"([{"url":"s"}])")).key(0));
    EXPECT_NE(first.key(0), changed("current_episode", 1).key(0));
    // The new list has a third film and no names. The key of film 0 must bear both, or the running
    // player would be replaced; the signature must differ, so that the longer list is noticed.
    const PlayerDescription longer = changed("video_urls", json(R"(["http://a","http://b","http://c"])"));
    EXPECT_EQ(first.key(0), longer.key(0));
    EXPECT_NE(first.signature(0), longer.signature(0)) << "the list of the player that is there grows";

    const PlayerDescription own =
        describePlayer(RoomState(record, ""), OwnQualitySource{"http://mine", {{"H", "1"}}});
    // The member's own source takes the place of the current film's address only; the next film
    // keeps that of the room.
    EXPECT_EQ(own.url, "http://mine");
    EXPECT_EQ(own.playlist[0].toMap()["url"], "http://mine");
    EXPECT_EQ(own.playlist[1].toMap()["url"], "http://b");
}

TEST(PlayerDescription, NothingLeadsToAMembersOwnFiles) {
    // Local files in several spellings, a device address, and a web address with a local path
    // behind it. Each is put in as video, episode and audio address.
    for (const char* address : {"file:///home/li/a.mp4", "/home/li/a.mp4", "\\\\nas\\a.mp4",
                                "av://x11grab::0", "http://a$$$1$/home/li/a.mp4"}) {
        const Json episode{{"url", address}, {"audio_url", address}};
        const PlayerDescription player =
            describePlayer(RoomState({{"video_urls", {episode}}, {"video_url", address}}, ""), {});
        // The three addresses are joined, so one that gets through is enough to fail.
        EXPECT_EQ(player.url + player.audioUrl + player.playlist[0].toMap()["url"].toString(), "") << address;
    }
}

TEST(PlayerDescription, StartsWhereTheOwnerWas) {
    // With true as first argument the start is the exact position, with false it is 2 s further.
    // Another episode or a position of 0 gives no start at all.
    EXPECT_EQ(startOfEpisode(true, 1, {1, 60s}), 60s);
    EXPECT_EQ(startOfEpisode(false, 1, {1, 60s}), 62s);
    EXPECT_EQ(startOfEpisode(false, 0, {1, 60s}), std::nullopt);
    EXPECT_EQ(startOfEpisode(false, 1, {1, 0s}), std::nullopt);
}

TEST(RoomReturn, KeepsWhatIsTypedOnTheWayBackIn) {
    TestClock clock;
    RoomReturn way(clock);
    QWindow window;
    // RoomReturn is never told about this window, so it has to catch the keys on their way through
    // the application.
    const auto type = [&window](int key, const QString& text) {
        QKeyEvent press(QEvent::KeyPress, key, Qt::NoModifier, text);
        QCoreApplication::sendEvent(&window, &press);
    };
    // "a" and "b" are typed, Backspace takes the "b" away, Return adds nothing and the space
    // stays: "a ". The draft is not part of what takeTyped() gives. Taking the text also ends the
    // collecting, so the later "a" is lost to it.
    way.keep("520520", {.draft = "等", .isWriting = true});
    type(Qt::Key_A, "a");
    type(Qt::Key_B, "b");
    type(Qt::Key_Backspace, "\b");
    type(Qt::Key_Return, "\r");
    type(Qt::Key_Space, " ");
    EXPECT_EQ(way.takeTyped(), "a ");
    type(Qt::Key_A, "a");
    EXPECT_EQ(way.takeTyped(), "");

    way.keep("520520", {.isWriting = true});
    // After 6 s without the room the keys are no longer collected.
    clock.advance(6s);
    type(Qt::Key_A, "a");
    EXPECT_EQ(way.takeTyped(), "") << "the room did not open again";
}

TEST(RoomConnection, TrustsOnlyAFreshConnection) {
    const QDateTime now(QDate(2026, 1, 1), QTime(12, 0));
    using enum ResumeConnectionAction;
    // The limit is 15 s and lies outside: 14,999 ms are still trusted, 15,000 ms are not. A fresh
    // time does not help while the status is not connected, and neither does the status without a
    // time.
    EXPECT_EQ(decideResumeAction(now.addMSecs(-14'999), now, RoomConnectionStatus::connected),
              trustConnection);
    EXPECT_EQ(decideResumeAction(now.addSecs(-15), now, RoomConnectionStatus::connected), forceReconnect);
    EXPECT_EQ(decideResumeAction(now, now, RoomConnectionStatus::reconnecting), forceReconnect);
    EXPECT_EQ(decideResumeAction({}, now, RoomConnectionStatus::connected), forceReconnect);
    // The slash in the code is escaped, or it would begin another part of the path. In the token a
    // bare & would start a new parameter, and + could be read as a space.
    EXPECT_EQ(roomSocketUrl("https://a.b", "1/2", "t+&"), "wss://a.b/ws/room/1%2F2?token=t%2B%26");
}

TEST(RoomRecord, NamesTheRoomInTheHistory) {
    // A name of nothing but spaces counts as none, so the film's name becomes the title. The
    // position is cut to whole seconds, 7.9 to 7, not rounded.
    const Json entry = nowPlayingMediaItem(
        json(R"({"room_code":"9","name":"  ","owner_username":"li","video_name":"Film","current_time":7.9})"),
        {});
    EXPECT_EQ(textAt(entry, "title"), "Film");
    EXPECT_EQ(textAt(entry, "subtitle"), "房主 li · Film");
    EXPECT_EQ(intAt(entry, "position"), 7);
    EXPECT_EQ(textAt(nowPlayingMediaItem(json("{}"), 3s), "title"), "一起看");
}

TEST(FestivalGreeting, ComesOnceOnItsDay) {
    const QTemporaryDir folder;
    // Every call builds a new client on the same folder, so only what was written there can keep
    // the greeting from coming twice.
    const auto greetings = [&](QDate day) {
        auto time = std::make_unique<TestClock>(QDateTime(day, QTime(20, 0)));
        // Taken before the clock is moved into the client, which owns it from then on; the
        // reference stays valid because the object itself does not move.
        TestClock& clock = *time;
        CoreClient client("http://127.0.0.1:9", folder.path(), std::move(time));
        client.navigator.add("FestivalGreetingDialog", QUrl("qrc:/greeting"), Route::Dialog);
        const FestivalGreeting greeting(client.context);
        // The greeting does not need to open at once; 2 s are passed before the open dialogs are
        // counted.
        clock.advance(2s);
        return client.navigator.rowCount();
    };
    EXPECT_EQ(greetings({2025, 8, 28}), 0);
    EXPECT_EQ(greetings({2025, 8, 29}), 1);
    EXPECT_EQ(greetings({2025, 8, 29}), 0);
}

} // namespace
