#include "platform/saved_file/growing_file.h"

#include <QDir>

#include <cerrno>
#include <filesystem>
#include <system_error>

#include <unistd.h>

void GrowingFile::clear() {
    file_.close();
    open(QIODevice::WriteOnly | QIODevice::Truncate);
}

void GrowingFile::append(QByteArrayView bytes) {
    if (!file_.isOpen())
        open(QIODevice::WriteOnly | QIODevice::Append);
    errno = 0;
    if (file_.write(bytes.data(), bytes.size()) != bytes.size())
        fail();
}

void GrowingFile::finish() {
    file_.close();
    std::filesystem::rename(QFileInfo(file_).filesystemFilePath(), QFileInfo(path_).filesystemFilePath());
}

void GrowingFile::open(QIODevice::OpenMode mode) {
    errno = 0;
    // Without a buffer of its own, a write that failed is known at once.
    if (!file_.open(mode | QIODevice::Unbuffered))
        fail();
}

void GrowingFile::fail() const {
    // The system's own number is still there right after the call; QFile keeps only its text.
    throw std::system_error(errno == 0 ? EIO : errno, std::generic_category(),
                            file_.fileName().toStdString());
}

void waitForDisk(const QString& folder) {
    for (const QFileInfo& info : QDir(folder).entryInfoList(QDir::Files)) {
        QFile file(info.filePath());
        if (!file.open(QIODevice::ReadOnly) || fdatasync(file.handle()) != 0)
            throw std::system_error(errno, std::generic_category(), info.filePath().toStdString());
    }
}

void writeWhole(const QString& path, const QByteArray& bytes) {
    GrowingFile file(path);
    file.clear();
    file.append(bytes);
    file.finish();
}
