/*
 * Fills an empty couples table for the demo: one couple with a past, a separation, two questions
 * put to somebody, and a row of further couples for the ranking. People are looked up by name
 * through demoPerson(), so they have to be there first. The writing happens between one BEGIN and
 * one COMMIT, behind a single check for existing couples.
 */
#include "service/demo/demo_couples.h"

#include "service/demo/demo_people.h"

namespace {

const struct {
    int daysAgo;
    bool isPartners;
    const char* picture;
    const char* caption;
} moments[] = {{2, true, "cover-snow", "第一场雪，你说要等我一起看结局。"},
               {12, false, "cover-neon", "散场以后走了三站路，谁都没提打车。"},
               {47, true, "cover-sea", "终于在海边放了一次露天电影"},
               {95, false, "lake", "就是这片湖。和片子里一模一样。"},
               {168, true, "cover-forest", ""},
               {240, false, "cover-desert", "公路片看多了的后果：说走就走。"},
               {364, true, "cover-dusk", "第一次一起看完一整部，片尾字幕也没跳。"}};

} // namespace

void addDemoCouples(Database& database, Couples& couples, CoupleMemories& memories, Favorites& favorites,
                    const QString& origin) {
    // One row of any couple is enough to skip the rest. A half-written set, once committed, would
    // therefore stay unfinished on later starts, which is why the whole fill is one transaction.
    if (!database.row("SELECT 1 FROM couples").isEmpty())
        return;
    const auto find = [&database](const QString& name) { return demoPerson(database, name); };
    const auto daysAgo = [](int days) { return QDate::currentDate().addDays(-days); };
    const qint64 demo = find("demo");
    const qint64 xiaoyu = find("xiaoyu");
    database.run("BEGIN");
    const qint64 couple = couples.bind(demo, xiaoyu, daysAgo(399));
    database.run("UPDATE couples SET anniversary = ?, second_nickname = '小雨', in_ranking = 1 WHERE id = ?",
                 {daysAgo(360).toString(Qt::ISODate), couple});
    for (const auto& moment : moments)
        memories.addMoment(couple, moment.isPartners ? xiaoyu : demo,
                           QStringLiteral("{origin}/media/%1.jpg").arg(QLatin1String(moment.picture)),
                           daysAgo(moment.daysAgo).toString(Qt::ISODate), moment.caption);
    // Those evenings were hers, too.
    const QString evening =
        "room_code, episode, video_name, watch_seconds, companion_count, completed, cover_url, watch_date";
    // The column list is used twice, so both sides of the copy keep the same order. Of the
    // evenings in addDemoLibrary(), those with 2, 3 and 3 companions qualify and the one with 1
    // does not.
    database.run("INSERT OR IGNORE INTO watch_records (user_id, " + evening + ") SELECT ?, " + evening +
                     " FROM watch_records WHERE user_id = ? AND companion_count > 1",
                 {xiaoyu, demo});
    favorites.add(xiaoyu, {{"videoUrl", origin + "/media/lake.mp4?night"},
                           {"title", QStringLiteral("霓虹侦探")},
                           {"description", QStringLiteral("城市记得每一个没说出口的名字。")},
                           {"imageUrl", origin + "/media/cover-neon.jpg"},
                           {"addTime", daysAgo(3).toString(Qt::ISODate)}});

    couples.ask(find("mubai"), find("moon"), QStringLiteral("上次那部科幻片，还想和你看第二遍。"), false);
    const qint64 ahang = find("ahang");
    const qint64 linlin = find("linlin");
    couples.breakUp(couples.bind(ahang, linlin, daysAgo(210)), linlin);
    couples.ask(linlin, ahang, QStringLiteral("追剧没有你吐槽，少了一半意思。"), true);

    const QStringList others = demoFollowers();
    // Names next to each other become a couple; a last one without a partner is left out. The 24
    // names give 12 couples, from 880 days at place 0 to 880 - 71 * 11 = 99 days at place 22.
    for (qsizetype place = 0; place + 1 < others.size(); place += 2)
        couples.bind(find(others[place]), find(others[place + 1]), daysAgo(int(880 - 71 * (place / 2))));
    // Comes after the loop so that it reaches the couples just bound; rows with separated_by set
    // stay out.
    database.run("UPDATE couples SET in_ranking = 1 WHERE separated_by IS NULL");
    database.run("COMMIT");
}
