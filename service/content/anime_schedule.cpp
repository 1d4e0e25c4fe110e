/*
 * Makes up a catalogue of series by arithmetic, without storing any of it. A season number and a
 * place within the season determine a series, apart from today's date, which decides whether the
 * season is past, current or future. calendar lays out a whole season by weekday; subject takes an
 * id apart again and adds a summary and episodes. Both build their entries with subjectOf, so an
 * id shows the same data in either.
 */
#include "service/content/anime_schedule.h"

#include <QDate>
#include <QDateTime>

namespace {

/// Every title that airs some time.
const QStringList& titles() {
    // Split at single spaces, so a title must not contain one. Each literal but the last ends with
    // a space to keep neighbours apart; one after the last would add an empty title.
    static const QStringList all =
        QStringLiteral(
            "雪国特快 湖边四季 今晚的湖很安静 第七盏路灯 猫先生的深夜食谱 银河尽头的邮局 放学后的天文台 "
            "雨衣少女与纸船 最后一班渡轮 龙骑士想退休 便利店里的魔法师 山顶图书馆 来自八月的电波 机械花园 "
            "海底车站物语 我家楼上住着流星 剑与面包 无声合唱团 云上的快递员 明天也请多多关照 迷宫里的裁缝铺 "
            "向日葵侦探社 末班地铁的乘客 鲸鱼与少年 失眠镇的月亮 一杯热可可的距离 星屑修理工 "
            "穿越季风的飞行船 "
            "隔壁班的吸血鬼 古董钟表店 沙漠列车 极光之夜 森林广播站 琥珀色的夏天 王都骑士团食堂 "
            "零点的钢琴教室 "
            "风之谷口的茶馆老板 小行星观测笔记 城市夜行 深山来信 冬眠前的约定 最弱勇者的养老生活")
            .split(' ');
    return all;
}

/// A season as a number that grows by one from quarter to quarter.
using Season = int;

// May 2024 gives 2024 * 4 + 1 = 8097. The last quarter of 2024 is 8099 and the first of 2025 is
// 8100, so neighbours differ by one across the year's end, too.
Season seasonOf(const QDate& day) { return day.year() * 4 + (day.month() - 1) / 3; }

// The reverse of seasonOf: 8097 / 4 is 2024 and 8097 % 4 * 3 + 1 is 4, which makes 1 April 2024.
QDate startOf(Season season) { return QDate(season / 4, season % 4 * 3 + 1, 1); }

QString stateOf(Season season) {
    const Season now = seasonOf(QDate::currentDate());
    return season == now ? "current" : season > now ? "future" : "past";
}

constexpr int episodeCount = 12;

/// A title's id tells its season and its place there.
constexpr int idsPerSeason = 100;

// With 42 titles a future season has 24 and any other has all 42. The result must not exceed
// idsPerSeason, or ids would run into those of the next season.
int titlesIn(Season season) {
    // What is announced is never all.
    return int(titles().size()) * (stateOf(season) == "future" ? 4 : 7) / 7;
}

QJsonObject subjectOf(Season season, int place, const Request& request) {
    const QString state = stateOf(season);
    const int weekday = place % 7 + 1;
    // The first such weekday on or after the season's start; adding 7 keeps the remainder from
    // going negative. Place 2 airs on weekday 3, and as 1 April 2024 was a Monday, (3 + 7 - 1) % 7
    // = 2 leads to 3 April.
    const QDate first = startOf(season).addDays((weekday + 7 - startOf(season).dayOfWeek()) % 7);
    const QStringList covers{"city", "sea", "forest", "desert", "snow", "neon", "dusk"};
    const QString cover = QStringLiteral("%1/media/cover-%2.jpg")
                              .arg(originOf(request), covers[(place / 7 + weekday + season) % covers.size()]);
    // Zero votes also mean that there is no rating yet: score and rank below become 0 with them.
    // Otherwise the count lies between 180 and 9179.
    const int votes = state == "future" ? 0 : 180 + (place * 7919 + season * 31) % 9000;
    const QStringList kinds{QStringLiteral("原创"), QStringLiteral("漫画改"), QStringLiteral("小说改")};
    const QStringList moods{QStringLiteral("日常"), QStringLiteral("奇幻"), QStringLiteral("悬疑"),
                            QStringLiteral("治愈"), QStringLiteral("科幻"), QStringLiteral("青春")};
    // Place 2 of season 8097 has the id 809702. The season shifts where the title list begins, and
    // as places stay below the number of titles, none comes twice in a season. A score lies
    // between 6.0 and 9.0.
    QJsonObject subject{{"id", season * idsPerSeason + place},
                        {"name", QStringLiteral("Friday Story %1").arg(place + 1)},
                        {"name_cn", titles()[(place + season * 5) % titles().size()]},
                        {"images", QJsonObject{{"large", cover}, {"common", cover}, {"grid", cover}}},
                        {"rating", QJsonObject{{"score", votes ? 6 + (place * 13 + season) % 31 / 10.0 : 0},
                                               {"count", votes},
                                               {"rank", votes ? 100 + place * 37 : 0}}},
                        {"air_date", first.toString(Qt::ISODate)},
                        {"air_weekday", weekday},
                        {"tags", QJsonArray{kinds[place % 3], moods[place % 6], moods[(place + 2) % 6],
                                            QString::number(season / 4)}},
                        {"status", state == "future"    ? "upcoming"
                                   : state == "current" ? "airing"
                                                        : "finished"}};
    if (state != "future")
        subject["air_time"] = QStringLiteral("%1:%2").arg(21 + place % 3).arg(place % 2 ? "30" : "00");
    if (state == "past")
        subject["total_episodes"] = episodeCount;
    else
        subject["info"] = QStringLiteral("更新中 / 湖畔电视台");
    return subject;
}

QJsonArray episodesOf(const QJsonObject& subject) {
    const QStringList names{QStringLiteral("启程"),         QStringLiteral("雨停之前"),
                            QStringLiteral("没有名字的站"), QStringLiteral("远方来信"),
                            QStringLiteral("停电的夜晚"),   QStringLiteral("回声")};
    const QDate first = QDate::fromString(subject["air_date"].toString(), Qt::ISODate);
    QJsonArray episodes;
    // Episodes are a week apart, so the twelfth airs 77 days after the first, still in the same
    // quarter. An id gets two more digits: episode 1 of 809702 is 80970201.
    for (int number = 1; number <= episodeCount; ++number)
        episodes.append(QJsonObject{{"id", subject["id"].toInt() * 100 + number},
                                    {"sort", number},
                                    {"name", ""},
                                    {"name_cn", names[number % names.size()]},
                                    {"airdate", first.addDays(7 * (number - 1)).toString(Qt::ISODate)},
                                    {"duration", "24m"},
                                    {"desc", ""}});
    return episodes;
}

} // namespace

