/*
 * Answers in the formats of three file drives, each under a path prefix of its own, out of one
 * common list of shared files. A client opens a share with the pass code, walks through its
 * folders and, for pan123, asks for a play address, which leads to file. Two pieces of state
 * connect the requests: codes_ counts the questions about each code to scan, and expiredAt_
 * decides which play addresses still work. Both are held in memory and start anew with the
 * service.
 */
#include "service/share_drives/share_drives.h"

#include "service/content/media.h"
#include "service/share_drives/shared_files.h"

#include <QDateTime>
#include <QUuid>

namespace {

// The whole header value, as the pan123 requests have to send it. Signing in gives out only what
// follows the seven characters of "Bearer ", so that prefix must keep its length.
const QByteArray token = "Bearer pan123-demo";

Reply refusedToken() {
    return Reply(QJsonObject{{"code", 401}, {"message", QStringLiteral("请重新登录")}}, 401);
}

} // namespace

ShareDrives::ShareDrives(HttpServer& server, Configuration& configuration, QString mediaFolder)
    : mediaFolder_(std::move(mediaFolder)) {
    // Several hosts lead to the same prefix, so the paths used on them must differ from each
    // other.
    for (const char* host : {"pan115", "pan115_code", "pan115_passport"})
        configuration.addStandIn(host, "/pan115");
    configuration.addStandIn("tianyi", "/tianyi");
    for (const char* host : {"pan123", "pan123_sign_in"})
        configuration.addStandIn(host, "/pan123");

    server.route("GET", "/pan115/share/snap", this, &ShareDrives::pan115Snap);
    server.route("GET", "/pan115/api/1.0/web/1.0/token", this, &ShareDrives::pan115Code);
    server.route("GET", "/pan115/get/status/", this, &ShareDrives::pan115CodeStatus);
    server.route("POST", "/pan115/app/1.0/web/1.0/login/qrcode/", this, &ShareDrives::pan115Cookie);

    server.route("GET", "/tianyi/api/open/share/checkAccessCode.action", this, &ShareDrives::tianyiAccess);
    server.route("GET", "/tianyi/api/open/share/getShareInfoByCodeV2.action", this, &ShareDrives::tianyiInfo);
    server.route("GET", "/tianyi/api/open/share/listShareDir.action", this, &ShareDrives::tianyiFolder);

    server.route("POST", "/pan123/api/user/sign_in", this, &ShareDrives::pan123SignIn);
    server.route("GET", "/pan123/b/api/share/get", this, &ShareDrives::pan123Folder);
    server.route("POST", "/pan123/b/api/share/download/info", this, &ShareDrives::pan123Download);
    server.route("GET", "/pan123/b/api/video/play/info", this, &ShareDrives::pan123Qualities);

    server.route("GET", "/shared-files/{}", this, &ShareDrives::file);
    server.route("POST", "/shared-files/expire", this, &ShareDrives::expire);
}

Reply ShareDrives::pan115Snap(Request request) {
    if (request.query.value("receive_code") != sharePasscode)
        return QJsonObject{
            {"state", false}, {"error", QStringLiteral("访问码错误")}, {"data", QJsonObject()}};
    const QString share = request.query.value("share_code");
    // This share code shows what a share that has ended looks like: the request itself succeeds,
    // and share_state and the reason tell the rest. Other share codes open the same files.
    if (share == "expired")
        return QJsonObject{
            {"state", true},
            {"data",
             QJsonObject{{"share_state", 7},
                         {"shareinfo", QJsonObject{{"forbid_reason", QStringLiteral("分享已过期")}}}}}};
    const QString folder = request.query.value("cid");
    QJsonArray list;
    // The top folder can be asked for by the share code itself, which is turned into 0; a missing
    // "cid" gives 0 as well. With "cid" 2 the twelve episodes are listed.
    for (const SharedFile& file : sharedFilesIn(folder == share ? 0 : folder.toInt()))
        list.append(
            file.isFolder()
                ? QJsonObject{{"fc", 0}, {"n", file.name}, {"cid", QString::number(file.id)}}
                : QJsonObject{
                      {"fc", 1}, {"n", file.name}, {"fid", QString::number(file.id)}, {"s", file.size}});
    return QJsonObject{{"state", true}, {"data", QJsonObject{{"share_state", 1}, {"list", list}}}};
}

