#include "platform/single_instance/single_instance.h"

#include "platform/text/json.h"
#include "platform/text/log.h"

#include <QCryptographicHash>
#include <QDir>
#include <QLocalSocket>

namespace {
constexpr int waitMilliseconds = 1000;
constexpr qint64 mostBytes = 64 * 1024;
} // namespace

SingleInstance::SingleInstance(const QString& profileFolder) {
    const QByteArray folder = QDir(profileFolder).canonicalPath().toUtf8();
    name_ = "kivora-" + QCryptographicHash::hash(folder, QCryptographicHash::Sha256).toHex().left(24);
    server_.setSocketOptions(QLocalServer::UserAccessOption);
    connect(&server_, &QLocalServer::newConnection, this, &SingleInstance::receive);
}

bool SingleInstance::handOver(const QStringList& arguments) {
    QLocalSocket socket;
    socket.connectToServer(name_);
    if (!socket.waitForConnected(waitMilliseconds))
        return false;
    socket.write(jsonBytes(variantToJson(arguments)) + '\n');
    socket.waitForBytesWritten(waitMilliseconds);
    socket.waitForReadyRead(waitMilliseconds);
    return socket.readAll() == "ok\n";
}

void SingleInstance::listen() {
    // A socket file may be left of a program that was killed.
    QLocalServer::removeServer(name_);
    if (!server_.listen(name_))
        logLine(QStringLiteral("无法接收其他实例的链接: ") + server_.errorString());
}

void SingleInstance::receive() {
    while (QLocalSocket* socket = server_.nextPendingConnection()) {
        connect(socket, &QLocalSocket::disconnected, socket, &QObject::deleteLater);
        connect(socket, &QLocalSocket::readyRead, this, [this, socket] {
            if (socket->bytesAvailable() > mostBytes)
                return socket->abort();
            if (!socket->canReadLine())
                return;
            const auto message = parseJson(socket->readLine());
            if (!message || !message->is_array())
                return socket->abort();
            socket->write("ok\n");
            socket->flush();
            emit started(jsonToVariant(*message).toStringList());
        });
    }
}
