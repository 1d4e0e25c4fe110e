/*
 * Checks the bodies that are sent to change a room's playlist, along with the helpers that pick
 * and name episodes. Appending, overriding and editing each start from the same small room, and
 * the expectations show which fields belong together: every film keeps its source in `base_url`,
 * and tag, headers and subtitles follow the films they were made for. Combinations that one set of
 * headers cannot serve have to throw a Failure instead of giving a body.
 */
#include "app/room/making/episode_names.h"
#include "app/room/making/import_bodies.h"
#include "app/room/making/source_rooms.h"
#include "platform/async/failure.h"

#include <gtest/gtest.h>

namespace {

// Only for text that is known to parse, since the result is dereferenced unasked.
Json json(const char* text) { return *parseJson(QByteArray(text)); }

const Json room = json(R"({
    "video_urls": [{"name": "1", "url": "a"}, {"name": "2", "url": "b"}], "base_url": "[\"quark://1\"]",
    "current_episode": 1, "video_avatar": "cover", "video_name": "old", "tag": "quark",
    "headers": "{\"Cookie\":\"x\"}", "subtitles": []})");

// The video itself is the middle episode, and the only one with a source, so a source put at the
// wrong position shows up.
ImportToRoomRequest threeEpisodes() {
    ImportToRoomRequest request{.videoUrl = "y", .title = "new", .startIndex = 1};
    request.episodes =
        json(R"([{"name": "x", "url": "x"}, {"name": "y", "url": "y", "base_url": "netdisk://y"},
                                {"name": "z", "url": "z"}])");
    return request;
}

} // namespace

