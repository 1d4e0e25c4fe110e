#include "platform/socket/socket.h"
#include "tests/support/dead_socket.h"
#include "tests/support/wait_for.h"

#include <QTcpServer>
#include <QTcpSocket>
#include <QThread>
#include <QWebSocket>
#include <QWebSocketServer>
#include <gtest/gtest.h>

class SocketTest : public testing::Test {
protected:
    SocketTest() {
        server.listen(QHostAddress::LocalHost);
        QObject::connect(&socket, &Socket::received, &socket, [this](const QString& text) { heard += text; });
        QObject::connect(&socket, &Socket::lost, &socket,
                         [this](const SocketError& error) { losses += error; });
    }

    /// Opens a connection and gives the server's end of it.
    std::unique_ptr<QWebSocket> open() {
        waitFor(socket.open(server.serverUrl().toString() + "/?token=abc"));
        waitUntil([this] { return server.hasPendingConnections(); });
        return std::unique_ptr<QWebSocket>(server.nextPendingConnection());
    }

    TestClock clock;
    QWebSocketServer server{"test", QWebSocketServer::NonSecureMode};
    Socket socket{clock};
    QStringList heard;
    QList<SocketError> losses;
};

TEST_F(SocketTest, TalksAndTellsHowItEnded) {
    EXPECT_FALSE(socket.send("too early"));
    auto peer = open();
    EXPECT_EQ(socket.state(), Socket::State::Connected);
    QString said;
    QObject::connect(peer.get(), &QWebSocket::textMessageReceived, [&](const QString& text) { said = text; });
    EXPECT_TRUE(socket.send("你好"));
    peer->sendTextMessage("welcome");
    EXPECT_TRUE(waitUntil([&] { return said == "你好" && heard == QStringList("welcome"); }));

    peer->close(QWebSocketProtocol::CloseCode(4001), "room is closed");
    ASSERT_TRUE(waitUntil([&] { return losses.size() == 1; }));
    EXPECT_EQ(losses[0].kind(), SocketError::Kind::Closed);
    EXPECT_EQ(losses[0].code(), 4001);
    EXPECT_EQ(socket.state(), Socket::State::Closed);

    peer = open();
    peer->abort();
    ASSERT_TRUE(waitUntil([&] { return losses.size() == 2; }));
    EXPECT_EQ(losses[1].kind(), SocketError::Kind::Unreachable);

    peer = open();
    socket.close(4002, "bye");
    EXPECT_TRUE(waitUntil([&] { return peer->state() == QAbstractSocket::UnconnectedState; }));
    EXPECT_EQ(int(peer->closeCode()), 4002);
    EXPECT_EQ(peer->closeReason(), "bye");
    EXPECT_EQ(losses.size(), 2);
}

TEST_F(SocketTest, KnowsHowLongATextIsOnItsWay) {
    SystemClock time;
    Socket measured(time);
    measured.measureDelay();
    waitFor(measured.open(server.serverUrl().toString()));
    waitUntil([this] { return server.hasPendingConnections(); });
    const std::unique_ptr<QWebSocket> peer(server.nextPendingConnection());
    EXPECT_EQ(measured.delay(), 0ms);
    measured.measureDelay();
    // Both ends live in this thread.
    QThread::msleep(200);
    ASSERT_TRUE(waitUntil([&] { return measured.delay() >= 100ms; }));
    measured.measureDelay();
    EXPECT_TRUE(waitUntil([&] { return measured.delay() < 100ms; })) << "the quickest answer counts";
}

TEST_F(SocketTest, DeliversNothingOfAnEarlierConnection) {
    const auto first = open();
    first->sendTextMessage("stale");
    first->flush();
    const Task<> replaced = socket.open(server.serverUrl().toString());
    const auto second = open();
    EXPECT_THROW(waitFor(replaced), Cancelled);
    second->sendTextMessage("fresh");
    EXPECT_TRUE(waitUntil([&] { return !heard.isEmpty(); }));
    EXPECT_EQ(heard, QStringList("fresh"));
    EXPECT_TRUE(losses.isEmpty());
}

