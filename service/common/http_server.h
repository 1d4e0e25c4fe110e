#pragma once

#include "platform/async/task.h"
#include "service/common/message.h"

#include <QPointer>
#include <QTcpSocket>
#include <QtHttpServer/QAbstractHttpServer>
#include <QtWebSockets/QWebSocket> // before the server's header, which offers sockets only then

#include <functional>
#include <optional>
#include <vector>

/// What a test wants to go wrong with a request.
struct Fault {
    int delayMs = 0;
    int status = 0; ///< answer with this status and `body` instead of asking the route
    QByteArray body;
    bool drop = false;      ///< close the connection before anything is done
    bool loseReply = false; ///< do what was asked, then close the connection without a word
    qint64 cutAfter = -1;   ///< close the connection after so many bytes of the reply's body
};

/// Listens on loopback, finds the route of each request and sends what its handler returns. Everything
/// runs on one thread; handlers that have to wait are coroutines.
class HttpServer : public QAbstractHttpServer {
    Q_OBJECT

public:
    using Handler = std::function<Task<Reply>(Request)>;

    using SocketHandler = std::function<void(std::unique_ptr<QWebSocket>, Request)>;

    HttpServer();

    /// `path` like "/rooms/{}/join"; each {} stands for one segment and becomes one of the request's
    /// arguments. A last segment {...} stands for all the rest, also for none: "/files/{...}" takes
    /// "/files/", and "/files/a/b.mp4" as "a/b.mp4". Literal segments win over {}, and that over {...},
    /// whatever the order of the calls.
    void route(const char* method, const char* path, Handler handler);

    /// The same for a member function that returns a Reply or a Task<Reply>.
    template <class Area, class Result>
    void route(const char* method, const char* path, Area* area, Result (Area::*handler)(Request)) {
        route(method, path, handlerOf(area, handler));
    }

    template <class Area, class Result>
    static Handler handlerOf(Area* area, Result (Area::*handler)(Request)) {
        if constexpr (std::is_same_v<Result, Reply>)
            return
                [area, handler](Request request) { return atOnce<Area>(area, handler, std::move(request)); };
        else
            return [area, handler](Request request) { return (area->*handler)(std::move(request)); };
    }

    /// A WebSocket's address. The handler gets each open socket and decides who may stay.
    void socketRoute(const char* path, SocketHandler handler);

    /// Asked for every request; only the test controls set it.
    std::function<std::optional<Fault>(const Request&)> faultFor;

protected:
    bool handleRequest(const QHttpServerRequest& request, QTcpSocket* socket) override;
    void missingHandler(const QHttpServerRequest&, QTcpSocket*) override {}

private:
    struct Route {
        QByteArray method;
        QStringList segments;
        Handler handler;
        SocketHandler socketHandler;
    };

    template <class Area>
    static Task<Reply> atOnce(Area* area, Reply (Area::*handler)(Request), Request request) {
        co_return (area->*handler)(std::move(request));
    }

    /// Fills in the request's arguments; refuses when there is no such route.
    const Route& findRoute(Request& request, const QUrl& url) const;
    void openSockets();
    Task<> answer(Request request, Handler handler, QPointer<QTcpSocket> socket);

    std::vector<Route> routes_;
};
