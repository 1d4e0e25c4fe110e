#pragma once

#include "platform/http/tests/raw_server.h"

#include <QHash>
#include <QMap>

/// A host of films on this machine that a test may spoil. Like some others it serves only browsers.
class FilmHost {
public:
    struct Fault {
        int status = 0;        ///< instead of the file
        qint64 cutAfter = -1;  ///< the line breaks after so many bytes
        bool isSilent = false; ///< it never answers
        bool hangsUp = false;  ///< without a word
        int times = 1 << 30;
    };

    /// "/a/film.mp4" and what lies there.
    QMap<QString, QByteArray> files;
    QHash<QString, Fault> faults;
    /// Of a range no more is sent at once.
    qint64 mostOfRange = 1LL << 40;
    /// Added to every answer.
    QByteArray headers;

    QString url(const QString& path) const { return server_.url(path); }
    /// The paths that were asked for, with what was wanted of them: "/film.mp4 5-".
    QStringList asked;

    /// A film in so many segments, encrypted or not, with a list at `folder`/list.m3u8. Every byte of it is
    /// another than that of any other film.
    void addHls(const QString& folder, int segments, qsizetype size = 20'000, bool isEncrypted = false) {
        QByteArray list = "#EXTM3U\n#EXT-X-TARGETDURATION:4\n";
        if (isEncrypted)
            list += "#EXT-X-KEY:METHOD=AES-128,URI=\"film.key\"\n";
        files[folder + "/film.key"] = bytes(folder + "key", 16);
        for (int index = 0; index < segments; ++index) {
            const QString name = QStringLiteral("%1.ts").arg(index);
            files[folder + '/' + name] = bytes(folder + name, size);
            list += "#EXTINF:4,\n" + name.toUtf8() + '\n';
        }
        files[folder + "/list.m3u8"] = list + "#EXT-X-ENDLIST\n";
    }
    static QByteArray bytes(const QString& seed, qsizetype size) {
        QByteArray all;
        for (QByteArray block = seed.toUtf8(); all.size() < size; all += block)
            block = QCryptographicHash::hash(block, QCryptographicHash::Sha512);
        return all.left(size);
    }

private:
    RawAnswer respond(const QByteArray& request) {
        const QString path = QString::fromUtf8(request.split(' ').value(1)).section('?', 0, 0);
        const qsizetype range = request.indexOf("\r\nRange: bytes=");
        const QByteArray wanted =
            range < 0 ? QByteArray() : request.mid(range + 15, request.indexOf('\r', range + 2) - range - 15);
        asked << (path + ' ' + wanted).trimmed();
        Fault fault;
        if (const auto found = faults.find(path); found != faults.end() && found->times-- > 0)
            fault = *found;
        if (fault.isSilent)
            return {{}, false};
        if (fault.hangsUp)
            return {};
        if (!request.contains("\r\nUser-Agent: Mozilla/"))
            return answer(403);
        if (fault.status || !files.contains(path))
            return answer(fault.status ? fault.status : 404);
        const QByteArray file = files[path];
        const qint64 from = wanted.split('-').value(0).toLongLong();
        const QByteArray end = wanted.split('-').value(1);
        const qint64 last = end.isEmpty() ? file.size() - 1 : end.toLongLong();
        const qint64 to = range < 0 ? last : std::min(last, from + mostOfRange - 1);
        if (from >= file.size() && range >= 0)
            return answer(416);
        const QByteArray place = "Content-Range: bytes " + QByteArray::number(from) + '-' +
                                 QByteArray::number(to) + '/' + QByteArray::number(file.size()) + "\r\n";
        RawAnswer reply = answer(range < 0 ? 200 : 206, file.mid(from, to - from + 1),
                                 headers + (range < 0 ? QByteArray() : place));
        if (fault.cutAfter >= 0)
            reply.bytes.truncate(reply.bytes.indexOf("\r\n\r\n") + 4 + fault.cutAfter);
        return reply;
    }

    RawServer server_{[this](const QByteArray& request) { return respond(request); }};
};
