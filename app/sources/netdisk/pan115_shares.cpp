/*
 * Lists the playable files of a drive 115 share. A walk that starts from the share code has
 * readFolder fetch a folder, throw if the share has expired or refuses, add its files to one
 * common list and hand back the subfolders still to read. The finished list is sorted by name and
 * titled; an empty one is a failure.
 */
#include "app/sources/netdisk/pan115_shares.h"

#include "app/sources/netdisk/drive_requests.h"
#include "app/sources/netdisk/drive_share_links.h"
#include "app/sources/netdisk/share_folders.h"
#include "platform/http/http_client.h"

namespace {

/// What the drive answers for one folder.
Task<Json> fetchSnap(AppContext& context, Pan115ShareRef share, QString folderId) {
    const FormFields query{{"share_code", share.shareCode},
                           {"receive_code", share.receiveCode},
                           {"cid", folderId},
                           {"limit", "9999"},
                           {"offset", "0"}};
    const HttpRequest request = driveRequest(context, DriveHosts::pan115, "/share/snap", query);
    const HttpReply reply = co_await context.get<HttpClient>().send(request);
    if (reply.status != 200)
        throw Failure(QStringLiteral("115分享接口请求失败 (%1)").arg(reply.status));
    co_return reply.json().value_or(Json());
}

// Only state 7 ends the listing. The drive's own forbid_reason is shown where it gives one, else a
// fixed text.
void checkShareState(const Json& data) {
    constexpr int expired = 7;
    if (intAt(data, "share_state") != expired)
        return;
    const QString reason = anyTextAt(objectAt(data, "shareinfo"), "forbid_reason");
    throw Failure(reason.isEmpty() ? QStringLiteral("链接已过期") : reason);
}

bool isPlayable(const QString& name) {
    static const QStringList extensions{".mp4", ".webm", ".avi",  ".wmv", ".flv", ".mov", ".mkv", ".mpeg",
                                        ".3gp", ".ts",   ".m2ts", ".mp3", ".wav", ".aac", ".iso"};
    return extensions.contains(fileExtension(name));
}

/// Adds the videos of one folder, and gives the folders in it.
Task<QStringList> readFolder(QObject&, AppContext& context, Pan115ShareRef share, QString folder,
                             std::vector<ShareFileEntry>* files) {
    const Json answer = co_await fetchSnap(context, share, folder);
    const Json& data = objectAt(answer, "data");
    checkShareState(data);
    // A wrong pass code is answered in place of the share's root.
    const QString refusal = listAt(data, "list").empty() ? drivesOwnWords(answer) : QString();
    // The walk uses the share code as the root's folder id, so this concerns the root. Further
    // down, an empty list is simply an empty folder, whatever words come with it.
    if (folder == share.shareCode && !refusal.isEmpty())
        throw Failure(refusal);
    QStringList folders;
    for (const Json& item : listAt(data, "list")) {
        if (!item.is_object())
            continue;
        const qint64 kind = intAt(item, "fc");
        // Kind 0 is a folder, known by its cid; kind 1 is a file, known by its fid. Other kinds
        // are passed over.
        const QString id = anyTextAt(item, kind == 0 ? "cid" : "fid");
        const QString name = anyTextAt(item, "n");
        if (kind == 0 && !id.isEmpty())
            folders.append(id);
        if (kind != 1 || id.isEmpty() || !isPlayable(name))
            continue;
        ShareFileEntry file;
        file.shareKey = share.shareCode;
        file.fileId = id;
        file.fileName = name;
        file.size = intAt(item, "s");
        file.receiveCode = share.receiveCode;
        files->push_back(file);
    }
    co_return folders;
}

} // namespace

Task<DriveShareListing> listPan115Share(QObject& asker, AppContext& context, QString link, QString passcode) {
    const Pan115ShareRef share = parsePan115ShareLink(link, passcode);
    DriveShareListing listing;
    // The pointer leads into listing, so listing must stay in place until the walk has ended. Each
    // call gives readFolder its own copies of share and folder.
    const ReadShareFolder read = [&asker, &context, share, files = &listing.files](QString folder) {
        return readFolder(asker, context, share, folder, files);
    };
    co_await walkShareFolders(asker, share.shareCode, QStringLiteral("115分享目录过大，已停止遍历"), read);
    if (listing.files.empty())
        throw Failure(QStringLiteral("115分享中没有可播放的视频文件"));
    sortByName(listing.files);
    // A single "Movie.mp4" gives the title "Movie"; several files get the fixed title.
    listing.title = listing.files.size() == 1 ? withoutExtension(listing.files.front().fileName)
                                              : QStringLiteral("115网盘立即播放");
    co_return listing;
}
