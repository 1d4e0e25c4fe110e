/*
 * Carries private chats over web sockets. A socket is let in when its token and chat id fit
 * together, and from then on its text frames either fetch a page or add a message through
 * PrivateChats. New messages come back through the said callback, so those sent by other routes
 * reach the open sockets too. guests_ ties the parts together: open fills it, receive updates it,
 * the disconnected handler empties it, and both callbacks search it.
 */
#include "service/people/private_chat_sockets.h"

#include "service/common/live_socket.h"

#include <QJsonDocument>

namespace {

void send(QWebSocket* socket, const QJsonObject& message) {
    socket->sendTextMessage(QString::fromUtf8(QJsonDocument(message).toJson(QJsonDocument::Compact)));
}

} // namespace

PrivateChatSockets::PrivateChatSockets(HttpServer& server, Sessions& sessions, PrivateChats& chats)
    : sessions_(sessions)
    , chats_(chats) {
    // A guest who has just connected does not count yet: isReading starts false and is set by
    // get_messages.
    chats_.isOpen = [this](qint64 chatId, qint64 userId) {
        return std::any_of(guests_.begin(), guests_.end(), [&](const auto& entry) {
            const Guest& guest = entry.second;
            return guest.isReading && guest.chatId == chatId && guest.user.id == userId;
        });
    };
    // The sender's own sockets are in guests_ too, so this is also how he gets his message back.
    chats_.said = [this](qint64 chatId, const QJsonObject& message) {
        for (const auto& [socket, guest] : guests_)
            if (guest.chatId == chatId)
                send(socket, {{"type", "new_message"}, {"message", message}});
    };
    sessions_.whenAllClose([this](qint64 userId) { closeSocketsOf(userId, guests_); });
    server.socketRoute("/api/social/chat/{}/ws",
                       [this](std::unique_ptr<QWebSocket> socket, const Request& request) {
                           open(std::move(socket), request);
                       });
}

PrivateChatSockets::~PrivateChatSockets() {
    // Handlers are cut off before the delete, since a closing socket can emit disconnected, and
    // erasing from guests_ would break this loop.
    for (const auto& [socket, guest] : guests_) {
        socket->disconnect(this);
        delete socket;
    }
}

void PrivateChatSockets::open(std::unique_ptr<QWebSocket> opened, const Request& request) {
    QWebSocket* socket = admit(std::move(opened), [&](QWebSocket* asking) {
        const Guest guest{request.arguments[0].toLongLong(),
                          sessions_.userOfToken(request.query["token"].toUtf8())};
        // Throws for somebody outside the chat, so he is not entered in guests_.
        chats_.partner(guest.chatId, guest.user.id);
        guests_.emplace(asking, guest);
    });
    if (!socket)
        return;
    connect(socket, &QWebSocket::textMessageReceived, this,
            [this, socket](const QString& text) { receive(socket, text); });
    connect(socket, &QWebSocket::disconnected, this, [this, socket] { guests_.erase(socket); });
    send(socket, {{"type", "connected"}});
}

void PrivateChatSockets::receive(QWebSocket* socket, const QString& text) {
    const auto found = guests_.find(socket);
    if (found == guests_.end())
        return;
    // A copy, so a change to isReading has to go through found->second.
    const Guest guest = found->second;
    // Text that is no JSON object becomes an empty one, matches neither type and is ignored.
    const QJsonObject frame = QJsonDocument::fromJson(text.toUtf8()).object();
    try {
        if (frame["type"] == "get_messages") {
            // Out-of-range wishes are bent, not refused: page -3 becomes 1, per_page 500 becomes
            // 100.
            const int number = std::max(frame["page"].toInt(1), 1);
            const int size = std::clamp(frame["per_page"].toInt(50), 1, 100);
            const bool isReading = frame["mark_read"].toBool(true);
            found->second.isReading = isReading;
            QJsonObject answer = chats_.page(guest.chatId, guest.user.id, number, size, isReading);
            answer["type"] = number == 1 ? "chat_history" : "more_messages";
            send(socket, answer);
        } else if (frame["type"] == "send_message") {
            chats_.add(
                guest.chatId, guest.user,
                {.type = frame["message_type"].toString("text"), .content = frame["content"].toString()});
        }
    } catch (const Refusal& refusal) {
        // Exceptions must end here, because Qt does not support throwing out of a slot.
        send(socket, {{"type", "error"}, {"message", refusal.detail()}});
    } catch (const std::exception& error) {
        qCritical().noquote() << "private chat:" << error.what();
        send(socket, {{"type", "error"}, {"message", QStringLiteral("服务器内部错误")}});
    }
}
