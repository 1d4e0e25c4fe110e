#pragma once

#include <QFile>

/// A file that comes bit by bit, if need be over several starts of the program. It grows under its name with
/// ".tmp" and takes its own name once it is whole.
///
/// Errors are std::system_error: their code tells a full disk from a folder that may not be written to.
class GrowingFile {
public:
    explicit GrowingFile(const QString& path)
        : path_(path)
        , file_(path + ".tmp") {}

    /// What is there already.
    qint64 size() const { return file_.size(); }
    void clear();
    void append(QByteArrayView bytes);
    /// For workers. The file is not used afterwards. The system writes it to the disk when it likes: see
    /// waitForDisk.
    void finish();

private:
    void open(QIODevice::OpenMode mode);
    [[noreturn]] void fail() const;

    QString path_;
    QFile file_;
};

/// Until what lies in a folder would outlast a power cut. For workers: this may take seconds.
void waitForDisk(const QString& folder);

/// A whole file at once, with the same errors. For workers.
void writeWhole(const QString& path, const QByteArray& bytes);
