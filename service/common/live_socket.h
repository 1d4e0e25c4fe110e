#pragma once

#include <QString>

#include <functional>
#include <memory>
#include <vector>

class QWebSocket;

/// Takes over a socket that has just opened. `enter` lets its person in or throws a Refusal, which becomes
/// the reason why it closes again; then it gives null. A socket that shows no sign of life any more is
/// closed: a machine that fell asleep does not say good-bye.
QWebSocket* admit(std::unique_ptr<QWebSocket> opened, const std::function<void(QWebSocket*)>& enter);

/// The client knows by the status, as of a request, whether coming back is of any use.
void closeWith(QWebSocket* socket, int status, const QString& reason);

/// Somebody is signed out: ends their sockets. `guests` are an area's own, each with its `user`.
template <class Guests> void closeSocketsOf(qint64 userId, const Guests& guests) {
    std::vector<QWebSocket*> theirs;
    for (const auto& [socket, guest] : guests)
        if (guest.user.id == userId)
            theirs.push_back(socket);
    for (QWebSocket* socket : theirs)
        closeWith(socket, 401, QStringLiteral("登录已过期，请重新登录"));
}
