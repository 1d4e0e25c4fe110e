/*
 * Checks the figures on two levels. The first tests give hand-written days or JSON straight to the
 * functions that compute geometry, rows and sums. The later ones start a demo service, sign in and
 * read what real pages show. There service.breakNext replaces or delays a coming answer, so it has
 * to be called before the load it is meant for.
 */
#include "app/admin/console/admin_request.h"
#include "app/admin/figures/admin_figures.h"
#include "app/admin/figures/dashboard_figures.h"
#include "app/admin/figures/observability_dashboard_page.h"
#include "app/admin/figures/registration_stats_page.h"
#include "app/admin/figures/trend.h"
#include "app/admin/figures/visit_stats_page.h"
#include "app/core/notices.h"
#include "service/test_service.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <gtest/gtest.h>

namespace {

QStringList texts(const std::vector<TrendGeometry::Label>& labels) {
    QStringList texts;
    for (const auto& label : labels)
        texts << label.text;
    return texts;
}

QStringList column(const QVariantList& rows, const char* name) {
    QStringList texts;
    for (const QVariant& row : rows)
        texts << row.toMap()[name].toString();
    return texts;
}

} // namespace

TEST(TrendGeometry, StandsWithinItsMarginsWhateverTheFiguresAre) {
    const QSizeF size(342, 190);
    EXPECT_TRUE(trendGeometry({}, size).grid.empty());

    // One day has no neighbour to measure from: it stands in the middle of the 300 wide plot, at
    // 34 + 150 = 184, and its zeros lie on the baseline, at 8 + 158 = 166.
    const TrendGeometry one = trendGeometry({{"2024-1-5", 0, 0}}, size);
    // The scale reaches at least 1, and its steps 1, 0.67, 0.33 and 0 round to these texts.
    EXPECT_EQ(texts(one.labels), QStringList({"1", "1", "0", "0", "2024-1-5", "2024-1-5"}));
    EXPECT_EQ(one.line, QPolygonF({{184, 166}}));
    EXPECT_EQ(one.bars.front(), QRectF(175, 166, 18, 0));

    std::vector<Trend::Day> fortnight(14, {"2024-01-15", 5, 10});
    fortnight.back().date = "2024-01-28";
    const TrendGeometry many = trendGeometry(fortnight, size);
    EXPECT_EQ(texts(many.labels), QStringList({"10", "7", "3", "0", "01-15", "01-28"}));
    // Half of the highest value: 166 - 5 / 10 * 158 = 87.
    EXPECT_EQ(many.line.front(), QPointF(34, 87));
    EXPECT_NEAR(many.line.back().x(), 334, 1e-6);
    EXPECT_EQ(many.bars.front().top(), 8);
    EXPECT_NEAR(many.bars.front().width(), 300.0 / 13 * 0.42, 1e-6);

    const TrendGeometry wideBars = trendGeometry({{"2024-01-14", 0, 1}, {"2024-01-15", 0, 1}}, size);
    // The last bar is 18 wide around x = 334 and would otherwise end at 343.
    EXPECT_EQ(wideBars.bars.back().right(), size.width()) << "not cut off";
}

