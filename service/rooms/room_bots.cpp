/*
 * Lets members call the bots from the settings into a room and send them away, and has a bot
 * answer lines that mention it. The sockets know which bot is in a room, the settings which bots
 * there are, what they are called and who may summon them. Besides these, visitedRooms_ remembers
 * where a bot was let in, so that followSettings can go through those rooms when the settings
 * change.
 */
#include "service/rooms/room_bots.h"

#include <QRandomGenerator>
#include <QTimer>

namespace {

const QStringList answers{QStringLiteral("这个镜头我也喜欢，光从右边来，人就显得远。"),
                          QStringLiteral("先别急，后面会回到这盏灯。"),
                          QStringLiteral("我投一票：关灯再看。"),
                          QStringLiteral("这段配乐只用了三件乐器，你听听看。")};
constexpr int thinkingMs = 800;

} // namespace

RoomBots::RoomBots(HttpServer& server, Sessions& sessions, Rooms& rooms, RoomSockets& sockets,
                   BotSettings& settings)
    : sessions_(sessions)
    , rooms_(rooms)
    , sockets_(sockets)
    , settings_(settings) {
    server.route("GET", "/rooms/{}/bot", this, &RoomBots::status);
    server.route("POST", "/rooms/{}/bot/summon", this, &RoomBots::summon);
    server.route("POST", "/rooms/{}/bot/end", this, &RoomBots::end);
    connect(&sockets, &RoomSockets::said, this, &RoomBots::answer);
    // The function holds `this`, so this object has to be there whenever the settings call it.
    settings.changed = [this] { followSettings(); };
}

qint64 RoomBots::roomOf(const Request& request) const {
    return rooms_.enter(request.arguments[0], sessions_.user(request).id).roomId;
}

// Users who may not summon get no candidates, and with that "can_summon" is false for them even in
// a room without a bot. Ending needs no such right: "can_end" depends only on a bot being there.
Reply RoomBots::status(Request request) {
    const auto present = sockets_.visitor(roomOf(request));
    const bool maySummon = settings_.maySummon(sessions_.user(request));
    QJsonArray candidates;
    for (const BotSettings::Bot& bot : settings_.bots())
        if (maySummon && bot.canBeSummoned)
            candidates.append(QJsonObject{{"id", bot.id}, {"name", bot.account.username}});
    return QJsonObject{{"data", QJsonObject{{"occupied", present.has_value()},
                                            {"active", present.has_value()},
                                            {"can_summon", !present && !candidates.isEmpty()},
                                            {"can_end", present.has_value()},
                                            {"bot_name", present ? present->username : QString()},
                                            {"candidates", candidates}}}};
}

Reply RoomBots::summon(Request request) {
    const qint64 room = roomOf(request);
    if (!settings_.maySummon(sessions_.user(request)))
        throw Refusal(403, QStringLiteral("您暂时不能召唤 Bot"));
    const QString wanted = request.json()["bot_id"].toString();
    for (const BotSettings::Bot& bot : settings_.bots())
        if (bot.canBeSummoned && (wanted.isEmpty() || wanted == bot.id)) {
            sockets_.letIn(room, bot.account);
            // Without this entry followSettings would not look at the room, and a bot removed from
            // the settings would stay there.
            visitedRooms_.insert(room);
            return QJsonObject{{"data", QJsonObject()}};
        }
    throw Refusal(404, QStringLiteral("没有这个 Bot"));
}

Reply RoomBots::end(Request request) {
    // The room stays in visitedRooms_; the next change of the settings finds no visitor there and
    // drops it.
    sockets_.sendAway(roomOf(request));
    return QJsonObject{{"data", QJsonObject()}};
}

void RoomBots::followSettings() {
    const std::vector<BotSettings::Bot> bots = settings_.bots();
    // Clears the list and sends bots away in one pass. A room without a visitor is dropped, one
    // whose bot has left the settings loses the bot and is dropped, and the others are kept. Bots
    // are compared by account id, so a new name does not drive one out, nor does being closed to
    // new summons.
    std::erase_if(visitedRooms_, [&](qint64 room) {
        const auto visitor = sockets_.visitor(room);
        const bool mayStay = visitor && std::ranges::any_of(bots, [&](const BotSettings::Bot& bot) {
                                 return bot.account.id == visitor->id;
                             });
        if (visitor && !mayStay)
            sockets_.sendAway(room);
        return !mayStay;
    });
}

void RoomBots::answer(qint64 roomId, const QJsonObject& line) {
    const auto visitor = sockets_.visitor(roomId);
    if (!visitor || line["user_id"].toInteger() == visitor->id)
        return;
    const QString said = line["content"].toString();
    // Only the bot in the room is meant, by any of its names: with "小舟" and "舟", both "@小舟" and
    // "@舟" call it. The names are read from the settings for every line, so changes count at once.
    const auto isCalled = [&](const BotSettings::Bot& bot) {
        return bot.account.id == visitor->id &&
               std::ranges::any_of(bot.names, [&](const QString& name) { return said.contains('@' + name); });
    };
    if (!std::ranges::any_of(settings_.bots(), isCalled))
        return;
    const QString text = '@' + line["username"].toString() + ' ' +
                         answers[QRandomGenerator::global()->bounded(answers.size())];
    // The text is settled now, the speaker only after the wait: if the bot has been sent away by
    // then, nothing is said.
    QTimer::singleShot(thinkingMs, this, [this, roomId, text] {
        if (const auto present = sockets_.visitor(roomId))
            sockets_.say(roomId, *present, text);
    });
}
