#include "platform/saved_file/saved_file.h"

#include "platform/async/failure.h"

#include <QDir>

void saveFile(const QString& path, const QByteArray& bytes) {
    QSaveFile file(path);
    if (!file.open(QIODevice::WriteOnly) || file.write(bytes) != bytes.size())
        throw Failure(file.errorString());
    commitWhole(file);
}

void commitWhole(QSaveFile& file) {
    if (!file.flush() || !file.commit())
        throw Failure(file.errorString());
}

void keepNewestFiles(const QString& folder, qint64 bytes) {
    for (const QFileInfo& file : QDir(folder).entryInfoList(QDir::Files, QDir::Time)) {
        bytes -= file.size();
        if (bytes < 0)
            QFile::remove(file.filePath());
    }
}
