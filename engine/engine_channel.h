#pragma once

#include "engine/engine.h"
#include "engine/message_codec.h"

#include <functional>
#include <string>

/// The host's end of a named channel to the application. Owned by the host and released before the engine;
/// used on the engine's thread.
class EngineChannel {
public:
    using Handler = std::function<MethodReply(const MethodCall&)>;

    EngineChannel(const KivoraEngineApi& api, KivoraEngine* engine, std::string name, Handler handler);
    ~EngineChannel();
    EngineChannel(const EngineChannel&) = delete;
    EngineChannel& operator=(const EngineChannel&) = delete;

    /// Calls the application without waiting for an answer.
    void notify(const std::string& method, MessageValue argument = nullptr);

private:
    static void receive(void* context, const char* message, size_t size, KivoraReply reply,
                        void* replyContext);

    const KivoraEngineApi& api_;
    KivoraEngine* engine_;
    std::string name_;
    Handler handler_;
};
