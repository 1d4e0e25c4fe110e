#pragma once

#include "platform/text/enum_text.h"
#include "platform/webdav/multistatus.h"

namespace webdav {
Q_NAMESPACE
enum class FileKind { folder, video, image, audio, document, other };
Q_ENUM_NS(FileKind)
} // namespace webdav
using webdav::FileKind;

FileKind fileKindOf(const DavEntry& entry);
/// "mkv" for "Film.MKV"; empty for names without one, such as ".profile".
QString extensionOf(const QString& fileName);
/// Folders before files, and both by name as people count.
void sortForPeople(std::vector<DavEntry>& entries);

/// "未知" when the server does not say.
QString formatSize(std::optional<qint64> bytes);
QString formatModifiedTime(const QDateTime& time);
/// What stands below a name: "MKV · 1.5 GB · 2026-03-06 20:05".
QString describeFile(const DavEntry& entry);

/// The first videos of a folder, as many as a room takes.
std::vector<DavEntry> videosForRoom(std::vector<DavEntry> entries);
inline constexpr int mostVideosInRoom = 30;