TEST(DashboardFigures, TellWhatTheServiceLeftOut) {
    const Json dashboard = *parseJson(QByteArray(R"({
        "summary": {"dau": 7, "dau_mau_rate": 33.5, "retention": {
            "next_day": {"cohort_users": 0, "rate": 50}, "day_3": {"cohort_users": 4, "rate": 50}}},
        "platforms": [{"users": 3}], "app_versions": [{"accesses": 2}],
        "daily_activity": [{"date": "2024-01-16", "active_users": "12", "rooms_created": "many"},
                           {"date": "2024-01-15", "active_users": 8, "rooms_created": 2}],
        "parse_sources": [{"success_rate": 120, "total": 12.9}, {"source": "b", "success_rate": -5}],
        "failures": [{"event_type": "playback", "message": ""}],
        "recent_events": [{"event_type": "search", "status": "ok", "created_at": "now", "room_code": null},
                          {"room_code": "123456", "message": "slow", "user_id": 5}]
    })"));
    const QStringList metrics = column(summaryMetrics(dashboard), "value");
    EXPECT_EQ(metrics.size(), 17);
    EXPECT_EQ(metrics.mid(0, 5), QStringList({"7", "0", "0", "33.5%", "0"}));
    // A cohort without users gives no sample although a rate of 50 arrived, and so does an absent
    // one; the cohort of 4 keeps its rate.
    EXPECT_EQ(metrics.mid(11, 3), QStringList({"无样本", "50%", "无样本"}));

    const QVariantList sections = dashboardSections(dashboard);
    const auto rows = [&](int section, int group, const char* name) {
        return column(sections[section].toMap()["groups"].toList().value(group).toMap()["rows"].toList(),
                      name);
    };
    EXPECT_EQ(rows(0, 0, "title"), QStringList());
    EXPECT_EQ(rows(1, 0, "title") + rows(1, 1, "title"), QStringList({"Unknown", "unknown"}));
    // The row keeps "many" as it arrived, while the trend below needs a number and takes it as 0.
    EXPECT_EQ(rows(2, 0, "subtitle").front(), "房间 many · 消息 0 · 活跃 12");
    EXPECT_EQ(rows(4, 0, "title") + rows(4, 0, "subtitle"),
              QStringList({"playback · unknown", "无错误信息"}));
    EXPECT_EQ(rows(5, 0, "subtitle"), QStringList({"", "房间 123456 · slow"}));
    EXPECT_EQ(rows(5, 0, "value"), QStringList({"", "#5"}));
    // Rates are held between 0 and 100, and 12.9 loses its fraction.
    EXPECT_EQ(column(sections[3].toMap()["sources"].toList(), "value"), QStringList({"100% · 12", "0% · 0"}));
    const auto trend = sections[2].toMap()["trend"].value<Trend>();
    EXPECT_EQ(trend.latestText(), "最新：活跃用户 12 · 新建房间 0");
    // The answer has the newest day first. The trend must have it last, since latestText() reads
    // the last entry.
    EXPECT_EQ(trend.days.front().date, "2024-01-15");

    const Json onlySearched{{"search_sources_without_result_events", {{{"source", "a"}, {"total", 3}}}}};
    const QVariantMap parsing = dashboardSections(onlySearched)[3].toMap();
    EXPECT_TRUE(parsing["sources"].toList().isEmpty());
    EXPECT_EQ(parsing["groups"].toList().size(), 1);
}

TEST(VisitSums, AddUpToAWeekOfCalendarDays) {
    const QDate today(2026, 3, 30); // the day after the clocks went forward
    const Json records = *parseJson(QByteArray(R"([
        {"access_date": "2026-03-30", "access_count": 3}, {"access_date": "2026-03-30", "access_count": 4},
        {"access_date": "2026-03-29", "access_count": 5}, {"access_date": "2026-01-01", "access_count": 1}])"));
    // Both records of 30 March go into one day, 3 + 4 = 7, and the total takes in January as well:
    // 7 + 5 + 1 = 13.
    const VisitSums sums = sumVisits(records, today);
    EXPECT_EQ(sums.today, 7);
    EXPECT_EQ(sums.total, 13);
    QStringList labels;
    for (const VisitSums::Day& day : sums.days)
        labels << dayLabel(day.date, today);
    // The seven days are there even without records; 1 January lies outside them and comes eighth.
    EXPECT_EQ(labels,
              QStringList({"今天", "昨天", "3月28日", "3月27日", "3月26日", "3月25日", "3月24日", "1月1日"}));
    EXPECT_EQ(dayLabel("soon", today), "soon");
    for (const char* broken : {R"({})", R"([{"access_count": 1}])", R"([{"access_date": "2026-03-30"}])",
                               R"([{"access_date": "2026-03-30", "access_count": 1.5}])"})
        EXPECT_THROW(sumVisits(*parseJson(QByteArray(broken)), today), UnreadableReply) << broken;
}

