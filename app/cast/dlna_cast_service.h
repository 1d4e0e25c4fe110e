#pragma once

#include "app/cast/dlna_device_registry.h"

#include <QUdpSocket>

/// One search of the local network for devices that show films: it listens to what they announce and asks
/// again and again. Destroying it closes its sockets.
class DlnaCastService : public QObject {
    Q_OBJECT

public:
    /// Throws a Failure when the sockets cannot be opened.
    DlnaCastService(HttpClient& http, Clock& clock);

    DlnaDeviceRegistry& registry() { return registry_; }

private:
    void bind(QUdpSocket& socket, quint16 port);
    void joinGroup();
    void receive(QUdpSocket& socket);
    Task<> sendBurst();
    void search(const QString& target, int seconds);

    Clock& clock_;
    DlnaDeviceRegistry registry_;
    QUdpSocket listenSocket_;
    /// All searches leave from here, so their answers come back to it.
    QUdpSocket searchSocket_;
    int burstCount_ = 0;
    Timer burstTimer_;
};
