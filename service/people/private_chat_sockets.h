#pragma once

#include "service/people/private_chats.h"

#include <map>

/// The sockets of the private chats, /api/social/chat/ID/ws?token=…: each line goes back to both sides.
class PrivateChatSockets : public QObject {
    Q_OBJECT

public:
    PrivateChatSockets(HttpServer& server, Sessions& sessions, PrivateChats& chats);
    ~PrivateChatSockets() override;

private:
    struct Guest {
        qint64 chatId = 0;
        User user;
        /// Their last request for messages was not made behind their back.
        bool isReading = false;
    };

    void open(std::unique_ptr<QWebSocket> socket, const Request& request);
    void receive(QWebSocket* socket, const QString& text);

    Sessions& sessions_;
    PrivateChats& chats_;
    std::map<QWebSocket*, Guest> guests_;
};
