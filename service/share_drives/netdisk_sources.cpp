#include "service/share_drives/netdisk_sources.h"

#include "service/share_drives/shared_files.h"

#include <QUrl>
#include <QUrlQuery>
#include <QUuid>

NetdiskSources::NetdiskSources(HttpServer& server, Sessions& sessions, RoomAddresses& addresses)
    : sessions_(sessions) {
    server.route("POST", "/api/netdisk/credentials", this, &NetdiskSources::keepCredential);
    server.route("POST", "/api/netdisk/credentials/verify", this, &NetdiskSources::verify);
    server.route("POST", "/api/netdisk/resolve", this, &NetdiskSources::resolve);
    // The handler set before is copied into the new one, so sources of other kinds still reach it.
    // The new one holds a pointer to this object, which therefore has to live as long as addresses
    // are asked for.
    addresses.newAddress = [this, others = addresses.newAddress](const QJsonObject& content, int episode,
                                                                 const Request& request) {
        const QString source = listOf(content["base_url"]).at(episode).toString();
        const QString address = addressOf(source, request);
        return address.isEmpty() ? others(content, episode, request) : address;
    };
}

Reply NetdiskSources::keepCredential(Request request) {
    sessions_.user(request);
    const QJsonObject told = request.json();
    // Either a cookie or a password is enough.
    const bool isComplete = !told["cookie"].toString().isEmpty() || !told["password"].toString().isEmpty();
    if (!isComplete)
        throw Refusal(400, QStringLiteral("缺少登录信息"));
    const QString id = QUuid::createUuid().toString(QUuid::Id128);
    // Only the provider is remembered; the cookie and the password are not kept.
    credentials_.insert(id, told["provider"].toString());
    return QJsonObject{{"credential_id", id}};
}

Reply NetdiskSources::verify(Request request) {
    sessions_.user(request);
    // Only the password counts here. No credential is made, so a client still has to call
    // keepCredential to get an id.
    if (request.json()["password"].toString() != drivePassword)
        throw Refusal(400, QStringLiteral("账号或密码无效"));
    return QJsonObject{{"valid", true}};
}

Reply NetdiskSources::resolve(Request request) {
    sessions_.user(request);
    const QString address = addressOf(request.json()["source"].toString(), request);
    if (address.isEmpty())
        throw Refusal(400, QStringLiteral("不支持的来源"));
    return QJsonObject{{"url", address}, {"headers", QJsonObject{{"Referer", originOf(request) + "/"}}}};
}

QString NetdiskSources::addressOf(const QString& source, const Request& request) const {
    const QUrl url(source);
    // An empty result means "not mine" and lets the caller try something else, while a netdisk
    // source that is wrong throws and ends the request.
    if (url.scheme() != "netdisk")
        return {};
    if (credentials_.value(QUrlQuery(url).queryItemValue("credential_id")) != url.host())
        throw Refusal(400, QStringLiteral("凭证无效或已过期"));
    // The path "/101" without its slash gives 101. What is not a number gives 0, which no shared
    // file has, and so ends in the 404 below.
    const int id = url.path().mid(1).toInt();
    if (!findSharedFile(id))
        throw Refusal(404, QStringLiteral("文件不存在"));
    return sharedFileAddress(request, id);
}
