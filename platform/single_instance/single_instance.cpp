#include "platform/single_instance/single_instance.h"

#include "platform/text/json.h"
#include "platform/text/log.h"

#include <QCryptographicHash>
#include <QDir>
#include <QElapsedTimer>
#include <QLocalSocket>
#include <QStandardPaths>
#include <QThread>

namespace {
constexpr int longestWait = 15000;
constexpr int pauseBetweenTries = 50;
constexpr qint64 mostBytes = 64 * 1024;
} // namespace

SingleInstance::SingleInstance(const QString& profileFolder)
    : lock_(profileFolder.toStdString()) {
    const QByteArray folder = QDir(profileFolder).canonicalPath().toUtf8();
    const QByteArray profile = QCryptographicHash::hash(folder, QCryptographicHash::Sha256).toHex().left(24);
    // No other user of the machine can take a name there.
    const QString ownFolder = QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation);
    name_ = (ownFolder.isEmpty() ? profileFolder : ownFolder) + "/kivora-" + profile;
    server_.setSocketOptions(QLocalServer::UserAccessOption);
    connect(&server_, &QLocalServer::newConnection, this, &SingleInstance::receive);
}

bool SingleInstance::isFirst() {
    try {
        return lock_.tryLock();
    } catch (const std::exception& error) {
        logLine(QStringLiteral("无法锁定资料目录，继续启动: ") + error.what());
        return true;
    }
}

bool SingleInstance::start(const QStringList& arguments) {
    QByteArray message = jsonBytes(variantToJson(arguments)) + '\n';
    // No link is that long, and the window comes to the front all the same.
    if (message.size() > mostBytes)
        message = "[]\n";
    QElapsedTimer waiting;
    waiting.start();
    while (!isFirst()) {
        if (handOver(message))
            return false;
        if (waiting.hasExpired(longestWait)) {
            logLine(QStringLiteral("已有一个实例在运行，但它没有响应"));
            return false;
        }
        QThread::msleep(pauseBetweenTries);
    }
    // A socket file may be left of a program that was killed.
    QLocalServer::removeServer(name_);
    if (!server_.listen(name_))
        logLine(QStringLiteral("无法接收其他实例的链接: ") + server_.errorString());
    return true;
}

bool SingleInstance::handOver(const QByteArray& message) {
    QLocalSocket socket;
    socket.connectToServer(name_);
    if (!socket.waitForConnected(longestWait))
        return false;
    socket.write(message);
    socket.waitForBytesWritten(longestWait);
    // One that stays busy even longer finds the message later; one that is closing hangs up.
    return socket.waitForReadyRead(longestWait) || socket.state() == QLocalSocket::ConnectedState;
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
