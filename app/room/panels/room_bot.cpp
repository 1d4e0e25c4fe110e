#include "app/room/panels/room_bot.h"

#include "app/core/auth_session.h"
#include "app/core/navigator.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

QString idOf(const QVariant& candidate) { return candidate.toMap()["id"].toString(); }

} // namespace

RoomBot::RoomBot(AppContext& context, QString roomCode)
    : session_(context.get<AuthSession>())
    , navigator_(context.get<Navigator>())
    , roomCode_(std::move(roomCode)) {}

QString RoomBot::address(const char* action) const {
    return QStringLiteral("/rooms/%1/bot%2").arg(pathSegment(roomCode_), QLatin1String(action));
}

QString RoomBot::title() const {
    if (!isOccupied())
        return QStringLiteral("召唤 Bot");
    const QString name = textAt(status_, "bot_name");
    return (name.isEmpty() ? QStringLiteral("Bot") : name) + QStringLiteral(" 已在房间");
}

QString RoomBot::subtitle() const {
    return isActive() ? QStringLiteral("临时驻留中") : QStringLiteral("让 Bot 进入房间并回复 @");
}

bool RoomBot::canAct() const { return !isBusy_ && says(isOccupied() ? "can_end" : "can_summon"); }

void RoomBot::act() {
    if (!canAct())
        return;
    if (isOccupied())
        endBotStay();
    else
        summonBot();
}

void RoomBot::setBusy(bool isBusy) {
    isBusy_ = isBusy;
    emit changed();
}

Task<> RoomBot::loadBotStatus() {
    try {
        const HttpReply reply = co_await session_.sendAuthorized(address());
        const auto answer = reply.json();
        if (reply.status != 200 || !answer || !valueAt(*answer, "data").is_object())
            co_return;
        status_ = valueAt(*answer, "data");
        emit changed();
    } catch (const Failure& failure) {
        logLine(QStringLiteral("加载房间 Bot 状态失败: ") + failure.message());
    }
}

void RoomBot::onMemberChanged(const QString& name) {
    const auto isBot = [&](const Json& candidate) { return textAt(candidate, "name").trimmed() == name; };
    if (textAt(status_, "bot_name") == name || std::ranges::any_of(listAt(status_, "candidates"), isBot))
        loadBotStatus();
}

Task<> RoomBot::summonBot() {
    const QVariantList candidates = jsonToVariant(listAt(status_, "candidates")).toList();
    QString id;
    if (candidates.size() == 1) {
        id = idOf(candidates.first());
    } else if (candidates.size() > 1) {
        const QVariantMap arguments{{"candidates", candidates}};
        const QVariant chosen = co_await navigator_.open(QStringLiteral("BotSummonSheet"), arguments);
        if (!chosen.isValid())
            co_return;
        id = chosen.toString();
    }
    co_await summonRoomBot(id);
}

Task<> RoomBot::summonRoomBot(QString id) {
    Json body = Json::object();
    if (!id.isEmpty())
        body["bot_id"] = id;
    return request("/summon", std::move(body), QStringLiteral("召唤 Bot 失败"),
                   QStringLiteral("Bot 已进入房间"), QStringLiteral("smart_toy"));
}

Task<> RoomBot::endBotStay() {
    return request("/end", Json(), QStringLiteral("结束 Bot 驻留失败"), QStringLiteral("Bot 已结束驻留"),
                   QStringLiteral("logout"));
}

Task<> RoomBot::request(const char* action, Json body, QString fallback, QString success, QString icon) {
    if (isBusy_)
        co_return;
    setBusy(true);
    const Finally done(this, [this] { setBusy(false); });
    try {
        const ApiBody sent = body.is_null() ? ApiBody() : ApiBody(body);
        const HttpReply reply = co_await session_.sendAuthorized(address(action), "POST", sent);
        if (reply.status != 200)
            throw Failure(extractErrorDetail(reply, fallback));
        emit noticed(success, icon, QStringLiteral("success"));
        co_await loadBotStatus();
    } catch (const Failure& failure) {
        emit noticed(failure.message(), QStringLiteral("error"), QStringLiteral("error"));
    }
}
