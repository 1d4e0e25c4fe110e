/*
 * Serves the files of a folder over GET, whole or in part. A requested name first passes a pattern
 * check, then is looked up in the configured folder and after that in the one built in, and the
 * result becomes a reply that carries a path, a start and a length instead of the bytes
 * themselves.
 */
#include "service/content/media.h"

#include <QDir>
#include <QFileInfo>
#include <QMimeDatabase>
#include <QRegularExpression>

Media::Media(HttpServer& server, const QString& folder)
    : folder_(folder) {
    server.route("GET", "/media/{...}", this, &Media::file);
}

Reply Media::file(Request request) {
    const QString name = request.arguments[0];
    // Matches an empty name, a backslash anywhere, and a segment that begins with a dot or a
    // slash: "../a", "a//b" and "/a" are refused, "a/b.mp4" passes. An absolute name would make
    // QDir ignore the folder.
    static const QRegularExpression leadsElsewhere(R"((^|/)[./]|\\|^$)");
    if (name.contains(leadsElsewhere))
        throw Refusal(404, QStringLiteral("文件不存在"));
    const QString file = mediaFile(folder_, name);
    if (!QFileInfo(file).isFile())
        throw Refusal(404, QStringLiteral("文件不存在"));
    return fileReply(file, request);
}

QString mediaFile(const QString& folder, const QString& name) {
    // A file in the folder hides the built-in one of the same name. The path given back may not
    // exist, so the caller has to check it.
    const QFileInfo own(QDir(folder), name);
    return own.isFile() ? own.filePath() : QDir(KIVORA_MEDIA_FOLDER).filePath(name);
}

Reply fileReply(const QString& path, const Request& request) {
    const QFileInfo file(path);
    Reply reply;
    reply.type = QMimeDatabase().mimeTypeForFile(file).name().toUtf8();
    reply.headers = {{"Accept-Ranges", "bytes"}};
    reply.file = file.filePath();
    reply.fileLength = file.size();

    // Several ranges at once, and forms that are no range, get the whole file, as the standard allows.
    static const QRegularExpression pattern("^bytes=(\\d*)-(\\d*)$");
    const auto range = pattern.match(QString::fromLatin1(request.headers.value("range")));
    if (!range.hasMatch() || (range.captured(1).isEmpty() && range.captured(2).isEmpty()))
        return reply;
    const qint64 size = file.size();
    const bool fromEnd = range.captured(1).isEmpty();
    // With 2000 bytes, "bytes=-500" gives 1500 to 1999. A suffix longer than the file starts at 0.
    const qint64 first =
        fromEnd ? qMax(0, size - range.captured(2).toLongLong()) : range.captured(1).toLongLong();
    const qint64 last =
        fromEnd || range.captured(2).isEmpty() ? size - 1 : qMin(size - 1, range.captured(2).toLongLong());
    // Also reached for an empty file, where even first = 0 is past the end.
    if (first >= size || last < first) {
        Reply refusal = Refusal(416, QStringLiteral("范围无效"));
        refusal.headers = {{"Content-Range", "bytes */" + QByteArray::number(size)}};
        return refusal;
    }
    reply.status = 206;
    reply.fileStart = first;
    reply.fileLength = last - first + 1;
    reply.headers.append({"Content-Range", "bytes " + QByteArray::number(first) + '-' +
                                               QByteArray::number(last) + '/' + QByteArray::number(size)});
    return reply;
}
