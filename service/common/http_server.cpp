#include "service/common/http_server.h"

#include "service/common/reply_sender.h"

#include <QElapsedTimer>
#include <QMetaEnum>
#include <QTimer>
#include <QtHttpServer/QHttpServerRequest>

namespace {

QByteArray methodName(QHttpServerRequest::Method method) {
    return QByteArray(QMetaEnum::fromType<QHttpServerRequest::Method>().valueToKey(int(method))).toUpper();
}

QStringList segmentsOf(const QString& encodedPath) {
    QStringList segments = encodedPath.mid(1).split('/');
    for (QString& segment : segments)
        segment = QString::fromUtf8(QByteArray::fromPercentEncoding(segment.toUtf8()));
    return segments;
}

Request copyOf(const QHttpServerRequest& source) {
    Request request;
    request.method = methodName(source.method());
    request.path = source.url().path(QUrl::FullyDecoded);
    request.query = formFields(source.url().query(QUrl::FullyEncoded).toUtf8());
    for (const auto& [name, value] : source.headers())
        request.headers.insert(name.toLower(), value);
    request.body = source.body();
    return request;
}

Task<> pause(int milliseconds) {
    Completer<> completer;
    QTimer::singleShot(milliseconds, [completer] { completer.complete(); });
    return completer.task();
}

} // namespace

void HttpServer::route(const char* method, const char* path, Handler handler) {
    routes_.push_back({method, segmentsOf(QString::fromUtf8(path)), std::move(handler)});
}

HttpServer::Handler HttpServer::findRoute(Request& request, const QStringList& segments) const {
    const QByteArray method = request.method == "HEAD" ? "GET" : request.method;
    const Route* best = nullptr;
    bool pathIsKnown = false;
    for (const Route& route : routes_) {
        if (route.segments.size() != segments.size())
            continue;
        QStringList arguments;
        bool fits = true;
        for (qsizetype i = 0; i < segments.size() && fits; ++i) {
            if (route.segments[i] == "{}" && !segments[i].isEmpty())
                arguments.append(segments[i]);
            else
                fits = route.segments[i] == segments[i];
        }
        if (!fits)
            continue;
        pathIsKnown = true;
        if (route.method != method || (best && arguments.size() >= request.arguments.size()))
            continue;
        best = &route;
        request.arguments = arguments;
    }
    if (!best)
        throw pathIsKnown ? Refusal(405, QStringLiteral("不支持的请求方法"))
                          : Refusal(404, QStringLiteral("接口不存在"));
    return best->handler;
}

bool HttpServer::handleRequest(const QHttpServerRequest& source, QTcpSocket* socket) {
    Request request = copyOf(source);
    Handler handler;
    try {
        handler = findRoute(request, segmentsOf(source.url().path(QUrl::FullyEncoded)));
    } catch (const Refusal& refusal) {
        handler = [refusal](const Request&) -> Task<Reply> { throw refusal; };
    }
    answer(std::move(request), std::move(handler), socket);
    return true;
}

Task<> HttpServer::answer(Request request, Handler handler, QPointer<QTcpSocket> socket) {
    QElapsedTimer time;
    time.start();
    const Fault fault = (faultFor ? faultFor(request) : std::nullopt).value_or(Fault());
    if (fault.delayMs > 0)
        co_await pause(fault.delayMs);

    Reply reply;
    try {
        if (fault.status) {
            reply.status = fault.status;
            reply.body = fault.body;
        } else if (!fault.drop) {
            reply = co_await handler(request);
        }
    } catch (const Refusal& refusal) {
        reply = refusal;
    } catch (const std::exception& error) {
        qCritical().noquote() << request.method << request.path << "failed:" << error.what();
        reply = Refusal(500, QStringLiteral("服务器内部错误"));
    }

    if (fault.drop || fault.loseReply) {
        qInfo().noquote() << request.method << request.path << "dropped";
        if (socket)
            socket->abort();
        co_return;
    }
    qInfo().noquote() << request.method << request.path << reply.status << time.elapsed() << "ms";
    if (socket)
        new ReplySender(socket, request, std::move(reply), fault.cutAfter);
}
