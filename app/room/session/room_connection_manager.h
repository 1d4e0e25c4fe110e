#pragma once

#include "app/core/auth_session.h"
#include "app/room/session/room_socket.h"
#include "app/room/session/room_state.h"

enum class ResumeConnectionAction { trustConnection, forceReconnect };
/// After the machine slept or the application was away: whether the connection can still be believed in.
ResumeConnectionAction decideResumeAction(std::optional<QDateTime> lastMessageAt, const QDateTime& now,
                                          RoomConnectionStatus status);

/// Keeps a room connected: reconnects by itself after a break, notices a line that went dead in silence, and
/// a machine that was asleep. Says in the room's state how it stands.
class RoomConnectionManager : public QObject {
    Q_OBJECT

public:
    static constexpr int maxAttempts = 10;

    RoomConnectionManager(Clock& clock, AuthSession& session, ApiClient& api, RoomSocket& socket,
                          RoomState& state);

    Task<> connectRoom(bool isReconnect = false);
    /// The person asks for it.
    void retryConnection();
    /// For good.
    void stop();
    /// The application is back from wherever it was.
    void onAppResumed();

signals:
    void frameReceived(const QString& text);
    /// The connection held through a time away; only what happened meanwhile may be missing.
    void trusted();
    /// There is nothing to reconnect to: the room is no more, or not for this person. The text says which.
    void shutOut(const QString& reason);

private:
    void onFrame(const QString& text);
    void onConnectionLost(const Failure& reason);
    void setConnectionStatus(RoomConnectionStatus status, bool showReconnect,
                             std::optional<int> attempts = {});
    void watchForSleep();

    Clock& clock_;
    AuthSession& session_;
    ApiClient& api_;
    RoomSocket& socket_;
    RoomState& state_;
    int generation_ = 0;
    int attempts_ = 0;
    /// Nothing has come yet over a connection that replaces a lost one.
    bool isRestored_ = false;
    /// The service did not take the access token, whatever this machine's clock says of it.
    bool isTokenRefused_ = false;
    std::optional<QDateTime> lastMessageAt_;
    QDateTime lastTick_;
    Timer reconnect_;
    Timer silence_;
    Timer tick_;
};