namespace {

// The service is declared before the client, which needs its origin and, as members are destroyed
// in reverse order, is gone before the service is.
struct FigurePagesTest : testing::Test {
    TestService service{{"--demo"}};
    TestClient client{service.origin(), {addAdminFigures}};

    void signIn(const char* name) { waitFor(client.session.login(name, "kivora-demo")); }
    // Waits for the load that opening a page starts, so that its figures or error text can be read
    // at once.
    template <class Page> std::unique_ptr<Page> open() {
        auto page = client.create<Page>("Kivora.AdminFigures");
        EXPECT_TRUE(waitUntil([&] { return !page->loading()->isLoading(); }));
        return page;
    }
};

} // namespace

TEST_F(FigurePagesTest, SayWhyThereIsNothingToSee) {
    signIn("xiaoyu");
    EXPECT_EQ(open<VisitStatsPage>()->loading()->errorText(), "加载失败: 需要管理员权限");
    EXPECT_EQ(open<ObservabilityDashboardPage>()->loading()->errorText(), "加载运营看板失败: 需要管理员权限");
    // With status 200 there is no refusal; the page itself fails on a list where it needs an
    // object, so failedText leads.
    service.breakNext({.path = "/api/users/stats", .status = 200, .body = "[]"});
    EXPECT_EQ(open<RegistrationStatsPage>()->loading()->errorText(), "网络错误: 服务器返回的数据无法读取");
}

TEST_F(FigurePagesTest, ShowTheNewestChoiceAndKeepItWhenALaterLoadFails) {
    signIn("demo");
    const auto page = open<RegistrationStatsPage>();
    // 31 days with both ends: 25 in February and 6 in March.
    EXPECT_EQ(page->rangeText(), "2026-02-04 至 2026-03-06");
    EXPECT_EQ(page->loading()->errorText(), "");

    // A slow answer to an older question comes too late.
    service.breakNext({.path = "/api/users/stats", .delayMs = 300});
    service.breakNext({.path = "/api/users/stats",
                       .status = 200,
                       .body = R"({"total_users": 9, "daily_stats": [{"date": "2025-01-05T10:00:00",
                                   "registrations": 2}, {"date": "2025-01-02", "registrations": 8}]})"});
    // This load gets the delayed answer, and the one after the choice of days gets the prepared
    // one.
    page->load();
    page->pickDateRange();
    ASSERT_TRUE(waitUntil([&] { return client.navigator.top() != nullptr; }));
    client.navigator.top()->close(QStringList{"2025-01-01", "2025-01-31"});
    ASSERT_TRUE(waitUntil([&] { return page->rangeText() == "2025-01-01 至 2025-01-31"; }));
    // Longer than the delay of 300 ms, so the old answer would show by now if it were taken.
    runFor(400);
    EXPECT_EQ(page->allUsers(), "9");
    EXPECT_EQ(column(page->days(), "label"), QStringList({"2025-01-05", "2025-01-02"}));
    EXPECT_EQ(column(page->days(), "share"), QStringList({"0.25", "1"}));

    QString said;
    QObject::connect(page->loading(), &Loading::refreshFailed, [&](const QString& text) { said = text; });
    service.breakNext({.path = "/api/users/stats", .status = 503});
    page->load();
    ASSERT_TRUE(waitUntil([&] { return !page->loading()->isLoading(); }));
    EXPECT_EQ(said, "加载统计数据失败: 503");
    EXPECT_EQ(page->allUsers(), "9");
    // With figures on the page, a failure is told by the signal and the error text stays empty.
    EXPECT_EQ(page->loading()->errorText(), "");
}
