#include "app/core/app_config_provider.h"
#include "app/library/library.h"
#include "app/library/video_sources.h"
#include "app/room/making/room_making.h"
#include "app/room/making/source_room_form.h"
#include "app/room/record/room_api.h"
#include "app/room/record/room_record.h"
#include "app/sources/bilibili/bilibili.h"
#include "app/sources/bilibili/pages/bilibili_pages.h"
#include "app/sources/bilibili/pages/bilibili_parse_page.h"
#include "app/sources/bilibili/pages/bilibili_renewal.h"
#include "app/sources/bilibili/pages/bilibili_search_page.h"
#include "app/sources/bilibili/pages/bilibili_tv_login_dialog.h"
#include "app/sources/bilibili/pages/quality_choice.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QSignalSpy>
#include <gtest/gtest.h>

namespace {

const char* const module = "Kivora.BilibiliPages";

struct BilibiliPagesTest : testing::Test {
    TestService service;
    TestClient client{service.origin(),
                      {addLibrary, addRoomRecord, addRoomMaking, addBilibili, addBilibiliPages}};

    void SetUp() override {
        service.addUser("li", "li@example.com", "secret1");
        waitFor(client.session.login("li", "secret1"));
        waitFor(client.context.get<AppConfigProvider>().fetchFromServer());
        client.navigator.add("VanteloVideoPlayer", QUrl("qrc:/player"));
    }
    std::unique_ptr<BilibiliParsePage> parsed(const QString& link) {
        auto page = client.create<BilibiliParsePage>(module);
        page->setLinkText(link);
        page->parseLink();
        EXPECT_TRUE(waitUntil([&] { return !page->isParsing(); }));
        return page;
    }
    QVariantMap playing() const {
        Route* top = client.navigator.top();
        return top ? top->arguments()["video"].toMap() : QVariantMap();
    }
};

} // namespace

TEST(BilibiliQualities, AreChosenAsNearAsPossible) {
    const std::vector<BilibiliQuality> offered{{64, "720P "}, {80, ""}, {32, "480P"}};
    const std::pair<int, int> wishes[] = {{80, 80}, {120, 80}, {70, 64}, {16, 80}};
    for (const auto& [wanted, picked] : wishes)
        EXPECT_EQ(pickQuality(offered, wanted), picked) << wanted;
    EXPECT_EQ(pickQuality({}, 16), 16);
    EXPECT_EQ(bestQuality({}), 120);
    EXPECT_EQ(qualityLabel(offered, 64), "720P");
    EXPECT_EQ(qualityLabel(offered, 80), "80P");
    EXPECT_EQ(defaultRoomName(" 湖 ", "720P"), "湖 · 720P");
    EXPECT_EQ(defaultRoomName("湖 · 720P", "720P"), "湖 · 720P");
    EXPECT_EQ(defaultRoomName("", "720P"), "720P");
}

