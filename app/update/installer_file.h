#pragma once

#include <QString>

/// Whether a file is an installer, told by its size and the marks of its kind, which its name says. A
/// ".part" at the end of the name does not count.
bool isValidInstaller(const QString& path);

/// The name to keep an installer under: the one in its address if it is one, else one with the version.
QString installerFileName(const QString& url, const QString& version);

/// That name in that folder, numbered when the person has a file there already.
QString freeInstallerPath(const QString& folder, const QString& name);

/// Tried by writing, because rights do not tell on every drive.
bool isDirectoryWritable(const QString& folder);
