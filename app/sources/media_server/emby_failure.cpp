#include "app/sources/media_server/emby_failure.h"

#include "platform/http/http_errors.h"
#include "platform/text/log.h"

namespace {

QString textFor(const HttpReply& reply, const QString& what) {
    switch (reply.status) {
    case 400:
        return QStringLiteral("请求错误 (400): 请求格式有误");
    case 401:
        return QStringLiteral("未授权 (401): 认证失败，请检查账号和密码");
    case 403:
        return QStringLiteral("请求被拒绝 (403): 服务器拒绝访问，可能是认证问题");
    case 404:
        return QStringLiteral("资源未找到 (404): 请求的内容不存在");
    case 500:
        return QStringLiteral("服务器错误 (500): 服务器内部错误");
    case 502:
    case 503:
    case 504:
    case 522:
        return QStringLiteral("服务不可用 (%1): 服务器暂时不可用，请稍后再试").arg(reply.status);
    }
    const QString message = textAt(reply.json().value_or(Json()), "Message");
    return message.isEmpty() ? QStringLiteral("%1: 状态码 %2").arg(what).arg(reply.status) : message;
}

} // namespace

EmbyFailure mapEmbyError(const HttpReply& reply, const QString& what) {
    logLine(QStringLiteral("Emby API: %1 - 状态码: %2").arg(what).arg(reply.status));
    return EmbyFailure(textFor(reply, what), reply.status);
}

EmbyFailure mapEmbyError(const std::exception& error, const QString& what) {
    logLine(QStringLiteral("Emby API: %1: %2").arg(what, errorText(error)));
    if (dynamic_cast<const HttpConnectionError*>(&error))
        return EmbyFailure(QStringLiteral("网络错误: 无法连接到服务器，请检查网络或服务器地址"), 0);
    if (dynamic_cast<const HttpTimeoutError*>(&error))
        return EmbyFailure(QStringLiteral("请求超时: 服务器响应时间过长，请稍后再试"), 0);
    // Servers at home often have a certificate that nobody signed.
    const bool isInsecure = dynamic_cast<const HttpHandshakeError*>(&error);
    const QString reason = isInsecure ? QStringLiteral("，服务器的证书不受信任，或不支持 https") : QString();
    return EmbyFailure(what + QStringLiteral(": ") + errorText(error) + reason, 0);
}
