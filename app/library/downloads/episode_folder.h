#pragma once

#include <QHash>
#include <QString>

#include <set>

/// The folder of a download. It says in a file of its own what the others in it are parts of, so that parts
/// of two films never come together.

QByteArray originOfFolder(const QString& folder);
void noteOrigin(const QString& folder, const QByteArray& origin);

/// A film in one file, whose origin begins with its length.
inline const QString filmFileName = QStringLiteral("video.mp4");
bool isLengthOfFilm(const QString& folder, qint64 size);

// These are for workers. Errors are std::system_error.

/// Makes it ready for these files, which are parts of `origin`: whatever else is there goes. Gives the sizes
/// of those that are there already.
QHash<QString, qint64> prepareFolder(const QString& folder, const QByteArray& origin,
                                     const std::set<QString>& files);
/// The size of the film when all of it is there under its name, else 0.
qint64 sizeOfWholeFilm(const QString& folder);
bool haveSameBytes(const QString& file, const QString& other);
void keepOnly(const QString& folder, const std::set<QString>& files);
void deleteFolder(const QString& folder);
