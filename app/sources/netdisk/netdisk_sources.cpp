#include "app/sources/netdisk/netdisk_sources.h"

#include "app/sources/netdisk/drive_requests.h"
#include "platform/text/url_text.h"

#include <QUrl>
#include <QUrlQuery>

namespace {

QString plainProvider(const QString& provider) { return provider.trimmed().toLower(); }

QString notConfigured(const QString& provider) {
    static const QHash<QString, QString> texts{
        {"pan123", QStringLiteral("请先配置 123 云盘账号和密码。")},
        {"tianyi", QStringLiteral("请先配置天翼云盘账号和密码。")},
        {"pan115", QStringLiteral("请先配置115 Cookie。")},
    };
    return texts.value(provider, QStringLiteral("请先配置网盘账号。"));
}

const QString signInAgain = QStringLiteral("当前登录状态无效，请重新登录。");

QString messageFor(long status, const QHash<long, QString>& known, const QString& other) {
    return known.value(status, other.arg(status));
}

QString playingQuality(const NetdiskPlaySource& playing) {
    if (const NetdiskPlayVariant* variant = playing.playingVariant()) {
        if (!variant->label.isEmpty())
            return variant->label;
        if (variant->height > 0)
            return QString::number(variant->height);
    }
    const QString query = QString(QUrl(playing.source).query(QUrl::FullyEncoded)).replace('+', "%20");
    return QUrlQuery(query).queryItemValue("quality", QUrl::FullyDecoded);
}

} // namespace

QString buildNetdiskResolveSource(const NetdiskCredentialRef& credential, const ShareFileEntry& file,
                                  const NetdiskPlaySource& playing, const QString& provider) {
    const QString drive = plainProvider(provider);
    if (credential.credentialId.isEmpty() || credential.provider != drive)
        throw NetdiskError(QStringLiteral("网盘凭证引用无效，请重新操作。"));
    FormFields query{{"credential_id", credential.credentialId}};
    const auto addUnlessEmpty = [&query](const char* key, const QString& value) {
        if (!value.isEmpty())
            query.emplace_back(key, value);
    };
    if (drive == QLatin1String("pan123")) {
        query.insert(query.end(), {{"share_key", file.shareKey},
                                   {"s3_key_flag", file.s3KeyFlag},
                                   {"size", QString::number(file.size)},
                                   {"etag", file.etag}});
        addUnlessEmpty("quality", playingQuality(playing));
    } else if (drive == QLatin1String("pan115")) {
        query.emplace_back("share_key", file.shareKey);
        addUnlessEmpty("receive_code", file.receiveCode);
    } else if (drive == QLatin1String("tianyi")) {
        query.emplace_back("share_id", file.shareKey);
        addUnlessEmpty("quality", playingQuality(playing));
    } else {
        throw NetdiskError(QStringLiteral("暂不支持 %1 网盘房间源。").arg(provider));
    }
    QStringList pairs;
    for (const auto& [key, value] : query)
        pairs.append(key + '=' + formValue(value));
    return QStringLiteral("netdisk://") + drive + '/' + pathSegment(file.fileId) + '?' + pairs.join('&');
}

Task<Json> NetdiskSourceService::credentialPayload(QString provider) {
    const bool isConfigured = co_await credentials_.isConfigured(provider);
    if (!isConfigured)
        throw NetdiskError(notConfigured(provider));
    Json payload{{"provider", provider}, {"account", ""}, {"password", ""}};
    if (provider == QLatin1String("pan115")) {
        payload["cookie"] = co_await credentials_.pan115Cookie();
    } else {
        const DriveAccount account = co_await credentials_.account(provider);
        payload["account"] = account.account.trimmed();
        payload["password"] = account.password;
    }
    co_return payload;
}

