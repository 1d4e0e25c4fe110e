#include "app/core/app_config_provider.h"
#include "app/library/library.h"
#include "app/room/making/room_making.h"
#include "app/room/record/room_record.h"
#include "app/sources/bilibili/bilibili.h"
#include "app/sources/live/douyin_streams.h"
#include "app/sources/live/live.h"
#include "app/sources/live/live_parse_page.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {
Json json(const char* text) { return parseJson(QByteArray(text)).value(); }
} // namespace

TEST(DouyinStreams, AreReadInEveryFormTheyComeIn) {
    const char* const both = R"({"flv_pull_url": {"HD1": "a.flv"}, "hls_pull_url_map": {"HD1": "a.m3u8"}})";
    const char* const data = R"({"live_core_sdk_data": {"pull_data": {
        "options": {"qualities": [{"name": "原画", "sdk_key": "origin"}]},
        "stream_data": "{\"data\": {\"origin\": {\"main\": {\"flv\": \"o.flv\", \"hls\": \"\"}}}}"}}})";
    const DouyinStreamMap streams = extractStreams(json(both));
    EXPECT_EQ(streams["超清"], (QStringList{"a.flv", "a.m3u8"}));
    EXPECT_EQ(pickStreamUrl(streams, "hls"), "a.m3u8");
    EXPECT_EQ(extractStreams({{"room", {{"stream_url", json(both)}}}}), streams);
    EXPECT_EQ(pickStreamUrl(extractStreams(json(data)), "hls"), "o.flv") << "there is no other";
    Json all = json(data);
    all.update(json(both));
    EXPECT_EQ(pickStreamUrl(extractStreams(all), "flv"), "o.flv") << "the best there is";
    EXPECT_TRUE(extractStreams(
                    json(R"({"flv_pull_url": 3, "live_core_sdk_data": {"pull_data": {"stream_data": "x"}}})"))
                    .isEmpty());
    EXPECT_THROW(pickStreamUrl({{"4K", {"k.flv"}}}, "flv"), Failure);

    const QString stream = R"({"flv_pull_url":{"HD1":"p.flv"}})";
    const QString room = R"({"roomStore":{"roomInfo":{"room":{"stream_url":)" + stream + "}}}}";
    for (const QString& page :
         {"<script>window.RENDER_DATA = {\"app\":{\"initialState\":" + room + "}};</script>",
          "<script>__INITIAL_STATE__=" + room + "</script>"})
        EXPECT_EQ(pickStreamUrl(extractStreams(streamObjectFromPage(page)), "flv"), "p.flv");
    EXPECT_TRUE(streamObjectFromPage("</script>window.RENDER_DATA{").is_null());

    const std::pair<const char*, const char*> addresses[] = {
        {"https://live.douyin.com/12|a?x=1", "12|a"},
        {"https://webcast.amemv.com/webcast/reflow/34?u=1", "34"},
        {"https://v.douyin.com/abc/", ""}};
    for (const auto& [address, id] : addresses)
        EXPECT_EQ(douyinRoomIn(address), id);
}

TEST(LiveParsePage, FindsStreamsOfBothSites) {
    TestService service;
    TestClient client{service.origin(), {addLibrary, addRoomRecord, addRoomMaking, addBilibili, addLive}};
    const auto page = client.create<LiveParsePage>("Kivora.Live");
    const auto parse = [&](const char* platform, const char* input) {
        page->setProperty("platform", QString::fromUtf8(platform));
        page->parse(QString::fromUtf8(input));
        EXPECT_TRUE(waitUntil([&] { return !page->isParsing(); }));
        return page->streamAddress().isEmpty() ? page->status() : page->streamAddress().section('=', 1);
    };
    EXPECT_EQ(parse("抖音", "520"), "请先登录账号再使用直播解析功能");
    service.addUser("li", "li@example.com", "secret1");
    waitFor(client.session.login("li", "secret1"));
    waitFor(client.context.get<AppConfigProvider>().fetchFromServer());
    service.breakNext({.path = "/douyin/webcast/room/reflow/info/",
                       .status = 200,
                       .body = R"({"data": {"prompts": "直播已结束"}, "status_code": 10011})"});
    const struct {
        const char *platform, *input, *result;
    } cases[] = {
        {"抖音", "520", ".flv"},
        {"抖音", "快来看 https://v.douyin.com/lake/ 复制打开", ".flv"},
        {"哔哩哔哩", "520", ".m3u8"},
        {"抖音", "https://live.bilibili.com/h5/520?from=1", ".m3u8"},
        {"哔哩哔哩", "【直播】https://b23.tv/live]", ".m3u8"},
        {"抖音", " ", "解析失败: 请输入直播间ID"},
        {"抖音", "x", "解析失败: 解析抖音直播失败: 获取播放链接失败: 无法解析房间ID"},
        {"抖音", "1", "解析失败: 解析抖音直播失败: 获取播放链接失败: 未找到播放链接，可能直播已结束"},
        {"哔哩哔哩", "1", "解析失败: API返回错误: 房间信息不存在"},
        {"哔哩哔哩", "x", "解析失败: 无效的哔哩哔哩直播间ID或分享链接"}};
    for (const auto& [platform, input, result] : cases)
        EXPECT_EQ(parse(platform, input), result) << input;

    parse("哔哩哔哩", "520");
    ASSERT_EQ(page->facts().size(), 3);
    EXPECT_EQ(page->facts()[0].toMap()["value"], "原画");
    parse("抖音", "520");
    EXPECT_TRUE(page->facts().isEmpty()) << "of the stream before";
}
