#pragma once

#include "app/core/auth_session.h"
#include "platform/socket/socket.h"

/// The connection of one private chat. It comes back by itself, every three seconds, until it is destroyed.
class PrivateChatSocket : public QObject {
    Q_OBJECT

public:
    PrivateChatSocket(AppContext& context, qint64 chatId);

    /// Nothing happens while one is there or on its way.
    Task<> open();
    bool isConnected() const { return socket_.state() == Socket::State::Connected; }
    bool isConnecting() const { return isConnecting_; }
    bool send(const Json& frame) { return socket_.send(jsonText(frame)); }

signals:
    void stateChanged();
    /// An object with a "type".
    void received(const Json& frame);
    void lost();

private:
    void receive(const QString& text);
    void fail(const Failure& reason);

    AuthSession& session_;
    ApiClient& api_;
    qint64 chatId_;
    Socket socket_;
    Timer retry_;
    Timer silence_;
    bool isConnecting_ = false;
    /// The service did not take the access token, whatever this machine's clock says of it.
    bool isTokenRefused_ = false;
};
