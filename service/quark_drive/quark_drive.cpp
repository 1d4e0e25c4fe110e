/*
 * Plays the part of a cloud drive under /quark, with files held in memory by DriveFiles. A client
 * signs in by polling a code and trading the ticket for a cookie, or through the web page; routes
 * registered with QuarkDrive::route then demand that cookie. Three counters, signIns_, shares_ and
 * addresses_, are written into cookies, share tokens and file addresses. Each is compared with the
 * current count when it comes back, so expire makes all earlier ones of a kind invalid by adding
 * one. Saving from a share gives a task, which the client polls for the id of the copy.
 */
#include "service/quark_drive/quark_drive.h"

#include "service/content/media.h"

#include <QUrlQuery>
#include <QUuid>

namespace {

const QString passcode = QStringLiteral("k1v0");

Reply good(const QJsonValue& data, const QJsonObject& metadata = {}) {
    return QJsonObject{
        {"status", 200}, {"code", 0}, {"message", "ok"}, {"data", data}, {"metadata", metadata}};
}

// The status goes both into the body and to HTTP, while the code tells apart refusals with the
// same status.
Reply bad(int status, int code, const QString& message) {
    return Reply(QJsonObject{{"status", status}, {"code", code}, {"message", message}}, status);
}

// The first cookie carries the count that isSignedIn compares. Each cookie needs a header of its
// own, hence two entries with the same name.
void setCookies(Reply& reply, int signIns) {
    reply.headers.emplaceBack("Set-Cookie",
                              "__pus=demo-" + QByteArray::number(signIns) + "; Path=/; HttpOnly");
    reply.headers.emplaceBack("Set-Cookie", "__puus=first; Path=/; HttpOnly");
}

} // namespace

QuarkDrive::QuarkDrive(HttpServer& server, Configuration& configuration, QString mediaFolder)
    : mediaFolder_(std::move(mediaFolder)) {
    // All five names get the same prefix, so the routes below share one set of paths.
    for (const char* host : {"quark_api", "quark_web", "quark_save", "quark_sign_in", "quark_code"})
        configuration.addStandIn(host, "/quark");
    // These are registered on the server directly and so without the check for a cookie, because a
    // client needs them before it has one. The account route does its own check.
    server.route("GET", "/quark/cas/ajax/getTokenForQrcodeLogin", this, &QuarkDrive::askForCode);
    server.route("GET", "/quark/cas/ajax/getServiceTicketByQrcodeToken", this, &QuarkDrive::codeState);
    server.route("GET", "/quark/account/info", this, &QuarkDrive::account);
    server.route("GET", "/quark", this, &QuarkDrive::webPage);
    server.route("GET", "/quark/", this, &QuarkDrive::webPage);
    server.route("GET", "/quark/web-sign-in", this, &QuarkDrive::webSignIn);
    server.route("POST", "/quark/expire", this, &QuarkDrive::expire);

    // From here on registration goes through QuarkDrive::route, so each of these answers 401
    // without a current cookie, the file addresses at the end included.
    route(server, "GET", "/quark/1/clouddrive/member", &QuarkDrive::member);
    route(server, "GET", "/quark/1/clouddrive/file/sort", &QuarkDrive::list);
    route(server, "GET", "/quark/1/clouddrive/file/info", &QuarkDrive::info);
    route(server, "GET", "/quark/1/clouddrive/file/search", &QuarkDrive::search);
    route(server, "GET", "/quark/1/clouddrive/file/category", &QuarkDrive::library);
    route(server, "GET", "/quark/1/clouddrive/behavior/recent/list", &QuarkDrive::recent);
    route(server, "POST", "/quark/1/clouddrive/file/download", &QuarkDrive::download);
    route(server, "POST", "/quark/1/clouddrive/file/v2/play", &QuarkDrive::play);
    route(server, "POST", "/quark/1/clouddrive/file", &QuarkDrive::createFolder);
    route(server, "POST", "/quark/1/clouddrive/share/sharepage/token", &QuarkDrive::shareToken);
    route(server, "GET", "/quark/1/clouddrive/share/sharepage/detail", &QuarkDrive::shareList);
    route(server, "POST", "/quark/1/clouddrive/share/sharepage/save", &QuarkDrive::save);
    route(server, "GET", "/quark/1/clouddrive/task", &QuarkDrive::task);
    route(server, "GET", "/quark/file/{}", &QuarkDrive::file);
}

