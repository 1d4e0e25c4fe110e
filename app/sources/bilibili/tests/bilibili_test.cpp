#include "app/sources/bilibili/bilibili_account_store.h"
#include "app/sources/bilibili/bilibili_links.h"
#include "app/sources/bilibili/bilibili_search.h"
#include "app/sources/bilibili/play_streams.h"
#include "app/sources/bilibili/wbi_signing.h"

#include <gtest/gtest.h>

namespace {
Json json(const char* text) { return parseJson(QByteArray(text)).value(); }
} // namespace

TEST(BilibiliCookies, AreReadFromTheirHeader) {
    EXPECT_EQ(parseCookieString("a=1; b = 2 ;c;=x;a=3"), (QMap<QString, QString>{{"a", "3"}, {"b", "2"}}));
    EXPECT_TRUE(parseCookieString("").isEmpty());
    EXPECT_EQ(cookieValue("a=1; b = 2 ;c=x=y; b=3", "b"), "2") << "here the first counts";
    EXPECT_EQ(cookieValue("a=1; b = 2 ;c=x=y", "c"), "x=y");
    EXPECT_EQ(cookieValue("=v; d=4", ""), std::nullopt);
}

TEST(BilibiliLinks, AreFoundInWhatPeoplePaste) {
    const std::pair<const char*, const char*> texts[] = {
        {"【看这个】 https://www.bilibili.com/video/BV1a?share=1 快来",
         "https://www.bilibili.com/video/BV1a"},
        {"https://b23.tv/x1 http://bilibili.com/bangumi/play/ep12", "http://bilibili.com/bangumi/play/ep12"},
        {"http://a.example/12 http://b.example/34", "https://b.example/34"},
        {"https://m.bilibili.com/video/BV1a?x", "https://m.bilibili.com/video/BV1a"},
        {"BV1a", ""},
        {"", ""}};
    for (const auto& [text, link] : texts)
        EXPECT_EQ(extractBilibiliLink(QString::fromUtf8(text)).value_or(""), link) << text;

    const std::pair<const char*, bool> series[] = {{"https://www.bilibili.com/bangumi/play/ss1", true},
                                                   {"https://b23.tv/ep1", true},
                                                   {"https://www.bilibili.com/video/BV1ep123ss4", false},
                                                   {"https://www.bilibili.com/video/BV1a?from=ss12", false}};
    for (const auto& [link, isSeries] : series)
        EXPECT_EQ(isBangumiLink(link), isSeries) << link;
    EXPECT_EQ(bangumiIdsFromLink("/ss4?ep5")->episode, "5");
    EXPECT_EQ(videoQueryOf("https://www.bilibili.com/video/av170001/"), "aid=170001");
    EXPECT_TRUE(isBilibiliLink("https://www.bilibili.com/x"));
    EXPECT_FALSE(isBilibiliLink("https://evil.example/www.bilibili.com/b23.tv")) << "cookies would go there";
}

TEST(BilibiliLinks, ShortOnesLeadSomewhere) {
    const struct {
        const char *link, *reached, *page, *target;
    } cases[] = {
        {"https://b23.tv/ep12", "https://b23.tv/ep12", "", "https://www.bilibili.com/bangumi/play/ep12"},
        {"https://b23.tv/a", "https://www.bilibili.com/video/BV1a", "",
         "https://www.bilibili.com/video/BV1a"},
        {"https://b23.tv/a", "https://b23.tv/b", "…BV1a…", "https://www.bilibili.com/video/BV1a"},
        {"https://b23.tv/a", "", "", "https://b23.tv/a"}};
    for (const auto& [link, reached, page, target] : cases)
        EXPECT_EQ(shortLinkTarget(link, reached, QString::fromUtf8(page)), target);
}

TEST(BilibiliLinks, RoomsKeepWhereTheirEpisodesComeFrom) {
    const BangumiSource episode{12, 34, 80};
    EXPECT_EQ(episode.text(), "bilibili://bangumi?ep_id=12&cid=34&quality=80");
    EXPECT_EQ(BangumiSource::of("bilibili://bangumi?ep_id=12&cid=34")->quality, 64);
    EXPECT_FALSE(BangumiSource::of("bilibili://bangumi?ep_id=12"));
    EXPECT_FALSE(BangumiSource::of("https://www.bilibili.com/?ep_id=12&cid=34"));
    const PartSource part{"https://b23.tv/a#x", 3};
    EXPECT_EQ(part.text(), "https://b23.tv/a#part=3");
    EXPECT_EQ(PartSource::of(part.text()).number, 3);
    EXPECT_EQ(PartSource::of("https://b23.tv/a#part=x").number, 1);
}

