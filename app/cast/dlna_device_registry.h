#pragma once

#include "app/cast/dlna_device_description.h"

#include <QSet>

/// The devices that were heard of lately. It fetches the description of each new one. Lives as long as one
/// search of the network.
class DlnaDeviceRegistry : public QObject {
    Q_OBJECT

public:
    DlnaDeviceRegistry(HttpClient& http, Clock& clock);

    /// A datagram as it came; anything but an announcement or an answer changes nothing.
    void handleSsdpText(const QString& text);
    const DlnaDevices& devices() const { return devices_; }

signals:
    void changed();

private:
    Task<> addDeviceAt(QString location);
    void forgetLocation(const QString& location);
    DlnaDevice* find(const QString& baseUrl);
    /// Devices of which nothing has been heard for two minutes.
    void prune();
    void publish();
    void publishSometimes();

    HttpClient& http_;
    Clock& clock_;
    DlnaDevices devices_;
    QHash<QString, QString> locationToKey_;
    QSet<QString> pendingLocations_;
    QDateTime lastEmit_;
    Timer pruneTimer_;
};