void QuarkDrive::route(HttpServer& server, const char* method, const char* path, Answer answer) {
    // The handler keeps `this`, so the drive must live for as long as the server may call its
    // routes. The check comes before the answer, which is why the methods behind it do not look at
    // cookies themselves.
    server.route(method, path, [this, answer](Request request) {
        Reply reply = isSignedIn(request) ? (this->*answer)(request)
                                          : bad(401, 31001, QStringLiteral("require login [guest]"));
        return readyTask(std::move(reply));
    });
}

bool QuarkDrive::isSignedIn(const Request& request) const {
    // Only the current count is accepted: once signIns_ has gone from 3 to 4, a cookie with demo-3
    // no longer matches and the client has to sign in again.
    const QByteArray wanted = "__pus=demo-" + QByteArray::number(signIns_);
    // Cookies arrive in one header, parted by "; ", so each piece is trimmed before it is compared
    // whole.
    for (const QByteArray& cookie : request.headers.value("cookie").split(';'))
        if (cookie.trimmed() == wanted)
            return true;
    return false;
}

Reply QuarkDrive::askForCode(Request) {
    const QString token = QUuid::createUuid().toString(QUuid::Id128);
    // The number counts how often codeState has been asked about this token.
    codes_.insert(token, 0);
    Reply reply = QJsonObject{{"status", 2000000},
                              {"message", "ok"},
                              {"data", QJsonObject{{"members", QJsonObject{{"token", token}}}}}};
    reply.headers.emplaceBack("Set-Cookie", "__uid=demo; Path=/");
    return reply;
}

Reply QuarkDrive::codeState(Request request) {
    const QString token = request.query.value("token");
    // Checked first, because the subscript below would otherwise create an entry for an unknown
    // token and let it pass on its second poll.
    if (!codes_.contains(token))
        return QJsonObject{{"status", 50004002}, {"message", "expired"}};
    // The first poll raises 0 to 1 and is told to wait; the second reaches 2 and gets the ticket.
    // Later polls get the same ticket until account has redeemed it.
    if (++codes_[token] < 2)
        return QJsonObject{{"status", 50004001}, {"message", "not scanned yet"}};
    return QJsonObject{
        {"status", 2000000},
        {"message", "ok"},
        {"data", QJsonObject{{"members", QJsonObject{{"service_ticket", "ticket-" + token}}}}}};
}

// Serves two purposes: with a ticket it completes the sign-in and sets the cookies, without one it
// tells who is signed in. A ticket that is given decides alone, so a bad one fails even beside a
// valid cookie.
Reply QuarkDrive::account(Request request) {
    const QString ticket = request.query.value("st");
    if (ticket.isEmpty() && !isSignedIn(request))
        return bad(401, 31001, QStringLiteral("require login [guest]"));
    // "ticket-" has 7 characters, and what follows is the token. Removing it makes a ticket good
    // for one use: a second attempt finds nothing and gets success false.
    if (!ticket.isEmpty() && !codes_.remove(ticket.mid(7)))
        return QJsonObject{{"success", false}};
    Reply reply =
        QJsonObject{{"success", true}, {"data", QJsonObject{{"nickname", QStringLiteral("湖边的人")}}}};
    if (!ticket.isEmpty())
        setCookies(reply, signIns_);
    return reply;
}

Reply QuarkDrive::webPage(Request) {
    Reply reply;
    reply.type = "text/html; charset=utf-8";
    reply.body = QStringLiteral("<!doctype html><meta name=viewport content='width=device-width'>"
                                "<title>云盘</title><style>body{font:18px sans-serif;text-align:center;"
                                "padding:15%}a{padding:.6em 2em;border-radius:2em;background:#36f;"
                                "color:#fff;text-decoration:none}</style><h1>云盘</h1>"
                                "<p><a href='/quark/web-sign-in'>登录</a>")
                     .toUtf8();
    return reply;
}

