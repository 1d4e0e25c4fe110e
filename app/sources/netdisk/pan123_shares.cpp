/*
 * Lists the videos of a drive 123 share without signing in. Pan123Walk starts at folder 0 and goes
 * depth first, page by page: takeItems sorts a page into videos, which it collects, and
 * subfolders, which are read before the next page is asked for. Its sets of folders, pages and
 * files last for the whole walk and keep loops and duplicates out, while limits on items and depth
 * end it with a failure. The collected files are then sorted and titled.
 */
#include "app/sources/netdisk/pan123_shares.h"

#include "app/sources/netdisk/drive_requests.h"
#include "app/sources/netdisk/drive_share_links.h"
#include "app/sources/netdisk/pan123_client.h"
#include "platform/http/http_client.h"

#include <QSet>

namespace {

// Counts every listed item in the whole share, folders and other files included: 2000 pass, 2001
// fail.
constexpr int mostItems = 2000;
// The root has depth 0, so folders at depth 20 are still read and one at 21 ends the walk with a
// failure.
constexpr int deepest = 20;

/// None unless it is a whole number, however it is written.
std::optional<qint64> wholeNumberAt(const Json& record, const char* key) {
    bool isNumber = false;
    const qint64 number = anyTextAt(record, key).toLongLong(&isNumber);
    return isNumber ? std::optional(number) : std::nullopt;
}

/// Reads a share folder by folder. Each page is read once, whatever the drive says comes next.
class Pan123Walk : public QObject {
public:
    Pan123Walk(AppContext& context, Pan123ShareRef share)
        : context_(context)
        , share_(std::move(share)) {}

    Task<> readFolder(qint64 folder, int depth);

    std::vector<ShareFileEntry> files;
    QString firstName;

private:
    Task<Json> fetchPage(qint64 folder, QString cursor);
    QList<qint64> takeItems(const Json& items);
    void takeFile(const Json& item, const QString& name, qint64 id);

    AppContext& context_;
    Pan123ShareRef share_;
    // Also tells fetchPage whether the share has shown anything yet.
    int count_ = 0;
    QSet<qint64> visitedFolders_;
    QSet<qint64> seenFiles_;
    QSet<QString> seenPages_;
};

Task<Json> Pan123Walk::fetchPage(qint64 folder, QString cursor) {
    const FormFields query{{"limit", "100"},
                           {"next", cursor},
                           {"orderBy", "file_name"},
                           {"orderDirection", "asc"},
                           {"shareKey", share_.shareKey},
                           {"SharePwd", share_.passcode},
                           {"ParentFileId", QString::number(folder)},
                           {"Page", "1"}};
    const HttpRequest request = pan123Request(context_, DriveHosts::pan123, "/b/api/share/get", query);
    const HttpReply reply = co_await context_.get<HttpClient>().send(request);
    const Json answer = checkPan123Reply(reply);
    const Json& data = objectAt(answer, "data");
    // A wrong pass code comes as a success without any data.
    const QString words = intAt(answer, "code") == 0 ? QString() : drivesOwnWords(answer);
    // Only fatal while nothing has been listed. Later on, an answer without a list counts as an
    // empty page and just ends its folder.
    if (count_ == 0 && !valueAt(data, "InfoList").is_array() && !words.isEmpty())
        throw Failure(words);
    co_return data;
}

Task<> Pan123Walk::readFolder(qint64 folder, int depth) {
    if (depth > deepest)
        throw Failure(QStringLiteral("123网盘目录层级过深"));
    if (visitedFolders_.contains(folder))
        co_return;
    visitedFolders_.insert(folder);
    QString cursor = QStringLiteral("0");
    while (true) {
        // The folder is part of the key because cursors repeat between folders: each starts at
        // "0", giving "5:0" for folder 5 and "7:0" for folder 7. A cursor that comes back within
        // one folder ends it instead of looping.
        const QString page = QString::number(folder) + ':' + cursor;
        if (seenPages_.contains(page))
            co_return;
        seenPages_.insert(page);
        const Json data = co_await fetchPage(folder, cursor);
        const Json& items = listAt(data, "InfoList");
        if (items.empty())
            co_return;
        const QList<qint64> folders = takeItems(items);
        for (const qint64 inner : folders)
            co_await readFolder(inner, depth + 1);
        const Json& next = valueAt(data, "Next");
        cursor = anyTextAt(data, "Next");
        // The folder ends when Next is missing or empty, is "0", the cursor its first page was
        // asked with, or is the number -1.
        if (cursor.isEmpty() || cursor == "0" || (next.is_number() && next == -1))
            co_return;
    }
}

/// Gives the folders among them.
QList<qint64> Pan123Walk::takeItems(const Json& items) {
    // Added up before any item is taken: with 1950 counted, a page of 100 makes 2050 and fails the
    // whole listing.
    count_ += int(items.size());
    if (count_ > mostItems)
        throw Failure(QStringLiteral("123网盘分享文件数量过多"));
    QList<qint64> folders;
    for (const Json& item : items) {
        const QString name = anyTextAt(item, "FileName");
        // The first name met, be it of a folder or a file that is no video, later becomes the
        // listing's title.
        if (firstName.isEmpty())
            firstName = name;
        const std::optional<qint64> id = wholeNumberAt(item, "FileId");
        if (!id)
            continue;
        // A missing or unreadable category also differs from 0, so such an item goes to takeFile,
        // which drops it.
        if (wholeNumberAt(item, "Category") != 0)
            takeFile(item, name, *id);
        else if (!folders.contains(*id))
            folders.append(*id);
    }
    return folders;
}

void Pan123Walk::takeFile(const Json& item, const QString& name, qint64 id) {
    constexpr int videos = 2;
    const std::optional<qint64> category = wholeNumberAt(item, "Category");
    // Category 2 is enough whatever the name; a file of another category must have a video's name.
    const bool isVideo = category && (category == videos || isVideoName(name));
    if (!isVideo || seenFiles_.contains(id))
        return;
    seenFiles_.insert(id);
    ShareFileEntry file;
    file.shareKey = share_.shareKey;
    file.fileId = QString::number(id);
    file.fileName = name;
    // Pan123Client sends this back with the size and etag when it asks for the download address.
    file.s3KeyFlag = anyTextAt(item, "S3KeyFlag");
    file.size = wholeNumberAt(item, "Size").value_or(0);
    file.etag = anyTextAt(item, "Etag");
    files.push_back(file);
}

} // namespace

Task<DriveShareListing> listPan123Share(QObject&, AppContext& context, QString link, QString passcode) {
    const Pan123ShareRef share = parsePan123ShareLink(link, passcode);
    Pan123Walk walk(context, share);
    co_await walk.readFolder(0, 0);
    if (walk.files.empty())
        throw Failure(QStringLiteral("123网盘分享中没有视频文件"));
    DriveShareListing listing{.files = walk.files};
    sortByName(listing.files);
    listing.title = walk.firstName;
    // Reached only if no listed item had a name.
    if (listing.title.isEmpty())
        listing.title = listing.files.size() == 1 ? withoutExtension(listing.files.front().fileName)
                                                  : QStringLiteral("123网盘分享");
    co_return listing;
}
