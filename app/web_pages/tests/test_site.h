/*
 * Answers HTTP requests from a fixed table of pages and records what was asked for. One handler
 * notes the path and body, looks the path up and writes the page, a redirect or a 404. Tests make
 * full addresses with url() and read the records later.
 */
#pragma once

#include <QHttpServer>

#include <map>

/// A web site of a few pages on a free port.
class TestSite {
public:
    struct Page {
        QByteArray content;
        QByteArray type = "text/html; charset=utf-8";
        // When not empty, the answer is a 302 with this as its Location.
        QByteArray redirect{};
        QByteArray cookie{};
    };

    explicit TestSite(std::map<QString, Page> pages)
        : pages_(std::move(pages)) {
        // No routes are registered, so each request ends up here.
        server_.setMissingHandler(
            [this](const QHttpServerRequest& request, QHttpServerResponder&& responder) {
                // The path comes without its query: /api/play?id=1 is noted and looked up as
                // /api/play. Noting comes before the lookup, so a 404 counts too.
                requests << request.url().path();
                bodies << request.body();
                const auto found = pages_.find(request.url().path());
                if (found == pages_.end()) {
                    responder.write(QHttpServerResponder::StatusCode::NotFound);
                    return;
                }
                const Page& page = found->second;
                responder.write(
                    page.content,
                    {{"Content-Type", page.type}, {"Set-Cookie", page.cookie}, {"Location", page.redirect}},
                    page.redirect.isEmpty() ? QHttpServerResponder::StatusCode::Ok
                                            : QHttpServerResponder::StatusCode::Found);
            });
        port_ = server_.listen(QHostAddress::LocalHost);
    }

    QString url(const QString& path) const {
        return QStringLiteral("http://127.0.0.1:%1%2").arg(port_).arg(path);
    }

    QStringList requests;
    QByteArrayList bodies;

private:
    std::map<QString, Page> pages_;
    QHttpServer server_;
    quint16 port_ = 0;
};