TEST_F(SocketTest, SaysWhyItDidNotConnect) {
    QTcpServer plain;
    plain.listen(QHostAddress::LocalHost);
    QByteArray answer;
    QObject::connect(&plain, &QTcpServer::newConnection, &plain, [&] {
        auto* peer = plain.nextPendingConnection();
        QObject::connect(peer, &QTcpSocket::readyRead, peer, [peer, &answer] {
            peer->write(answer);
            if (!answer.isEmpty())
                peer->disconnectFromHost();
        });
    });
    const QString url = QString("ws://127.0.0.1:%1/?token=abc").arg(plain.serverPort());
    const auto errorOf = [](Task<> opening) {
        try {
            waitFor(std::move(opening));
        } catch (const SocketError& error) {
            EXPECT_FALSE(error.message().contains("abc"));
            return std::pair(error.kind(), error.code());
        }
        return std::pair(SocketError::Kind::Closed, -1);
    };
    answer = "HTTP/1.1 403 Forbidden\r\nContent-Length: 0\r\n\r\n";
    EXPECT_EQ(errorOf(socket.open(url)), std::pair(SocketError::Kind::Refused, 403));
    const auto unreachable = std::pair(SocketError::Kind::Unreachable, 0);
    EXPECT_EQ(errorOf(socket.open("ws://127.0.0.1:1/?token=abc")), unreachable);
    EXPECT_EQ(errorOf(socket.open("http://127.0.0.1/?token=abc")), unreachable);

    answer.clear();
    const Task<> silent = socket.open(url, 20s);
    clock.advance(19s);
    EXPECT_EQ(socket.state(), Socket::State::Connecting);
    clock.advance(1s);
    EXPECT_EQ(errorOf(silent), unreachable);
    EXPECT_TRUE(losses.isEmpty());
}

TEST_F(SocketTest, GivesUpAnAddressThatLeadsNowhereForTheNext) {
    QTcpServer nowhere;
    nowhere.listen(QHostAddress::LocalHost);
    makeDead(nowhere.socketDescriptor());
    SystemClock time;
    Socket hurried(time);
    EXPECT_THROW(waitFor(hurried.open(QString("ws://127.0.0.1:%1").arg(nowhere.serverPort())), 10000),
                 SocketError);
}

TEST_F(SocketTest, IsLostWhenAPingStaysUnanswered) {
    const auto peer = open();
    QObject::connect(peer.get(), &QWebSocket::textMessageReceived, peer.get(), &QWebSocket::sendTextMessage);
    socket.ping(5s);
    socket.send("echo");
    ASSERT_TRUE(waitUntil([&] { return !heard.isEmpty(); }));
    clock.advance(6s);
    EXPECT_TRUE(losses.isEmpty());

    QTcpServer deaf;
    deaf.listen(QHostAddress::LocalHost);
    QObject::connect(&deaf, &QTcpServer::newConnection, &deaf, [&deaf] {
        auto* peer = deaf.nextPendingConnection();
        QObject::connect(peer, &QTcpSocket::readyRead, peer, [peer] {
            const QByteArray request = peer->readAll();
            const qsizetype key = request.indexOf("Sec-WebSocket-Key: ") + 19;
            if (key < 19)
                return;
            const QByteArray proof = request.mid(key, 24) + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
            peer->write("HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
                        "Sec-WebSocket-Accept: " +
                        QCryptographicHash::hash(proof, QCryptographicHash::Sha1).toBase64() + "\r\n\r\n");
        });
    });
    waitFor(socket.open(QString("ws://127.0.0.1:%1/").arg(deaf.serverPort())));
    socket.ping(5s);
    clock.advance(5s);
    ASSERT_EQ(losses.size(), 1);
    EXPECT_EQ(losses[0].kind(), SocketError::Kind::Unreachable);
}
