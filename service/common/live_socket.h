#pragma once

#include <QString>

#include <functional>
#include <memory>

class QWebSocket;

/// Takes over a socket that has just opened. `enter` lets its person in or throws a Refusal, which becomes
/// the reason why it closes again; then it gives null. A socket that shows no sign of life any more is
/// closed: a machine that fell asleep does not say good-bye.
QWebSocket* admit(std::unique_ptr<QWebSocket> opened, const std::function<void(QWebSocket*)>& enter);

/// The client knows by the status, as of a request, whether coming back is of any use.
void closeWith(QWebSocket* socket, int status, const QString& reason);
