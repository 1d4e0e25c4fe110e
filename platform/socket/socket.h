#pragma once

#include "platform/clock/clock.h"

#include <deque>

class QWebSocket;

/// Why a connection did not come about, or how it ended.
class SocketError : public Failure {
public:
    enum class Kind {
        Refused,     ///< the server answered and declined; the code is its HTTP status, 0 when unknown
        Unreachable, ///< nobody answered in time, or the line broke
        Closed,      ///< the other side closed; the code is the one it gave
    };
    SocketError(Kind kind, int code, const QString& reason);

    Kind kind() const { return kind_; }
    int code() const { return code_; }
    /// In the words of the other side, if it gave any.
    const QString& reason() const { return reason_; }

private:
    Kind kind_;
    int code_;
    QString reason_;
};

/// A WebSocket for text, owned by whoever talks through it, on the UI thread. It can be opened again and
/// again; nothing of an earlier connection is delivered once the next is being opened. When to try again
/// is its owner's decision.
///
///     co_await socket.open(address);
///     socket.send(greeting);
class Socket : public QObject {
    Q_OBJECT

public:
    enum class State { Closed, Connecting, Connected };

    explicit Socket(Clock& clock, QObject* parent = nullptr);
    ~Socket() override;

    /// Done when the handshake has succeeded, from where on the socket is connected. Throws SocketError;
    /// Cancelled when it was closed or opened anew meanwhile.
    Task<> open(QString url, milliseconds limit = 20s);
    /// Says good-bye. lost() is not emitted.
    void close(int code = 1000, const QString& reason = {});

    /// False when there is no connection to send it on.
    bool send(const QString& text);
    /// Asks the other side for a sign of life. The connection is lost when none comes within the limit.
    void ping(milliseconds limit = 10s);
    /// Has the other side answer, to know delay() better. Nothing happens when no answer comes.
    void measureDelay();
    /// How long a text is on its way: half of the quickest of the last answers. 0 before the first.
    milliseconds delay() const;

    State state() const { return state_; }

signals:
    void received(const QString& text);
    /// A connection has ended that was open, and not by close().
    void lost(const SocketError& reason);

private:
    void listenTo(QWebSocket* connection);
    void watch();
    void hurryToNextAddress();
    void fail(const SocketError& error);
    SocketError connectError() const;
    /// Parts from the connection, which is not heard any more and goes soon.
    QWebSocket* release();

    State state_ = State::Closed;
    QWebSocket* connection_ = nullptr;
    std::optional<Completer<>> opening_;
    Timer limit_;
    Timer watching_;
    bool hadOwnAddress_ = false;
    Clock& clock_;
    std::deque<milliseconds> answers_;
};
