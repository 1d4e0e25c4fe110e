/*
 * Signs one user in, opens the room's socket and runs a voice call over it, steered by lines on
 * standard input and reporting on standard output. The login, the configuration and the token are
 * awaited one after another, because the socket's address needs the token. After that the event
 * loop drives everything: socket messages go to the call through the channel, and the call's
 * changes come back as printed lines.
 */
#include "app/voice_chat/room_voice.h"
#include "app/voice_chat/voice_chat.h"
#include "platform/text/enum_text.h"
#include "tests/support/core_client.h"
#include "tests/support/wait_for.h"

#include <QCoreApplication>
#include <QFile>
#include <QSocketNotifier>
#include <QWebSocket>

#include <cstdio>

/// One person in a room who does what the test writes: "call", "mute" (switches it), "leave". Each change of
/// the call's state and each offer is told in a line.
///
///     voice_caller ORIGIN USERNAME PASSWORD ROOM LOUDSPEAKERS

namespace {

void tell(const QString& line) {
    std::puts(qPrintable(line));
    // Output to a pipe is buffered in blocks; without the flush a program waiting for this line
    // would not see it in time.
    std::fflush(stdout);
}

class SocketChannel : public RoomChannel {
public:
    explicit SocketChannel(const QUrl& address) {
        connect(&socket_, &QWebSocket::connected, this, [this] {
            // The join message goes out before opened() is emitted, so whatever a listener sends
            // in answer follows it.
            send({{"type", "join"}});
            emit opened();
        });
        connect(&socket_, &QWebSocket::disconnected, this, &RoomChannel::lost);
        connect(&socket_, &QWebSocket::textMessageReceived, this, [this](const QString& text) {
            if (const auto message = parseJson(text))
                emit received(*message);
        });
        socket_.open(address);
    }
    bool isOpen() const override { return socket_.state() == QAbstractSocket::ConnectedState; }
    bool send(const Json& message) override {
        // The offer is told before the attempt to send, so it shows up even when the socket is
        // closed and send() returns false.
        if (textAt(message, "type") == "voice_offer")
            tell(QStringLiteral("offer %1").arg(intAt(message, "target_user_id")));
        return isOpen() && socket_.sendTextMessage(jsonText(message)) > 0;
    }

private:
    QWebSocket socket_;
};

} // namespace

int main(int argc, char** argv) {
    QCoreApplication application(argc, argv);
    const QStringList arguments = application.arguments();
    const QString origin = arguments.at(1);
    QTemporaryDir folder;
    CoreClient client(origin, folder.path());
    addVoiceChat(client.context);
    client.context.get<VoiceDevices>().preferredAudioOutputId = arguments.at(5);
    waitFor(client.session.login(arguments.at(2), arguments.at(3)));
    waitFor(client.config.fetchFromServer(true));

    const QString token = waitFor(client.session.validToken()).value();
    SocketChannel channel(
        QUrl(QStringLiteral("ws%1/ws/room/%2?token=%3").arg(origin.mid(4), arguments.at(4), token)));
    auto voice = std::make_unique<RoomVoice>(client.context, channel);
    QObject::connect(voice->service(), &VoiceCallService::changed, &application,
                     [&, told = QString()]() mutable {
                         // changed() may come without a new state, so the last text is kept in the
                         // lambda and only a different one is told.
                         const QString state = memberText(voice->service()->status());
                         if (std::exchange(told, state) != state)
                             tell(state);
                     });
    QObject::connect(&channel, &RoomChannel::opened, &application, [] { tell("inside"); });

    QFile commands;
    commands.open(stdin, QIODevice::ReadOnly | QIODevice::Unbuffered);
    QSocketNotifier notifier(0, QSocketNotifier::Read);
    QObject::connect(&notifier, &QSocketNotifier::activated, &application, [&] {
        // Anything that is not "call" or "mute" quits. That includes the empty read at the end of
        // input, so closing the pipe ends the program just as "leave" does.
        const QByteArray command = commands.readLine().trimmed();
        if (command == "call")
            voice->toggleCall();
        else if (command == "mute")
            voice->toggleMute();
        else
            application.quit();
    });
    return application.exec();
}
