/*
 * Writes through QSaveFile, which fills a temporary file and puts it in place on commit, and turns
 * errors into a Failure, with words a person can act on for three known causes.
 */
#include "platform/saved_file/saved_file.h"

#include "platform/async/failure.h"

#include <QDir>

#include <cerrno>

namespace {

/// The toolkit keeps the system's words, and not its number.
Failure failureOf(const QFileDevice& file) {
    for (const int error : {ENOSPC, EACCES, EROFS})
        if (file.errorString() == qt_error_string(error))
            return Failure(storageProblem(error));
    return Failure(file.errorString());
}

} // namespace

QString storageProblem(int error) {
    switch (error) {
    case ENOSPC:
        return QStringLiteral("存储空间不足，请清理后重试");
    case EACCES:
        return QStringLiteral("存储权限被拒绝");
    case EROFS:
        return QStringLiteral("存储为只读，无法写入");
    default:
        return {};
    }
}

void saveFile(const QString& path, const QByteArray& bytes) {
    QSaveFile file(path);
    if (!file.open(QIODevice::WriteOnly) || file.write(bytes) != bytes.size())
        throw failureOf(file);
    commitWhole(file);
}

void commitWhole(QSaveFile& file) {
    if (!file.flush() || !file.commit())
        throw failureOf(file);
}

void keepNewestFiles(const QString& folder, qint64 bytes) {
    for (const QFileInfo& file : QDir(folder).entryInfoList(QDir::Files, QDir::Time)) {
        // With 350 bytes allowed and files of 100, the rest runs 250, 150, 50, -50: the fourth
        // newest goes, and so does each older one, as the rest never grows.
        bytes -= file.size();
        if (bytes < 0)
            QFile::remove(file.filePath());
    }
}
