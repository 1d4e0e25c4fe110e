/*
 * Joins a room over a bare WebSocket, with the access token of a signed-in Viewer. The constructor
 * returns before the connection stands and the join message follows by itself, so run the event
 * loop until isThere() before saying anything.
 */
#pragma once

#include "tests/support/room_viewer.h"

#include <QJsonDocument>
#include <QWebSocket>

/// Somebody in a room without a film, who costs next to nothing.
class RoomGuest {
public:
    RoomGuest(TestService& service, const Viewer& viewer, const QString& code) {
        QObject::connect(&socket_, &QWebSocket::connected,
                         [this] { socket_.sendTextMessage(R"({"type":"join"})"); });
        socket_.open(QUrl(QString(service.origin()).replace("http", "ws") + "/ws/room/" + code +
                          "?token=" + viewer.context().get<ApiClient>().accessToken()));
    }

    bool isThere() const { return socket_.isValid(); }
    void say(const QString& line) { send({{"type", "chat_message"}, {"message", line}}); }
    void send(const QJsonObject& message) {
        socket_.sendTextMessage(QJsonDocument(message).toJson(QJsonDocument::Compact));
    }

private:
    QWebSocket socket_;
};
