#pragma once

#include "tests/support/dead_socket.h"

#include <QSslConfiguration>
#include <QSslServer>
#include <QSslSocket>

#include <functional>

/// What a server may do to a request: answer with any bytes, stop in the middle, or never come back.
struct RawAnswer {
    QByteArray bytes;
    bool hangsUp = true;
};

inline RawAnswer answer(int status, const QByteArray& body = {}, const QByteArray& headers = {}) {
    return {"HTTP/1.1 " + QByteArray::number(status) +
            " X\r\nContent-Length: " + QByteArray::number(body.size()) + "\r\n" + headers + "\r\n" + body};
}

/// A server on a free loopback port that keeps the requests as they came.
class RawServer {
public:
    explicit RawServer(std::function<RawAnswer(const QByteArray& request)> respond,
                       QTcpServer* server = nullptr)
        : server_(server ? server : new QTcpServer)
        , respond_(std::move(respond)) {
        server_->listen(QHostAddress::LocalHost);
        QObject::connect(server_.get(), &QTcpServer::pendingConnectionAvailable, server_.get(), [this] {
            auto* socket = server_->nextPendingConnection();
            QObject::connect(socket, &QTcpSocket::readyRead, socket, [this, socket] { read(socket); });
            read(socket);
        });
    }

    QString url(const QString& path = "/") const {
        const bool isSecure = qobject_cast<QSslServer*>(server_.get());
        return QString("%1://127.0.0.1:%2%3")
            .arg(isSecure ? "https" : "http")
            .arg(server_->serverPort())
            .arg(path);
    }
    const QByteArrayList& requests() const { return requests_; }

    /// What is open is dead without a word, as after a change of network.
    void strand() {
        for (const QTcpSocket* socket : server_->findChildren<QTcpSocket*>())
            makeDead(socket->socketDescriptor());
    }
    /// What is open takes everything and never answers, as a proxy does that has lost its own line.
    void ignore() {
        for (QTcpSocket* socket : server_->findChildren<QTcpSocket*>())
            socket->disconnect(SIGNAL(readyRead()));
    }

private:
    void read(QTcpSocket* socket) {
        QByteArray text = socket->property("text").toByteArray() + socket->readAll();
        const qsizetype head = text.indexOf("\r\n\r\n") + 4;
        const qsizetype length = text.indexOf("Content-Length: ");
        const qsizetype body =
            length < 0 ? 0 : text.mid(length + 16, text.indexOf('\r', length) - length - 16).toInt();
        if (head < 4 || text.size() < head + body) {
            socket->setProperty("text", text);
            return;
        }
        socket->setProperty("text", {});
        requests_ += text;
        const RawAnswer result = respond_(text);
        socket->write(result.bytes);
        if (result.hangsUp)
            socket->disconnectFromHost();
    }

    std::unique_ptr<QTcpServer> server_;
    std::function<RawAnswer(const QByteArray&)> respond_;
    QByteArrayList requests_;
};