TEST(BilibiliRenewal, KnowsWhichAddressesRunOut) {
    const QDateTime now = QDateTime::fromSecsSinceEpoch(1'700'000'000);
    const auto until = [](int seconds) {
        return "https://a/1?deadline=" + QString::number(1'700'000'000 + seconds);
    };
    const struct {
        QString video, audio, lastUpdate;
        AddressState state;
    } cases[] = {{until(660), "", "", AddressState::good},
                 {until(540), "", "", AddressState::ending},
                 {until(660), until(540), "", AddressState::ending},
                 {until(660), until(0), "", AddressState::over},
                 {"https://a/1", "", "", AddressState::good},
                 {"", "", "", AddressState::over},
                 {"bilibili://bangumi?ep_id=1&cid=2", "", "", AddressState::over},
                 {until(9000), "", now.addSecs(-89 * 60 - 59).toString(Qt::ISODate), AddressState::good},
                 {until(9000), "", now.addSecs(-90 * 60).toString(Qt::ISODate), AddressState::ending}};
    for (const auto& [video, audio, lastUpdate, state] : cases) {
        const Json entry{{"name", "1"}, {"url", video}, {"audio_url", audio}};
        const Json room{{"video_urls", Json::array({entry})}, {"last_url_update", lastUpdate}};
        EXPECT_EQ(bilibiliAddressState(room, 0, now), state) << qPrintable(jsonText(room));
    }
    Json series{{"video_urls", {{{"url", until(660)}}}}, {"base_url", {"bilibili://bangumi?ep_id=1&cid=2"}}};
    EXPECT_EQ(bilibiliAddressState(series, 0, now), AddressState::soundless);
    series["video_urls"][0]["audio_url"] = until(660);
    EXPECT_EQ(bilibiliAddressState(series, 0, now), AddressState::good);
}

TEST_F(BilibiliPagesTest, ALinkPlaysWithAllItsParts) {
    const auto page = parsed("看看 https://www.bilibili.com/video/BV1Parts0003?x=1");
    EXPECT_EQ(page->title(), "徒步三日：从山口到湖边");
    EXPECT_EQ(page->summary(), "山里的小林 · 共 3 P");
    EXPECT_EQ(page->qualityName(), "720P 准高清");
    EXPECT_EQ(page->parts()[1].toMap()["duration"], "04:35");
    page->playPart(2);
    EXPECT_EQ(playing()["title"], "湖边的清晨");
    EXPECT_FALSE(playing()["requestHeaders"].toMap().contains("Cookie"));

    page->leaveResult();
    for (const auto& [text, problem] :
         {std::pair("", "请输入视频链接"), std::pair("BV1a", "未找到有效链接"),
          std::pair("https://a.example/v", "解析失败: 请输入B站视频链接"),
          std::pair("https://www.bilibili.com/video/BV1gone", "解析失败: 获取视频信息失败: 啥都木有")}) {
        client.notices.dismiss();
        page->setLinkText(text);
        page->parseLink();
        EXPECT_TRUE(waitUntil([&] { return !page->isParsing(); }));
        EXPECT_EQ(client.notices.text(), problem);
        EXPECT_FALSE(page->hasResult());
    }
    EXPECT_EQ(parsed("https://b23.tv/lake")->title(), "今晚的湖很安静");
    const auto& sources = client.context.get<VideoSources>();
    EXPECT_TRUE(sources.ofLink("https://b23.tv/lake"));
    EXPECT_FALSE(sources.ofLink("https://live.bilibili.com/520")) << "this page has nothing for it";
    EXPECT_EQ(parsed("https://www.bilibili.com/video/av1")->title(), "今晚的湖很安静");
}

TEST_F(BilibiliPagesTest, ASeriesKeepsItsSeasonWhenASwitchFails) {
    const auto page = parsed("https://www.bilibili.com/bangumi/play/ep2002");
    EXPECT_EQ(page->currentSeason(), "101");
    EXPECT_EQ(page->playLabel(), "播放第 2 集");
    service.breakNext({.path = "/bilibili/pgc/view/web/season", .status = 502});
    page->switchSeason("100", "第一季");
    EXPECT_TRUE(waitUntil([&] { return client.notices.text() == "切换失败: 获取番剧信息失败: HTTP 502"; }));
    EXPECT_EQ(page->currentSeason(), "101");
    page->switchSeason("100", "第一季");
    EXPECT_TRUE(waitUntil([&] { return page->currentSeason() == "100"; }));
    page->switchQuality(32);
    EXPECT_TRUE(waitUntil([&] { return page->quality() == 32 && !page->isParsing(); }));
    EXPECT_EQ(page->currentSeason(), "100");

    page->playPart(11);
    EXPECT_TRUE(waitUntil([&] { return client.notices.text().contains("地区不可观看"); }));
    QSignalSpy films(page.get(), &BilibiliParsePage::filmChanged);
    page->playPart(4);
    EXPECT_TRUE(
        waitUntil([&] { return playing()["videoUrl"].toString().contains("/bilibili/file/ep1005"); }));
    EXPECT_TRUE(films.isEmpty()) << "its view would lose its place among the episodes";
}

TEST_F(BilibiliPagesTest, ARoomGetsWhatWasPickedAndFreshAddressesLater) {
    client.navigator.add("RoomPage", QUrl("qrc:/room"));
    const auto page = parsed("https://www.bilibili.com/bangumi/play/ss100");
    page->createRoom();
    auto& form = *client.navigator.top()->arguments()["form"].value<SourceRoomForm*>();
    QVariantMap room;
    QObject::connect(&form, &SourceRoomForm::created, [&](const QVariantMap& created) { room = created; });
    EXPECT_EQ(form.name(), "雪国特快 · 720P 准高清");
    form.episodes()->toggle(11);
    form.submit();
    EXPECT_TRUE(waitUntil([&] { return client.notices.text().startsWith("创建房间失败: 「回声」"); }))
        << "which one it is that cannot be played here";
    form.episodes()->toggle(11);
    form.episodes()->toggle(2);
    form.episodes()->toggle(1);
    form.submit();
    ASSERT_TRUE(waitUntil([&] { return !room.isEmpty(); })) << qPrintable(client.notices.text());
    Json record = variantToJson(room);
    ASSERT_EQ(record["video_urls"].size(), 3u);
    EXPECT_EQ(record["base_url"][1], "bilibili://bangumi?ep_id=1003&cid=10003&quality=64");
    EXPECT_FALSE(record.contains("bilibili_cookies"));

    const VideoSource* source = client.context.get<VideoSources>().renewableOf(record);
    ASSERT_TRUE(source && source->renewal.renew);
    const Json before = record["video_urls"][1];
    service.send("POST", "/bilibili/expire?seconds=120");
    const Json fresh = waitFor(source->renewal.renew(record, 1, true));
    EXPECT_EQ(fresh["name"], before["name"]);
    EXPECT_NE(fresh["url"], before["url"]);
    auto& rooms = client.context.get<RoomApi>();
    const QString code = textAt(record, "room_code");
    const auto shareFrom = [&](const Json& source, Json entry) {
        entry["base_url"] = source;
        waitFor(rooms.shareAddresses(code, "bilibili", {.episodes = {1}, .entries = Json::array({entry})}));
        return waitFor(rooms.fetchRoom(code))["video_urls"][1];
    };
    EXPECT_EQ(shareFrom(record["base_url"][1], fresh), fresh);
    EXPECT_EQ(shareFrom(record["base_url"][0], before), fresh) << "another film stands there by now";

    record["base_url"][0] = "bilibili://bangumi?ep_id=1012&cid=1&quality=64";
    EXPECT_THROW(waitFor(source->renewal.renew(record, 0, true)), NotRenewable);
}

TEST_F(BilibiliPagesTest, SearchShowsOnlyTheNewestAnswer) {
    const auto page = client.create<BilibiliSearchPage>(module);
    service.breakNext({.path = "/bilibili/x/web-interface/wbi/search", .delayMs = 300});
    page->search("湖");
    page->selectType("media_bangumi");
    EXPECT_TRUE(waitUntil([&] { return page->results().size() == 1; }));
    runFor(400);
    EXPECT_EQ(page->results().size(), 1);
    service.breakNext({.path = "/bilibili/x/web-interface/wbi/search",
                       .status = 200,
                       .body = R"({"code": 0, "data": {"v_voucher": "x"}})"});
    page->search("山");
    EXPECT_TRUE(waitUntil([&] { return page->problem() == "搜索失败: B站搜索触发安全验证，请稍后重试"; }));
}

TEST_F(BilibiliPagesTest, ACodeSignsInAndOutAgain) {
    const auto page = parsed("https://www.bilibili.com/video/BV1Parts0003");
    page->login();
    const auto dialog = client.create<BilibiliTvLoginDialog>(module);
    const auto shows = [&](const char* message) {
        return waitUntil([&] { return dialog->message() == message; });
    };
    bool isSignedIn = false;
    QObject::connect(dialog.get(), &BilibiliTvLoginDialog::signedIn, [&] { isSignedIn = true; });
    EXPECT_TRUE(shows("请使用B站APP扫描二维码"));
    EXPECT_EQ(dialog->timeLeft(), "03:00");
    const QString first = dialog->qrContent();
    service.breakNext(
        {.path = "/bilibili/x/passport-tv-login/qrcode/poll", .status = 200, .body = R"({"code":86038})"});
    client.clock.advance(1s);
    EXPECT_TRUE(waitUntil([&] { return dialog->qrContent() != first && !dialog->qrContent().isEmpty(); }));
    for (int second = 0; second < 3; ++second) {
        client.clock.advance(1s);
        runFor(100);
    }
    EXPECT_TRUE(waitUntil([&] { return isSignedIn; })) << qPrintable(dialog->message());
    client.navigator.top()->close(true);
    EXPECT_TRUE(waitUntil([&] { return page->qualityName() == "1080P 高码率"; })) << "what one signs in for";
    EXPECT_EQ(page->userName(), "湖边的人");
    EXPECT_TRUE(client.context.get<BilibiliCookieJar>().isLoggedIn());
    EXPECT_FALSE(client.preferences.text("bilibili_cookies").value_or("").contains("demo-session"))
        << "sealed";

    page->logout();
    client.navigator.top()->close(true);
    EXPECT_TRUE(waitUntil([&] { return !page->isSignedIn(); }));
    EXPECT_FALSE(client.context.get<BilibiliCookieJar>().isLoggedIn());

    service.changeConfiguration({{"bilibili_tv", QJsonValue()}});
    waitFor(client.context.get<AppConfigProvider>().fetchFromServer(true));
    EXPECT_TRUE(client.create<BilibiliTvLoginDialog>(module)->isFailed());
}
