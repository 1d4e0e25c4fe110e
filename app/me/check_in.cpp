#include "app/me/check_in.h"

#include "platform/text/date_text.h"
#include "platform/text/log.h"

#include <QGuiApplication>

namespace {

constexpr qsizetype mostRows = 10;

QString asPoints(qint64 points) {
    return points > 0 ? QStringLiteral("+%1").arg(points) : QString::number(points);
}

QString timeIn(const Json& record, const char* key, const char* format) {
    const auto time = tryParseDateTime(textAt(record, key));
    return time ? time->toString(QLatin1String(format)) : QString();
}

} // namespace

CheckIn::CheckIn(AuthSession& session, Clock& clock, Preferences& preferences)
    : session_(session)
    , clock_(clock)
    , preferences_(preferences)
    , minutes_(clock, [this] { followDay(); }) {
    connect(&session, &AuthSession::changed, this, [this] {
        if (session_.userId() == userId_)
            return;
        const bool wasShown = isLoaded() || isLoading_;
        isLoading_ = false;
        status_ = nullptr;
        transactions_ = Json::array();
        startDay();
        if (wasShown && session_.userId() != 0)
            refresh();
    });
    connect(qGuiApp, &QGuiApplication::applicationStateChanged, this, [this](Qt::ApplicationState state) {
        if (state == Qt::ApplicationActive)
            refreshWhenOld();
    });
    startDay();
    minutes_.every(1min);
}

void CheckIn::followDay() {
    if (day_ == today())
        return;
    startDay();
    refresh();
}

void CheckIn::refreshWhenOld() {
    if (answeredAt_.isValid() && answeredAt_.secsTo(clock_.now()) > 3600)
        refresh();
}

void CheckIn::startDay() {
    day_ = today();
    userId_ = session_.userId();
    isDone_.reset();
    if (userId_ != 0 && preferences_.text(cacheKey()) == today())
        isDone_ = true;
    emit changed();
}

void CheckIn::setDone(bool isDone) {
    isDone_ = isDone;
    if (isDone)
        preferences_.set(cacheKey(), today());
    else
        preferences_.remove(cacheKey());
}

Task<Json> CheckIn::ask(QString path, QString method) {
    const ApiBody body = method == "POST" ? ApiBody(Json::object()) : ApiBody();
    const HttpReply reply = co_await session_.sendAuthorized(path, method, body);
    const Json answer = reply.json().value_or(Json());
    if (reply.status != 200 || intAt(answer, "code") != 1)
        throw CheckInRefused(textAt(answer, "detail"));
    co_return answer;
}

Task<> CheckIn::refresh() {
    if (!session_.isSignedIn())
        co_return;
    isLoading_ = true;
    emit changed();
    try {
        const Json answer = co_await latest_(ask(QStringLiteral("/api/check_in/status")));
        status_ = objectAt(answer, "data");
        errorText_.clear();
        answeredAt_ = clock_.now();
        setDone(valueAt(status_, "checked_in_today") == Json(true));
    } catch (const Cancelled&) {
        throw;
    } catch (const Failure& failure) {
        errorText_ = failure.message().isEmpty() ? QStringLiteral("请稍后再试") : failure.message();
        logLine(QStringLiteral("加载签到状态失败: ") + errorText_);
    }
    isLoading_ = false;
    emit changed();
    co_await loadTransactions();
}

Task<> CheckIn::loadTransactions() {
    try {
        const Json answer = co_await ask(QStringLiteral("/api/check_in/transactions?limit=20"));
        transactions_ = listAt(objectAt(answer, "data"), "transactions");
        emit changed();
    } catch (const Failure& failure) {
        logLine(QStringLiteral("加载交易记录失败: ") + failure.message());
    }
}

Task<QString> CheckIn::checkIn() {
    if (isCheckingIn_)
        throw Cancelled();
    isCheckingIn_ = true;
    emit changed();
    const Finally done(this, [this] {
        isCheckingIn_ = false;
        emit changed();
    });
    const Json answer = co_await ask(QStringLiteral("/api/check_in/daily"), QStringLiteral("POST"));
    setDone(true);
    emit changed();
    refresh();
    session_.refreshUserInfo();
    co_return textAt(answer, "msg", QStringLiteral("打卡成功！"));
}

QVariantList CheckIn::recentCheckIns() const {
    QVariantList rows;
    for (const Json& record : listAt(status_, "recent_check_ins"))
        if (rows.size() < mostRows)
            rows.append(QVariantMap{{"icon", "check_circle"},
                                    {"title", timeIn(record, "date", "yyyy-MM-dd")},
                                    {"subtitle", ""},
                                    {"points", QStringLiteral("+%1").arg(intAt(record, "points"))}});
    return rows;
}

QVariantList CheckIn::transactions() const {
    QVariantList rows;
    for (const Json& record : transactions_) {
        const qint64 points = intAt(record, "points_change");
        if (rows.size() < mostRows)
            rows.append(QVariantMap{{"icon", points > 0 ? "add_circle" : "remove_circle"},
                                    {"title", textAt(record, "description")},
                                    {"subtitle", timeIn(record, "time", "MM-dd HH:mm")},
                                    {"points", asPoints(points)}});
    }
    return rows;
}
