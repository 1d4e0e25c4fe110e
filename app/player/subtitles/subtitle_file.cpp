#include "app/player/subtitles/subtitle_file.h"

#include "app/player/subtitles/subtitle_text.h"
#include "platform/http/http_client.h"
#include "platform/text/local_path.h"
#include "platform/text/log.h"

#include <QFile>

namespace {

// Far more than any subtitle has.
constexpr qint64 mostBytes = 32 * 1024 * 1024;

HttpHeaders subtitleRequestHeaders(const QString& text) {
    HttpHeaders headers;
    const auto json = text.isEmpty() ? std::nullopt : parseJson(text.toUtf8());
    if (json && json->is_object())
        for (const auto& [name, value] : json->items())
            headers.set(QString::fromStdString(name), textAt(*json, name.c_str()));
    else if (!text.isEmpty())
        logLine(QStringLiteral("解析字幕headers失败"));
    if (!json)
        headers.set("User-Agent", "VanteloPlayer/1.0");
    return headers;
}

QString writeAsUtf8(const QString& text, const QString& extension, const QString& base) {
    if (!looksLikeSubtitle(text, extension))
        throw Failure(QStringLiteral("字幕内容格式异常: ") + text.simplified().left(120));
    QFile file(base + extension);
    const QByteArray bytes = text.toUtf8();
    if (!file.open(QIODevice::WriteOnly) || file.write(bytes) != bytes.size() || !file.flush())
        throw Failure(QStringLiteral("字幕临时文件创建失败"));
    return file.fileName();
}

} // namespace

Task<QString> downloadSubtitle(HttpClient* http, SubtitleAddress address, QString base) {
    if (!isWebAddress(address.url))
        throw Failure(QStringLiteral("字幕地址无效"));
    HttpRequest request{.url = address.url,
                        .headers = subtitleRequestHeaders(address.headers),
                        .timeout = 60s,
                        .maxBytes = mostBytes};
    const HttpReply reply = co_await http->send(std::move(request));
    if (reply.status != 200)
        throw Failure(QStringLiteral("下载字幕失败，状态码: %1").arg(reply.status));
    co_return writeAsUtf8(decodeSubtitleBytes(reply.body, reply.headers.value("Content-Type")),
                          subtitleExtension(address.title, address.url), base);
}

Task<QString> convertLocalSubtitle(QString path, QString base) {
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        throw Failure(QStringLiteral("无法读取字幕文件"));
    co_return writeAsUtf8(decodeSubtitleBytes(file.read(mostBytes)), subtitleExtension(path, {}), base);
}
