#include "app/player/core/tests/test_media.h"

#include <QCoreApplication>
#include <QCryptographicHash>
#include <QDir>
#include <QLockFile>
#include <QProcess>
#include <QTcpSocket>
#include <QTimer>

QString testMediaFolder() {
    static const QString folder = [] {
        qputenv("KIVORA_AUDIO_OUTPUT", "null");
        QDir dir(QCoreApplication::applicationDirPath() + "/media");
        dir.mkpath(".");
        QLockFile lock(dir.filePath("lock"));
        lock.lock();
        const auto make = [&dir](const QString& name, const QStringList& arguments) {
            if (dir.exists(name))
                return;
            QProcess process;
            process.setWorkingDirectory(dir.path());
            process.start("ffmpeg", QStringList{"-loglevel", "error", "-y"} + arguments);
            if (!process.waitForFinished(120000) || process.exitCode() != 0)
                qFatal("ffmpeg: %s", process.readAllStandardError().constData());
        };
        make("film.mp4", {"-f",        "lavfi",
                          "-i",        "color=red:size=320x180:rate=10:duration=20",
                          "-f",        "lavfi",
                          "-i",        "sine=frequency=440:duration=20",
                          "-vf",       "drawbox=y=90:h=90:color=blue:t=fill",
                          "-c:v",      "libx264",
                          "-preset",   "ultrafast",
                          "-g",        "10",
                          "-c:a",      "aac",
                          "-b:a",      "64k",
                          "-movflags", "+faststart",
                          "film.mp4"});
        make("film.m3u8", {"-i", "film.mp4", "-c", "copy", "-f", "hls", "-hls_time", "2", "-hls_list_size",
                           "0", "-hls_segment_filename", "part%d.ts", "film.m3u8"});
        const QStringList fragments{
            "-f", "hls", "-hls_time", "2", "-hls_list_size", "0", "-hls_segment_type", "fmp4"};
        make("fragments.m3u8", QStringList{"-i", "film.mp4", "-c", "copy", "-output_ts_offset", "100"} +
                                   fragments +
                                   QStringList{"-hls_fmp4_init_filename", "fragments.mp4",
                                               "-hls_segment_filename", "fragment%d.m4s", "fragments.m3u8"});
        make("apart.m3u8",
             QStringList{"-i", "film.mp4", "-map", "0:v", "-map", "0:a", "-c", "copy"} + fragments +
                 QStringList{"-var_stream_map", "v:0,agroup:a a:0,agroup:a,default:yes", "-master_pl_name",
                             "apart.m3u8", "-hls_segment_filename", "apart%v_%d.m4s", "apart%v.m3u8"});
        for (const char* kind : {"mpegts", "fmp4"}) {
            // In MP4 all segments of a list lie in one file.
            const QStringList single =
                QString(kind) == "fmp4" ? QStringList{"-hls_flags", "single_file"} : QStringList();
            for (const char* track : {"v", "a"}) {
                const QString name = QStringLiteral("%1_%2.m3u8").arg(kind, track);
                make(name,
                     QStringList{"-i", "film.mp4", "-map", QStringLiteral("0:") + track, "-c", "copy", "-f",
                                 "hls", "-hls_time", "2", "-hls_list_size", "0", "-hls_segment_type", kind} +
                         single + QStringList{name});
            }
        }
        make("film.ts", {"-i", "film.mp4", "-c:v", "libx264", "-preset", "ultrafast", "-g", "40", "-c:a",
                         "copy", "film.ts"});
        make("exact.m3u8", {"-i", "film.ts", "-c", "copy", "-f", "hls", "-hls_time", "4", "-hls_list_size",
                            "0", "exact.m3u8"});
        QFile exact(dir.filePath("exact.m3u8")), rounded(dir.filePath("rounded.m3u8"));
        if (!rounded.exists() && exact.open(QIODevice::ReadOnly) && rounded.open(QIODevice::WriteOnly))
            rounded.write(exact.readAll().replace("4.000000", "4.001"));
        make("beside.m3u8",
             QStringLiteral(
                 "-i film.ts -itsoffset 0.1 -i film.mp4 -map 0:v -map 1:a -c copy -f hls -hls_time 4 "
                 "-hls_list_size 0 -master_pl_name beside.m3u8 -hls_segment_filename "
                 "beside%v_%d.ts -var_stream_map")
                     .split(' ') +
                 QStringList{"v:0,agroup:a a:0,agroup:a,default:yes", "beside%v.m3u8"});
        make("late.mp4", {"-i", "film.mp4", "-c", "copy", "late.mp4"});
        make("long.mp4",
             {"-stream_loop", "29", "-i", "film.mp4", "-c", "copy", "-movflags", "+faststart", "long.mp4"});
        make("song.m4a", {"-i", "film.mp4", "-vn", "-c", "copy", "-movflags", "+faststart", "song.m4a"});
        QStringList tracks{"-i", "film.mp4"};
        QStringList maps{"-map", "0:v", "-map", "0:a", "-map", "0:a", "-map", "0:a"};
        for (int number = 1; number <= 5; ++number) {
            const QString name = QStringLiteral("words%1.srt").arg(number);
            QFile words(dir.filePath(name));
            if (words.open(QIODevice::WriteOnly))
                words.write("1\n00:00:00,000 --> 00:00:20,000\n" + QByteArray::number(number) + "\n");
            tracks << "-i" << name;
            maps << "-map" << QString::number(number);
        }
        make("tracks.mkv",
             tracks + maps +
                 QStringList{"-c", "copy", "-c:s", "srt", "-metadata:s:a:2", "language=jpn", "tracks.mkv"});
        make("spoken.m3u8",
             QStringLiteral("-i film.mp4 -i words1.srt -map 0:v -map 0:a -map 1 -c copy -c:s webvtt -f hls "
                            "-hls_time 2 -hls_list_size 0 -master_pl_name spoken.m3u8 "
                            "-var_stream_map v:0,a:0,s:0,sgroup:s -hls_segment_filename spoken%v_%d.ts "
                            "spoken%v.m3u8")
                 .split(' '));
        return dir.path();
    }();
    return folder;
}

