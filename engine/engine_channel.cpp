/*
 * Joins one named channel of the C interface to a C++ handler. The engine calls a static function
 * with the object as its context; there the bytes become a MethodCall, and the handler's reply
 * becomes bytes again. Calls to the application leave under the same name and bring no answer
 * back.
 */
#include "engine/engine_channel.h"

#include <cstdio>
#include <exception>

EngineChannel::EngineChannel(const KivoraEngineApi& api, KivoraEngine* engine, std::string name,
                             Handler handler)
    : api_(api)
    , engine_(engine)
    , name_(std::move(name))
    , handler_(std::move(handler)) {
    // The engine holds this address as the context from here on, so the object must stay where it
    // is.
    api_.setMessageHandler(engine_, name_.c_str(), &EngineChannel::receive, this);
}

EngineChannel::~EngineChannel() { api_.setMessageHandler(engine_, name_.c_str(), nullptr, nullptr); }

void EngineChannel::notify(const std::string& method, MessageValue argument) {
    const std::string message = encodeCall({method, std::move(argument)});
    api_.sendMessage(engine_, name_.c_str(), message.data(), message.size());
}

void EngineChannel::receive(void* context, const char* message, size_t size, KivoraReply reply,
                            void* replyContext) {
    auto* self = static_cast<EngineChannel*>(context);
    // Stays empty when decoding, the handler or encoding throws, and so reads as a method that is
    // not known.
    std::string answer;
    try {
        answer = encodeReply(self->handler_(decodeCall({message, size})));
    } catch (const std::exception& error) {
        // No exception may cross the C interface, and whoever asked still waits for an answer.
        std::fprintf(stderr, "%s: %s\n", self->name_.c_str(), error.what());
    } catch (...) {
        std::fprintf(stderr, "%s: unknown error\n", self->name_.c_str());
    }
    reply(replyContext, answer.data(), answer.size());
}
