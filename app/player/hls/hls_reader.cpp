/*
 * Fetches the lists, headers and segments of one film, from the web or from this machine, within
 * limits on size and memory. The public methods choose a range or a whole resource and go through
 * bytes() or whole(), which both turn to bytesOfFile for local paths and to requestTo for web
 * requests. What lists, headers and subtitles take is added up in spent_ for as long as the reader
 * lives. The tasks use the reader's members and its HttpClient, so both must outlive them.
 */
#include "app/player/hls/hls_reader.h"

#include "app/player/hls/media_start.h"
#include "platform/text/local_path.h"
#include "platform/text/url_text.h"

#include <QFile>

namespace {

/// Where the times of a segment stand.
constexpr qint64 enoughBytes = 64 * 1024;
constexpr qint64 mostListBytes = 8 << 20;
constexpr qint64 mostHeaderBytes = 1 << 20;
constexpr qint64 mostMemory = 256 << 20;
/// Measured: of a line in a list, which may be a segment, and of each letter of its address or of subtitles.
constexpr qint64 memoryOfLine = 500;
constexpr qint64 memoryOfLetter = 10;

// A file that cannot be found or opened gives no bytes rather than a Failure, and one that ends
// early gives fewer than asked for.
QByteArray bytesOfFile(const QString& address, HlsRange range) {
    const auto info = localFileForPath(address);
    QFile file(info ? info->filePath() : QString());
    return file.open(QIODevice::ReadOnly) && file.seek(range.start) ? file.read(range.length) : QByteArray();
}

} // namespace

HlsReader::HlsReader(HttpClient* http, QString address, HttpHeaders headers)
    : http_(http)
    , address_(std::move(address))
    , headers_(std::move(headers)) {}

Task<std::pair<QString, QString>> HlsReader::list(QString address) const {
    const HttpReply reply = co_await whole(address, mostListBytes);
    // These are the characters at which hlsLines splits. A line ending in both \r and \n counts
    // twice, so the estimate errs upward.
    const qint64 lines = reply.body.count('\n') + reply.body.count('\r') + reply.body.count('\0');
    // A short name stands for a whole address, and that in several places.
    const qsizetype folder = reply.url.section('?', 0, 0).size();
    // With a folder of 100 letters a line costs 1500 bytes, so about 178,900 lines use up the
    // whole budget, though such a list may be far below 8 MiB.
    spend((memoryOfLine + memoryOfLetter * folder) * lines);
    co_return {QString::fromUtf8(reply.body), reply.url};
}

Task<QByteArray> HlsReader::mp4Header(HlsMap map) const {
    QByteArray header;
    if (map.range) {
        header = co_await bytes(map.uri, {map.range->start, std::min(map.range->length, mostHeaderBytes)});
    } else {
        const HttpReply reply = co_await whole(map.uri, mostHeaderBytes);
        header = reply.body;
    }
    // This also catches most headers cut at the limit, as their last box claims more bytes than
    // are there.
    if (!isMp4Header(header))
        throw Failure(QStringLiteral("片段的开头不是 MP4"));
    spend(header.size());
    co_return header;
}

Task<QByteArray> HlsReader::start(QString address, std::optional<HlsRange> range) const {
    // Without a range the segment is a file of its own and is read from byte zero.
    const HlsRange file{0, enoughBytes};
    const HlsRange segment = range.value_or(file);
    return bytes(address, {segment.start, std::min(segment.length, enoughBytes)});
}

Task<QByteArray> HlsReader::words(HlsSegment segment, CancelToken cancel) const {
    if (segment.key)
        throw Failure(QStringLiteral("不支持加密的字幕"));
    QByteArray words;
    if (segment.range) {
        words = co_await bytes(segment.uri,
                               {segment.range->start, std::min(segment.range->length, mostListBytes)});
    } else {
        const HttpReply reply = co_await whole(segment.uri, mostListBytes, cancel);
        words = reply.body;
    }
    // Text costs ten times its size: three segments of 8 MiB fit into the budget, a fourth does
    // not.
    spend(memoryOfLetter * words.size());
    co_return words;
}

Task<QByteArray> HlsReader::bytes(QString address, HlsRange range) const {
    if (isLocalFilePath(address))
        co_return bytesOfFile(address, range);
    HttpRequest request = requestTo(address);
    // The last byte is included, hence the minus one: 65,536 bytes from 1,000,000 are
    // "bytes=1000000-1065535".
    request.headers.set("Range",
                        QStringLiteral("bytes=%1-%2").arg(range.start).arg(range.start + range.length - 1));
    // Some hosts send the whole all the same.
    const auto reply = std::make_shared<HttpReply>();
    // Throwing is how the transfer is stopped once more than the range has come. The reply is
    // shared so that what was received survives the exception.
    const auto take = [reply, range](const HttpReply& head, QByteArrayView piece) {
        reply->status = head.status;
        reply->body.append(piece);
        if (reply->body.size() > range.length)
            throw Failure(QStringLiteral("enough"));
    };
    try {
        co_await http_->receive(std::move(request), take);
    } catch (const Failure&) {
        // Too many bytes mean that the stop above ended the transfer, and the body is usable. With
        // fewer it was a real failure, which goes on to the caller.
        if (reply->body.size() <= range.length)
            throw;
    }
    // Status 206 means the host kept to the range. Any other body begins at byte zero, which helps
    // only if the range does too; otherwise the bytes would come from the wrong place.
    const bool isWanted = reply->status == 206 || range.start == 0;
    co_return isWanted ? reply->body.first(std::min(reply->body.size(), range.length)) : QByteArray();
}

Task<HttpReply> HlsReader::whole(QString address, qint64 mostBytes, std::optional<CancelToken> cancel) const {
    if (isLocalFilePath(address))
        co_return HttpReply{.body = bytesOfFile(address, {0, mostBytes}), .url = address};
    HttpRequest request = requestTo(address);
    request.maxBytes = mostBytes;
    request.cancel = cancel;
    co_return co_await http_->send(std::move(request));
}

void HlsReader::spend(qint64 memory) const {
    // Nothing is ever given back, so once the limit is passed each further positive amount fails
    // as well.
    spent_ += memory;
    if (spent_ > mostMemory)
        throw Failure(QStringLiteral("播放列表过大"));
}

HttpRequest HlsReader::requestTo(const QString& address) const {
    HttpRequest request{.url = address, .timeout = 5s};
    // Cookies and credentials go only to the origin of the film's own address. Other hosts named
    // in its lists get three headers, and those only where they were set.
    if (isSameOrigin(address, address_))
        request.headers = headers_;
    else
        for (const char* harmless : {"User-Agent", "Referer", "Origin"})
            if (headers_.contains(harmless))
                request.headers.set(harmless, headers_.value(harmless));
    return request;
}
