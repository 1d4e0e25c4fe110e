#pragma once

class QWebSocket;

/// Closes a socket that gives no sign of life any more: a machine that fell asleep does not say good-bye.
void closeWhenSilent(QWebSocket* socket);
