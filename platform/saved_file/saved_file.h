#pragma once

#include <QSaveFile>

/// Why a disk took nothing, in words for the person who has to do something about it. Empty for an error of the
/// system (errno) that is none of the usual ones.
QString storageProblem(int error);

/// Replaces a file by these bytes, whole or not at all. Throws a Failure with the reason. For workers: it waits
/// for the disk.
void saveFile(const QString& path, const QByteArray& bytes);

/// The last step for a file that was written bit by bit. QSaveFile::commit() alone overlooks that the disk
/// did not take its last buffer, and would put an empty file in the place of the old one.
void commitWhole(QSaveFile& file);

/// For folders of what can be had again: removes the files that were written longest ago, until the others
/// are no more than so many bytes. For workers.
void keepNewestFiles(const QString& folder, qint64 bytes);
