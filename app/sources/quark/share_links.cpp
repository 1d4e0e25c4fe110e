/*
 * Reads share links and sorts what a share holds. parseQuarkShareLink cuts the share's id out of
 * the text and takes folder and pass code from the rest of the link. The entry tests tell folders,
 * videos and subtitles apart by the drive's fields or by the extension. withMatchedSubtitles then
 * pairs videos with subtitles by the longest stretch their names have in common.
 */
#include "app/sources/quark/share_links.h"

#include "app/sources/quark/drive_entries.h"

#include <QRegularExpression>
#include <QUrl>
#include <QUrlQuery>

namespace {

// A folder named in the query wins, in the order of the keys. Otherwise the last id in the
// fragment that is not the share's own is taken, and "0" stays when there is none.
QString folderIn(const QUrl& url, const QString& shareId) {
    static const QRegularExpression id("[0-9a-fA-F]{32}");
    // \z is the very end, whereas $ would also accept a line break after the id.
    static const QRegularExpression onlyId("^[0-9a-fA-F]{32}\\z");
    const QUrlQuery query(url);
    for (const char* key : {"fid", "folderId", "folder_id", "pdir_fid", "dir_fid"})
        if (const QString value = query.queryItemValue(key); onlyId.match(value).hasMatch())
            return value;
    QString folder("0");
    for (auto ids = id.globalMatch(url.fragment()); ids.hasNext();)
        if (const QString found = ids.next().captured(); found != shareId)
            folder = found;
    return folder;
}

} // namespace

std::optional<QuarkShareRef> parseQuarkShareLink(const QStringList& webOrigins, const QString& link,
                                                 const QString& passcode) {
    QString start;
    for (const QString& origin : webOrigins)
        if (link.contains(origin + QStringLiteral("/s/")))
            start = origin + QStringLiteral("/s/");
    if (start.isEmpty())
        return std::nullopt;
    static const QRegularExpression end(R"([\\|#/?\s])");
    // Words before the link are skipped, so a whole message can be passed. From
    // "…/s/abc123?pwd=x9y8" the id is "abc123" and the pass code "x9y8".
    const qsizetype place = link.indexOf(start);
    QuarkShareRef share{.shareId = link.mid(place + start.size()).section(end, 0, 0)};
    if (share.shareId.isEmpty())
        return std::nullopt;
    const QUrl url(link.mid(place));
    share.folderId = folderIn(url, share.shareId);
    share.passcode = passcode.trimmed();
    // A pass code given by the caller wins; the link's keys are tried in turn only while it is
    // empty.
    for (const char* key : {"pwd", "password", "passcode"})
        if (share.passcode.isEmpty())
            share.passcode = QUrlQuery(url).queryItemValue(key, QUrl::FullyDecoded).trimmed();
    return share;
}

QuarkShareFileRecord QuarkShareFileRecord::fromEntry(const Json& entry) {
    return {quarkFileId(entry), quarkFileName(entry), textAt(entry, "fileToken"), textAt(entry, "shareId"),
            textAt(entry, "folder_path")};
}

bool isFolderEntry(const Json& entry) {
    return isQuarkFolder(entry) || textAt(entry, "type") == QLatin1String("folder") ||
           intAt(entry, "file_type", -1) == 0;
}

bool isShareVideo(const Json& entry) {
    static const QStringList extensions{"mp4", "mkv",  "avi", "mov", "wmv",
                                        "flv", "webm", "m4v", "ts",  "rmvb"};
    // Folders are ruled out first, so one named "Show.mp4" is no video.
    return !isFolderEntry(entry) && (textAt(entry, "obj_category") == QLatin1String("video") ||
                                     textAt(entry, "format_type").startsWith(QStringLiteral("video/")) ||
                                     extensions.contains(quarkNameExtension(quarkFileName(entry))));
}

bool isShareSubtitle(const Json& entry) {
    static const QStringList extensions{"srt", "ass", "scc", "stl", "ttml"};
    return !isFolderEntry(entry) && extensions.contains(quarkNameExtension(quarkFileName(entry)));
}

QString quarkNameExtension(const QString& fileName) {
    // Without a dot, section() would return the whole name, and a file called "mp4" would pass for
    // a video.
    return fileName.contains('.') ? fileName.section('.', -1).toLower() : QString();
}

// "kivora\剧集//./第一季 " becomes "kivora/剧集/第一季".
QString normalizeDriveRelativePath(const QString& path) {
    QStringList kept;
    for (const QString& piece : QString(path).replace('\\', '/').split('/'))
        if (const QString name = piece.trimmed(); !name.isEmpty() && name != QLatin1String("."))
            kept.append(name);
    return kept.join('/');
}

// Keeps one row: runs[place] is the length of the common run that ends at the current letter and
// at other[place - 1]. "abcd" and "xbcy" give 2.
int longestCommonSubstringLength(const QString& one, const QString& other) {
    int longest = 0;
    std::vector<int> runs(size_t(other.size()) + 1);
    for (const QChar letter : one) {
        // Backwards, because runs[place - 1] must still hold the value for the previous letter.
        for (qsizetype place = other.size(); place > 0; --place) {
            int& run = runs[size_t(place)];
            run = other[place - 1] == letter ? runs[size_t(place - 1)] + 1 : 0;
            longest = std::max(longest, run);
        }
    }
    return longest;
}

QuarkShareContents withMatchedSubtitles(QuarkShareContents contents) {
    if (contents.subtitles.empty())
        return contents;
    QHash<QString, QString> subtitles;
    for (const QuarkShareFileRecord& video : contents.videos) {
        // Starting below zero lets the first subtitle win even with nothing in common, so each
        // video gets a match; on a tie the earlier subtitle stays. "Show E01.mkv" shares 9
        // characters with "Show E01.srt" but 7 with "Show E02.srt".
        int best = -1;
        for (const QuarkShareFileRecord& subtitle : contents.subtitles) {
            const int length = longestCommonSubstringLength(video.fileName, subtitle.fileName);
            if (length <= best)
                continue;
            best = length;
            subtitles[video.fid] = subtitle.fileName;
        }
    }
    for (Json& item : contents.items)
        if (const QString subtitle = subtitles.value(quarkFileId(item)); !subtitle.isEmpty())
            item["subtitle"] = subtitle;
    return contents;
}
