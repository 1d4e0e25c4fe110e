/*
 * Writes the conversations of "demo" once: a long one with xiaoyu, made by rule from a few texts
 * and pictures, and a short one with each of nine others. Times are counted back from now, so the
 * talk looks recent whenever the demo is set up. The people must have accounts before, because
 * they are looked up by name and a missing one would get the id 0.
 */
#include "service/demo/demo_chats.h"

#include "service/demo/demo_rooms.h"

#include <QDateTime>
#include <QJsonDocument>

namespace {

constexpr int longTalk = 600;

// Always UTC and of one width, so comparing two of these as text also compares them as times.
QString minutesAgo(int minutes) {
    return QDateTime::currentDateTimeUtc().addSecs(-60 * minutes).toString(Qt::ISODateWithMs);
}

// Repeats what the demo room is created with. The code, name and title must match that room, and
// room_id counts on its being the first one.
PrivateChats::Line roomCard() {
    const QJsonObject card{{"room_id", 1},
                           {"room_name", QStringLiteral("周末放映室")},
                           {"room_code", "520520"},
                           {"current_video_title", QStringLiteral("湖上的夜晚")},
                           {"member_count", 2}};
    return {.type = "room_card", .content = QJsonDocument(card).toJson(QJsonDocument::Compact)};
}

/// Every kind of message comes up again and again.
PrivateChats::Line line(int number, const QString& origin) {
    static const char* const texts[] = {"今晚几点开始？",
                                        "八点半吧，我先把饭吃了",
                                        "好",
                                        "上次那部看到一半，这次从头来？",
                                        "从头来！我已经忘了前面讲什么了 😂",
                                        "提醒我把灯关掉",
                                        "这周换你选片，不许再选三个小时的",
                                        "那就选短的：湖上的夜晚，一个半小时，看完还能聊会儿天，聊完正好睡觉",
                                        "行，爆米花我来",
                                        "Same time next week?",
                                        "我刚到家，等我十分钟"};
    static const char* const pictures[] = {"cat-happy", "bear-love", "rabbit-sleepy", "panda-surprised"};
    static const char* const animations[] = {"love", "like", "cry"};
    // The first rule that fits wins. Number 7 is a room card, 5 and 28 are the animations "love"
    // and "like", 3 and 20 the first two pictures; 212 would fit both of the first two rules and
    // becomes a card. All other numbers go round the texts.
    if (number % 41 == 7)
        return roomCard();
    if (number % 23 == 5)
        return {.type = "lottie",
                .content = QStringLiteral("assets/emoji/%1.json").arg(animations[number / 23 % 3])};
    if (number % 17 == 3)
        return {.type = "gif", .content = origin + "/storage/picture/" + pictures[number / 17 % 4] + ".gif"};
    return {.content = QString::fromUtf8(texts[number % std::size(texts)])};
}

} // namespace

QStringList demoFriends() {
    return {"阿may", "laochen", "星野", "Lily_W", "骑车去海边", "mubai", "xiaoman", "深夜电台"};
}

void addDemoChats(Database& database, SocialGraph& graph, PrivateChats& chats, const QString& origin) {
    // A single chat, whoever it belongs to, is enough to add nothing.
    if (!database.row("SELECT 1 FROM private_chats").isEmpty())
        return;
    const auto find = [&](const QString& name) {
        const QVariantMap user = database.row("SELECT id FROM users WHERE username = ?", {name});
        return User{.id = user["id"].toLongLong(), .username = name};
    };
    const User demo = find("demo");
    const User xiaoyu = find("xiaoyu");
    // One transaction for more than six hundred inserts, which would otherwise be committed one by
    // one.
    database.run("BEGIN");
    const qint64 longChat = chats.open(demo.id, xiaoyu.id);
    for (int number = 0; number < longTalk; ++number) {
        PrivateChats::Line said = line(number, origin);
        // Some lines a minute, and half a day between two evenings.
        const int left = longTalk - 1 - number;
        // Each block of 30 lines is an evening, a minute between lines, and 720 more minutes
        // separate the blocks. The last line (left 0) is 4 minutes old, left 29 gives 33, left 30
        // gives 754, and the first line (left 599) gives 14283, nearly ten days.
        said.time = minutesAgo(4 + left + left / 30 * 720);
        chats.add(longChat, number / 2 % 2 ? demo : xiaoyu, said);
    }
    const struct {
        const char* text;
        int minutes;
        bool isOwn;
    } last[] = {{"那部纪录片的第二集出了，一起看吗？", 12, false},
                {"谢谢你昨天的房间，太好看了", 55, false},
                {"说定了，周五见", 190, true},
                {"我把片单发你", 1500, false},
                {"哈哈哈哈你也看哭了？", 1700, false},
                {"下次叫上我！", 4000, true},
                {"字幕已经调好了，放心", 7300, false},
                {"好的，晚点说", 12000, true},
                {"生日快乐 🎂", 43000, false}};
    // Matched with the lines above by position, so there must be at least as many people as lines.
    const QStringList people = demoNeighbours() + demoFriends();
    for (qsizetype index = 0; index < qsizetype(std::size(last)); ++index) {
        const User other = find(people[index]);
        const qint64 chat = chats.open(demo.id, other.id);
        const auto& [text, minutes, isOwn] = last[index];
        // The other side opens three minutes earlier, so that the last line is a reply and isOwn
        // tells who has the last word.
        chats.add(chat, isOwn ? other : demo,
                  {.content = QStringLiteral("在吗？"), .time = minutesAgo(minutes + 3)});
        chats.add(chat, isOwn ? demo : other,
                  {.content = QString::fromUtf8(text), .time = minutesAgo(minutes)});
    }
    // Two evenings are enough to be behind with.
    database.run("UPDATE private_messages SET is_read = 1 WHERE created_at < ?", {minutesAgo(60)});
    // The first two of the people are left out, so demo has chats with them without following them
    // here.
    for (const QString& name : QStringList{"xiaoyu"} + people.mid(2))
        graph.follow(demo.id, find(name).id);
    database.run("COMMIT");
}