MediaHost::MediaHost() {
    testMediaFolder();
    listen(QHostAddress::LocalHost);
    connect(this, &QTcpServer::newConnection, this, [this] {
        while (QTcpSocket* socket = nextPendingConnection()) {
            connect(socket, &QTcpSocket::readyRead, this, [this, socket] { serve(socket); });
            connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
        }
    });
}

QString MediaHost::address(const QString& file) const {
    return QStringLiteral("http://127.0.0.1:%1/%2").arg(serverPort()).arg(file);
}

void MediaHost::serve(QTcpSocket* socket) {
    if (!socket->peek(65536).contains("\r\n\r\n"))
        return;
    const QList<QByteArray> lines = socket->readAll().split('\n');
    Request request{.path = QString::fromUtf8(lines[0].split(' ').value(1)).mid(1)};
    for (const QByteArray& line : lines.mid(1))
        if (const auto colon = line.indexOf(':'); colon > 0)
            request.headers[QString::fromUtf8(line.left(colon)).toLower()] =
                QString::fromUtf8(line.mid(colon + 1)).trimmed();
    requests.push_back(request);
    reply(socket, request);
}

bool MediaHost::isSignedIn(const Request& request) const {
    const QString answer = request.headers["authorization"];
    if (signIn != "Digest")
        return signIn.isEmpty() || answer == "Basic " + QByteArray("li:a:b @").toBase64();
    const auto hash = [](const QString& text) {
        return QString(QCryptographicHash::hash(text.toUtf8(), QCryptographicHash::Md5).toHex());
    };
    const QString expected = hash(hash("li:films:a:b @") + ":once:" + hash("GET:/" + request.path));
    return answer.startsWith("Digest ") && answer.contains("response=\"" + expected + '"');
}

void MediaHost::reply(QTcpSocket* socket, const Request& request) {
    bool welcome = missing.pattern().isEmpty() || !missing.match(request.path).hasMatch();
    for (auto header = wanted.begin(); header != wanted.end(); ++header)
        welcome = welcome && request.headers.value(header.key()) == header.value();
    if (!movedTo.isEmpty()) {
        socket->write("HTTP/1.1 302 Found\r\nLocation: " + (movedTo + request.path).toUtf8() +
                      "\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
        socket->disconnectFromHost();
        return;
    }
    if (!isSignedIn(request)) {
        socket->write("HTTP/1.1 401 Unauthorized\r\nWWW-Authenticate: " + signIn +
                      " realm=\"films\", nonce=\"once\"\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
        socket->disconnectFromHost();
        return;
    }
    QFile file(testMediaFolder() + "/" + request.path);
    if (refuses || !welcome || !file.open(QIODevice::ReadOnly)) {
        const QByteArray status = refuses ? "503 Busy" : welcome ? "404 Not Found" : "403 Forbidden";
        socket->write("HTTP/1.1 " + status + "\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
        socket->disconnectFromHost();
        return;
    }
    const qint64 from = streams ? 0 : request.headers["range"].mid(6).split('-').value(0).toLongLong();
    file.seek(from);
    QByteArray head = streams || !request.headers.contains("range") ? "HTTP/1.1 200 OK\r\n"
                                                                    : "HTTP/1.1 206 Partial Content\r\n";
    if (!streams)
        head += "Accept-Ranges: bytes\r\nContent-Length: " + QByteArray::number(file.size() - from) +
                "\r\nContent-Range: bytes " + QByteArray::number(from) + "-" +
                QByteArray::number(file.size() - 1) + "/" + QByteArray::number(file.size()) + "\r\n";
    socket->write(head + "Connection: close\r\n\r\n");
    send(socket, file.readAll(), 0);
}

void MediaHost::send(QTcpSocket* socket, const QByteArray& body, qint64 sent) {
    constexpr qint64 piece = 16384;
    const qint64 end = std::min<qint64>(body.size(), cutAfter.value_or(body.size()));
    const bool isHeld = stalls || (holdsAfter && sent >= *holdsAfter);
    if (!isHeld) {
        socket->write(body.mid(sent, std::min(piece, end - sent)));
        sent += piece;
    }
    if (sent >= end)
        socket->disconnectFromHost();
    else
        QTimer::singleShot(isHeld ? 20 : 1, socket, [this, socket, body, sent] { send(socket, body, sent); });
}
