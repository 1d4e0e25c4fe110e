#pragma once

#include "platform/http/http_client.h"

#include <QDir>

/// One video of a host, read through a folder of this machine: what was read once is never fetched again.
class CachedVideo : public QObject {
    Q_OBJECT

public:
    /// A player gets nothing of a block before all of it is there, and has little patience on a slow line.
    static constexpr qint64 blockSize = 512 * 1024;

    /// The request says where the video is and who asks for it.
    CachedVideo(HttpClient& http, HttpRequest request, const QDir& folder);

    const QString& folder() const { return folder_; }

    /// Its size; none when it cannot be kept: a playlist, a live stream, or a host that knows no ranges.
    Task<std::optional<qint64>> open();
    /// The block's bytes. Fails when the host does. Who asks again meanwhile waits for the same ones.
    Task<QByteArray> block(qint64 index);

signals:
    /// So many bytes more lie in the folder.
    void stored(qint64 bytes);

private:
    Task<QByteArray> read(qint64 index);
    Task<QByteArray> fetch(qint64 index);
    QString file(const QString& name) const { return folder_ + '/' + name; }

    HttpClient& http_;
    HttpRequest request_;
    QString folder_;
    std::optional<qint64> size_;
    std::map<qint64, Task<QByteArray>> reading_;
};
