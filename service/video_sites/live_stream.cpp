/*
 * Turns a short FLV file into a broadcast without end. The constructor cuts the file into tags and
 * sets aside what decoders need first; watch() sends that to each newcomer, and a timer then has
 * sendOn() pass on the tags that are due. All viewers share one position, so they see the same
 * moment.
 */
#include "service/video_sites/live_stream.h"

#include <QFile>
#include <QtEndian>

namespace {

// The FLV header of 9 bytes with the 4-byte size field after it.
constexpr int fileHead = 13;
constexpr int tagHead = 11;
constexpr int tagEnd = 4;

enum TagType : char { sound = 8, picture = 9 };

qint64 threeBytes(const QByteArray& bytes, qsizetype place) {
    // Big-endian, so 00 01 2C is 300. Without uchar, bytes from 0x80 on could turn negative.
    return uchar(bytes[place]) << 16 | uchar(bytes[place + 1]) << 8 | uchar(bytes[place + 2]);
}

} // namespace

LiveStream::LiveStream(const QString& path) {
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        qFatal("the live stream is missing: %s", qUtf8Printable(path));
    const QByteArray all = file.readAll();
    head_ = all.left(fileHead);
    for (qsizetype place = fileHead; place + tagHead < all.size();) {
        const qsizetype size = tagHead + threeBytes(all, place + 1) + tagEnd;
        const QByteArray bytes = all.mid(place, size);
        const char type = bytes[0];
        // What decoders need to begin; a description of the file would give the stream an end.
        const bool isSetUp = (type == picture || type == sound) && bytes[tagHead + 1] == 0;
        // In AVC and AAC tags a second payload byte of 0 marks the decoder's set-up, so the file
        // has to use these codecs.
        if (isSetUp)
            head_ += bytes;
        else if (type == picture || type == sound)
            tags_.push_back({.time = threeBytes(bytes, 4),
                             .bytes = bytes,
                             .isFullPicture = type == picture && uchar(bytes[tagHead]) >> 4 == 1});
        place += size;
    }
    constexpr qint64 frame = 40;
    // Leaves one frame between rounds: if the last tag is at 9960, the next round starts at 10000.
    length_ = tags_.back().time + frame;
    onAir_.start();
    connect(&timer_, &QTimer::timeout, this, &LiveStream::sendOn);
    timer_.start(frame);
}

Reply LiveStream::watch() {
    Reply reply;
    reply.type = "video/x-flv";
    reply.stream = [this](QTcpSocket* socket) {
        socket->write(head_);
        viewers_.push_back({socket});
    };
    return reply;
}

void LiveStream::pause(std::chrono::seconds time) {
    silentUntil_ = onAir_.elapsed() + std::chrono::milliseconds(time).count();
}

void LiveStream::sendOn() {
    constexpr qint64 tooSlow = 4 * 1024 * 1024;
    std::erase_if(viewers_, [](const Viewer& viewer) {
        const bool isLost = viewer.socket && viewer.socket->bytesToWrite() > tooSlow;
        // Drops the unsent data at once, where a normal close would still try to deliver it.
        if (isLost)
            viewer.socket->abort();
        return !viewer.socket || isLost;
    });
    const qint64 now = onAir_.elapsed();
    // Sends all that is due, so a late timer catches up. Positions run on across rounds: with 250
    // tags and a length of 10000, position 251 is tag 1 of the second round.
    for (;; ++next_) {
        const Tag& tag = tags_[next_ % tags_.size()];
        const qint64 time = qint64(next_ / tags_.size()) * length_ + tag.time;
        if (time > now)
            return;
        const QByteArray bytes = stamped(tag, time);
        for (Viewer& viewer : viewers_) {
            // After a pause viewers wait for a full picture, since the pictures between build on
            // one they missed.
            viewer.isWaiting = now < silentUntil_ || (viewer.isWaiting && !tag.isFullPicture);
            if (!viewer.isWaiting && viewer.socket)
                viewer.socket->write(bytes);
        }
    }
}

QByteArray LiveStream::stamped(const Tag& tag, qint64 time) const {
    QByteArray bytes = tag.bytes;
    const quint32 stamp = qToBigEndian(quint32(time));
    const char* parts = reinterpret_cast<const char*>(&stamp);
    // FLV stores the lower three bytes of the time first and the highest after them: 0x01020304
    // becomes 02 03 04 01.
    bytes.replace(4, 3, parts + 1, 3);
    bytes[7] = parts[0];
    return bytes;
}
