/*
 * Reads a film's HLS list ahead of the player and writes it out as one list per part, with an EDL
 * file that strings them together. joinedParts has readParts fetch and cut the list, then hands
 * the parts to writeJoined. A Failure on the way is logged and gives an empty result, as does a
 * list that yields no parts, so the caller can fall back on the address.
 */
#include "app/player/hls/joined_parts.h"

#include "app/player/hls/hls_list.h"
#include "platform/text/local_path.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QFile>
#include <QUuid>

namespace {

/// What may go to any host.
HttpHeaders harmless(const HttpHeaders& headers) {
    HttpHeaders few;
    // Only these names are copied, so cookies and credentials stay behind.
    for (const char* name : {"User-Agent", "Referer", "Origin"})
        if (headers.contains(name))
            few.set(name, headers.value(name));
    return few;
}

/// A film on this machine comes with the list that was written for it.
QString localList(const QString& address) {
    const auto info = localFileForPath(address);
    QFile file(info ? info->filePath() : QString());
    // An unreadable file gives an empty text, from which partsBetweenBorders makes no parts.
    return file.open(QIODevice::ReadOnly) ? QString::fromUtf8(file.readAll()) : QString();
}

Task<HttpReply> fetchList(HttpClient* http, QString address, HttpHeaders headers) {
    HttpRequest request{.url = address, .headers = headers, .timeout = 5s, .maxBytes = 8 << 20};
    return http->send(std::move(request));
}

void write(const QString& name, const QString& text) {
    QFile file(name);
    const QByteArray bytes = text.toUtf8();
    // QFile buffers what is written, so a full disk may show only at the flush.
    if (!file.open(QIODevice::WriteOnly) || file.write(bytes) != bytes.size() || !file.flush())
        throw Failure(QStringLiteral("无法写入播放列表: ") + file.errorString());
}

QString writeJoined(const QStringList& parts, const QString& folder) {
    // A new id for each call keeps films in the same folder from overwriting each other's files.
    const QString name = folder + '/' + QUuid::createUuid().toString(QUuid::Id128);
    QString joined = QStringLiteral("# mpv EDL v0\n");
    for (qsizetype index = 0; index < parts.size(); ++index) {
        const QString part = QStringLiteral("%1-%2.m3u8").arg(name).arg(index);
        write(part, parts[index]);
        // With its length in bytes a name may have any letters.
        joined += QStringLiteral("%%1%%2\n").arg(part.toUtf8().size()).arg(part);
    }
    // Written last, so the parts it names are already there. If a write fails, the files before it
    // stay in the folder.
    write(name + ".edl", joined);
    return name + ".edl";
}

Task<QStringList> readParts(HttpClient* http, QString address, HttpHeaders headers) {
    if (isLocalFilePath(address))
        co_return partsBetweenBorders(localList(address), address);
    HttpReply reply = co_await fetchList(http, address, headers);
    const QString variant = bestVariant(QString::fromUtf8(reply.body), reply.url);
    if (!variant.isEmpty()) {
        // A variant may lie on another host, which must not get the headers meant for the first
        // one.
        const HttpHeaders sent = isSameOrigin(variant, address) ? headers : harmless(headers);
        reply = co_await fetchList(http, variant, sent);
    }
    // Links are resolved against the url of the reply whose text this is: the variant's if one was
    // fetched, else the first list's.
    co_return partsBetweenBorders(QString::fromUtf8(reply.body), reply.url);
}

} // namespace

Task<QString> joinedParts(HttpClient* http, QString address, HttpHeaders headers, QString folder) {
    // Other addresses are left alone without any request. The mark may stand anywhere, even in the
    // query.
    if (!address.contains(".m3u8", Qt::CaseInsensitive))
        co_return QString();
    try {
        const QStringList parts = co_await readParts(http, address, headers);
        if (!parts.isEmpty())
            co_return writeJoined(parts, folder);
    } catch (const Failure& error) {
        // The player says it better.
        logLine(QStringLiteral("无法预读播放列表: ") + error.message());
    }
    co_return QString();
}