Reply QuarkDrive::webSignIn(Request request) {
    // Called for its content type; the body is replaced.
    Reply reply = webPage(request);
    reply.body = QStringLiteral("<!doctype html><title>云盘</title><h1>已登录</h1>").toUtf8();
    setCookies(reply, signIns_);
    return reply;
}

// Lets a client meet each kind of expiry on demand. With what=shares the count goes from, say, 2
// to 3, and shareList and save then refuse "share/2". Any other word, or none, ends the sign-ins.
Reply QuarkDrive::expire(Request request) {
    const QString what = request.query.value("what");
    ++(what == QLatin1String("addresses") ? addresses_
       : what == QLatin1String("shares")  ? shares_
                                          : signIns_);
    return QJsonObject();
}

Reply QuarkDrive::member(const Request&) {
    Reply reply = good(QJsonObject{{"member_type", "SUPER_VIP"},
                                   {"total_capacity", 6'597'069'766'656.0},
                                   {"use_capacity", 4'310'085'580'800.0}});
    // Replaces the "first" that setCookies gave under the same name. isSignedIn does not look at
    // this cookie, so a client stays signed in with either value.
    reply.headers.emplaceBack("Set-Cookie", "__puus=renewed; Path=/; HttpOnly");
    return reply;
}

// Gives the bare object instead of a Reply, so that shareList can still change the items.
QJsonObject QuarkDrive::page(const QList<DriveFiles::File>& all, const Request& request) const {
    // A missing or unreadable number reads as 0 and is raised to 1, so a request without _size
    // gets one entry a page. More than 200 are never given at once, which makes 25 pages of a
    // folder with 5000 films.
    const qsizetype size = std::clamp(request.query.value("_size").toInt(), 1, 200);
    // Pages count from 1: page 3 of size 50 starts at index 100 and ends with 149. A page past the
    // end gives an empty list, with _total still the full number.
    const qsizetype start = (std::max(1, request.query.value("_page").toInt()) - 1) * size;
    QJsonArray shown;
    for (qsizetype index = start; index < std::min(all.size(), start + size); ++index)
        shown.append(files_.entry(all[index], originOf(request)));
    return {{"status", 200},
            {"code", 0},
            {"message", "ok"},
            {"data", QJsonObject{{"list", shown}}},
            {"metadata", QJsonObject{{"_total", all.size()}}}};
}

Reply QuarkDrive::list(const Request& request) {
    const QString folder = request.query.value("pdir_fid");
    // The root is let through by its id, since find does not know it.
    if (folder != "0" && !files_.find(folder))
        return bad(404, 41013, QStringLiteral("目录不存在"));
    return page(files_.in(folder), request);
}

Reply QuarkDrive::info(const Request& request) {
    const DriveFiles::File* file = files_.find(request.query.value("fid"));
    return file ? good(files_.entry(*file, originOf(request)))
                : bad(404, 41007, QStringLiteral("文件不存在"));
}

Reply QuarkDrive::search(const Request& request) {
    return page(files_.search(request.query.value("q")), request);
}

Reply QuarkDrive::library(const Request& request) {
    QList<DriveFiles::File> videos = files_.videos();
    const QString sort = request.query.value("_sort");
    // Whatever the client asks for besides these two orders gives the newest first. The sort is
    // stable because many files share a time, and pages cut from separate requests must agree on
    // the order.
    std::stable_sort(videos.begin(), videos.end(), [&sort](const auto& one, const auto& other) {
        if (sort.endsWith("size:desc"))
            return one.size > other.size;
        return sort.endsWith("file_name:asc") ? one.name < other.name : one.updatedAt > other.updatedAt;
    });
    return page(videos, request);
}

Reply QuarkDrive::recent(const Request& request) {
    QJsonArray played;
    // The order is that in which files were added to the drive, not that of playing;
    // record_timestamp within each entry tells when it was played.
    for (const DriveFiles::File& file : files_.videos())
        if (file.playedSeconds > 0)
            played.append(QJsonObject{{"source", "PLAY"},
                                      {"titles", QJsonObject{{"short_title", QStringLiteral("来自PC端")}}},
                                      {"files", QJsonArray{files_.entry(file, originOf(request))}}});
    // An entry of another source, without titles or files, ends the list, so a reader cannot count
    // on a first file in each entry.
    played.append(QJsonObject{{"source", "UPLOAD"}, {"files", QJsonArray()}});
    return good(QJsonObject{{"list", played}});
}