TEST(ImportBodies, AppendingKeepsWhatTheRoomHasAndPlays) {
    const auto mode = RoomImportMode::appendPlaylist;
    const Json body = appendBody(room, requestedVideo(threeEpisodes(), mode));
    EXPECT_EQ(body["video_urls"].size(), 5u);
    EXPECT_EQ(body["video_urls"][1]["url"], "b");
    // The source leaves the episode and turns up in the common `base_url` instead.
    EXPECT_EQ(body["video_urls"][3], json(R"({"name": "y", "url": "y"})"));
    // The room's short list is filled up first: "b" gets an empty entry, so that the source of "y"
    // lands at position 3 next to its film. Five episodes, five entries.
    EXPECT_EQ(body["base_url"], R"(["quark://1","","","netdisk://y",""])");
    EXPECT_EQ(body["current_episode"], 1);
    EXPECT_EQ(body["video_url"], "b");
    for (const char* key : {"video_avatar", "video_name", "tag", "headers", "subtitles"})
        EXPECT_EQ(body[key], room[key]) << key;
}

// Only the video at startIndex goes in, under the title of the request. Tag, headers and subtitles
// are sent as empty strings; left out, they would not say that the old ones are to go.
TEST(ImportBodies, OverridingLeavesNothingOfTheOldVideo) {
    const Json body = overrideBody(requestedVideo(threeEpisodes(), RoomImportMode::override));
    EXPECT_EQ(body["video_urls"], json(R"([{"name": "new", "url": "y"}])"));
    EXPECT_EQ(body["base_url"], R"(["netdisk://y"])");
    EXPECT_EQ(body["video_url"], "y");
    EXPECT_EQ(body["current_episode"], 0);
    for (const char* key : {"tag", "headers", "subtitles"})
        EXPECT_EQ(body[key], "") << key;
}

TEST(ImportBodies, AnEditedListGoesOnWithTheEpisodeThatPlays) {
    Json edited = json(R"([{"name": "2", "url": "b"}, {"name": "1", "url": "a", "base_url": "quark://1"}])");
    Json body = editedBody(room, edited, {.title = "title"});
    // "b" has moved from position 1 to 0, and `current_episode` has followed it.
    EXPECT_EQ(body["current_episode"], 0);
    EXPECT_EQ(body["video_url"], "b");
    EXPECT_EQ(body["base_url"], R"(["","quark://1"])");
    EXPECT_EQ(body["headers"], room["headers"]);

    ImportToRoomRequest request{.title = "title", .tag = "pan115", .headers = "{\"Cookie\":\"y\"}"};
    request.subtitles = json(R"([{"url": "s"}])");
    request.editorEntries = json(R"([{"name": "c", "url": "c", "base_url": "netdisk://pan115/c"}])");
    // Tag and headers of the request count only once one of its editorEntries is in the list; "b"
    // and "a" were both in the room before.
    EXPECT_EQ(editedBody(room, edited, request)["tag"], "quark") << "none of the page's films was taken";
    edited.push_back(request.editorEntries[0]);
    EXPECT_THROW(editedBody(room, edited, request), Failure);
    body = editedBody(room, request.editorEntries, request);
    EXPECT_EQ(body["tag"], "pan115") << "nothing else is left";
    EXPECT_EQ(body["headers"], *request.headers);
    // The subtitle had no owner in the request. It is tied to its film by the film's source.
    EXPECT_EQ(body["subtitles"], json(R"([{"url": "s", "base_url": "netdisk://pan115/c"}])"));
}

// The room's address for "1" became "a2" while the editor was open and still held "a". The entry
// with a source gets the new address; the one typed by hand has no source and stays as typed.
TEST(ImportBodies, AnEditedListHasTheNewestAddresses) {
    Json renewed = room;
    renewed["video_urls"][0]["url"] = "a2";
    const Json edited =
        json(R"([{"name": "2", "url": "typed"}, {"name": "1", "url": "a", "base_url": "quark://1"}])");
    EXPECT_EQ(editedBody(renewed, edited, {.title = "title"})["video_urls"],
              json(R"([{"name": "2", "url": "typed"}, {"name": "1", "url": "a2"}])"));
}

// Each row adds one video to a room with one episode. A Cookie stands for headers that must not
// reach another source, a Referer for those that may. Videos without headers can join any room
// here. Those with headers need the same source, or a room without headers, and even there a
// Cookie is refused when the room's film comes from elsewhere.
TEST(ImportBodies, OneRoomPlaysOnlyWhatItsHeadersSuit) {
    struct Case {
        const char *what, *roomTag, *roomSources, *roomHeaders, *tag, *headers;
        /// The source that the headers belong to afterwards; none for a refusal.
        const char* owner;
    };
    const char* const secret = R"({"Cookie":"c"})";
    const char* const harmless = R"({"Referer":"r"})";
    const Case cases[] = {
        {"no headers", "quark", R"(["quark://1"])", secret, "live", "", "quark"},
        {"the same source", "quark", R"(["quark://1"])", secret, "quark", secret, "quark"},
        {"the same source among others", "quark", R"(["quark://1",""])", secret, "quark", secret, "quark"},
        {"another source", "quark", R"(["quark://1"])", secret, "pan123", harmless, nullptr},
        {"another share drive", "pan115", R"(["netdisk://pan115/1"])", secret, "pan123", secret, nullptr},
        {"a secret among strangers", "webdav", "", "", "pan115", secret, nullptr},
        {"a share among strangers", "webdav", "", "", "pan123", harmless, "pan123"},
        {"a room that has lost its headers", "", R"(["quark://1"])", "", "quark", secret, "quark"},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        const Json other{{"tag", one.roomTag},
                         {"headers", one.roomHeaders},
                         {"base_url", one.roomSources},
                         {"video_urls", json(R"([{"name": "1", "url": "a"}])")}};
        const Json video{
            {"tag", one.tag}, {"headers", one.headers}, {"video_urls", json(R"([{"url": "b"}])")}};
        if (!one.owner) {
            EXPECT_THROW(appendBody(other, video), Failure);
            continue;
        }
        const Json body = appendBody(other, video);
        EXPECT_EQ(body["tag"], one.owner);
        // When the owner is the added video's tag, its headers are expected; otherwise the room's
        // own have to be untouched.
        EXPECT_EQ(body["headers"], Json(one.owner) == one.tag ? one.headers : one.roomHeaders);
    }
}

// With two films in the room a subtitle has to say which one it is for. The old film has a source,
// so `base_url` names it; the new one has none, so its address does, as `episode_url`.
TEST(ImportBodies, SubtitlesStayWithTheirFilms) {
    Json single = room;
    single["video_urls"].erase(1);
    single["subtitles"] = json(R"([{"url": "s1"}])");
    const Json video = json(R"({"video_urls": [{"url": "c"}], "subtitles": [{"url": "s2"}]})");
    EXPECT_EQ(appendBody(single, video)["subtitles"],
              json(R"([{"url": "s1", "base_url": "quark://1"}, {"url": "s2", "episode_url": "c"}])"));
}

// Taking the broken text for an empty playlist would wipe out the room's films, so the append has
// to fail.
TEST(ImportBodies, APlaylistThatCannotBeReadIsNotReplaced) {
    Json broken = room;
    broken["video_urls"] = "[{\"name\":";
    EXPECT_THROW(appendBody(broken, requestedVideo(threeEpisodes(), RoomImportMode::appendPlaylist)),
                 Failure);
}

TEST(SourceRooms, TakeTheChosenEpisodes) {
    VideoOfPage video{.title = "t", .coverUrl = "c", .playingUrl = "u6"};
    for (int number = 0; number < 50; ++number)
        video.episodes.push_back(
            {{"name", QString::number(number)}, {"url", QStringLiteral("u%1").arg(number)}});
    EXPECT_EQ(playingEpisode(video), 6);
    const Json some = videoWithEpisodes(video, {2, 6, 8}, 1);
    // A part starts with the address of its first episode, although `current_episode` points to
    // u6, the second of the three.
    EXPECT_EQ(some["video_url"], "u2");
    EXPECT_EQ(some["current_episode"], 1);
    EXPECT_EQ(some["video_urls"].size(), 3u);
    // Without episodes the playing address is all there is, and it must survive.
    video.episodes = Json::array();
    const Json single = videoWithEpisodes(video, {}, 0);
    EXPECT_EQ(single["video_url"], "u6");
    EXPECT_TRUE(single["video_urls"].empty());
}

// The last number decides the width: 120 needs three digits and gives EP003, while 9 still gives
// two, 03. The form 第3集 is not filled up with zeros.
TEST(EpisodeNames, AreAsWideAsTheLastOneNeeds) {
    EXPECT_EQ(episodeNameIn(RenameFormat::episode, 3, 12), "第3集");
    EXPECT_EQ(episodeNameIn(RenameFormat::ep, 3, 120), "EP003");
    EXPECT_EQ(episodeNameIn(RenameFormat::number, 3, 9), "03");
    EXPECT_EQ(episodeNameIn(RenameFormat::custom, 3, 9, "花絮"), "花絮03");
}
