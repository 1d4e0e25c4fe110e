/*
 * Checks that one new account and its two visits show up alike in the dashboard, the user
 * statistics and the usage list. The demo data has figures of its own, so the test reads them
 * before and after and compares the differences. At the end it asks for date ranges that must be
 * refused.
 */
#include "service/test_service.h"

#include <QDate>
#include <QJsonArray>
#include <QJsonDocument>
#include <QThread>
#include <gtest/gtest.h>

TEST(Figures, AVisitAndARegistrationCountWhereverTheyAreShown) {
    TestService service({"--demo"});
    const auto tokenOf = [&](const QByteArray& name, const QByteArray& password) {
        const auto answer = service.postForm("/token", "username=" + name + "&password=" + password);
        return answer.json()["access_token"].toString();
    };
    const QString administrator = tokenOf("demo", "kivora-demo");
    const QDate today = QDate::currentDate();
    // Both ends belong to the range: 6 days ago until today makes 7 dates.
    const auto ask = [&](const QString& path, int daysAgo) {
        const QString range =
            QStringLiteral("%1?start_date=%2&end_date=%3")
                .arg(path, today.addDays(-daysAgo).toString(Qt::ISODate), today.toString(Qt::ISODate));
        return QJsonDocument::fromJson(service.get(range, administrator).body);
    };
    const auto dashboard = [&] { return ask("/api/admin/observability", 30).object(); };
    const auto registrations = [&] { return ask("/api/users/stats", 30).object(); };
    // Must be read before the account is made, or the differences would be 0.
    const QJsonObject before = dashboard(), registeredBefore = registrations();

    service.addUser("li", "li@example.com", "secret1");
    const QString li = tokenOf("li", "secret1");
    // Two visits by the same user from the same device: accesses rise by 2, while users, devices
    // and addresses rise by 1.
    for (const char* version : {"4.3.1", "9.9.9"}) {
        // Times are kept in milliseconds, and only a later one tells which visit was the last.
        QThread::msleep(2);
        service.send("POST", "/api/usage/record",
                     {{"platform", "Windows"}, {"app_version", version}, {"device_id", "li-1"}}, li);
    }

    const QJsonObject after = dashboard(), registered = registrations();
    // rooms_created stands for a figure that must not move.
    const struct {
        const char* figure;
        int more;
    } cases[] = {{"accesses", 2},       {"dau", 1},        {"wau", 1},       {"active_users", 1},
                 {"unique_devices", 1}, {"unique_ips", 1}, {"new_users", 1}, {"rooms_created", 0}};
    for (const auto& one : cases)
        EXPECT_EQ(after["summary"][one.figure].toInt(), before["summary"][one.figure].toInt() + one.more)
            << one.figure;
    for (const char* figure : {"today_registrations", "total_users", "total_new_users", "active_users"})
        EXPECT_EQ(registered[figure].toInt(), registeredBefore[figure].toInt() + 1) << figure;
    EXPECT_EQ(registered["recent_users"][0]["username"].toString(), "li");

    // The new visitor comes first, with both visits in one entry.
    const QJsonArray visits = ask("/api/usage/stats", 6).array();
    EXPECT_EQ(visits[0]["username"].toString(), "li");
    EXPECT_EQ(visits[0]["access_count"].toInt(), 2);
    EXPECT_EQ(visits[0]["app_version"].toString(), "9.9.9") << "that of the last visit";
    // Adds up the visits of all users for each date, to compare them with the dashboard's daily
    // figures.
    QHash<QString, int> days;
    for (const QJsonValue& visit : visits)
        days[visit["access_date"].toString()] += visit["access_count"].toInt();
    // There are visits on each of the seven dates, so the comparison below covers them all.
    EXPECT_EQ(days.size(), 7);
    const QJsonArray audience = after["audience_daily"].toArray();
    // The dashboard was asked for 30 days, so its list has to begin with the latest ones: a date
    // outside the seven would count as 0 in days.
    for (int day = 0; day < 7; ++day)
        EXPECT_EQ(audience[day]["accesses"].toInt(), days[audience[day]["date"].toString()]);

    const QString path = "/api/users/stats?start_date=2026-03-06&end_date=";
    // No date at all, a word, and a day before the start.
    for (const char* end : {"", "tomorrow", "2026-03-05"})
        EXPECT_EQ(service.get(path + end, administrator).status, 422) << end;
}
