#include "app/library/library.h"
#include "app/sources/bangumi/bangumi.h"
#include "app/sources/bangumi/bangumi_detail_page.h"
#include "app/sources/bangumi/bangumi_schedule_page.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QQmlContext>
#include <gtest/gtest.h>

namespace {

const char calendarPath[] = "/api/bangumi/calendar";

struct BangumiTest : testing::Test {
    TestService service;
    TestClient client{service.origin(), {addLibrary, addBangumi}};
    BangumiService& seasons = client.context.get<BangumiService>();
    BangumiFollowStore& follows = client.context.get<BangumiFollowStore>();

    /// The service goes by the real date.
    BangumiTest() {
        const qint64 behind = client.clock.now().msecsTo(QDateTime::currentDateTime());
        if (behind > 0)
            client.clock.advance(milliseconds(behind));
    }
    QString season(int quartersAhead = 0) const {
        const QDate day = QDate::currentDate().addMonths(3 * quartersAhead);
        return QStringLiteral("%1Q%2").arg(day.year()).arg((day.month() - 1) / 3 + 1);
    }
    Route* top() const { return client.navigator.top(); }
    QString topName() const { return top() ? top()->name() : QString(); }
    std::unique_ptr<BangumiSchedulePage> openSchedule() {
        auto page = client.create<BangumiSchedulePage>("Kivora.Bangumi");
        EXPECT_TRUE(waitUntil([&] { return !page->loading()->isLoading(); }));
        return page;
    }
    std::unique_ptr<BangumiDetailPage> openDetail(const QVariantMap& arguments) {
        client.engine.rootContext()->setContextProperty("given", arguments);
        std::unique_ptr<BangumiDetailPage> page(qobject_cast<BangumiDetailPage*>(
            client.create("import Kivora.Bangumi\nBangumiDetailPage { subject: given.subject }").release()));
        EXPECT_TRUE(waitUntil([&] { return !page->loading()->isLoading(); }));
        return page;
    }
};

} // namespace

TEST_F(BangumiTest, AYoungCopySparesTheRequestAndAnOldOneStandsIn) {
    const BangumiCalendar first = waitFor(seasons.fetchBangumiCalendar(season()));
    EXPECT_TRUE(first.season.isCurrent());
    client.clock.advance(5h);
    EXPECT_EQ(waitFor(seasons.fetchBangumiCalendar(season())), first);
    EXPECT_EQ(service.requestCount(calendarPath), 1);

    service.breakNext({.path = calendarPath, .status = 500});
    EXPECT_EQ(waitFor(seasons.fetchBangumiCalendar(season(), true)), first.asStale());
    client.clock.advance(2h);
    service.breakNext({.path = calendarPath, .status = 200, .body = R"({"data": []})"});
    EXPECT_TRUE(waitFor(seasons.fetchBangumiCalendar(season())).isStale);
    EXPECT_FALSE(waitFor(seasons.fetchBangumiCalendar(season())).isStale);
    EXPECT_EQ(service.requestCount(calendarPath), 4);
}

TEST_F(BangumiTest, SaysWhyThereIsNothing) {
    const struct {
        int status;
        const char* body;
        const char* text;
    } cases[] = {{200, R"({"data": []})", "排期数据格式不正确"},
                 {200, "no JSON", "排期数据格式不正确"},
                 {404, R"({"detail": "  "})", "加载番剧排期失败"},
                 {503, R"({"detail": "正在维护"})", "正在维护"}};
    for (const auto& each : cases) {
        service.breakNext({.path = calendarPath, .status = each.status, .body = each.body});
        try {
            waitFor(seasons.fetchBangumiCalendar(season()));
            ADD_FAILURE() << each.body;
        } catch (const BangumiApiException& problem) {
            EXPECT_EQ(problem.message(), each.text);
            EXPECT_EQ(problem.status(), each.status == 200 ? 0 : each.status);
        }
    }
}

