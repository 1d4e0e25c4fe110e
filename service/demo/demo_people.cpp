/*
 * Gives the demo's accounts a look and a social life. Profiles, pictures, follows and blocks are
 * written once, while the profiles table is empty; activity points and the last active time are
 * renewed at every call. Accounts are found through demoPerson(), which other demo steps use as
 * well, so it has to recognise people after they have changed their names. It all runs in one
 * transaction.
 */
#include "service/demo/demo_people.h"

#include "service/demo/demo_chats.h"
#include "service/demo/demo_rooms.h"

#include <QDateTime>
#include <QFile>
#include <QJsonDocument>

namespace {

// An empty string means the person has not set that item. The texts are tested by their first
// character or turned into a QString, so they are "" and not nullptr.
struct DemoPerson {
    const char* name;
    const char* title;
    const char* signature;
    QStringList tags;
    /// A film's cover; without one the person shows a letter.
    const char* face;
    const char* background;
};

const DemoPerson people[] = {
    {"demo", "放映员", "周五晚上八点，老地方见。", {"老电影", "纪录片", "爆米花"}, "dusk", "sea"},
    {"xiaoyu", "字幕组长", "看到片尾才走的人", {"动画", "配乐控", "雨天适合看片"}, "city", "neon"},
    {"ahang", "", "", {"公路片"}, "desert", ""},
    {"linlin", "追剧达人", "一集接一集", {}, "", "snow"},
    {"moon", "", "月亮出来就开场", {"科幻", "深夜场", "字幕必须开", "4K", "不剧透"}, "neon", "forest"},
    {"星野", "影评人", "只写看完的", {"默片"}, "forest", ""},
    {"mubai", "", "", {}, "snow", ""}};

/// Gives the address of the person's picture. All of them lie side by side: a room's chat finds everybody's
/// beside one's own.
QString keepFace(Database& database, qint64 id, const char* cover, const QString& origin) {
    QFile file(QStringLiteral(KIVORA_MEDIA_FOLDER "/cover-%1.jpg").arg(QLatin1String(cover)));
    // A cover that cannot be read ends the fill with an exception, before anything is committed.
    if (!file.open(QFile::ReadOnly))
        throw std::runtime_error(file.errorString().toStdString());
    // The name depends on the id alone: person 7 has user7_icon.jpg whatever the cover, and a new
    // picture replaces the old one.
    const QString name = QStringLiteral("user%1_icon.jpg").arg(id);
    database.run("INSERT OR REPLACE INTO pictures (name, bytes, tag) VALUES (?, ?, ?)",
                 {name, file.readAll(), QString(cover)});
    return origin + "/pictures/" + name;
}

void describe(Database& database, qint64 id, const DemoPerson& person, const QString& origin) {
    if (*person.face)
        database.run("UPDATE users SET avatar_url = ? WHERE id = ?",
                     {keepFace(database, id, person.face, origin), id});
    // Unlike the face, the background is not copied into the pictures table; its address points at
    // the media folder.
    if (*person.background)
        database.run("UPDATE users SET background_url = ? WHERE id = ?",
                     {origin + "/media/cover-" + person.background + ".jpg", id});
    const QJsonObject settings{{"signature", QString(person.signature)},
                               {"tags", QJsonArray::fromStringList(person.tags)}};
    // Written even for somebody without title, signature and tags, such as "mubai". These rows are
    // also what addDemoPeople() looks for to tell whether it has run.
    database.run("INSERT OR REPLACE INTO profiles (user_id, title, settings) VALUES (?, ?, ?)",
                 {id, QString(person.title),
                  QString::fromUtf8(QJsonDocument(settings).toJson(QJsonDocument::Compact))});
}

} // namespace

qint64 demoPerson(const Database& database, const QString& name) {
    return database
        .row("SELECT id FROM users WHERE ? IN (username, replace(email, '@example.com', ''))", {name})["id"]
        .toLongLong();
}

QStringList demoFollowers() {
    // The number is even because addDemoCouples() makes couples of neighbours in this list. Three
    // of the names are also written out in addDemoPeople(), which blocks them.
    return {"阿七",     "北岛北",   "陈皮糖",   "大橘",     "饿了就吃", "风吹麦浪", "过期胶片", "海盐汽水",
            "Ivy",      "加州来信", "开场迟到", "蓝胡子",   "慢半拍",   "Nico",     "欧阳",     "片尾彩蛋",
            "前排靠左", "人间观察", "Sunny",    "田野调查", "晚安频道", "西瓜冰",   "一粒米",   "最后一排"};
}

void addDemoPeople(Database& database, SocialGraph& graph, const QString& origin) {
    const auto find = [&database](const QString& name) { return demoPerson(database, name); };
    database.run("BEGIN");
    const qint64 demo = find("demo");
    if (database.row("SELECT 1 FROM profiles").isEmpty()) {
        // Somebody without an account is passed over, since ids start above 0.
        for (const DemoPerson& person : people)
            if (const qint64 id = find(person.name))
                describe(database, id, person, origin);
        for (const QString& name : demoFollowers())
            graph.follow(find(name), demo);
        for (const QString& name : QStringList{"xiaoyu", "moon", "星野"})
            graph.follow(find(name), demo);
        // Spreads the dates without chance: follower 6 of user 1 began 6 * 1 * 5 = 30 hours ago.
        // The statement has no WHERE and dates every follow in the table.
        database.run("UPDATE follows SET created_at = strftime('%Y-%m-%dT%H:%M:%fZ', 'now', "
                     "'-' || (follower_id * followed_id * 5) || ' hours')");
        graph.block(demo, find("饿了就吃"), QStringLiteral("用户主页拉黑"));
        graph.block(demo, find("Nico"), QStringLiteral("聊天中拉黑"));
        graph.block(demo, find("西瓜冰"), "");
    }
    // Every day has a ranking, whenever the service is started.
    const QDate today = QDate::currentDate();
    const QStringList ranked =
        QStringList{"demo", "xiaoyu"} + demoNeighbours() + demoFriends() + demoFollowers();
    // Points run from 0 to 100, and 25 or less leaves no row, so some people are missing on some
    // days. For today, place 0 gets 60, place 1 gets 97, and place 4 gets 208 % 101 = 6 and is
    // left out. Points that a person already has for a day are kept.
    for (qsizetype place = 0; place < ranked.size(); ++place)
        for (const int daysAgo : {0, 1, 9, 40})
            if (const qsizetype points = (place * 37 + daysAgo * 13 + 60) % 101; points > 25)
                database.run("INSERT OR IGNORE INTO activity (user_id, day, points) VALUES (?, ?, ?)",
                             {find(ranked[place]), today.addDays(-daysAgo).toString(Qt::ISODate), points});
    const QString active = QDateTime::currentDateTimeUtc().addSecs(-2400).toString(Qt::ISODateWithMs);
    // Makes everybody with a profile look active 40 minutes ago, again at each start.
    database.run("UPDATE profiles SET last_active_time = ?", {active});
    database.run("COMMIT");
}
