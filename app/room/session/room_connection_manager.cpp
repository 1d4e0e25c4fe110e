/*
 * Takes the room's socket through its states and writes them into the room state. Each attempt and
 * each break raises a generation number, and an attempt that finds another number after waiting
 * gives up, so a newer attempt or a stop wins over an older one. A lost connection comes back
 * through a timer with growing pauses, a quiet one is pinged, and a regular tick notices that the
 * machine slept. The count of attempts starts over with the first frame or a retry, not with the
 * mere opening of a socket. After stop nothing connects again.
 */
#include "app/room/session/room_connection_manager.h"

#include "app/core/service_socket.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

constexpr milliseconds tickInterval = 5s;
/// What an owner does over a dead line reaches nobody, so one that is quiet is soon asked for a sign of life.
constexpr milliseconds quietTime = 5s;

/// What the service closes all sockets of a room with that its owner has deleted.
constexpr int roomGoneCode = 4404;
/// And that of somebody who is no member, or no longer.
constexpr int notMemberCode = 4403;

using Status = RoomConnectionStatus;

} // namespace

ResumeConnectionAction decideResumeAction(std::optional<QDateTime> lastMessageAt, const QDateTime& now,
                                          RoomConnectionStatus status) {
    // Both are needed: the status may still say connected after a sleep in which the line died. If
    // no message has ever come, the connection does not count as fresh.
    const bool isFresh = lastMessageAt && lastMessageAt->msecsTo(now) < longSilence.count();
    return status == Status::connected && isFresh ? ResumeConnectionAction::trustConnection
                                                  : ResumeConnectionAction::forceReconnect;
}

RoomConnectionManager::RoomConnectionManager(Clock& clock, AuthSession& session, ApiClient& api,
                                             RoomSocket& socket, RoomState& state)
    : clock_(clock)
    , session_(session)
    , api_(api)
    , socket_(socket)
    , state_(state)
    , lastTick_(clock.now())
    , reconnect_(clock,
                 [this] {
                     logLine(QStringLiteral("开始第 %1 次重连尝试").arg(++attempts_));
                     connectRoom(true);
                 })
    , silence_(clock,
               [this] {
                   // The timer arms itself again, so a ping goes out every 5 s until a frame
                   // starts the wait anew.
                   socket_.ping();
                   silence_.once(quietTime);
               })
    , tick_(clock, [this] { watchForSleep(); }) {
    connect(&socket_, &RoomSocket::frameReceived, this, &RoomConnectionManager::onFrame);
    connect(&socket_, &RoomSocket::connectionLost, this, &RoomConnectionManager::onConnectionLost);
    tick_.every(tickInterval);
}

Task<> RoomConnectionManager::connectRoom(bool isReconnect) {
    const Status status = state_.view().connectionStatus;
    // A call during reconnecting or disconnected goes on. If an older attempt is still waiting
    // then, the new generation retires it.
    if (status == Status::connecting || status == Status::connected || status == Status::disposed)
        co_return;
    const int mine = ++generation_;
    reconnect_.stop();
    if (isReconnect)
        setConnectionStatus(Status::reconnecting, !state_.isInBackground);
    else
        setConnectionStatus(Status::connecting, false);
    try {
        // Any request as the user gets a new one.
        if (std::exchange(isTokenRefused_, false))
            co_await session_.refreshUserInfo();
        const std::optional<QString> token = co_await session_.validToken();
        if (mine != generation_)
            co_return;
        if (!token || session_.username().isEmpty())
            throw Failure(QStringLiteral("未登录"));
        co_await socket_.connectTo(api_.baseUrl(), state_.code(), *token, session_.username());
    } catch (const Failure& error) {
        // The failure of a retired attempt is dropped. Otherwise it would plan a reconnect beside
        // the current attempt.
        if (mine == generation_)
            onConnectionLost(error);
        co_return;
    }
    if (mine != generation_)
        co_return;
    logLine(QStringLiteral("WebSocket连接和监听设置完成"));
    // Only noted here; onFrame tells the user once something has really arrived.
    isRestored_ = isReconnect;
    silence_.once(quietTime);
    setConnectionStatus(Status::connected, false, 0);
    // Comes last, so that those who send on opening, as RoomPage does, find the status already at
    // connected.
    emit socket_.opened();
}

