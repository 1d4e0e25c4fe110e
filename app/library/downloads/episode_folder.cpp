/*
 * Ties the parts in a download's folder to one film by a note in the file "origin".
 * prepareFolder() compares that note with the film now wanted and keeps or clears the parts, and
 * sizeOfWholeFilm() reads the expected length from it. keepOnly() spares the note itself, so it
 * lasts until it is rewritten or the folder goes.
 */
#include "app/library/downloads/episode_folder.h"

#include <QDir>

#include <filesystem>
#include <fstream>

namespace {

const QString originName = QStringLiteral("origin");

} // namespace

QByteArray originOfFolder(const QString& folder) {
    QFile file(folder + '/' + originName);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

void noteOrigin(const QString& folder, const QByteArray& origin) {
    // Where it could not be written, the next run begins anew. A full disk is told by what comes after it.
    if (QFile file(folder + '/' + originName); file.open(QIODevice::WriteOnly))
        file.write(origin);
}

// The space ends the number: 500 bytes do not pass for an origin that begins with "5000 ". Where
// the host gave no length the origin begins with "0 ", which no size above 0 matches.
bool isLengthOfFilm(const QString& folder, qint64 size) {
    return size > 0 && originOfFolder(folder).startsWith(QByteArray::number(size) + ' ');
}

QHash<QString, qint64> prepareFolder(const QString& folder, const QByteArray& origin,
                                     const std::set<QString>& files) {
    std::filesystem::create_directories(QFileInfo(folder).filesystemFilePath());
    const bool isSame = originOfFolder(folder) == origin;
    // Clearing comes before the new note. If the program ends between the two, the old note still
    // differs and the next run clears again; the other way round, old parts would pass for the new
    // film.
    keepOnly(folder, isSame ? files : std::set<QString>());
    if (!isSame)
        noteOrigin(folder, origin);
    QHash<QString, qint64> sizes;
    // Empty files are left out, so that they are fetched again.
    for (const QFileInfo& file : QDir(folder).entryInfoList(QDir::Files))
        if (files.contains(file.fileName()) && file.size() > 0)
            sizes.insert(file.fileName(), file.size());
    return sizes;
}

qint64 sizeOfWholeFilm(const QString& folder) {
    const qint64 size = QFileInfo(folder + '/' + filmFileName).size();
    return isLengthOfFilm(folder, size) ? size : 0;
}

bool haveSameBytes(const QString& file, const QString& other) {
    std::ifstream one(QFileInfo(file).filesystemFilePath(), std::ios::binary);
    std::ifstream two(QFileInfo(other).filesystemFilePath(), std::ios::binary);
    using Bytes = std::istreambuf_iterator<char>;
    // With both ends given, the lengths must agree, too: a file that is only the beginning of the
    // other is not the same.
    return std::equal(Bytes(one), Bytes(), Bytes(two), Bytes());
}

void keepOnly(const QString& folder, const std::set<QString>& files) {
    for (const QFileInfo& file : QDir(folder).entryInfoList(QDir::AllEntries | QDir::NoDotAndDotDot))
        if (file.fileName() != originName && !files.contains(file.fileName()))
            std::filesystem::remove_all(file.filesystemFilePath());
}

void deleteFolder(const QString& folder) {
    std::filesystem::remove_all(QFileInfo(folder).filesystemFilePath());
    // That of the record goes with its last episode.
    std::error_code isNotEmpty;
    std::filesystem::remove(QFileInfo(QFileInfo(folder).path()).filesystemFilePath(), isNotEmpty);
}
