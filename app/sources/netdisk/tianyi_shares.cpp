#include "app/sources/netdisk/tianyi_shares.h"

#include "app/sources/netdisk/drive_requests.h"
#include "app/sources/netdisk/drive_share_links.h"
#include "app/sources/netdisk/share_folders.h"
#include "platform/http/http_client.h"

#include <QRandomGenerator>

namespace {

constexpr int pageSize = 60;

struct TianyiShareInfo {
    /// The share's outermost folder.
    QString fileId;
    QString shareId;
    QString shareMode;
    QString isFolder;
    QString fileName;
    QString accessCode;
    /// Why the drive did not take the access code; empty when it did.
    QString refusal;
};

/// Keeps answers from coming out of a cache on the way.
QString noCache() { return QString::number(QRandomGenerator::global()->generateDouble(), 'g', 16); }

Task<Json> attempt(AppContext& context, QString path, FormFields query) {
    HttpRequest request = driveRequest(context, DriveHosts::tianyi, "/api/open/share/" + path, query);
    request.headers.set("Accept", "application/json;charset=UTF-8");
    const HttpReply reply = co_await context.get<HttpClient>().send(request);
    const std::optional<Json> answer = reply.json();
    if (reply.status != 200) {
        const QString words = drivesOwnWords(answer.value_or(Json()));
        throw Failure(words.isEmpty() ? QStringLiteral("天翼云盘接口请求失败 (%1)").arg(reply.status)
                                      : words);
    }
    if (!answer || !answer->is_object())
        throw Failure(QStringLiteral("天翼云盘接口返回格式异常"));
    co_return *answer;
}

/// The drive fails now and then for no reason.
Task<Json> getJson(AppContext& context, QString path, FormFields query) {
    constexpr int attempts = 3;
    for (int number = 1;; ++number) {
        try {
            const Json answer = co_await attempt(context, path, query);
            co_return answer;
        } catch (const HttpTimeoutError&) {
            // A silent host would only keep the person waiting three times as long.
            throw;
        } catch (const Failure&) {
            if (number == attempts)
                throw;
        }
    }
}

Task<TianyiShareInfo> fetchShareInfo(AppContext& context, TianyiShareRef share) {
    TianyiShareInfo info{.accessCode = share.accessCode};
    if (!share.accessCode.isEmpty()) {
        try {
            const FormFields query{{"shareCode", share.shareCode}, {"accessCode", share.accessCode}};
            const Json answer = co_await getJson(context, "checkAccessCode.action", query);
            info.shareId = anyTextAt(answer, "shareId");
            if (info.shareId.isEmpty())
                info.refusal = drivesOwnWords(answer);
        } catch (const Failure& failure) {
            // Some shares open all the same.
            info.refusal = failure.message();
        }
    }
    const bool hasCode = !share.accessCode.isEmpty();
    const FormFields query{hasCode ? std::pair(QString("key"), QString("noCache"))
                                   : std::pair(QString("noCache"), noCache()),
                           {"shareCode", share.shareCode}};
    const Json answer = co_await getJson(context, "getShareInfoByCodeV2.action", query);
    info.fileId = anyTextAt(answer, "fileId");
    if (info.shareId.isEmpty())
        info.shareId = anyTextAt(answer, "shareId");
    info.shareMode = anyTextAt(answer, "shareMode");
    info.isFolder =
        valueAt(answer, "isFolder").is_null() ? QStringLiteral("1") : anyTextAt(answer, "isFolder");
    info.fileName = anyTextAt(answer, "fileName");
    co_return info;
}

Task<Json> fetchDirPage(AppContext& context, TianyiShareInfo share, QString folderId, int page) {
    FormFields query{{"pageNum", QString::number(page)},
                     {"pageSize", QString::number(pageSize)},
                     {"fileId", folderId},
                     {"shareDirFileId", folderId},
                     {"isFolder", share.isFolder},
                     {"shareId", share.shareId},
                     {"shareMode", share.shareMode},
                     {"iconOption", "5"},
                     {"orderBy", "filename"},
                     {"descending", "false"}};
    if (!share.accessCode.isEmpty())
        query.emplace_back("accessCode", share.accessCode);
    FormFields fresh = query;
    fresh.emplace(fresh.begin(), "key", "noCache");
    fresh.emplace_back("noCache", noCache());
    std::optional<Json> answer;
    try {
        answer = co_await getJson(context, "listShareDir.action", fresh);
    } catch (const Failure&) {
        // It is asked more plainly below.
    }
    if (!answer)
        answer = co_await getJson(context, "listShareDir.action", query);
    co_return *answer;
}

bool isVideo(const Json& file, const QString& name) {
    constexpr int videoType = 3;
    return intAt(file, "mediaType") == videoType || isVideoName(name);
}

/// Adds the videos of one folder, and gives the folders in it.
Task<QStringList> readFolder(QObject&, AppContext& context, TianyiShareInfo share, QString folder,
                             std::vector<ShareFileEntry>* files) {
    QStringList folders;
    for (int page = 1;; ++page) {
        const Json answer = co_await fetchDirPage(context, share, folder, page);
        const Json& listing = objectAt(answer, "fileListAO");
        for (const Json& inner : listAt(listing, "folderList"))
            if (const QString id = anyTextAt(inner, "id"); !id.isEmpty())
                folders.append(id);
        for (const Json& item : listAt(listing, "fileList")) {
            ShareFileEntry file;
            file.shareKey = share.shareId;
            file.fileId = anyTextAt(item, "id");
            file.fileName = anyTextAt(item, "name");
            file.size = intAt(item, "size");
            if (!file.fileId.isEmpty() && isVideo(item, file.fileName))
                files->push_back(file);
        }
        const bool isEmpty = listAt(listing, "fileList").empty() && listAt(listing, "folderList").empty();
        if (isEmpty || intAt(listing, "count") <= qint64(page) * pageSize)
            co_return folders;
    }
}

} // namespace

Task<DriveShareListing> listTianyiShare(QObject& asker, AppContext& context, QString link,
                                        QString accessCode) {
    const TianyiShareRef ref = parseTianyiShareLink(link, accessCode);
    const TianyiShareInfo share = co_await fetchShareInfo(context, ref);
    const auto refuse = [&share](const QString& usual) {
        return Failure(share.refusal.isEmpty() ? usual : share.refusal);
    };
    if (share.fileId.isEmpty() || share.shareId.isEmpty())
        throw refuse(QStringLiteral("获取天翼云盘分享信息失败"));
    DriveShareListing listing{.title = share.fileName};
    if (listing.title.isEmpty())
        listing.title = QStringLiteral("天翼云盘分享");
    const ReadShareFolder read = [&asker, &context, share, files = &listing.files](QString folder) {
        return readFolder(asker, context, share, folder, files);
    };
    co_await walkShareFolders(asker, share.fileId, QStringLiteral("天翼云盘分享目录过大，已停止遍历"), read);
    if (listing.files.empty())
        throw refuse(QStringLiteral("天翼云盘分享中没有视频文件"));
    co_return listing;
}
