/*
 * Lets members of a room call in one of two fixed bots and send it away, and has the bot answer
 * lines that mention it. Who is present is not kept here: the sockets hold the bot as the room's
 * visitor. Requests reach it through roomOf, lines through the signal said.
 */
#include "service/room_bots.h"

#include <QRandomGenerator>
#include <QTimer>

namespace {

/// Accounts of the service itself, beside those of people.
const QList<User> bots{{.id = -1, .username = QStringLiteral("影评人老周")},
                       {.id = -2, .username = QStringLiteral("小舟")}};

const QStringList answers{QStringLiteral("这个镜头我也喜欢，光从右边来，人就显得远。"),
                          QStringLiteral("先别急，后面会回到这盏灯。"), QStringLiteral("我投一票：关灯再看。"),
                          QStringLiteral("这段配乐只用了三件乐器，你听听看。")};
constexpr int thinkingMs = 800;

} // namespace

RoomBots::RoomBots(HttpServer& server, Sessions& sessions, Rooms& rooms, RoomSockets& sockets)
    : sessions_(sessions)
    , rooms_(rooms)
    , sockets_(sockets) {
    server.route("GET", "/rooms/{}/bot", this, &RoomBots::status);
    server.route("POST", "/rooms/{}/bot/summon", this, &RoomBots::summon);
    server.route("POST", "/rooms/{}/bot/end", this, &RoomBots::end);
    connect(&sockets, &RoomSockets::said, this, &RoomBots::answer);
}

qint64 RoomBots::roomOf(const Request& request) const {
    return rooms_.enter(request.arguments[0], sessions_.user(request).id).roomId;
}

Reply RoomBots::status(Request request) {
    const auto present = sockets_.visitor(roomOf(request));
    QJsonArray candidates;
    for (const User& bot : bots)
        candidates.append(QJsonObject{{"id", QString::number(bot.id)}, {"name", bot.username}});
    return QJsonObject{{"data", QJsonObject{{"occupied", present.has_value()},
                                            {"active", present.has_value()},
                                            {"can_summon", !present},
                                            {"can_end", present.has_value()},
                                            {"bot_name", present ? present->username : QString()},
                                            {"candidates", candidates}}}};
}

Reply RoomBots::summon(Request request) {
    const qint64 room = roomOf(request);
    // Without a "bot_id" that is a string, the first bot comes: its id as text is "-1". A string
    // that fits neither bot, the empty one included, ends in the 404 below.
    const QString wanted = request.json()["bot_id"].toString(QString::number(bots.first().id));
    for (const User& bot : bots)
        if (QString::number(bot.id) == wanted) {
            sockets_.letIn(room, bot);
            return QJsonObject{{"data", QJsonObject()}};
        }
    throw Refusal(404, QStringLiteral("没有这个 Bot"));
}

Reply RoomBots::end(Request request) {
    sockets_.sendAway(roomOf(request));
    return QJsonObject{{"data", QJsonObject()}};
}

// The bot's own lines are passed over, so that one with its own name in it cannot set off another
// answer. The mention may stand anywhere in the line, as in "你好 @小舟".
void RoomBots::answer(qint64 roomId, const QJsonObject& line) {
    const auto bot = sockets_.visitor(roomId);
    if (!bot || line["user_id"].toInteger() == bot->id || !line["content"].toString().contains('@' + bot->username))
        return;
    const QString text = '@' + line["username"].toString() + ' ' +
                         answers[QRandomGenerator::global()->bounded(answers.size())];
    // The bot may be sent away or replaced during the wait, so the visitor is looked up again, and
    // whoever is there then speaks. With `this` as context, Qt drops the call if this object is
    // gone.
    QTimer::singleShot(thinkingMs, this, [this, roomId, text] {
        if (const auto present = sockets_.visitor(roomId))
            sockets_.say(roomId, *present, text);
    });
}