void RoomConnectionManager::onFrame(const QString& text) {
    lastMessageAt_ = clock_.now();
    silence_.once(quietTime);
    attempts_ = 0;
    // A service that lets somebody in only to send him away again restores nothing.
    if (std::exchange(isRestored_, false) && !state_.isInBackground)
        state_.showRoomNotice(QStringLiteral("已恢复同步"), QStringLiteral("sync"),
                              QStringLiteral("success"));
    emit frameReceived(text);
}

void RoomConnectionManager::onConnectionLost(const Failure& reason) {
    logLine(QStringLiteral("WebSocket连接失败: ") + redactTokens(reason.message()));
    const auto* error = dynamic_cast<const SocketError*>(&reason);
    isTokenRefused_ = isTokenRefusal(reason);
    // These two codes are final. The socket is reported lost, everything stops, and no reconnect
    // is planned. A deleted room has its own text; for a non-member the close reason is shown, or
    // the error's message if there is none.
    if (error && (error->code() == roomGoneCode || error->code() == notMemberCode)) {
        const QString words = error->reason().isEmpty() ? error->message() : error->reason();
        const QString text = error->code() == roomGoneCode ? QStringLiteral("房间已删除") : words;
        emit socket_.lost();
        stop();
        emit shutOut(text);
        return;
    }
    ++generation_;
    silence_.stop();
    emit socket_.lost();
    // Ten attempts without a single frame end the automatic ones. From then on it takes
    // retryConnection, called by the person or on coming back to the application.
    if (attempts_ >= maxAttempts) {
        logLine(QStringLiteral("已达到最大重连次数，停止自动重连"));
        setConnectionStatus(Status::disconnected, true, attempts_);
        return;
    }
    setConnectionStatus(Status::reconnecting, !state_.isInBackground, attempts_);
    // Grows by 3 s with each attempt since the last frame: 3 s after the first break, 6 s after
    // the next, 30 s before the tenth.
    const milliseconds delay = std::min<milliseconds>((attempts_ + 1) * 3s, 30s);
    logLine(QStringLiteral("计划在 %1 秒后进行第 %2 次重连").arg(delay / 1s).arg(attempts_ + 1));
    reconnect_.once(delay);
}

void RoomConnectionManager::retryConnection() {
    if (state_.view().connectionStatus == Status::disposed)
        return;
    attempts_ = 0;
    // Needed before connectRoom, which returns at once while the status is connecting or
    // connected.
    setConnectionStatus(Status::disconnected, false, 0);
    connectRoom(true);
}

void RoomConnectionManager::stop() {
    // Raised before the socket closes, so that an attempt still waiting finds itself outdated and
    // reports nothing.
    ++generation_;
    reconnect_.stop();
    silence_.stop();
    tick_.stop();
    socket_.close();
    setConnectionStatus(Status::disposed, false);
}

void RoomConnectionManager::onAppResumed() {
    const Status status = state_.view().connectionStatus;
    if (decideResumeAction(lastMessageAt_, clock_.now(), status) == ResumeConnectionAction::trustConnection) {
        logLine(QStringLiteral("应用恢复：WebSocket 连接新鲜，仅请求快照校准"));
        emit trusted();
        return;
    }
    logLine(QStringLiteral("应用恢复：WebSocket 可能已失效，强制重连"));
    socket_.close();
    // Judged by the status from before the close: only those who had a connection are told of its
    // loss.
    if (status == Status::connected)
        emit socket_.lost();
    retryConnection();
}

void RoomConnectionManager::setConnectionStatus(Status status, bool showReconnect,
                                                std::optional<int> attempts) {
    state_.update([&](RoomPlaybackState& view) {
        view.connectionStatus = status;
        view.showReconnect = showReconnect;
        // Without a number the one already shown stays.
        view.reconnectAttempts = attempts.value_or(view.reconnectAttempts);
    });
}

void RoomConnectionManager::watchForSleep() {
    const QDateTime last = std::exchange(lastTick_, clock_.now());
    // Ticks normally come 5 s apart. A gap longer than that plus longSilence means the timer
    // itself stood still, as in a sleep of the machine.
    if (last.msecsTo(lastTick_) > (tickInterval + longSilence).count())
        onAppResumed();
}