Task<NetdiskCredentialRef> NetdiskSourceService::registerCredential(QString provider) {
    const QString drive = plainProvider(provider);
    const Json payload = co_await credentialPayload(drive);
    const HttpReply reply = co_await api_.post("/api/netdisk/credentials", payload);
    if (reply.status == 404)
        throw NetdiskError(QStringLiteral("后端网盘凭证服务尚未更新，请更新后端后再创建或导入房间。"));
    if (!reply.isSuccess())
        throw NetdiskError(netdiskCredentialErrorMessage(reply.status));
    const std::optional<Json> answer = reply.json();
    if (!answer)
        throw NetdiskError(QStringLiteral("后端凭证响应格式异常。"));
    QString id = anyTextAt(*answer, "credential_id");
    if (id.isEmpty())
        id = anyTextAt(objectAt(*answer, "data"), "credential_id");
    if (id.isEmpty())
        throw NetdiskError(QStringLiteral("后端未返回有效的凭证引用。"));
    co_return NetdiskCredentialRef{drive, id};
}

Task<> NetdiskSourceService::verifyCredentials(DriveAccount account, QString provider) {
    const Json body{{"provider", plainProvider(provider)},
                    {"account", account.account.trimmed()},
                    {"password", account.password}};
    const HttpReply reply = co_await api_.post("/api/netdisk/credentials/verify", body);
    if (reply.status == 404)
        throw NetdiskError(QStringLiteral("后端网盘验证服务尚未更新，请更新后端后再试。"));
    if (!reply.isSuccess())
        throw NetdiskError(netdiskVerifyErrorMessage(reply.status));
}

Task<NetdiskPlaySource> NetdiskSourceService::resolvePlaySource(ShareFileEntry file, QString provider) {
    const NetdiskPlaySource nothing;
    NetdiskPlaySource found;
    found.source = co_await roomSource(file, nothing, provider);
    const Json body{{"source", found.source}};
    const HttpReply reply = co_await api_.post("/api/netdisk/resolve", body);
    if (!reply.isSuccess())
        throw NetdiskError(netdiskResolveErrorMessage(reply.status));
    const std::optional<Json> answer = reply.json();
    if (!answer)
        throw NetdiskError(QStringLiteral("播放地址响应格式异常。"));
    found.url = anyTextAt(*answer, "url");
    if (found.url.isEmpty())
        throw NetdiskError(QStringLiteral("后端未返回播放地址。"));
    const Json& headers = objectAt(*answer, "headers");
    for (auto header = headers.begin(); header != headers.end(); ++header)
        found.headers.insert(QString::fromStdString(header.key()), anyTextAt(headers, header.key().c_str()));
    co_return found;
}

Task<QString> NetdiskSourceService::roomSource(ShareFileEntry file, NetdiskPlaySource playing,
                                               QString provider) {
    const NetdiskCredentialRef credential = co_await registerCredential(provider);
    co_return buildNetdiskResolveSource(credential, file, playing, provider);
}

QString netdiskResolveErrorMessage(long status) {
    return messageFor(status,
                      {{400, QStringLiteral("网盘凭证无效或已过期，请重新配置账号。")},
                       {401, signInAgain},
                       {403, signInAgain},
                       {404, QStringLiteral("未获取到播放地址。")},
                       {503, QStringLiteral("后端网盘凭证服务未配置。")}},
                      QStringLiteral("网盘解析失败（HTTP %1）。"));
}

QString netdiskCredentialErrorMessage(long status) {
    return messageFor(status, {{401, signInAgain}, {403, signInAgain}},
                      QStringLiteral("网盘登录状态保存失败（HTTP %1）。"));
}

QString netdiskVerifyErrorMessage(long status) {
    return messageFor(status,
                      {{400, QStringLiteral("账号或密码无效，请检查后重试。")},
                       {401, signInAgain},
                       {403, signInAgain},
                       {502, QStringLiteral("网盘服务请求失败，请稍后再试。")},
                       {503, QStringLiteral("后端网盘验证服务未配置。")}},
                      QStringLiteral("账号验证失败（HTTP %1）。"));
}