TEST(WbiSigning, SignsWhatTheSiteExpects) {
    const Json images = json(R"({"img_url": "https://a/wbi/7cd084941338484aae1ad9425b84077c.png",
                                 "sub_url": "https://a/wbi/4932caff0ff746eab6f01bf08b70ac45.png"})");
    const QString key = wbiMixinKey(images);
    EXPECT_EQ(key, "ea1db124af3c7062474693fa704f4ff8");
    const FormFields query{{"foo", "114"}, {"bar", "514"}, {"zab", "1919810"}};
    const FormFields sent = wbiSign(query, key, 1702204169);
    EXPECT_EQ(sent.front().first, "foo") << "in their own order";
    EXPECT_EQ(sent.back().second, "8f6f2b5b3d485fe1886cec6a0be8c5d4");
    EXPECT_EQ(wbiSign({{"b", "x(1)"}}, key, 1).back(), wbiSign({{"b", "x1"}}, key, 1).back());
    EXPECT_EQ(wbiMixinKey(json(R"({"img_url": "/a.png", "sub_url": "b"})")), "ab");
    EXPECT_EQ(wbiMixinKey(json(R"({"img_url": "/a.png"})")), "");
    EXPECT_EQ(buildTvLoginSignString({{"b", "1 中"}, {"a", ""}}), "a&b=1%20%E4%B8%AD");
}

TEST(PlayStreams, AreTheBestThatWereAskedFor) {
    const Json dash = json(R"({"accept_quality": [120, 64], "accept_description": ["4K"],
        "durl": [{"url": "file"}],
        "dash": {"video": [{"id": 64, "baseUrl": "64"}, {"id": 120, "baseUrl": "120"}, {"id": 32, "base_url": "32"}],
                 "audio": [{"id": 1, "baseUrl": "low"}, {"id": 2, "baseUrl": "high"}]}})");
    const std::pair<int, const char*> wishes[] = {{80, "64"}, {120, "120"}, {40, "32"}, {16, "32"}};
    for (const auto& [quality, address] : wishes)
        EXPECT_EQ(videoStreams(dash, quality, true).videoUrl, address) << quality;
    EXPECT_EQ(videoStreams(dash, 80, true).audioUrl, "high");
    EXPECT_EQ(videoStreams(dash, 80, false).videoUrl, "file") << "nobody is signed in";
    EXPECT_EQ(bangumiStreams(dash, 80).videoUrl, "file");
    EXPECT_EQ(bangumiStreams(dash, 80).qualities.back().description, "未知");

    const Json pieces = json(R"({"quality": 80, "accept_quality": [116, 32, 80, 64],
                                 "durl": [{"url": "1"}, {"url": "2"}]})");
    EXPECT_TRUE(isInPieces(pieces));
    EXPECT_EQ(lowerQualities(pieces, 116), (std::vector<int>{64, 32}));
}

TEST(BilibiliSearch, HitsLeadToWhatCanBePlayed) {
    const BilibiliSearchType& video = bilibiliSearchTypes()[0];
    const BilibiliSearchType& series = bilibiliSearchTypes()[1];
    const struct {
        const char* hit;
        const BilibiliSearchType& type;
        const char* link;
    } cases[] = {
        {R"({"bvid": "BV1a"})", video, "https://www.bilibili.com/video/BV1a"},
        {R"({"bvid": "", "arcurl": "//a.example/1"})", video, "https://a.example/1"},
        {"{}", video, ""},
        {R"({"url": "/bangumi/play/ep1"})", series, "https://www.bilibili.com/bangumi/play/ep1"},
        {R"({"url": "https://a", "season_id": "28"})", series, "https://www.bilibili.com/bangumi/play/ss28"},
        {R"({"hit_epids": "123,456"})", series, "https://www.bilibili.com/bangumi/play/ep123"}};
    for (const auto& [hit, type, link] : cases)
        EXPECT_EQ(searchResultOf(json(hit), type).link, link) << hit;
    const auto found = searchResultOf(
        json(R"({"title": "<em>湖</em> &amp; 山", "pic": "http://a/1", "author": "林", "duration": "3:00"})"),
        video);
    EXPECT_EQ(found.title, "湖 & 山");
    EXPECT_EQ(found.subtitle, "林 · 3:00");
    EXPECT_EQ(found.coverUrl, "https://a/1");
}
