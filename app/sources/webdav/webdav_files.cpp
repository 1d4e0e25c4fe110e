/*
 * Decides what a directory entry is and how it reads on screen. The kind follows from the
 * extension alone, looked up in a table, and both the rows and the choice of videos for a room
 * build on it.
 */
#include "app/sources/webdav/webdav_files.h"

#include "platform/text/amount_text.h"
#include "platform/text/natural_order.h"

#include <QHash>

namespace {

const QHash<QString, FileKind>& kindsByExtension() {
    // Built at the first call and kept, since it is asked for every entry.
    static const QHash<QString, FileKind> kinds = [] {
        const std::pair<FileKind, const char*> table[] = {
            {FileKind::video, "mp4 mkv avi mov wmv flv webm m4v mpg mpeg 3gp"},
            {FileKind::image, "jpg jpeg png gif bmp webp"},
            {FileKind::audio, "mp3 wav flac ogg m4a aac"},
            {FileKind::document, "pdf doc docx xls xlsx ppt pptx txt"},
        };
        QHash<QString, FileKind> result;
        for (const auto& [kind, extensions] : table)
            for (const QString& extension : QString::fromLatin1(extensions).split(' '))
                result.insert(extension, kind);
        return result;
    }();
    return kinds;
}

} // namespace

QString extensionOf(const QString& fileName) {
    const qsizetype dot = fileName.lastIndexOf('.');
    // "a.tar.gz" gives "gz". A dot at the very start does not count, and one at the end gives an
    // empty text.
    return dot > 0 ? fileName.mid(dot + 1).toLower() : QString();
}

FileKind fileKindOf(const DavEntry& entry) {
    // A folder named "a.mp4" remains a folder.
    return entry.isFolder ? FileKind::folder
                          : kindsByExtension().value(extensionOf(entry.name), FileKind::other);
}

void sortForPeople(std::vector<DavEntry>& entries) {
    std::ranges::stable_sort(entries, [](const DavEntry& one, const DavEntry& other) {
        return one.isFolder != other.isFolder ? one.isFolder : naturalCompare(one.name, other.name) < 0;
    });
}

QString formatSize(std::optional<qint64> bytes) {
    // A size of 0 is known and gets shown; only a missing one is not.
    return bytes ? sizeText(double(*bytes)) : QStringLiteral("未知");
}

QString formatModifiedTime(const QDateTime& time) {
    return time.isValid() ? time.toString(QStringLiteral("yyyy-MM-dd HH:mm")) : QStringLiteral("未知");
}

QString describeFile(const DavEntry& entry) {
    QStringList parts{QStringLiteral("文件夹"), formatModifiedTime(entry.modified)};
    if (!entry.isFolder) {
        // The size takes the place of the folder label at index 0, so this must come before the
        // extension is prepended.
        parts[0] = formatSize(entry.size);
        if (const QString extension = extensionOf(entry.name); !extension.isEmpty())
            parts.prepend(extension.toUpper());
    }
    return parts.join(QStringLiteral(" · "));
}

std::vector<DavEntry> videosForRoom(std::vector<DavEntry> entries) {
    std::erase_if(entries, [](const DavEntry& entry) { return fileKindOf(entry) != FileKind::video; });
    // Some servers list a folder in no order: only then are the first ones known.
    sortForPeople(entries);
    // Cut only after filtering and sorting: of 50 files with 35 videos, the first 30 videos by
    // name remain.
    if (entries.size() > mostVideosInRoom)
        entries.resize(mostVideosInRoom);
    return entries;
}
