/*
 * Sorts texts into web addresses, "file" addresses and paths by their first characters alone,
 * without asking the file system. isLocalFilePath decides for both conversions, which trim the
 * text first.
 */
#include "platform/text/local_path.h"

#include <QRegularExpression>
#include <QUrl>

bool isWebAddress(const QString& text) {
    return text.startsWith("http://", Qt::CaseInsensitive) ||
           text.startsWith("https://", Qt::CaseInsensitive);
}

bool isFileUri(const QString& text) { return text.startsWith("file:", Qt::CaseInsensitive); }

bool isWindowsPath(const QString& text) {
    static const QRegularExpression form(R"(\A(?:[a-zA-Z]:[\\/]|\\\\[^\\/]))");
    return form.match(text).hasMatch();
}

bool isLocalFilePath(const QString& text) {
    const QString path = text.trimmed();
    // Two slashes at the start are an address without its scheme, "//host/a.mp4", not a path.
    return isFileUri(path) || isWindowsPath(path) || (path.startsWith('/') && !path.startsWith("//"));
}

QString toPlayableLocalUri(const QString& text) {
    QString path = text.trimmed();
    // A "file" address is already encoded; encoding it again would turn %20 into %2520.
    if (isFileUri(path) || !isLocalFilePath(path))
        return path;
    if (isWindowsPath(path))
        path.replace('\\', '/');
    return QString::fromLatin1(QUrl::fromLocalFile(path).toEncoded());
}

std::optional<QFileInfo> localFileForPath(const QString& text) {
    const QString path = text.trimmed();
    if (!isLocalFilePath(path))
        return {};
    // Only an address is decoded; in a path, "%20" is part of the name.
    return QFileInfo(isFileUri(path) ? QUrl(path).toLocalFile() : path);
}
