#pragma once

#include "tests/support/room_viewer.h"

#include <QJsonDocument>
#include <QWebSocket>

/// Somebody in a room who only writes, and costs next to nothing.
class RoomGuest {
public:
    RoomGuest(TestService& service, const Viewer& viewer, const QString& code) {
        QObject::connect(&socket_, &QWebSocket::connected,
                         [this] { socket_.sendTextMessage(R"({"type":"join"})"); });
        socket_.open(QUrl(QString(service.origin()).replace("http", "ws") + "/ws/room/" + code +
                          "?token=" + viewer.context().get<ApiClient>().accessToken()));
    }

    void say(const QString& line) {
        const QJsonObject message{{"type", "chat_message"}, {"message", line}};
        socket_.sendTextMessage(QJsonDocument(message).toJson(QJsonDocument::Compact));
    }

private:
    QWebSocket socket_;
};
