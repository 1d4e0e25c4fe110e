/*
 * Stands between players and hosts as an HTTP server on the loopback address. serve() enters a
 * video under a random name and returns the local address for it. A player's connection then goes
 * through accept(), read() and answer(), which writes block after block from the CachedVideo.
 * Whatever a video stores is reported to makeRoom(), which trims the folder. Counting and deleting
 * run in the background on copies of the paths and do not touch the manager.
 */
#include "app/player/cache/video_cache_manager.h"

#include "platform/text/log.h"

#include <QDirIterator>
#include <QTcpSocket>
#include <QUrl>
#include <QUuid>

namespace {

// Open videos that a player may come back to, be it after an evening of others.
constexpr size_t mostOpen = 200;
// Counting walks through the whole folder, too much work for every block; 64 MiB are 128 full
// blocks.
constexpr qint64 countEvery = 64LL * 1024 * 1024;

qint64 bytesIn(const QString& folder) {
    qint64 bytes = 0;
    for (QDirIterator files(folder, QDir::Files, QDirIterator::Subdirectories); files.hasNext();) {
        files.next();
        bytes += files.fileInfo().size();
    }
    return bytes;
}

} // namespace

VideoCacheManager::VideoCacheManager(HttpClient& http, const QString& folder, qint64 limit)
    : http_(http)
    , folder_(folder)
    , limit_(limit) {
    connect(&server_, &QTcpServer::newConnection, this, &VideoCacheManager::accept);
}

Task<QString> VideoCacheManager::serve(HttpRequest request) {
    const QString url = request.url;
    const QString path = QUrl(url).path().toLower();
    // Judged by the path alone, so a query behind ".m3u8" does not hide a playlist. One under
    // another name is noticed by CachedVideo from its first bytes.
    const bool isList = path.endsWith(".m3u8") || path.endsWith(".mpd");
    // The server starts with the first video that needs it, on a port that the system picks. If it
    // cannot start, the player gets the original address.
    if (isList || !url.startsWith("http", Qt::CaseInsensitive) ||
        (!server_.isListening() && !server_.listen(QHostAddress::LocalHost)))
        co_return url;
    // The name that goes is answered with 404 from then on. An answer() still at work on it sees
    // its QPointer become null.
    if (videos_.size() >= mostOpen)
        videos_.erase(videos_.begin());
    const QString name = QUuid::createUuid().toString(QUuid::Id128);
    auto* video =
        videos_.emplace_back(name, std::make_unique<CachedVideo>(http_, request, folder_)).second.get();
    connect(video, &CachedVideo::stored, this,
            [this, keep = video->folder()](qint64 bytes) { makeRoom(bytes, keep); });
    const auto size = co_await video->open();
    if (!size)
        co_return url;
    co_return QStringLiteral("http://127.0.0.1:%1/%2").arg(server_.serverPort()).arg(name);
}

void VideoCacheManager::accept() {
    // One signal can stand for several connections, so all that wait are taken.
    while (QTcpSocket* socket = server_.nextPendingConnection()) {
        connect(socket, &QTcpSocket::readyRead, this, [this, socket] { read(socket); });
        connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
    }
}

