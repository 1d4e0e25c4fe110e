#include "app/room/record/room_playlist.h"
#include "app/room/record/room_readers.h"

#include <gtest/gtest.h>

TEST(RoomReaders, FindTheTitleWithinTheNameOfARelease) {
    const struct {
        const char *name, *title, *subtitle;
    } cases[] = {
        {"[字幕组]【完结】权力的游戏.S01E02.2011.1080p.WEB-DL.mkv #美剧", "权力的游戏", "2011 · S01E02"},
        {"the.office.s02e05.720p.x264.mp4", "the office", "S02E05"},
        {"繁花 第二季 4K 国语", "繁花", "第二季"},
        {"Movie.2019.1080p.mkv", "Movie", "2019"},
        {"2012", "2012", ""},
        {"第3集", "片源", "第3集"},
        {"【官方】 07", "片源", "【官方】 07"},
        {"", "片源", ""},
    };
    for (const auto& [name, title, subtitle] : cases)
        EXPECT_EQ(cleanRoomDisplayTitle(name, "片源"), (RoomDisplayTitle{title, subtitle})) << name;
}

TEST(RoomReaders, FindTheCodeInWhateverWasPasted) {
    const std::pair<const char*, const char*> cases[] = {
        {"12-34 56", "123456"},
        {"https://api.kivora.example/r/123456", "123456"},
        {"来 https://api.kivora.example/r/AB12CD?from=chat 吧", "AB12CD"},
        {"kivora://room/123456/more", "123456"},
        {"我开了个放映厅\n房间码：123456\n下载：https://kivora.example/room/app", "123456"},
        {"123456789", "12345678"},
        {"", ""},
    };
    for (const auto& [text, code] : cases)
        EXPECT_EQ(roomCodeIn(text), code) << text;
}

TEST(RoomReaders, TakeWhateverTheServiceSends) {
    EXPECT_EQ(formatPlaybackPosition(0), "0:00");
    EXPECT_EQ(formatPlaybackPosition(3599.9), "59:59");
    EXPECT_EQ(formatPlaybackPosition(3725), "1:02:05");
    EXPECT_EQ(readLooseInt("12"), 12);
    EXPECT_EQ(readLooseInt(2.0), 0);
    const Json fiveEpisodes{{"current_episode", 2}, {"video_urls", "[{},{},{},{},{}]"}};
    EXPECT_EQ(roomEpisodeInfo(fiveEpisodes), (RoomEpisodeInfo{3, 5}));
    EXPECT_EQ(roomEpisodeInfo(Json{{"current_episode", 2}, {"episode_count", nullptr}}),
              (RoomEpisodeInfo{3, 0}));
    EXPECT_EQ(roomEpisodeInfo(Json::object()), (RoomEpisodeInfo{1, 0}));
    const Json chosen{{"current_episode", 2},
                      {"video_urls", Json::parse(R"([{"name":"第5集"},{"name":"第2集"},
                                                                           {"name":"第9集"}])")}};
    EXPECT_EQ(roomEpisodeInfo(chosen), (RoomEpisodeInfo{3, 3, 9}));
}

TEST(RoomPlaylist, EpisodesAreCalledByTheirNumbersWhereAllHaveOne) {
    const auto numbers = [](const char* names) {
        Json episodes = Json::array();
        for (const Json& name : Json::parse(names))
            episodes.push_back({{"name", name}});
        return episodeNumbers(episodes);
    };
    using Numbers = std::vector<int>;
    EXPECT_EQ(numbers(R"(["第5集","第 2 集"," 第9集 "])"), (Numbers{5, 2, 9}));
    EXPECT_EQ(numbers(R"(["第5集","大结局"])"), (Numbers{1, 2}));
    EXPECT_EQ(numbers(R"(["第5集","第5集"])"), (Numbers{1, 2}));
    EXPECT_EQ(numbers("[]"), Numbers());
}
