#pragma once

#include "engine/engine.h"

#include <QObject>

#include <map>
#include <string>

/**
 * Carries the messages between the host and the application's channels. The engine creates it as a child
 * of the application object, where every `HostChannel` finds it; without a host there is none.
 */
class HostMessenger : public QObject {
    Q_OBJECT

public:
    static HostMessenger* ofProcess();

    explicit HostMessenger(QObject* parent);

    /** A null handler closes the channel on the host's side. */
    void setHostHandler(const std::string& channel, KivoraMessageHandler handler, void* context);

    /** The host's answer; empty when it does not serve the channel. */
    std::string ask(const std::string& channel, const std::string& message) const;

signals:
    void receivedFromHost(const std::string& channel, const std::string& message);

private:
    struct HostHandler {
        KivoraMessageHandler handle;
        void* context;
    };
    std::map<std::string, HostHandler> hostHandlers_;
};
