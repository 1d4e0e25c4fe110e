#include "platform/text/local_path.h"

#include <QRegularExpression>
#include <QUrl>

bool isFileUri(const QString& text) { return text.startsWith("file:", Qt::CaseInsensitive); }

bool isWindowsPath(const QString& text) {
    static const QRegularExpression form(QStringLiteral(R"(^(?:[a-zA-Z]:[\\/]|\\\\[^\\/]))"));
    return form.match(text).hasMatch();
}

bool isLocalFilePath(const QString& text) {
    const QString path = text.trimmed();
    return isFileUri(path) || isWindowsPath(path) || (path.startsWith('/') && !path.startsWith("//"));
}

QString toPlayableLocalUri(const QString& text) {
    const QString path = text.trimmed();
    if (isFileUri(path) || !isLocalFilePath(path))
        return path;
    QString slashed = path;
    if (isWindowsPath(path))
        slashed.replace('\\', '/');
    const QByteArray encoded = QUrl::toPercentEncoding(slashed, "/:@!$&'()*+,;=");
    const bool share = slashed.startsWith("//");
    return (share                     ? "file:"
            : slashed.startsWith('/') ? "file://"
                                      : "file:///") +
           QString::fromLatin1(encoded);
}

std::optional<QString> localFileForPath(const QString& text) {
    const QString path = text.trimmed();
    if (!isLocalFilePath(path))
        return std::nullopt;
    if (!isFileUri(path))
        return path;
    const QUrl address(path);
    const QString host = address.host();
    QString file = address.path(QUrl::FullyDecoded);
    if (!host.isEmpty() && host != "localhost")
        return "//" + host + file;
    // "/C:/films": the slash belongs to the address.
    return isWindowsPath(file.mid(1)) ? file.mid(1) : file;
}
