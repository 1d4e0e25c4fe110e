/*
 * Takes requests from the base class, finds their route and lets a coroutine answer them, so that
 * a slow handler does not hold up others. handleRequest copies the request, findRoute picks the
 * handler and fills in the arguments, and answer runs it, turns exceptions into replies and hands
 * the result to a ReplySender. Sockets go through the table twice: handleRequest checks that a
 * route exists before the handshake, and openSockets finds it again afterwards. On its way, answer
 * can delay, replace or lose a reply as faultFor says.
 */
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

// Splits before it decodes, so an encoded slash stays within its segment: "/a/b%2Fc" gives "a" and
// "b/c".
QStringList segmentsOf(const QString& encodedPath) {
    QStringList segments = encodedPath.mid(1).split('/');
    for (QString& segment : segments)
        segment = QString::fromUtf8(QByteArray::fromPercentEncoding(segment.toUtf8()));
    return segments;
}

// An own copy, because handlers may still be at work after handleRequest has returned. Header
// names become lower case, and lookups have to use that.
Request copyOf(const QHttpServerRequest& source) {
    Request request;
    request.method = methodName(source.method());
    request.path = source.url().path(QUrl::FullyDecoded);
    request.query = formFields(source.url().query(QUrl::FullyEncoded).toUtf8());
    for (const auto& [name, value] : source.headers())
        request.headers.insert(name.toLower(), value);
    request.body = source.body();
    request.address = source.remoteAddress().toString();
    return request;
}

/// Sockets share the table of routes under a method that no request can have.
const QByteArray socketMethod = "socket";

bool takesRest(const QStringList& route) { return route.last() == "{...}"; }

/// What stands at the {} of a route, or nothing when the path is another.
std::optional<QStringList> argumentsFor(QStringList route, QStringList path) {
    if (takesRest(route) && path.size() >= route.size()) {
        // For "/search-suggestions/{...}" and the path "/search-suggestions/a/b" the rest is
        // "a/b". It is cut off both sides, and what remains is compared segment by segment.
        const QString rest = path.mid(route.size() - 1).join('/');
        path.resize(route.size() - 1);
        route.removeLast();
        auto arguments = argumentsFor(route, path);
        if (arguments)
            arguments->append(rest);
        return arguments;
    }
    if (route.size() != path.size())
        return {};
    QStringList arguments;
    for (qsizetype i = 0; i < path.size(); ++i) {
        // An empty segment does not fill a {}, so "/announcements//read" matches no route with a
        // {} there.
        if (route[i] == "{}" && !path[i].isEmpty())
            arguments.append(path[i]);
        else if (route[i] != path[i])
            return {};
    }
    return arguments;
}

// Waits without blocking: the event loop goes on serving others until the timer completes the
// task.
Task<> pause(int milliseconds) {
    Completer<> completer;
    QTimer::singleShot(milliseconds, [completer] { completer.complete(); });
    return completer.task();
}

} // namespace

HttpServer::HttpServer() {
    connect(this, &HttpServer::newWebSocketConnection, this, &HttpServer::openSockets);
}

void HttpServer::route(const char* method, const char* path, Handler handler) {
    routes_.push_back({method, segmentsOf(QString::fromUtf8(path)), std::move(handler), {}});
}

void HttpServer::socketRoute(const char* path, SocketHandler handler) {
    routes_.push_back({socketMethod, segmentsOf(QString::fromUtf8(path)), {}, std::move(handler)});
}

// Goes through all routes, so the order in which they were added matters only between equals,
// where the first wins. HEAD is looked up as GET, while request.method keeps saying HEAD.
const HttpServer::Route& HttpServer::findRoute(Request& request, const QUrl& url) const {
    const QStringList segments = segmentsOf(url.path(QUrl::FullyEncoded));
    const QByteArray method = request.method == "HEAD" ? "GET" : request.method;
    const Route* best = nullptr;
    bool pathIsKnown = false;
    for (const Route& route : routes_) {
        const auto arguments = argumentsFor(route.segments, segments);
        if (!arguments)
            continue;
        pathIsKnown = true;
        // Fixed routes come before those with {}, and these before those with {...}: "/a/b" beats
        // "/a/{}", which beats "/a/{...}". request.arguments holds those of the best route so far,
        // which is what the comparison relies on.
        const auto looseness = [](const Route& route, const QStringList& arguments) {
            return std::pair(takesRest(route.segments), arguments.size());
        };
        if (route.method == method &&
            (!best || looseness(route, *arguments) < looseness(*best, request.arguments))) {
            best = &route;
            request.arguments = *arguments;
        }
    }
    // A path that exists under another method gives 405, and that includes the path of a socket
    // route.
    if (!best)
        throw pathIsKnown ? Refusal(405, QStringLiteral("不支持的请求方法"))
                          : Refusal(404, QStringLiteral("接口不存在"));
    return *best;
}

bool HttpServer::handleRequest(const QHttpServerRequest& source, QTcpSocket* socket) {
    Request request = copyOf(source);
    // The base class opens the socket itself once it hears that the request is taken.
    const bool upgrade = request.headers.value("upgrade").toLower() == "websocket";
    if (upgrade)
        request.method = socketMethod;
    Handler handler;
    try {
        handler = findRoute(request, source.url()).handler;
        // True lets the base class do the handshake, after which openSockets gets the socket;
        // false turns the upgrade down.
        if (upgrade)
            return true;
    } catch (const Refusal& refusal) {
        if (upgrade)
            return false;
        // Thrown again inside answer, so that refusals are logged and subject to faults like other
        // replies. The copy is needed because the caught one ends with this block.
        handler = [refusal](const Request&) -> Task<Reply> { throw refusal; };
    }
    answer(std::move(request), std::move(handler), socket);
    return true;
}

void HttpServer::openSockets() {
    // One signal may find several sockets waiting, so this empties the queue.
    while (std::unique_ptr<QWebSocket> socket = nextPendingWebSocketConnection()) {
        const QUrl url = socket->requestUrl();
        Request request;
        request.method = socketMethod;
        request.path = url.path(QUrl::FullyDecoded);
        request.query = formFields(url.query(QUrl::FullyEncoded).toUtf8());
        qInfo().noquote() << "socket" << request.path;
        // The function is chosen before its arguments are made, so findRoute has filled in
        // request.arguments by the time the request is moved.
        findRoute(request, url).socketHandler(std::move(socket), std::move(request));
    }
}

// The parameters are values because they have to outlast each co_await. That goes for the handler
// too: a lambda that is a coroutine reaches its captures through it. The QPointer becomes null
// when the socket is deleted meanwhile.
Task<> HttpServer::answer(Request request, Handler handler, QPointer<QTcpSocket> socket) {
    QElapsedTimer time;
    time.start();
    const Fault fault = (faultFor ? faultFor(request) : std::nullopt).value_or(Fault());
    if (fault.delayMs > 0)
        co_await pause(fault.delayMs);

    Reply reply;
    try {
        // A fault with a status replaces the handler's work, and a dropped request never reaches
        // the handler. With loseReply the handler does run and its changes stay, though the client
        // hears nothing.
        if (fault.status) {
            reply.status = fault.status;
            reply.body = fault.body;
        } else if (!fault.drop) {
            const Task<Reply> work = handler(request);
            reply = co_await work;
        }
    } catch (const Refusal& refusal) {
        reply = refusal;
    } catch (const std::exception& error) {
        // The details go to the log alone; the client gets a general message.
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
    // The client may have gone while the handler worked; then there is nobody to send to.
    if (socket)
        new ReplySender(socket, request, std::move(reply), fault.cutAfter);
}
