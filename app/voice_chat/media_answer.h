#pragma once

#include "platform/async/task.h"
#include "platform/voice/voice_media_engine.h"

/// Lets a task wait for an answer of the media engine; its error is thrown as a Failure.
///
///     Completer<QString> offer;
///     peer.createOffer(answerTo(offer));
///     const QString sdp = co_await offer.task();
template <class Value> VoiceAnswer<Value> answerTo(const Completer<Value>& completer) {
    return [completer](const QString& error, Value value) {
        if (error.isEmpty())
            completer.complete(std::move(value));
        else
            completer.fail(Failure(error));
    };
}
inline VoiceAnswer<> answerTo(const Completer<>& completer) {
    return [completer](const QString& error) {
        if (error.isEmpty())
            completer.complete();
        else
            completer.fail(Failure(error));
    };
}
