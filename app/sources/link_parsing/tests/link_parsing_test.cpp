#include "app/library/library.h"
#include "app/library/video_sources.h"
#include "app/room/making/room_making.h"
#include "app/room/record/room_record.h"
#include "app/sources/link_parsing/link_parse_page.h"
#include "app/sources/link_parsing/link_parsing.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QClipboard>
#include <QGuiApplication>

#include <gtest/gtest.h>

namespace {

struct LinkParsePageTest : testing::Test {
    TestService service{{"--demo"}};
    TestClient client{service.origin(), {addLibrary, addRoomRecord, addRoomMaking, addLinkParsing}};
    std::unique_ptr<LinkParsePage> page = client.create<LinkParsePage>("Kivora.LinkParsing");

    std::string parse(const char* input) {
        page->clear();
        page->edit(QString::fromUtf8(input));
        EXPECT_TRUE(waitUntil([&] { return page->body() != LinkParsePage::Parsing; }));
        return (page->status() + '|' + page->title() + page->errorTitle()).toStdString();
    }
};

} // namespace

TEST(ParsedLink, ReadsWhateverTheServiceAnswers) {
    const struct {
        const char* reply;
        const char* outcome;
    } cases[] = {
        {R"({"succ": true, "data": {"video_url": "v", "title": "T", "author": "li"}})", "T"},
        {R"({"succ": true, "data": {"platform": "微博"}})", "这条内容没有视频 微博"},
        {R"({"succ": "true", "data": {"video_url": "v"}})", "解析失败 请稍后再试"},
        {R"({"succ": true, "data": 3})", "解析失败 请稍后再试"},
        {R"({"succ": false, "error_code": "X", "message": "维护中"})", "解析失败 维护中"},
        {R"({"error_code": "MEDIA_NOT_FOUND"})", "没有找到这个视频"},
        {R"({"error_code": "PLATFORM_NOT_SUPPORTED"})", "暂不支持 a.example"},
        {"[]", "解析失败 请稍后再试"},
    };
    for (const auto& [reply, outcome] : cases) {
        const auto parsed = readParsedLink(*parseJson(QByteArray(reply)), "www.a.example");
        QString text;
        if (const auto* error = std::get_if<LinkParseError>(&parsed))
            text = error->title + ' ' + (error->platform.isEmpty() ? error->message : error->platform);
        else
            text = std::get<LinkParseResult>(parsed).title;
        EXPECT_TRUE(text.startsWith(QString::fromUtf8(outcome))) << reply << ' ' << text.toStdString();
    }
    EXPECT_EQ(platformLabelForHost("v.douyin.com"), "抖音");
    EXPECT_EQ(extractLinkFromText("看「https://a.example/x_(1)/」"), "https://a.example/x_(1)/");
    EXPECT_EQ(extractLinkFromText("(见 http://a.example/1?b=c).），好看"), "http://a.example/1?b=c");
    EXPECT_EQ(platformLabelForHost("notdouyin.com"), "");
}

TEST_F(LinkParsePageTest, FindsTheVideoBehindASharedText) {
    EXPECT_EQ(parse("https://v.douyin.com/x/"), "识别到 · 抖音|");
    EXPECT_EQ(client.notices.text(), "请先登录后再解析");

    waitFor(client.session.login("demo", "kivora-demo"));
    EXPECT_EQ(parse("看看这个！https://v.douyin.com/x/，复制打开"), "识别到 · 抖音|傍晚在湖边等到了满天星星");
    EXPECT_EQ(page->body(), LinkParsePage::Result);
    const int asked = service.requestCount("/api/video/parse");
    page->edit("https://v.douyin.com/x/ 好看");
    EXPECT_EQ(service.requestCount("/api/video/parse"), asked) << "the link is the same";

    EXPECT_EQ(parse("http://www.weibo.com/photo"), "识别到 · 微博|这条内容没有视频");
    EXPECT_FALSE(page->canSniff());
    EXPECT_EQ(parse("https://www.films.example/1"), "|暂不支持 films.example");
    EXPECT_TRUE(page->canSniff());
    EXPECT_EQ(parse("https://pan.baidu.com/s/1"), "识别到 · 百度网盘|暂不支持百度网盘");
    EXPECT_FALSE(page->canSniff());
}

TEST_F(LinkParsePageTest, TheNewestLinkWins) {
    waitFor(client.session.login("demo", "kivora-demo"));
    service.breakNext({.path = "/api/video/parse", .delayMs = 400});
    page->edit("https://v.douyin.com/gone");
    QGuiApplication::clipboard()->setText("https://zhihu.com/1");
    page->pasteFromClipboard();
    EXPECT_TRUE(waitUntil([&] { return page->body() == LinkParsePage::Result; }));
    runFor(500);
    EXPECT_EQ(page->body(), LinkParsePage::Result);
    EXPECT_EQ(page->status(), "识别到 · 知乎");
    EXPECT_EQ(service.requestCount("/api/video/parse"), 2);
}

TEST_F(LinkParsePageTest, ALinkIsTriedAgainAfterAFailure) {
    waitFor(client.session.login("demo", "kivora-demo"));
    service.breakNext({.path = "/api/video/parse", .delayMs = 60'000});
    page->edit("https://zhihu.com/2");
    runFor(300);
    client.clock.advance(34s);
    EXPECT_EQ(page->body(), LinkParsePage::Parsing);
    client.clock.advance(2s);
    EXPECT_TRUE(waitUntil([&] { return page->body() == LinkParsePage::Platforms; }));
    EXPECT_EQ(client.notices.text(), "解析超时: 解析服务响应时间过长，请稍后重试");

    service.breakNext({.path = "/api/video/parse", .status = 200, .body = "no JSON"});
    EXPECT_EQ(parse("https://zhihu.com/1"), "识别到 · 知乎|");
    EXPECT_EQ(client.notices.text(), "解析服务的回答无法读取");
    page->edit("");
    page->edit("https://zhihu.com/1");
    EXPECT_TRUE(waitUntil([&] { return page->body() == LinkParsePage::Result; }));
}

TEST_F(LinkParsePageTest, ALinkThatSomebodyTypesIsTakenToItsSiteWhenItIsWhole) {
    client.context.get<VideoSources>().add({.id = "films",
                                            .name = "Films",
                                            .domains = {"films.example"},
                                            .links = {.page = "FilmsPage", .hasPasscode = true}});
    const QString link = "https://films.example/watch/12";
    for (int length = 1; length <= link.size(); ++length)
        page->edit(link.left(length));
    EXPECT_TRUE(waitUntil([&] { return page->body() != LinkParsePage::Parsing; }));
    EXPECT_NE(page->body(), LinkParsePage::ShareLink);
    client.clock.advance(1s);
    EXPECT_EQ(page->body(), LinkParsePage::ShareLink);
    EXPECT_EQ(page->driveName(), "Films");
}
