#include "app/player/page/source_problem.h"

QString sourceProblem(int status, const QString& contentType, const QByteArray& body) {
    if (status == 401 || status == 403)
        return QStringLiteral("没有权限播放这个视频，链接可能已过期（%1）").arg(status);
    if (status == 404 || status == 410)
        return QStringLiteral("视频不存在，或链接已失效（%1）").arg(status);
    if (status >= 500)
        return QStringLiteral("视频服务器暂时出了问题，请稍后再试（%1）").arg(status);
    const QByteArray start = body.left(512).trimmed().toLower();
    if (contentType.startsWith("text/html", Qt::CaseInsensitive) || start.startsWith("<!doctype html") ||
        start.startsWith("<html"))
        return QStringLiteral("这个链接是一个网页，不是视频");
    return {};
}

Task<AddressProblem> findSourceProblem(HttpClient* http, HttpRequest request) {
    if (!request.url.startsWith("http", Qt::CaseInsensitive))
        co_return AddressProblem();
    request.headers.set("Range", "bytes=0-511");
    request.timeout = 3s;
    request.maxBytes = 4 * 1024 * 1024;
    AddressProblem problem;
    try {
        const HttpReply reply = co_await http->send(std::move(request));
        problem.text = sourceProblem(int(reply.status), reply.headers.value("Content-Type"), reply.body);
        problem.isRefused = reply.status == 401 || reply.status == 403 || reply.status == 410;
        problem.isHostAway = reply.status >= 500;
    } catch (const Failure&) {
        // The player has said that.
        problem.isHostAway = true;
    }
    co_return problem;
}
