#pragma once

#include "app/player/cache/cached_video.h"

#include <QTcpServer>

class QTcpSocket;

/// Keeps on this machine what is watched, so that it need not be fetched a second time. Players read through
/// an address on this machine that only they know; hosts hear the person's headers and nobody else does.
class VideoCacheManager : public QObject {
    Q_OBJECT

public:
    /// The oldest videos go when there are more bytes than that.
    static constexpr qint64 mostBytes = 4LL * 1024 * 1024 * 1024;

    VideoCacheManager(HttpClient& http, const QString& folder, qint64 limit = mostBytes);

    /// Where a player reads the video instead; the address itself when it cannot be kept.
    Task<QString> serve(HttpRequest request);

    Task<qint64> cacheSize();
    /// The bytes that were freed. Fails when something stays.
    Task<qint64> clearAll();

private:
    void accept();
    void read(QTcpSocket* socket);
    Task<> answer(QPointer<QTcpSocket> socket, QPointer<CachedVideo> video, qint64 from, bool isRange);
    void makeRoom(qint64 bytes, const QString& keep);

    HttpClient& http_;
    QDir folder_;
    qint64 limit_;
    QTcpServer server_;
    /// With the secret names that players ask for, the oldest first.
    std::vector<std::pair<QString, std::unique_ptr<CachedVideo>>> videos_;
    qint64 sinceCounted_ = 0;
};
