/*
 * Keeps the WebSocket of one chat open: it gets a token, builds the address, connects, and passes
 * on what arrives as JSON objects. A failed attempt and a lost connection both end in fail(),
 * which starts the timer that calls open() again. A second timer sends a ping when nothing has
 * arrived for a while.
 */
#include "app/social/messaging/private_chat_socket.h"

#include "app/core/service_socket.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

constexpr milliseconds retryDelay = 3s;

} // namespace

PrivateChatSocket::PrivateChatSocket(AppContext& context, qint64 chatId)
    : session_(context.get<AuthSession>())
    , api_(context.get<ApiClient>())
    , chatId_(chatId)
    , socket_(context.get<Clock>())
    , retry_(context.get<Clock>(), [this] { open(); })
    , silence_(context.get<Clock>(), [this] {
        // Starts itself again, so pings go on for as long as the silence lasts.
        socket_.ping();
        silence_.once(longSilence);
    }) {
    connect(&socket_, &Socket::received, this, &PrivateChatSocket::receive);
    connect(&socket_, &Socket::lost, this, [this](const SocketError& reason) {
        emit lost();
        fail(reason);
    });
}

Task<> PrivateChatSocket::open() {
    if (isConnecting_ || isConnected())
        co_return;
    // Set before the first wait, so that a second call made meanwhile returns at once.
    isConnecting_ = true;
    retry_.stop();
    emit stateChanged();
    try {
        // Any request as the user gets a new one.
        if (std::exchange(isTokenRefused_, false))
            co_await session_.refreshUserInfo();
        const std::optional<QString> token = co_await session_.validToken();
        // Being signed out counts as a failure too and is tried again after the delay.
        if (!token)
            throw Failure(QStringLiteral("未登录"));
        const QString path = QStringLiteral("/api/social/chat/%1/ws").arg(chatId_);
        const QString address = serviceSocketUrl(api_.baseUrl(), path, *token);
        logLine(QStringLiteral("连接WebSocket: ") + redactTokens(address));
        co_await socket_.open(address);
    } catch (const Failure& failure) {
        fail(failure);
        co_return;
    }
    isConnecting_ = false;
    silence_.once(longSilence);
    emit stateChanged();
}

void PrivateChatSocket::receive(const QString& text) {
    // Any text shows that the connection lives, even one that is dropped below.
    silence_.once(longSilence);
    const std::optional<Json> frame = parseJson(text);
    if (!frame || !frame->is_object())
        return;
    logLine(QStringLiteral("处理WebSocket消息: ") + textAt(*frame, "type"));
    emit received(*frame);
}

void PrivateChatSocket::fail(const Failure& reason) {
    logLine(QStringLiteral("WebSocket连接失败: ") + redactTokens(reason.message()));
    // Set anew by each failure, so only the latest one decides whether the next attempt refreshes
    // the token.
    isTokenRefused_ = isTokenRefusal(reason);
    isConnecting_ = false;
    silence_.stop();
    retry_.once(retryDelay);
    emit stateChanged();
}
