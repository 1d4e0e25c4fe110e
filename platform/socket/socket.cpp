#include "platform/socket/socket.h"

#include "platform/text/url_text.h"

#include <QHostAddress>
#include <QRegularExpression>
#include <QTcpSocket>
#include <QTimer>
#include <QWebSocket>

namespace {

constexpr size_t answersKept = 10;
constexpr milliseconds patienceWithAddress = 4s;

QString messageOf(SocketError::Kind kind, int code, const QString& reason) {
    QString text = kind == SocketError::Kind::Refused  ? QStringLiteral("服务器拒绝了连接")
                   : kind == SocketError::Kind::Closed ? QStringLiteral("服务器关闭了连接")
                                                       : QStringLiteral("网络连接失败");
    if (code)
        text += " (" + QString::number(code) + ')';
    // The reason may quote the address.
    return reason.isEmpty() ? text : text + ": " + redactTokens(reason);
}

} // namespace

SocketError::SocketError(Kind kind, int code, const QString& reason)
    : Failure(messageOf(kind, code, reason))
    , kind_(kind)
    , code_(code)
    , reason_(reason) {}

Socket::Socket(Clock& clock, QObject* parent)
    : QObject(parent)
    , limit_(clock,
             [this] {
                 fail({SocketError::Kind::Unreachable, 0, QStringLiteral("没有响应")});
             })
    , watching_(clock, [this] { watch(); })
    , clock_(clock) {}

Socket::~Socket() { close(QWebSocketProtocol::CloseCodeGoingAway); }

Task<> Socket::open(QString url, milliseconds limit) {
    close();
    opening_.emplace();
    const Task<> opened = opening_->task();
    state_ = State::Connecting;
    limit_.once(limit);
    watching_.every(500ms);
    connection_ = new QWebSocket;
    listenTo(connection_);
    connection_->open(QUrl(url));
    return opened;
}

void Socket::listenTo(QWebSocket* connection) {
    connect(connection, &QWebSocket::connected, this, [this] {
        limit_.stop();
        state_ = State::Connected;
        // Behind a proxy it never is.
        hadOwnAddress_ = isOwnAddress(connection_->localAddress());
        watching_.every(2s);
        std::exchange(opening_, std::nullopt)->complete();
    });
    connect(connection, &QWebSocket::textMessageReceived, this, &Socket::received);
    connect(connection, &QWebSocket::pong, this, [this](quint64, const QByteArray& sentAt) {
        limit_.stop();
        if (sentAt.isEmpty())
            return;
        answers_.push_back(clock_.elapsed() - milliseconds(sentAt.toLongLong()));
        if (answers_.size() > answersKept)
            answers_.pop_front();
    });
    connect(connection, QOverload<QAbstractSocket::SocketError>::of(&QWebSocket::error), this, [this] {
        fail(state_ == State::Connecting
                 ? connectError()
                 : SocketError(SocketError::Kind::Unreachable, 0, connection_->errorString()));
    });
    connect(connection, &QWebSocket::disconnected, this, [this] {
        // Before the handshake the error follows, and says more.
        if (state_ == State::Connected)
            fail({SocketError::Kind::Closed, connection_->closeCode(), connection_->closeReason()});
    });
}

void Socket::watch() {
    if (state_ == State::Connecting)
        hurryToNextAddress();
    else if (hadOwnAddress_ && !isOwnAddress(connection_->localAddress()))
        fail({SocketError::Kind::Unreachable, 0, QStringLiteral("网络已更换")});
}

/// Qt gives each address of a host half a minute. Where IPv6 has addresses but leads nowhere, those that work
/// would never have their turn.
void Socket::hurryToNextAddress() {
    for (const QTcpSocket* attempt : connection_->findChildren<QTcpSocket*>())
        for (QTimer* patience : attempt->findChildren<QTimer*>(Qt::FindDirectChildrenOnly))
            if (patience->isActive() && patience->intervalAsDuration() > patienceWithAddress)
                patience->start(patienceWithAddress);
}

SocketError Socket::connectError() const {
    // The status of a refusal is only to be had from the text.
    static const QRegularExpression refusal("status code: (\\d+)");
    const QString reason = connection_->errorString();
    const auto match = refusal.match(reason);
    if (match.hasMatch())
        return {SocketError::Kind::Refused, match.captured(1).toInt(), {}};
    return {SocketError::Kind::Unreachable, 0, reason};
}

void Socket::fail(const SocketError& error) {
    const auto opening = std::exchange(opening_, std::nullopt);
    release();
    if (opening)
        opening->fail(error);
    else
        emit lost(error);
}

void Socket::close(int code, const QString& reason) {
    const bool wasConnected = state_ == State::Connected;
    QWebSocket* connection = release();
    if (wasConnected)
        connection->close(QWebSocketProtocol::CloseCode(code), reason);
}

QWebSocket* Socket::release() {
    limit_.stop();
    watching_.stop();
    opening_.reset();
    answers_.clear();
    state_ = State::Closed;
    if (connection_) {
        connection_->disconnect(this);
        connection_->deleteLater();
    }
    return std::exchange(connection_, nullptr);
}

bool Socket::send(const QString& text) {
    return state_ == State::Connected && connection_->sendTextMessage(text) >= 0;
}

void Socket::ping(milliseconds limit) {
    if (state_ != State::Connected)
        return;
    // Asked again, it has no more time.
    if (!limit_.isActive())
        limit_.once(limit);
    connection_->ping();
}

void Socket::measureDelay() {
    if (state_ == State::Connected)
        connection_->ping(QByteArray::number(qint64(clock_.elapsed().count())));
}

milliseconds Socket::delay() const {
    return answers_.empty() ? 0ms : *std::min_element(answers_.begin(), answers_.end()) / 2;
}