QString QuarkDrive::fileOf(const QString& source) const {
    static const QString personal = QStringLiteral("quark://personal/");
    const QString fid =
        source.startsWith(personal) ? source.mid(personal.size()).section('?', 0, 0) : QString();
    return files_.find(fid) ? fid : QString();
}

// The current count goes in as auth_key, which both hasRunOut and file compare later.
QString QuarkDrive::playAddress(const QString& origin, const QString& fid, const QString& quality) const {
    return origin + QStringLiteral("/quark/file/%1?quality=%2&auth_key=%3").arg(fid, quality).arg(addresses_);
}

// An address outside /quark/file/ never counts as run out, whatever its query says.
bool QuarkDrive::hasRunOut(const QString& playAddress) const {
    const QUrl url(playAddress);
    return url.path().startsWith("/quark/file/") &&
           QUrlQuery(url).queryItemValue("auth_key").toInt() != addresses_;
}

Reply QuarkDrive::download(const Request& request) {
    // Only the first id is served. An empty or missing list gives an empty id here, which find
    // does not know, and so ends in the 404 below.
    const QString fid = request.json()["fids"].toArray().at(0).toString();
    const DriveFiles::File* file = files_.find(fid);
    if (!file)
        return bad(404, 41007, QStringLiteral("文件不存在"));
    return good(QJsonArray{QJsonObject{{"fid", fid},
                                       {"file_name", file->name},
                                       {"download_url", playAddress(originOf(request), fid, "original")}}});
}

Reply QuarkDrive::play(const Request& request) {
    const QString fid = request.json()["fid"].toString();
    const DriveFiles::File* file = files_.find(fid);
    if (!file)
        return bad(404, 41007, QStringLiteral("文件不存在"));
    QJsonArray videos;
    // A film that exists in 4k yields six entries, one in "super" four. For a file that is no
    // video the list is empty, yet the reply is still a good one.
    for (const QString& quality : qualitiesOf(*file)) {
        const QJsonObject video{{"url", playAddress(originOf(request), fid, quality)},
                                {"width", 1280},
                                {"height", 720},
                                {"bitrate", 255},
                                {"duration", file->duration},
                                {"size", file->size},
                                {"format", "mp4"},
                                {"codec", "h264"},
                                {"fps", 25},
                                {"audio", QJsonObject{{"codec", "aac"}, {"bitrate", 128}, {"channels", 2}}}};
        // Of the second best there is only the name, as for a person whose membership is not enough.
        videos.append(QJsonObject{
            {"resolution", quality}, {"accessable", quality != QLatin1String("2k")}, {"video_info", video}});
    }
    return good(QJsonObject{{"file_name", file->name},
                            {"video_list", videos},
                            {"meta", QJsonObject{{"width", 1280},
                                                 {"height", 720},
                                                 {"duration", file->duration},
                                                 {"size", file->size},
                                                 {"format", "mp4"},
                                                 {"codec", "h264"},
                                                 {"fps", 25}}},
                            {"last_play_info", QJsonObject{{"time", file->playedSeconds}}}});
}

Reply QuarkDrive::createFolder(const Request& request) {
    const QJsonObject wanted = request.json();
    return good(QJsonObject{
        {"fid", files_.addFolder(wanted["pdir_fid"].toString(), wanted["file_name"].toString())}});
}

Reply QuarkDrive::shareToken(const Request& request) {
    // The right code is answered with a token that holds the current count of shares_; shareList
    // and save accept it until that count changes.
    if (request.json()["passcode"].toString() != passcode)
        return bad(404, 41008, QStringLiteral("提取码错误"));
    return good(QJsonObject{{"stoken", "share/" + QString::number(shares_)}});
}