void VideoCacheManager::read(QTcpSocket* socket) {
    // The headers may arrive in pieces. peek() leaves them in the socket until the blank line is
    // there, and the next readyRead looks again.
    if (!socket->peek(16384).contains("\r\n\r\n"))
        return;
    const QList<QByteArray> lines = socket->readAll().split('\n');
    // "GET /abc HTTP/1.1" gives "/abc" and then "abc".
    const QString name = QString::fromLatin1(lines.first().split(' ').value(1).mid(1));
    const auto video = std::find_if(videos_.begin(), videos_.end(),
                                    [&name](const auto& open) { return open.first == name; });
    if (video == videos_.end()) {
        socket->write("HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
        socket->disconnectFromHost();
        return;
    }
    qint64 from = 0;
    bool isRange = false;
    for (const QByteArray& line : lines)
        if (line.toLower().startsWith("range: bytes=")) {
            isRange = true;
            // The prefix has 13 characters: "Range: bytes=1000-" starts at 1000. What follows the
            // dash is not used.
            from = std::max(0LL, line.mid(13).split('-').value(0).trimmed().toLongLong());
        }
    answer(socket, video->second.get(), from, isRange);
}

// Either the socket or the video can vanish during any wait, so both come as QPointers and are
// checked again after each co_await before they are used.
Task<> VideoCacheManager::answer(QPointer<QTcpSocket> socket, QPointer<CachedVideo> video, qint64 from,
                                 bool isRange) {
    const auto size = co_await video->open();
    if (!socket || !video)
        co_return;
    if (!size || from >= *size) {
        socket->write("HTTP/1.1 416 Range Not Satisfiable\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
        socket->disconnectFromHost();
        co_return;
    }
    // For 5000 bytes from 1000 on, the header says "bytes 1000-4999/5000" and the length is 4000.
    const QByteArray last = QByteArray::number(*size - 1) + '/' + QByteArray::number(*size);
    socket->write((isRange ? "HTTP/1.1 206 Partial Content\r\nContent-Range: bytes " +
                                 QByteArray::number(from) + '-' + last + "\r\n"
                           : QByteArray("HTTP/1.1 200 OK\r\n")) +
                  "Accept-Ranges: bytes\r\nContent-Length: " + QByteArray::number(*size - from) +
                  "\r\nConnection: close\r\n\r\n");
    try {
        Task<QByteArray> next = video->block(from / CachedVideo::blockSize);
        while (from < *size) {
            const QByteArray block = co_await next;
            // A player that has enough simply leaves.
            if (!socket || !video || socket->state() != QAbstractSocket::ConnectedState)
                co_return;
            // Cuts only the first block: from 600,000 on, block 1 is read and its first 75,712
            // bytes are dropped. After that, from lies on a block's edge.
            const QByteArray part = block.mid(from % CachedVideo::blockSize);
            // Without bytes from would stand still and the loop would never end.
            if (part.isEmpty())
                break;
            socket->write(part);
            from += part.size();
            // On its way while the player takes this one.
            if (from < *size)
                next = video->block(from / CachedVideo::blockSize);
            // Waits until at most 256 KiB are unsent. Otherwise a slow or paused player would make
            // the film pile up in memory.
            while (socket && socket->bytesToWrite() > CachedVideo::blockSize / 2) {
                const Task<qint64> written = nextSignal(socket.data(), &QTcpSocket::bytesWritten);
                co_await written;
            }
        }
    } catch (const Failure& error) {
        // The headers are already sent, so no error status is possible any more; the player
        // notices by getting fewer bytes than Content-Length promised.
        logLine(QStringLiteral("VideoCacheManager: ") + error.message());
    } catch (const Cancelled&) {
        co_return;
    }
    if (socket)
        socket->disconnectFromHost();
}

void VideoCacheManager::makeRoom(qint64 bytes, const QString& keep) {
    sinceCounted_ += bytes;
    // With a limit of 100 MiB it counts every 25 MiB, with the default every 64 MiB. Between two
    // counts the folder may be over its limit.
    if (sinceCounted_ < std::min(countEvery, limit_ / 4))
        return;
    sinceCounted_ = 0;
    inBackground([folder = folder_, limit = limit_, keep] {
        qint64 all = bytesIn(folder.path());
        // Age is the folder's modification time, which a new block renews but mere reading does
        // not.
        const QFileInfoList oldestFirst =
            folder.entryInfoList(QDir::Dirs | QDir::NoDotAndDotDot, QDir::Time | QDir::Reversed);
        for (const QFileInfo& video : oldestFirst) {
            if (all <= limit)
                break;
            // The video that has just grown is most likely being watched; it stays even if it
            // exceeds the limit alone.
            if (video.filePath() == keep)
                continue;
            all -= bytesIn(video.filePath());
            QDir(video.filePath()).removeRecursively();
        }
    });
}

Task<qint64> VideoCacheManager::cacheSize() {
    return inBackground([folder = folder_.path()] { return bytesIn(folder); });
}

Task<qint64> VideoCacheManager::clearAll() {
    return inBackground([folder = folder_] {
        const qint64 before = bytesIn(folder.path());
        const bool isGone = !folder.exists() || QDir(folder).removeRecursively();
        const qint64 left = bytesIn(folder.path());
        // Empty folders that stay behind are no failure; only remaining bytes are.
        if (!isGone && left > 0)
            throw Failure(QStringLiteral("部分文件无法删除"));
        return before - left;
    });
}
