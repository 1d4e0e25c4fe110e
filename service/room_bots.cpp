#include "service/room_bots.h"

namespace {

const QList<QPair<QString, QString>> bots{{"1", QStringLiteral("影评人老周")}, {"2", QStringLiteral("小舟")}};

} // namespace

RoomBots::RoomBots(HttpServer& server, Sessions& sessions)
    : sessions_(sessions) {
    server.route("GET", "/rooms/{}/bot", this, &RoomBots::status);
    server.route("POST", "/rooms/{}/bot/summon", this, &RoomBots::summon);
    server.route("POST", "/rooms/{}/bot/end", this, &RoomBots::end);
}

Reply RoomBots::status(Request request) {
    sessions_.user(request);
    const QString present = present_.value(request.arguments[0]);
    QJsonArray candidates;
    for (const auto& [id, name] : bots)
        candidates.append(QJsonObject{{"id", id}, {"name", name}});
    return QJsonObject{{"data", QJsonObject{{"occupied", !present.isEmpty()},
                                            {"active", !present.isEmpty()},
                                            {"can_summon", present.isEmpty()},
                                            {"can_end", !present.isEmpty()},
                                            {"bot_name", present},
                                            {"candidates", candidates}}}};
}

Reply RoomBots::summon(Request request) {
    sessions_.user(request);
    const QString wanted = request.json()["bot_id"].toString(bots.first().first);
    for (const auto& [id, name] : bots)
        if (id == wanted) {
            present_[request.arguments[0]] = name;
            return QJsonObject{{"data", QJsonObject()}};
        }
    throw Refusal(404, QStringLiteral("没有这个 Bot"));
}

Reply RoomBots::end(Request request) {
    sessions_.user(request);
    present_.remove(request.arguments[0]);
    return QJsonObject{{"data", QJsonObject()}};
}
