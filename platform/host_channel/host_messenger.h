#pragma once

#include "engine/engine.h"
#include "platform/async/task.h"

#include <map>
#include <string>

/// Carries the messages between the host and the application's channels. The engine creates it as a child
/// of the application object, where every `HostChannel` finds it; without a host there is none.
class HostMessenger : public QObject {
    Q_OBJECT

public:
    static HostMessenger* ofProcess();

    explicit HostMessenger(QObject* parent);

    /// A null handler closes the channel on the host's side.
    void setHostHandler(const std::string& channel, KivoraMessageHandler handler, void* context);
    bool hasHostHandler(const std::string& channel) const { return hostHandlers_.contains(channel); }

    /// The host's answer; empty when it does not serve the channel. The host hears of it from the event
    /// loop, never inside the caller's call.
    Task<std::string> ask(std::string channel, std::string message);

signals:
    void receivedFromHost(const std::string& channel, const std::string& message);

private:
    void askNow(const std::string& channel, const std::string& message, Completer<std::string> answer) const;

    struct HostHandler {
        KivoraMessageHandler handle;
        void* context;
    };
    std::map<std::string, HostHandler> hostHandlers_;
};