TEST_F(BangumiTest, ASeasonOpensOnADayWithSomethingToSee) {
    const auto page = openSchedule();
    const int today = client.clock.now().date().dayOfWeek();
    EXPECT_EQ(page->selectedDay(), today);
    EXPECT_EQ(page->countText(), "本周 42 部更新");
    EXPECT_EQ(page->days()[today - 1].toMap(), (QVariantMap{{"label", "今天"}, {"count", 6}}));

    page->selectDay(today % 7 + 1);
    service.breakNext({.path = calendarPath, .delayMs = 400});
    page->chooseSeason();
    ASSERT_EQ(topName(), "BangumiSeasonPicker");
    top()->close(season(-1));
    EXPECT_TRUE(waitUntil([&] { return !page->loading()->isThere(); }));
    page->chooseSeason();
    top()->close(season(1));
    EXPECT_TRUE(waitUntil([&] { return page->loading()->isThere(); }));
    runFor(500);
    EXPECT_TRUE(page->isFuture()) << "the season that was left arrives too late";
    EXPECT_EQ(page->selectedDay(), 1);
    EXPECT_EQ(page->countText(), "已公开 24 部");

    service.stop();
    page->loadCalendar(true);
    EXPECT_TRUE(waitUntil([&] { return !page->loading()->isLoading(); }));
    EXPECT_EQ(page->staleText(), "数据更新于 刚刚");
}

TEST_F(BangumiTest, AMarkChangesOnlyItsCard) {
    const auto page = openSchedule();
    QList<int> changes;
    QObject::connect(page->items(), &QAbstractItemModel::dataChanged,
                     [&](const QModelIndex& first) { changes.append(first.row()); });
    const auto card = [&](int row) {
        return page->items()->data(page->items()->index(row, 0), Qt::UserRole).value<BangumiCard>();
    };
    page->mark(1);
    ASSERT_EQ(topName(), "BangumiWatchStatusPicker");
    EXPECT_EQ(top()->arguments()["title"], card(1).title);
    top()->close("watching");
    EXPECT_TRUE(waitUntil([&] { return card(1).isWatching; }));
    EXPECT_EQ(changes, QList<int>{1});

    page->chooseFilters();
    QVariantMap filters = top()->arguments()["filters"].toMap();
    filters["onlyWatching"] = true;
    top()->close(filters);
    EXPECT_TRUE(waitUntil([&] { return page->items()->rowCount() == 1; }));
    EXPECT_TRUE(openSchedule()->isFiltered()) << "they are kept";

    page->mark(0);
    top()->close("");
    EXPECT_TRUE(waitUntil([&] { return page->items()->rowCount() == 0; }));
}

TEST_F(BangumiTest, ATitleIsThereAtOnceAndCanBeTriedAgain) {
    const auto schedule = openSchedule();
    schedule->openDetail(0);
    ASSERT_EQ(topName(), "BangumiDetailPage");
    const QVariantMap arguments = top()->arguments();
    service.breakNext({.path = "/api/bangumi/subjects", .status = 502});
    const auto page = openDetail(arguments);
    EXPECT_FALSE(page->title().isEmpty());
    EXPECT_EQ(page->loading()->errorText(), "加载番剧详情失败");
    EXPECT_EQ(page->summaryState(), "简介加载失败，点下方重试");
    page->loadDetail();
    EXPECT_TRUE(waitUntil([&] { return page->episodes().size() == 12; }));
    EXPECT_TRUE(page->loading()->errorText().isEmpty() && page->summary().contains(page->title()));

    const qint64 id = arguments["subject"].value<BangumiSubject>().id;
    follows.setStatus(id, BangumiFollowStatus::dropped);
    page->toggleWatching();
    EXPECT_TRUE(page->isWatching());
    page->toggleWatching();
    EXPECT_EQ(follows.statusOf(id), std::nullopt);

    page->share();
    EXPECT_EQ(QGuiApplication::clipboard()->text(), page->title());
    waitFor(client.context.get<AppConfigProvider>().fetchFromServer());
    page->share();
    EXPECT_EQ(QGuiApplication::clipboard()->text(),
              QStringLiteral("%1\n%2/anime-catalogue/%3").arg(page->title(), service.origin()).arg(id));
}
