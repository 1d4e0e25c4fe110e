/*
 * Gives one account two favorites, a single film and a series of twelve episodes, and four
 * evenings in its watch history. The whole step depends on the history being empty. Dates are
 * counted back from today, so the entries look recent whenever the demo is made.
 */
#include "service/demo/demo_library.h"

#include <QDate>

void addDemoLibrary(Favorites& favorites, WatchRecords& watchRecords, qint64 userId, const QString& origin) {
    // The history is written after the favorites, so favorites alone do not keep this from
    // running.
    if (!watchRecords.isEmpty(userId))
        return;
    const QString video = origin + "/media/lake.mp4";
    const auto added = [](int daysAgo) {
        return QDateTime(QDate::currentDate().addDays(-daysAgo), QTime(21, 30)).toString(Qt::ISODate);
    };
    favorites.add(
        userId,
        {{"videoUrl", video},
         {"title", QStringLiteral("湖上的夜晚")},
         {"subtitle", QStringLiteral("剧情 / 2026")},
         {"description", QStringLiteral("两个人，一条船，一盏灯。一部安静的短片，适合和远方的朋友一起看。")},
         {"imageUrl", origin + "/media/lake.jpg"},
         {"addTime", added(1)}});
    QStringList episodes;
    // An entry is a name and an address joined by '$', and entries are joined by '#'. The number
    // replaces both %1 at once, so the third becomes 第3集$<video>?episode=3.
    for (int number = 1; number <= 12; ++number)
        episodes.append(QStringLiteral("第%1集$%2?episode=%1").arg(number).arg(video));
    favorites.add(userId, {{"videoUrl", episodes.join('#')},
                           {"title", QStringLiteral("湖边四季")},
                           {"subtitle", QStringLiteral("纪录片 / 全12集")},
                           {"description",
                            QStringLiteral("同一片湖，十二个月。每一集是一个月里的一天，从清晨到夜里。")},
                           {"imageUrl", origin + "/media/lake.jpg"},
                           {"addTime", added(4)}});

    // `episode` counts from 0. The series moves on by one episode per evening, 8 days ago,
    // yesterday and today, and today's stops after 900 seconds, unfinished. That one has a single
    // companion, so addDemoCouples() does not copy it for "xiaoyu".
    const struct {
        const char* name;
        int episode, seconds, companions, daysAgo;
        bool isCompleted;
    } evenings[] = {{"湖上的夜晚", 0, 5460, 2, 40, true},
                    {"湖边四季", 0, 2700, 3, 8, true},
                    {"湖边四季", 1, 2640, 3, 1, true},
                    {"湖边四季", 2, 900, 1, 0, false}};
    for (const auto& evening : evenings)
        watchRecords.add(userId,
                         {{"room_code", "520520"},
                          {"video_name", QString(evening.name)},
                          {"episode", evening.episode},
                          {"watch_seconds", evening.seconds},
                          {"companion_count", evening.companions},
                          {"completed", evening.isCompleted},
                          {"cover_url", origin + "/media/lake.jpg"}},
                         QDate::currentDate().addDays(-evening.daysAgo).toString(Qt::ISODate));
}
