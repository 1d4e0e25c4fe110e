#pragma once

#include <QDataStream>
#include <QIODevice>

/// What goes over the line between the client and the program with the web engine. Calls, answers and events
/// carry the same bytes as between the client and its host.
struct ProgramMessage {
    enum Kind : quint8 {
        Ready,        ///< the engine has started and loads pages
        OpenChannel,  ///< from now on the program takes calls there
        CloseChannel, ///
        Call,
        Reply,
        Event,
    };

    quint8 kind = Ready;
    quint64 call = 0; ///< tells which call a reply answers
    QByteArray channel;
    QByteArray content;
};

inline void sendMessage(QIODevice& line, const ProgramMessage& message) {
    QDataStream stream(&line);
    stream << message.kind << message.call << message.channel << message.content;
}

/// Takes what has arrived whole.
template <class Take> void takeMessages(QIODevice& line, Take take) {
    QDataStream stream(&line);
    while (true) {
        ProgramMessage message;
        stream.startTransaction();
        stream >> message.kind >> message.call >> message.channel >> message.content;
        if (!stream.commitTransaction())
            return;
        take(message);
    }
}
