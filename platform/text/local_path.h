#pragma once

#include <QFileInfo>

#include <optional>

/// Videos, subtitles and fonts are named by texts that may be web addresses, "file" addresses or paths.
/// These tell them apart, on every system alike.

/// An http or https address.
bool isWebAddress(const QString& text);
bool isFileUri(const QString& text);
/// "C:\…", "C:/…" or a network share, "\\server…".
bool isWindowsPath(const QString& text);
bool isLocalFilePath(const QString& text);
/// What a player opens: a path becomes a "file" address, anything else stays as it is.
QString toPlayableLocalUri(const QString& text);
/// The file of a local path or "file" address, whether it exists or not; none for anything else.
std::optional<QFileInfo> localFileForPath(const QString& text);