AnimeSchedule::AnimeSchedule(HttpServer& server, Configuration& configuration) {
    configuration.addStandIn("bangumi_subjects", "/anime-catalogue");
    server.route("GET", "/api/bangumi/calendar", this, &AnimeSchedule::calendar);
    server.route("GET", "/api/bangumi/subjects/{}", this, &AnimeSchedule::subject);
    server.route("GET", "/anime-catalogue/{}", this, &AnimeSchedule::page);
}

Reply AnimeSchedule::calendar(Request request) {
    // `2024Q2` splits into 2024 and 2. value gives an empty text for a missing piece, which
    // becomes 0 and is refused below.
    const QStringList key = request.query.value("season").split('Q');
    const int year = key.value(0).toInt();
    const int quarter = key.value(1).toInt();
    if (year < 1960 || year > 2100 || quarter < 1 || quarter > 4)
        throw Refusal(422, QStringLiteral("没有这个季度"));
    const Season season = year * 4 + quarter - 1;
    QJsonArray days;
    for (int weekday = 1; weekday <= 7; ++weekday) {
        QJsonArray items;
        // Steps of 7 pick just those places to which subjectOf gives this weekday: Monday takes 0,
        // 7, 14 and so on.
        for (int place = weekday - 1; place < titlesIn(season); place += 7)
            items.append(subjectOf(season, place, request));
        days.append(QJsonObject{{"weekday", weekday}, {"items", items}});
    }
    const QStringList names{QStringLiteral("冬季"), QStringLiteral("春季"), QStringLiteral("夏季"),
                            QStringLiteral("秋季")};
    // The end is the day before the next season starts, which needs no month lengths and also
    // works for the last quarter of a year.
    const QJsonObject about{{"key", key.join('Q')},
                            {"year", year},
                            {"quarter", quarter},
                            {"label", QStringLiteral("%1 %2").arg(year).arg(names[quarter - 1])},
                            {"start", startOf(season).toString(Qt::ISODate)},
                            {"end", startOf(season + 1).addDays(-1).toString(Qt::ISODate)},
                            {"state", stateOf(season)}};
    const QString now = QDateTime::currentDateTimeUtc().toString(Qt::ISODate);
    return QJsonObject{{"data", QJsonObject{{"season", about}, {"days", days}, {"fetched_at", now}}}};
}

Reply AnimeSchedule::subject(Request request) {
    // Text that is not a number becomes 0, and so does its season, which is refused below.
    const int id = request.arguments[0].toInt();
    const Season season = id / idsPerSeason;
    const int place = id % idsPerSeason;
    // An id can also name a place that the season does not have, such as 60 where there are 42
    // titles, or one of a future season that is not announced yet.
    if (season < 1960 * 4 || season > 2100 * 4 || place >= titlesIn(season))
        throw Refusal(404, QStringLiteral("没有这部番剧"));
    QJsonObject subject = subjectOf(season, place, request);
    subject["summary"] =
        QStringLiteral(
            "深夜，最后一班车停在没有站牌的月台。车门打开，走下来的是十年前消失的那个夏天。\n\n"
            "《%1》讲的是几个人在一座小城里重新相遇的故事：有人想找回一封没有寄出的信，有人想弄清楚"
            "那天晚上为什么没有月亮，还有人只是想好好吃完一碗面。每一集一个夜晚，每一个夜晚都有人留下来。")
            .arg(subject["name_cn"].toString());
    // episodesOf reads the id and the first air date back from the subject, so both have to be set
    // by now.
    subject["episodes"] = episodesOf(subject);
    return QJsonObject{{"data", subject}};
}

Reply AnimeSchedule::page(Request request) {
    Reply reply;
    reply.type = "text/html; charset=utf-8";
    // The argument goes in as a number, so other text from the path does not end up in the page.
    reply.body =
        "<!doctype html><title>Anime " + QByteArray::number(request.arguments[0].toInt()) + "</title>";
    return reply;
}
