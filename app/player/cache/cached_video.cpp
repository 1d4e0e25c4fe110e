/*
 * Reads one video in blocks of 512 KiB, each kept in the video's folder as a file named by its
 * index, next to a file "size" with the whole length. open() learns the size from that file or
 * from the first block. block() shares one task among all who want the same index; read() looks on
 * disk first and leaves the rest to fetch(). Call open() before block(): without a size no stored
 * block is recognised, and it is fetched again.
 */
#include "app/player/cache/cached_video.h"

#include "platform/saved_file/saved_file.h"

#include <QCryptographicHash>

namespace {

/// The whole size in "bytes 0-99/1234"; none when the host does not say.
std::optional<qint64> sizeOfRange(const HttpReply& reply) {
    bool isNumber = false;
    const qint64 size = reply.headers.value("Content-Range").section('/', 1).toLongLong(&isNumber);
    return reply.status == 206 && isNumber && size > 0 ? std::optional(size) : std::nullopt;
}

bool isPlaylist(const QByteArray& start) {
    const QByteArray text = start.left(64).trimmed();
    return text.startsWith("#EXTM3U") || text.startsWith("<?xml") || text.startsWith("<MPD");
}

std::optional<QByteArray> readAll(const QString& path) {
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? std::optional(file.readAll()) : std::nullopt;
}

} // namespace

// The name hangs on the address alone, so requests with other headers share the folder. It is made
// from request_, which must stay declared before folder_, since the parameter has been moved from
// by then.
CachedVideo::CachedVideo(HttpClient& http, HttpRequest request, const QDir& folder)
    : http_(http)
    , request_(std::move(request))
    , folder_(folder.filePath(
          // Blocks of another size are another copy.
          QCryptographicHash::hash(QByteArray::number(blockSize) + request_.url.toUtf8(),
                                   QCryptographicHash::Sha256)
              .toHex()
              .left(32))) {}

Task<std::optional<qint64>> CachedVideo::open() {
    if (const auto known = readAll(file("size")))
        size_ = known->toLongLong();
    if (!size_) {
        try {
            // fetch() sets size_ on its way, which is why a playlist has to clear it again.
            const QByteArray start = co_await fetch(0);
            if (isPlaylist(start))
                size_.reset();
        } catch (const Failure&) {
            // Without a block there is nothing to keep.
        }
    }
    co_return size_;
}

Task<QByteArray> CachedVideo::block(qint64 index) {
    const auto known = reading_.find(index);
    return known == reading_.end() ? reading_.emplace(index, read(index)).first->second : known->second;
}

Task<QByteArray> CachedVideo::read(qint64 index) {
    // Takes the entry out on success and failure alike, so a failed block can be asked for again.
    const Finally done(this, [this, index] { reading_.erase(index); });
    // The last block is shorter: of 1,300,000 bytes, block 2 holds 1,300,000 - 1,048,576 =
    // 251,424. A file of any other length counts as missing.
    const qint64 expected = std::min(blockSize, size_.value_or(0) - index * blockSize);
    const auto reading = inBackground([path = file(QString::number(index))] { return readAll(path); });
    const std::optional<QByteArray> known = co_await reading;
    if (known && known->size() == expected)
        co_return *known;
    co_return co_await fetch(index);
}

Task<QByteArray> CachedVideo::fetch(qint64 index) {
    HttpRequest request = request_;
    // Both ends are included: block 1 is bytes=524288-1048575.
    request.headers.set(
        "Range", QStringLiteral("bytes=%1-%2").arg(index * blockSize).arg((index + 1) * blockSize - 1));
    request.connectTimeout = request.idleTimeout = 10s;
    request.maxBytes = blockSize;
    const HttpReply reply = co_await http_.send(std::move(request));
    const auto size = sizeOfRange(reply);
    // A size that differs from the known one means another video, whose blocks must not mix with
    // those on disk.
    if (!size || (size_ && *size_ != *size))
        throw Failure(QStringLiteral("视频已变化或不支持分段读取"));
    // True for the fetch that first learns the size; that one also writes the "size" file.
    const bool isFirst = !std::exchange(size_, size);
    if (isPlaylist(reply.body))
        co_return reply.body;
    const auto keeping =
        inBackground([folder = folder_, name = QString::number(index), bytes = reply.body, size, isFirst] {
            QDir().mkpath(folder);
            if (isFirst)
                saveFile(folder + "/size", QByteArray::number(*size));
            saveFile(folder + '/' + name, bytes);
        });
    try {
        co_await keeping;
        emit stored(reply.body.size());
    } catch (const Failure&) {
        // A full disk keeps nobody from watching.
    }
    co_return reply.body;
}
