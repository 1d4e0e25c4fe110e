/*
 * Writes the head of a reply, then its body in one of three ways: from memory at once, from a file
 * in pieces, or by handing the socket to the reply's stream function. For a file, bytesWritten
 * calls writeMore until nothing is left; finish then closes the connection or leaves it open. The
 * sender is the socket's child, so it goes with the socket if that ends early.
 */
#include "service/common/reply_sender.h"

#include <QDateTime>
#include <QLocale>
#include <QMetaEnum>
#include <QtHttpServer/QHttpServerResponder>

namespace {

constexpr qint64 pieceSize = 256 * 1024;

QByteArray reasonOf(int status) {
    const char* key = QMetaEnum::fromType<QHttpServerResponder::StatusCode>().valueToKey(status);
    return key ? QByteArray(key) : QByteArray("Status");
}

} // namespace

ReplySender::ReplySender(QTcpSocket* socket, const Request& request, Reply reply, qint64 cutAfter)
    : QObject(socket)
    , socket_(socket)
    , file_(reply.file) {
    const bool bodyWanted = request.method != "HEAD";
    // Checked before the head is written, as the status cannot be changed afterwards.
    if (bodyWanted && !reply.file.isEmpty() &&
        !(file_.open(QIODevice::ReadOnly) && file_.seek(reply.fileStart)))
        reply = Refusal(500, QStringLiteral("文件读取失败"));

    // A stream is sent without a Content-Length, so only the end of the connection marks its end.
    close_ = reply.stream || request.headers.value("connection").toLower() == "close";
    writeHead(reply);
    if (reply.stream && bodyWanted) {
        reply.stream(socket_);
        deleteLater();
        return;
    }
    left_ = bodyWanted ? reply.length() : 0;
    // The head has announced the full length, so the other side can tell that the body was cut.
    if (cutAfter >= 0 && cutAfter < left_) {
        left_ = cutAfter;
        cut_ = true;
    }
    if (reply.file.isEmpty()) {
        socket_->write(reply.body.constData(), left_);
        finish();
        return;
    }
    connect(socket_, &QTcpSocket::bytesWritten, this, &ReplySender::writeMore);
    writeMore();
}

void ReplySender::writeHead(const Reply& reply) {
    QByteArray head = "HTTP/1.1 " + QByteArray::number(reply.status) + ' ' + reasonOf(reply.status) + "\r\n";
    head +=
        "Date: " +
        QLocale::c().toString(QDateTime::currentDateTimeUtc(), "ddd, dd MMM yyyy hh:mm:ss 'GMT'").toLatin1() +
        "\r\n";
    head += "Content-Type: " + reply.type + "\r\n";
    if (!reply.stream)
        head += "Content-Length: " + QByteArray::number(reply.length()) + "\r\n";
    for (const auto& [name, value] : reply.headers)
        head += name + ": " + value + "\r\n";
    if (close_)
        head += "Connection: close\r\n";
    socket_->write(head + "\r\n");
}

void ReplySender::writeMore() {
    // A piece is added only while less than 256 KiB wait in the socket, so a large file does not
    // pile up in memory.
    while (left_ > 0 && socket_->bytesToWrite() < pieceSize) {
        const QByteArray piece = file_.read(qMin(left_, pieceSize));
        if (piece.isEmpty()) { // the file became shorter: only a closed connection tells the other side
            cut_ = true;
            left_ = 0;
            break;
        }
        left_ -= piece.size();
        socket_->write(piece);
    }
    if (left_ == 0)
        finish();
}

void ReplySender::finish() {
    if (cut_ || close_)
        socket_->disconnectFromHost();
    // deleteLater takes effect only in the event loop; another bytesWritten before that would lead
    // to finish a second time.
    disconnect(socket_, nullptr, this, nullptr);
    deleteLater();
}