Reply ShareDrives::pan115Code(Request request) {
    const QString uid = QUuid::createUuid().toString(QUuid::Id128);
    // Nobody has asked about it yet. pan115CodeStatus raises the count, and pan115Cookie wants at
    // least 2.
    codes_.insert(uid, 0);
    return QJsonObject{{"state", 1},
                       {"data", QJsonObject{{"uid", uid},
                                            {"time", 1'700'000'000},
                                            {"sign", "demo"},
                                            {"qrcode", originOf(request) + "/pan115/scan/" + uid}}}};
}

/// Seen at the first question, confirmed at the second.
Reply ShareDrives::pan115CodeStatus(Request request) {
    const QString uid = request.query.value("uid");
    // The count goes 0, 1, 2 and on, but no more than 2 is told. An unknown code gives -1; it is
    // looked for first because codes_[uid] would add it.
    const int status = codes_.contains(uid) ? std::min(2, ++codes_[uid]) : -1;
    return QJsonObject{{"state", 1}, {"data", QJsonObject{{"status", status}}}};
}

Reply ShareDrives::pan115Cookie(Request request) {
    // The code is removed whatever the outcome, so it gives a cookie once at most. Asking too
    // early uses it up, too, and the client needs a new one. An unknown code counts as 0 and is
    // refused.
    if (codes_.take(request.form().value("account")) < 2)
        return QJsonObject{{"state", 0}, {"data", QJsonObject()}};
    return QJsonObject{
        {"state", 1},
        {"data", QJsonObject{{"cookie", QJsonObject{{"CID", "demo"}, {"SEID", "demo"}, {"UID", "demo"}}}}}};
}

Reply ShareDrives::tianyiAccess(Request request) {
    if (request.query.value("accessCode") != sharePasscode)
        return QJsonObject{{"res_code", "ShareAccessCodeError"},
                           {"res_message", QStringLiteral("访问码错误")}};
    // The same number for every share; tianyiInfo tells it again, so the two have to agree.
    return QJsonObject{{"res_code", 0}, {"shareId", 77001}};
}

Reply ShareDrives::tianyiInfo(Request) {
    // The share presents itself as a folder. Its "fileId" of 0 is what the client sends to
    // tianyiFolder to see the top level.
    return QJsonObject{{"res_code", 0},  {"fileId", "0"},   {"shareId", 77001},
                       {"shareMode", 1}, {"isFolder", "1"}, {"fileName", QStringLiteral("周五晚上看")}};
}

Reply ShareDrives::tianyiFolder(Request request) {
    // The code is checked again, as each listing is a request of its own and nothing is remembered
    // from tianyiAccess. Here a wrong one gives status 400.
    if (request.query.value("accessCode") != sharePasscode)
        return Reply(QJsonObject{{"res_message", QStringLiteral("访问码错误")}}, 400);
    QJsonArray files;
    QJsonArray folders;
    // A missing or unreadable "fileId" becomes 0 and so lists the top level.
    for (const SharedFile& file : sharedFilesIn(request.query.value("fileId").toInt())) {
        QJsonObject entry{{"id", file.id}, {"name", file.name}};
        if (file.isFolder()) {
            folders.append(entry);
            // Folders go into a list of their own with id and name only; what follows is for
            // files.
            continue;
        }
        entry.insert("size", file.size);
        // 3 for a video and 4 for the rest: at the top level the film gets 3 and the text 4.
        entry.insert("mediaType", file.isVideo() ? 3 : 4);
        files.append(entry);
    }
    return QJsonObject{{"fileListAO", QJsonObject{{"count", files.size() + folders.size()},
                                                  {"fileList", files},
                                                  {"folderList", folders}}}};
}

Reply ShareDrives::pan123SignIn(Request request) {
    // Whatever account name is sent plays no part; the password alone decides.
    if (request.json()["password"] != drivePassword)
        return QJsonObject{{"code", 400}, {"message", QStringLiteral("账号或密码错误")}};
    return QJsonObject{{"code", 200}, {"data", QJsonObject{{"token", QString::fromLatin1(token.mid(7))}}}};
}

Reply ShareDrives::pan123Folder(Request request) {
    if (request.query.value("SharePwd") != sharePasscode)
        return QJsonObject{
            {"code", 5103}, {"message", QStringLiteral("提取码错误")}, {"data", QJsonValue::Null}};
    QJsonArray list;
    const QList<SharedFile> files = sharedFilesIn(request.query.value("ParentFileId").toInt());
    // Everything fits on the first page, which is asked for with "next" as 0. Any other value, or
    // none, gives an empty list, so a client that keeps turning pages comes to an end.
    for (const SharedFile& file : request.query.value("next") == "0" ? files : QList<SharedFile>())
        list.append(QJsonObject{{"FileId", file.id},
                                {"FileName", file.name},
                                {"Category", file.isFolder()  ? 0
                                             : file.isVideo() ? 2
                                                              : 1},
                                {"Size", file.size},
                                {"Etag", "etag-" + QString::number(file.id)},
                                {"S3KeyFlag", "demo-0"}});
    return QJsonObject{{"code", 0}, {"data", QJsonObject{{"InfoList", list}, {"Next", "-1"}}}};
}

Reply ShareDrives::pan123Download(Request request) {
    if (request.headers.value("authorization") != token)
        return refusedToken();
    // By way of a variant, the id may come as a number or as text; toInt on the JSON value itself
    // would turn text into 0.
    const int id = request.json()["FileID"].toVariant().toInt();
    const QByteArray address = sharedFileAddress(request, id).toUtf8();
    // The play address is packed as a whole into one query value. The URL variant of Base64 has no
    // "+" or "/", which could be misread there. The id is not looked up here; file refuses an
    // unknown one when it is played.
    const QString packed = QString::fromLatin1(address.toBase64(QByteArray::Base64UrlEncoding));
    return QJsonObject{
        {"code", 0},
        {"data", QJsonObject{{"DownloadURL", originOf(request) + "/pan123/download?params=" + packed}}}};
}

Reply ShareDrives::pan123Qualities(Request request) {
    if (request.headers.value("authorization") != token)
        return refusedToken();
    // From "etag-101" the part after the dash is taken, which gives 101.
    const int id = request.query.value("etag").section('-', 1).toInt();
    QJsonArray qualities;
    // The height is only written into the address. file does not look at it, so both play the same
    // film.
    for (const int height : {720, 1080})
        qualities.append(QJsonObject{{"resolution", QString::number(height) + "P"},
                                     {"height", height},
                                     {"url", sharedFileAddress(request, id, QString::number(height))}});
    return QJsonObject{{"code", 0}, {"data", QJsonObject{{"video_play_info", qualities}}}};
}

Reply ShareDrives::file(Request request) {
    if (!findSharedFile(request.arguments[0].toInt()))
        throw Refusal(404, QStringLiteral("文件不存在"));
    // Both are milliseconds since 1970. After an expiry at 5000, an address given at 5000 is
    // refused and one given at 5001 plays. An address without "given" counts as 0 and is refused
    // even before the first expiry, as expiredAt_ starts at 0.
    if (request.query.value("given").toLongLong() <= expiredAt_)
        throw Refusal(403, QStringLiteral("地址已过期"));
    // Every id plays this one film, the text and the folder included; the id only has to exist.
    return fileReply(mediaFile(mediaFolder_, "lake-long.mp4"), request);
}

Reply ShareDrives::expire(Request) {
    // One moment is enough to end all earlier addresses, so no list of them has to be kept. Those
    // given out later carry a later time and play.
    expiredAt_ = QDateTime::currentMSecsSinceEpoch();
    return QJsonObject();
}
