/*
 * Serves a web page that sums up one year of a user's watch records. The first query picks the
 * year and its totals; the queries for months and films then keep to that year. Their results
 * become HTML fragments, which go into the fixed page at the end. Without records the page holds
 * only a short invitation.
 */
#include "service/people/annual_reports.h"

namespace {

// Filled in by arg, so no other percent sign in here may be followed by a digit.
const QString pageText = QStringLiteral(R"(<!doctype html>
<html lang="zh"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>年度报告</title>
<style>
* { box-sizing: border-box; margin: 0 }
body { min-height: 100vh; padding: 48px 24px; color: #fff; font: 16px/1.6 "Noto Sans CJK SC", sans-serif;
       background: linear-gradient(160deg, #22304a, #4b3a63 55%, #8d4f68) fixed }
main { max-width: 720px; margin: auto; display: grid; gap: 20px }
h1 { font-size: 34px; line-height: 1.25 } h2 { font-size: 16px; margin-bottom: 12px }
p { opacity: .8 }
section { padding: 20px; border-radius: 20px; background: #ffffff1c }
.numbers { display: grid; grid-template-columns: repeat(3, 1fr); gap: 12px; padding: 0; background: none }
.numbers div { padding: 16px 8px; border-radius: 20px; background: #ffffff1c; text-align: center }
.numbers b { display: block; font-size: 30px; line-height: 1.3 }
.months { display: flex; align-items: flex-end; gap: 6px; height: 140px }
.months div { flex: 1; text-align: center; font-size: 12px }
.months i { display: block; min-height: 3px; border-radius: 6px; background: #ffd08a }
ol { padding: 0; list-style: none } li { display: flex; justify-content: space-between; gap: 16px; padding: 6px 0 }
</style>
<main>%1</main></html>)");

QString number(int count, const char* of) {
    return QStringLiteral("<div><b>%1</b>%2</div>").arg(count).arg(QString::fromUtf8(of));
}

} // namespace

AnnualReports::AnnualReports(HttpServer& server, Database& database, Sessions& sessions)
    : database_(database)
    , sessions_(sessions) {
    server.route("GET", "/api/reports/annual", this, &AnnualReports::report);
}

Reply AnnualReports::report(Request request) {
    const User user = sessions_.user(request);
    // The comparison in ORDER BY is 0 for past years and 1 for the current one, so the latest past
    // year wins and the current year is used only when there is no other. GROUP BY matters for the
    // empty case too: without records it gives no row, where a bare sum would give one of nulls.
    const QVariantMap sum = database_.row(
        "SELECT substr(watch_date, 1, 4) AS year, count(DISTINCT video_name) AS films, "
        "sum(watch_seconds) / 3600 AS hours, sum(companion_count > 1) AS together FROM watch_records "
        "WHERE user_id = ? GROUP BY year ORDER BY year = strftime('%Y'), year DESC LIMIT 1",
        {user.id});
    const QString name = user.username.toHtmlEscaped();
    QString content = "<h1>" + name + QStringLiteral("，<br>还没有看过片</h1><p>周五晚上，开一间房吧。</p>");
    if (!sum.isEmpty()) {
        const QVariantList year{user.id, sum["year"].toString() + u'%'};
        QList<int> months(12, 0);
        // substr counts from 1, so characters 6 and 7 are the month, and 04 lands at index 3. The
        // clamp keeps a malformed month inside the list.
        for (const QVariantMap& row :
             database_.rows("SELECT substr(watch_date, 6, 2) AS month, count(*) AS evenings "
                            "FROM watch_records WHERE user_id = ? AND watch_date LIKE ? "
                            "GROUP BY month",
                            year))
            months[std::clamp(row["month"].toInt(), 1, 12) - 1] = row["evenings"].toInt();
        QString bars;
        // The busiest month is 100 pixels high and the others are scaled to it in whole numbers: 3
        // of 8 gives 37. The maximum is not 0, since the year was taken from a record.
        for (int month = 0; month < 12; ++month)
            bars += QStringLiteral("<div><i style=\"height: %1px\"></i>%2</div>")
                        .arg(100 * months[month] / std::ranges::max(months))
                        .arg(month + 1);
        QString films;
        // Both values go into one arg call, so a title that contains %2 is not taken for a place
        // to fill.
        for (const QVariantMap& row :
             database_.rows("SELECT video_name, sum(watch_seconds) / 60 AS minutes FROM "
                            "watch_records WHERE user_id = ? AND watch_date LIKE ? "
                            "GROUP BY video_name ORDER BY minutes DESC LIMIT 5",
                            year))
            films += QStringLiteral("<li><span>%1</span><span>%2 分钟</span></li>")
                         .arg(row["video_name"].toString().toHtmlEscaped(), row["minutes"].toString());
        content = "<h1>" + name + QStringLiteral("，<br>这是你的 ") + sum["year"].toString() +
                  QStringLiteral("</h1><section class=\"numbers\">") +
                  number(sum["films"].toInt(), "部片子") + number(sum["hours"].toInt(), "小时") +
                  number(sum["together"].toInt(), "次一起看") +
                  QStringLiteral("</section><section><h2>每月看了几次</h2><div class=\"months\">") + bars +
                  QStringLiteral("</div></section><section><h2>看得最久的</h2><ol>") + films +
                  QStringLiteral("</ol></section>");
    }
    Reply reply;
    reply.type = "text/html; charset=utf-8";
    reply.body = pageText.arg(content).toUtf8();
    return reply;
}
