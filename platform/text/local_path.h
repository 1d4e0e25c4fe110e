#pragma once

#include <QString>

#include <optional>

/// Videos and subtitles come as web addresses, "file" addresses or plain paths, those of Windows included.
/// These functions tell them apart and turn local ones into the form that is needed.

bool isFileUri(const QString& text);
/// "C:\films", "C:/films" or "\\server\films".
bool isWindowsPath(const QString& text);
bool isLocalFilePath(const QString& text);

/// A local path as a "file" address; anything else as it is, without blanks around it.
QString toPlayableLocalUri(const QString& text);
/// The path that a local path or "file" address names; none for anything else.
std::optional<QString> localFileForPath(const QString& text);