Reply QuarkDrive::shareList(const Request& request) {
    if (request.query.value("stoken") != "share/" + QString::number(shares_))
        return bad(404, 41016, QStringLiteral("分享token已失效"));
    // The share holds the folders with series.
    QString folder = request.query.value("pdir_fid");
    // For the share "0" means its own top, which is the series folder and not the root of the
    // drive. The search cannot come back empty, as the constructor adds a folder of this name and
    // nothing is removed from the drive.
    if (folder == "0")
        folder = files_.search(QStringLiteral("剧集")).constFirst().fid;
    QJsonObject shown = page(files_.in(folder), request);
    QJsonArray items;
    // Values read from a QJsonObject are copies, so the items are collected anew and put back as a
    // whole. The metadata with _total stays as page made it.
    for (const QJsonValue& item : shown["data"].toObject()["list"].toArray()) {
        QJsonObject entry = item.toObject();
        // Has to match what save expects for the same id.
        entry["share_fid_token"] = "token-" + entry["fid"].toString();
        items.append(entry);
    }
    shown["data"] = QJsonObject{{"list", items}};
    return shown;
}

// Copies the first of the listed files or folders, with all that it holds. The share token is
// checked before the file, so an expired share is reported as such even when the file is wrong
// too.
Reply QuarkDrive::save(const Request& request) {
    const QJsonObject wanted = request.json();
    const QString fid = wanted["fid_list"].toArray().at(0).toString();
    if (wanted["stoken"].toString() != "share/" + QString::number(shares_))
        return bad(404, 41016, QStringLiteral("分享token已失效"));
    // Looking up the id here is also what copy relies on, since it uses the found entry unchecked.
    if (!files_.find(fid) || wanted["fid_token_list"].toArray().at(0).toString() != "token-" + fid)
        return bad(404, 41006, QStringLiteral("分享文件不存在"));
    const QString target = wanted["to_pdir_fid"].toString();
    const QString id = QUuid::createUuid().toString(QUuid::Id128);
    // The copy is made at once, and the task only keeps its new id. With an unknown target nothing
    // is copied and the id stays empty, yet the client still gets a task; it learns of the failure
    // when it asks task.
    tasks_.insert(id, {files_.find(target) ? files_.copy(fid, target) : QString()});
    return good(QJsonObject{{"task_id", id}});
}

Reply QuarkDrive::task(const Request& request) {
    const auto task = tasks_.find(request.query.value("task_id"));
    // An unknown task and one whose target folder was not found get the same answer.
    if (task == tasks_.end() || task->saved.isEmpty())
        return bad(404, 41013, QStringLiteral("目录不存在"));
    // As with the codes, a client is told to wait until the count of its polls reaches 2; from
    // then on each poll gives the id of the copy.
    if (++task->polls < 2)
        return good(QJsonObject{{"status", 1}});
    return good(
        QJsonObject{{"status", 2}, {"save_as", QJsonObject{{"save_as_top_fids", QJsonArray{task->saved}}}}});
}

// The quality in the address is not looked at, so each quality of a film brings the same bytes.
// Failures are thrown as Refusal here, not built with bad as in the other answers.
Reply QuarkDrive::file(const Request& request) {
    const DriveFiles::File* file = files_.find(request.arguments[0]);
    if (!file)
        throw Refusal(404, QStringLiteral("文件不存在"));
    // An address made before the last expire with what=addresses carries an older count and is
    // turned away, though the file itself exists.
    if (request.query.value("auth_key").toInt() != addresses_)
        throw Refusal(403, QStringLiteral("地址已过期"));
    // Videos have a cover as well as pictures do, so the duration decides between them: any video
    // gets the one film, a picture its own image in the format that its name ends with.
    if (!file->cover.isEmpty()) {
        const QString picture = "cover-" + file->cover + (file->name.endsWith("HEIC") ? ".heic" : ".jpg");
        return fileReply(mediaFile(mediaFolder_, file->duration > 0 ? "lake-long.mp4" : picture), request);
    }
    Reply reply;
    reply.type = "application/octet-stream";
    // Everything without a cover gets subtitle text, in the format of .ass files or else as .srt.
    // The single line shows from second 1 to 9:59.
    reply.body = file->name.endsWith(".ass") ? "[Script Info]\nScriptType: v4.00+\n\n[Events]\n"
                                               "Format: Layer, Start, End, Style, Text\n"
                                               "Dialogue: 0,0:00:01.00,0:09:59.00,Default,今晚的湖很安静。\n"
                                             : "1\n00:00:01,000 --> 00:09:59,000\n今晚的湖很安静。\n";
    return reply;
}
