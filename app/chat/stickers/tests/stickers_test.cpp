/*
 * Tests stickers from the stored list to the requests for new ones. The collection runs on a
 * TestClient with prepared preferences, the parsers get their bodies as text, and the source
 * client talks to a TestService that counts requests. The client's clock is moved by hand, so the
 * end of the cache time is reached without waiting.
 */
#include "app/chat/stickers/my_stickers_store.h"
#include "app/chat/stickers/sticker_source_client.h"
#include "app/chat/stickers/stickers.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

QStringList urlsOf(const std::vector<StickerRecord>& stickers) {
    QStringList urls;
    for (const StickerRecord& sticker : stickers)
        urls.append(sticker.url);
    return urls;
}

} // namespace

TEST(MyStickers, ABadRecordCostsOnlyItself) {
    TestClient client;
    const QString key = "local_gif_stickers";
    // Two of these five records can be used. The number, the record without an address and the
    // file address are left out.
    client.preferences.set(key, R"([{"id": "1", "name": "a", "url": "https://a.example/1.gif"}, 7,
        {"name": "no address"}, {"url": "file:///etc/passwd"}, {"url": "https://a.example/2.gif"}])");
    // The collection reads the preferences in its constructor, so the record has to be set before
    // this.
    addStickers(client.context);
    auto& mine = client.context.get<MyStickersStore>();
    EXPECT_EQ(mine.urls(), QStringList({"https://a.example/1.gif", "https://a.example/2.gif"}));

    // A known address adds nothing, even with another id and name, and so no notice is shown.
    mine.addToMyStickers({"other", "other", "https://a.example/1.gif"});
    EXPECT_FALSE(client.notices.isShown());
    mine.addStickerUrlToMine("https://a.example/3.gif", "");
    EXPECT_EQ(client.notices.text(), "已添加到我的表情");
    // Two records read and one added make 3: saving writes the usable ones and the bad ones are
    // gone.
    const Json stored = client.preferences.record(key).value();
    EXPECT_EQ(stored.size(), 3u);
    EXPECT_EQ(stored.back().dump(),
              R"({"id":"https://a.example/3.gif","name":"","url":"https://a.example/3.gif"})");

    // The removal stops at its question, which is now the top page. Closing that with true is the
    // yes, and 3 rows become 2.
    const Task<> removal = mine.removeFromMyStickers("https://a.example/1.gif");
    client.navigator.top()->close(true);
    waitFor(removal);
    EXPECT_EQ(mine.rowCount(), 2);
}

TEST(StickerApi, ReadsWhatTheServicesSend) {
    const QByteArray wrapped = R"({"data": {"data": [
        {"id": 5, "title": " t ", "imgurl": "//a.example/1.gif"}, {"imgurl": "https://a.example/1.gif"},
        {"imgurl": "ftp://a.example/2.gif"}, "x", {"imgurl": "https://a.example/3.gif"}]}})";
    const std::vector<StickerRecord> stickers = StickerApi::parseStickers(wrapped);
    ASSERT_EQ(urlsOf(stickers), QStringList({"https://a.example/1.gif", "https://a.example/3.gif"}));
    EXPECT_EQ(stickers[0], (StickerRecord{"bq_5", "t", "https://a.example/1.gif"}));
    EXPECT_EQ(stickers[1].id, "bq_https://a.example/3.gif");
    // Here "data" leads to a number, and the next body is no JSON at all; both count as a wrong
    // shape.
    EXPECT_THROW(StickerApi::parseStickers(R"({"data": 1})"), Failure);
    EXPECT_THROW(StickerApi::parseStickers("<html>"), Failure);

    const StickerAlbum album{"x", "cats", "", ""};
    const auto inAlbum = StickerApi::parseStickerAlbum(
        R"([{"comid": "https://a.example/1.gif"}, {"comid": "https://a.example/1.gif"}, {"comid": "https://a.example/2.gif"}])",
        album);
    ASSERT_EQ(inAlbum.size(), 2u);
    EXPECT_EQ(inAlbum[1], (StickerRecord{"bq_x_1", "cats", "https://a.example/2.gif"}));
    // An album's list is not unwrapped, so an object is refused.
    EXPECT_THROW(StickerApi::parseStickerAlbum("{}", album), Failure);
}

TEST(StickerSource, ConfigurationIsForgiving) {
    const auto config = StickerSourceConfig::fromJson(
        {{"bases", {"https://a.example/", "ftp://b.example", " http://c.example "}},
         {"headers", {{"X-App", "kivora"}, {"X-None", nullptr}}},
         {"keyword_blocklist", {" Cat ", ""}}});
    EXPECT_EQ(config.bases, QStringList({"https://a.example", "http://c.example"}));
    // Asked for in lower case: header names are compared without regard to case.
    EXPECT_EQ(config.headers.value("x-app"), "kivora");
    EXPECT_FALSE(config.headers.contains("X-None"));
    EXPECT_EQ(config.keywordBlocklist, QStringList({"cat"}));
    // A text has no "bases", so the two built-in addresses take their place.
    EXPECT_EQ(StickerSourceConfig::fromJson("nonsense").bases.size(), 2);
}

TEST(StickerSource, AsksTheNextMirrorAndRemembers) {
    TestService service;
    TestClient client;
    // The first mirror is expected to fail, so every answer below has passed through the fallback
    // to the second.
    StickerSourceConfig config{.bases = {"http://127.0.0.1:9", service.origin()},
                               .keywordBlocklist = {"猫猫"}};
    StickerSourceClient source(client.http, client.clock, config);

    const auto page = waitFor(source.randomStickers(1));
    EXPECT_EQ(page.items.size(), 36u);
    EXPECT_TRUE(page.hasMore);
    // Page 51 is past the last page and is answered without a request, so the count below stays at
    // 1.
    EXPECT_FALSE(waitFor(source.randomStickers(51)).hasMore);
    waitFor(source.randomStickers(1));
    EXPECT_EQ(service.requestCount("/storage/emote/random"), 1);
    // After exactly ten minutes the entry is stale, since its expiry has to lie after the present
    // time.
    client.clock.advance(10min);
    waitFor(source.randomStickers(1));
    EXPECT_EQ(service.requestCount("/storage/emote/random"), 2);

    // Once trimmed, the keyword holds only one "猫" and not the blocked "猫猫", which "大猫猫" below
    // does contain.
    const auto albums = waitFor(source.search(" 小猫 ", 1)).items;
    ASSERT_EQ(albums.size(), 1u);
    EXPECT_EQ(waitFor(source.fetchAlbum(albums[0])).size(), 6u);
    EXPECT_THROW(waitFor(source.search("  ", 1)), StickerKeywordRejected);
    EXPECT_THROW(waitFor(source.search("大猫猫", 1)), StickerKeywordRejected);

    // Page 2 has not been cached and needs a request. The first mirror fails as before and the
    // second answers 503, so none is left.
    service.breakNext({.path = "/storage/emote/random", .status = 503});
    EXPECT_THROW(waitFor(source.randomStickers(2)), StickerSourceUnavailable);
}
