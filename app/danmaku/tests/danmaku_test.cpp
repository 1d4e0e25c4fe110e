#include "app/core/app_config_provider.h"
#include "app/danmaku/danmaku.h"
#include "app/danmaku/danmaku_layout.h"
#include "app/danmaku/danmaku_loader.h"
#include "app/settings/player_settings_provider.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

TEST(DanmakuComments, AreReadFromEveryKindOfRecord) {
    const auto reply = parseJson(QByteArray(R"({"comments": [
        {"p": "12.5,1,16711680,7", "m": "late"},
        {"p": "3,5,25,255,0,0,a,1", "m": " two\nlines\u202e "},
        {"p": "3,5,25,255,0,0,b,2", "m": "two lines"},
        {"p": "1,7,0,x", "m": "a script"}, {"p": "-1,1,0,x", "m": "before the film"},
        {"p": "nan,1,0,x", "m": "never"}, {"p": "1,1,0,x", "m": ""}, 5, null]})"));
    const auto comments = parseDanmakuComments(*reply);
    ASSERT_EQ(comments.size(), 2);
    EXPECT_EQ(comments[0].text, "two lines");
    EXPECT_EQ(comments[0].place, DanmakuComment::top);
    EXPECT_EQ(comments[0].colour, QColor(Qt::blue));
    EXPECT_EQ(comments[1].colour, QColor(Qt::red));
    EXPECT_TRUE(parseDanmakuComments(Json::array()).empty());

    // Nobody fills the screen with one line, and an emoji of many parts is not cut in two.
    const QString family = QStringLiteral("👨‍👩‍👧‍👦");
    const QString cut = oneLine(QString("x").repeated(98) + family.repeated(5));
    EXPECT_LE(cut.size(), 101);
    EXPECT_EQ(cut, QString("x").repeated(98) + "…");
}

TEST(DanmakuLayout, KeepsCommentsApartWhetherTheyMoveOrStand) {
    std::vector<DanmakuComment> comments;
    for (int index = 0; index < 400; ++index)
        comments.push_back({.time = index * 0.05,
                            .place = index % 25 == 0   ? DanmakuComment::top
                                     : index % 30 == 0 ? DanmakuComment::bottom
                                                       : DanmakuComment::moving,
                            .text = QString("x").repeated(1 + index * 7 % 40)});
    const auto widthOf = [](const QString& text, double) { return 10.0 * double(text.size()); };
    for (const double share : {0.5, 1.0}) {
        const auto texts = layOutComments(comments, {.area = {1000, 400}, .share = share}, widthOf);
        EXPECT_GT(std::ranges::count(texts, 0, &FlyingText::speed), 10)
            << "those that stand find a place first";
        EXPECT_GT(std::ranges::count_if(texts, [](auto& text) { return text.speed > 0; }), 5);
        EXPECT_TRUE(std::ranges::is_sorted(texts, {}, &FlyingText::start));
        const auto span = [&](const FlyingText& text, double now) {
            const double width = widthOf(text.text, 0);
            return std::pair(text.x(now, 1000, width), text.x(now, 1000, width) + width);
        };
        for (double now = 0; now < 30; now += 0.25)
            for (size_t one = 0; one < texts.size(); ++one)
                for (size_t other = one + 1; other < texts.size(); ++other) {
                    const FlyingText &left = texts[one], &right = texts[other];
                    if (left.y != right.y || !left.flies(now) || !right.flies(now))
                        continue;
                    const auto [leftBegin, leftEnd] = span(left, now);
                    const auto [rightBegin, rightEnd] = span(right, now);
                    EXPECT_TRUE(leftEnd <= rightBegin || rightEnd <= leftBegin) << now;
                }
        for (const FlyingText& text : texts)
            EXPECT_LT(text.y, text.speed > 0 ? 400 * share : 400);
    }
}

TEST(DanmakuLayout, LeavesHalfOfTheLinesToThoseThatMove) {
    std::vector<DanmakuComment> comments;
    for (int index = 0; index < 800; ++index)
        comments.push_back({.time = index * 0.025,
                            .place = index % 4 == 0   ? DanmakuComment::top
                                     : index % 4 == 1 ? DanmakuComment::bottom
                                                      : DanmakuComment::moving,
                            .text = "哈哈哈"});
    const auto widthOf = [](const QString&, double) { return 60.0; };
    for (const double share : {0.25, 0.5, 0.75, 1.0}) {
        std::set<double> standing, free;
        for (const FlyingText& text :
             layOutComments(comments, {.area = {1000, 700}, .share = share}, widthOf))
            (text.speed > 0 ? free : standing).insert(text.y);
        EXPECT_GE(standing.size(), 4u) << share;
        for (const double line : standing)
            free.erase(line);
        EXPECT_GE(free.size() + 1, size_t(20 * share / 2)) << share;
    }
}

TEST(DanmakuNames, SayMoreThanANumber) {
    const struct {
        const char *title, *episode, *name;
    } cases[] = {
        {"湖边人家", "第 3 集", "湖边人家 第 3 集"}, {"湖边人家", "EP03", "湖边人家 EP03"},
        {"周末放映室", "湖上的夜晚", "湖上的夜晚"},  {"湖上的夜晚", "", "湖上的夜晚"},
        {"湖上的夜晚", "湖上的夜晚", "湖上的夜晚"},
    };
    for (const auto& [title, episode, name] : cases)
        EXPECT_EQ(danmakuName(title, episode), name);
}

TEST(DanmakuServer, IsTheOneThatTheServiceNamesUnlessThePersonHasChosen) {
    TestService service({"--demo"});
    TestClient client{service.origin(), {addDanmaku}};
    waitFor(client.context.get<AppConfigProvider>().fetchFromServer(true));
    const DanmakuServerConfig own{"https://comments.example", "token"};
    EXPECT_EQ(danmakuServerInUse(client.context, own), own);
    EXPECT_EQ(danmakuServerInUse(client.context, DanmakuServerConfig::byDefault()).baseUrl,
              service.origin() + "/danmaku");
}

TEST(DanmakuLoader, FindsCommentsOnceAndLivesWithoutTheService) {
    TestService service;
    TestClient client{service.origin(), {addDanmaku}};
    auto& settings = client.context.get<PlayerSettingsProvider>();
    waitFor(settings.setDanmakuServer({service.origin() + "/danmaku/", "my token"}));
    DanmakuLoader loader(client.context);
    const QString film = QStringLiteral("湖上的夜晚");
    const size_t count = waitFor(loader.load(film)).size();
    EXPECT_GT(count, 1000);
    EXPECT_THROW(waitFor(loader.load("别的电影")), NoDanmakuMatch);
    EXPECT_EQ(waitFor(loader.search("湖上"))[0].title, film);
    EXPECT_EQ(waitFor(loader.episodes("1"))[0].id, "10001");
    EXPECT_EQ(waitFor(loader.loadEpisode("别的电影", {"10001", "正片", film})).size(), count);
    EXPECT_EQ(service.requestCount("/danmaku/my token/api/v2/comment/10001"), 1) << "they are kept";
    service.stop();
    EXPECT_EQ(waitFor(loader.load("别的电影")).size(), count);
    EXPECT_THROW(waitFor(loader.search("湖上")), Failure);
}
