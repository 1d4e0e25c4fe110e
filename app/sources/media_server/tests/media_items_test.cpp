#include "app/sources/media_server/emby_failure.h"
#include "app/sources/media_server/media_items.h"
#include "app/sources/media_server/playback_request.h"
#include "platform/http/http_errors.h"

#include <gtest/gtest.h>

namespace {
const EmbyAddresses at{"http://films.example:8096", "k&y"};
Json item(const char* text) { return parseJson(QByteArray(text)).value(); }
} // namespace

TEST(EmbyAddressesTest, CarryTheKeyOnlyWhereItIsNeeded) {
    EXPECT_EQ(at.poster("12"), "http://films.example:8096/Items/12/Images/"
                               "Primary?api_key=k%26y&maxWidth=400&maxHeight=600&quality=90");
    EXPECT_EQ(at.itemImage("12", "Logo", 60, 0, "t1"),
              "http://films.example:8096/Items/12/Images/Logo?api_key=k%26y&maxHeight=60&quality=90&tag=t1");
    EXPECT_EQ(at.portrait("7"), "http://films.example:8096/Items/7/Images/Primary?maxHeight=200&quality=90");
    EXPECT_EQ(withoutAccessKey(at.poster("12")),
              "http://films.example:8096/Items/12/Images/Primary?maxWidth=400&maxHeight=600&quality=90");
    EXPECT_EQ(EmbyAddresses().poster("12"), "");
    EXPECT_EQ(serverAddress(" films.example:8096/ "), "http://films.example:8096");
    EXPECT_EQ(serverAddress("https://films.example//"), "https://films.example/");
    EXPECT_EQ(serverAddress("https://films.example/emby/web/index.html#!/home"),
              "https://films.example/emby");
}

TEST(MediaItemsTest, TellWhatTheServerKnows) {
    EXPECT_TRUE(isVideoLibraryView(item(R"({"CollectionType": "movies"})")));
    EXPECT_FALSE(isVideoLibraryView(item(R"({"CollectionType": "music", "ItemTypes": ["Video"]})")));
    EXPECT_TRUE(isVideoLibraryView(item(R"({"ItemTypes": ["Audio", "Video"]})")));
    EXPECT_TRUE(isPlayableItem(item(R"({"Type": "Video"})")));
    EXPECT_FALSE(isPlayableItem(item(R"({"Type": "Movie", "IsFolder": true})")));
    EXPECT_FALSE(isPlayableItem(item(R"({"Type": "Episode"})")));

    EXPECT_EQ(runTimeOf(item(R"({"RunTimeTicks": 75000000000})")), "2h 5m");
    EXPECT_EQ(runTimeOf(item(R"({"RunTimeTicks": 0})")), "0h 0m");
    EXPECT_EQ(runTimeOf(item("{}")), "");
    EXPECT_EQ(ratingOf(item(R"({"CommunityRating": 8})")), "8.0");
    EXPECT_EQ(kindAndYear(item(R"({"Type": "Movie", "ProductionYear": 2023})")), "Movie · 2023");
    EXPECT_EQ(episodeLabel(item("{}"), 3), "第4集");
    EXPECT_EQ(episodeLabel(item(R"({"IndexNumber": 12})"), 3), "第12集");

    const MediaCard card =
        mediaCard(item(R"({"Id": "5", "Type": "Episode", "Name": "停电", "SeriesName": "雪国特快",
                                              "IndexNumber": 3, "UserData": {"PlayedPercentage": 50}})"),
                  at);
    EXPECT_EQ(card.title, "雪国特快");
    EXPECT_EQ(card.subtitle, "第3集 停电");
    EXPECT_EQ(seasonAndEpisode(item(R"({"IndexNumber": 3, "ParentIndexNumber": 2})")), "第2季 第3集");
    EXPECT_EQ(seasonAndEpisode(item(R"({"IndexNumber": 3, "ParentIndexNumber": 1})")), "第3集");
    EXPECT_EQ(card.progress, 0.5);
}

TEST(PlaybackRequestTest, GoesOnWhereThePersonStopped) {
    const Json half = item(R"({"RunTimeTicks": 54000000000, "UserData": {"PlayedPercentage": 33.3}})");
    EXPECT_EQ(startPosition(12'345'678, half), 1235ms);
    EXPECT_EQ(startPosition(0, half), 1798s);
    EXPECT_EQ(startPosition(0, item("{}")), 0ms);

    const Json report = playbackReport({EmbyPlayback::Event::progress, "1", "2", 61'999ms, true});
    EXPECT_EQ(report["PositionTicks"], 619'990'000);
    EXPECT_EQ(report["IsPaused"], true);
    EXPECT_EQ(report["EventName"], "timeupdate");
}

TEST(PlaybackRequestTest, ChoosesStreamsAsTheServerWould) {
    const Json source = item(R"({"Id": "s", "MediaStreams": [
        {"Type": "Audio", "Index": 1}, {"Type": "Audio", "Index": 2, "IsDefault": true},
        {"Type": "Subtitle", "Index": 3, "Codec": "ASS", "DisplayTitle": "", "Title": "中文"},
        {"Type": "Subtitle", "Index": 4, "Codec": "webvtt", "DisplayTitle": "English"},
        {"Type": "Subtitle", "Index": 5, "Codec": "ssa"}, {"Type": "Subtitle"}]})");
    EXPECT_EQ(defaultStream(source, "Audio"), 2);
    EXPECT_EQ(defaultStream(source, "Subtitle"), 3);
    EXPECT_EQ(defaultStream(item("{}"), "Audio"), -1);
    const std::pair<int, QStringList> cases[] = {{-1, {"English vtt", "字幕 5 srt", "中文 ass"}},
                                                 {4, {"中文 ass", "字幕 5 srt", "English vtt"}}};
    for (const auto& [chosen, expected] : cases) {
        QStringList subtitles;
        for (const Json& subtitle : subtitlesOf(at, "1", source, chosen))
            subtitles.append(textAt(subtitle, "name") + ' ' + textAt(subtitle, "type"));
        EXPECT_EQ(subtitles, expected) << "the last one is shown";
    }
}

TEST(EmbyFailureTest, SaysWhatWentWrong) {
    const auto failure = [](long status, const char* body = "") {
        HttpReply reply;
        reply.status = status;
        reply.body = body;
        return mapEmbyError(reply, "搜索失败").message();
    };
    EXPECT_EQ(failure(404), "资源未找到 (404): 请求的内容不存在");
    EXPECT_EQ(failure(522), "服务不可用 (522): 服务器暂时不可用，请稍后再试");
    EXPECT_EQ(failure(409, R"({"Message": "busy"})"), "busy");
    EXPECT_EQ(failure(409), "搜索失败: 状态码 409");
    EXPECT_EQ(mapEmbyError(HttpTimeoutError(30s), "搜索失败").message(),
              "请求超时: 服务器响应时间过长，请稍后再试");
}
