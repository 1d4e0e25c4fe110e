/*
 * Gives the WebDAV tests two servers: rclone over a temporary folder, for true behaviour, and a
 * small scripted one, for fixed answers, silence and a look at the requests. Files may be added to
 * the first while it runs. The second answers each request through answerTo(), from the values
 * that its public fields have at that moment.
 */
#pragma once

#include "platform/http/tests/raw_server.h"

#include <QDir>
#include <QProcess>
#include <QRegularExpression>
#include <QTemporaryDir>

/// A real WebDAV server over a folder of its own.
class RealFileServer {
public:
    RealFileServer(const QString& user, const QString& password) {
        // The address is read from the output, whichever channel rclone writes it to.
        process_.setProcessChannelMode(QProcess::MergedChannels);
        // Port 0 lets the system pick a free one, so several servers can run at once; the real
        // port is known only from the output.
        process_.start("rclone", {"serve", "webdav", folder_.path(), "--addr", "127.0.0.1:0", "--user", user,
                                  "--pass", password});
        static const QRegularExpression started("http://127\\.0\\.0\\.1:\\d+");
        QByteArray output;
        // Each wait lasts up to 20 seconds; if rclone cannot start or ends, the loop stops and
        // address stays empty.
        while (!started.match(output).hasMatch() && process_.waitForReadyRead(20000))
            output += process_.readAll();
        address = started.match(output).captured();
    }
    ~RealFileServer() {
        process_.kill();
        process_.waitForFinished();
    }

    void add(const QString& path, const QByteArray& content = "film") const {
        const QString file = folder_.filePath(path);
        QDir().mkpath(QFileInfo(file).path());
        QFile written(file);
        if (written.open(QFile::WriteOnly))
            written.write(content);
    }

    QString address;

private:
    QTemporaryDir folder_;
    QProcess process_;
};

/// Holds one film, called like its server, and has an AList interface beside the folder "dav". Keeps all that
/// it is asked.
class SmallFileServer {
public:
    explicit SmallFileServer(QByteArray film)
        : film_(std::move(film)) {}

    QString address() const { return server_.url("/dav"); }
    QByteArray asked() const { return server_.requests().join(); }

    /// It takes every request, and never answers.
    bool isSilent = false;
    QByteArray token = "t1";
    QByteArray rawUrl;

private:
    RawAnswer answerTo(const QByteArray& request) const {
        if (isSilent)
            return {{}, false};
        if (request.startsWith("POST /api/auth/login "))
            return answer(200, R"({"code":200,"data":{"token":")" + token + "\"}}");
        if (request.startsWith("POST /api/fs/get "))
            return answer(200, R"({"code":200,"data":{"raw_url":")" + rawUrl + "\"}}");
        // Stands after the AList requests, which therefore need no Basic login.
        if (!request.contains("Authorization: Basic "))
            return answer(401, {}, "WWW-Authenticate: Basic realm=\"files\"\r\n");
        if (request.startsWith("PROPFIND /dav/ ") && request.contains("Depth: 1"))
            return answer(207, "<multistatus xmlns='DAV:'>" + entry("/dav/", "<collection/>") +
                                   entry("/dav/" + film_ + ".mkv", {}) + "</multistatus>");
        return answer(request.startsWith("OPTIONS ") ? 200 : 404);
    }
    static QByteArray entry(const QByteArray& path, const QByteArray& type) {
        return "<response><href>" + path + "</href><propstat><prop><resourcetype>" + type +
               "</resourcetype></prop><status>HTTP/1.1 200 OK</status></propstat></response>";
    }

    QByteArray film_;
    // Declared after film_, which answerTo() needs, so it is made later and goes first.
    RawServer server_{[this](const QByteArray& request) { return answerTo(request); }};
};
