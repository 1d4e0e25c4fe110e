#include "app/update/installer_file.h"

#include "platform/async/failure.h"
#include "platform/text/log.h"

#include <QFileInfo>
#include <QRegularExpression>
#include <QTemporaryFile>
#include <QUrl>

namespace {

constexpr qint64 smallestInstaller = 65536;
const QString partEnding = QStringLiteral(".part");

QString installerExtension(const QString& path) {
    QString name = path.toLower();
    if (name.endsWith(partEnding))
        name.chop(partEnding.size());
    const qsizetype dot = name.lastIndexOf('.');
    return dot < 0 ? QString() : name.mid(dot);
}

QByteArray readAt(QFile& file, qint64 position, qint64 length) {
    const bool isThere = file.seek(position);
    const QByteArray bytes = file.read(length);
    if (!isThere || bytes.size() != length)
        throw Failure(file.errorString());
    return bytes;
}

} // namespace

bool isValidInstaller(const QString& path) {
    QFile file(path);
    if (!file.exists() || file.size() < smallestInstaller)
        return false;
    try {
        if (!file.open(QIODevice::ReadOnly))
            throw Failure(file.errorString());
        const QString extension = installerExtension(path);
        if (extension == QLatin1String(".exe"))
            return readAt(file, 0, 2) == "MZ";
        if (extension == QLatin1String(".dmg"))
            return readAt(file, file.size() - 512, 512).contains("koly");
        return true;
    } catch (const Failure& failure) {
        logLine(QStringLiteral("校验安装包失败: ") + failure.message());
        return false;
    }
}

QString installerFileName(const QString& url, const QString& version) {
    static const QRegularExpression forbidden(R"([\\/:*?"<>|\x00-\x1f])");
    static const QRegularExpression unusual("[^A-Za-z0-9._-]");
    const QUrl address(url);
    const QString encoded = address.path(QUrl::FullyEncoded).section('/', -1);
    if (!address.isValid() || encoded.isEmpty())
        logLine(QStringLiteral("解析安装包文件名失败: ") + address.errorString());
    QString name = QUrl::fromPercentEncoding(encoded.toUtf8());
    const bool isInstaller = name.endsWith(QLatin1String(".exe"), Qt::CaseInsensitive) ||
                             name.endsWith(QLatin1String(".dmg"), Qt::CaseInsensitive);
    if (isInstaller)
        return name.replace(forbidden, QStringLiteral("_"));
    return QStringLiteral("kivora_windows_x64_setup_%1.exe")
        .arg(QString(version).replace(unusual, QStringLiteral("_")));
}

QString freeInstallerPath(const QString& folder, const QString& name) {
    const QFileInfo wanted(folder + '/' + name);
    const auto isTaken = [](const QString& path) {
        return QFile::exists(path) || QFile::exists(path + partEnding);
    };
    QString path = wanted.filePath();
    for (int number = 2; isTaken(path); ++number)
        path = QStringLiteral("%1/%2 (%3).%4")
                   .arg(folder, wanted.completeBaseName(), QString::number(number), wanted.suffix());
    return path;
}

bool isDirectoryWritable(const QString& folder) {
    QTemporaryFile probe(folder + QStringLiteral("/.kivora_update_probe"));
    return QFileInfo(folder).isDir() && probe.open() && probe.write("ok") == 2 && probe.flush();
}
