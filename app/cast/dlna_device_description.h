#pragma once

#include "platform/http/http_client.h"

#include <QDateTime>

/// What a device of the local network says about itself.
struct DlnaDeviceDescription {
    struct Service {
        QString serviceType;
        QString serviceId;
        QString controlUrl;
    };

    /// The address that its control addresses are relative to, and the device's key.
    QString baseUrl;
    QString friendlyName;
    QList<Service> services;

    /// Fetches and reads it; none when that fails in any way.
    static Task<std::optional<DlnaDeviceDescription>> fetch(HttpClient& http, QString location);
    /// Throws a Failure when the document describes no device.
    static DlnaDeviceDescription parse(const QByteArray& xml, const QString& location);
};

struct DlnaDevice {
    DlnaDeviceDescription description;
    /// The latest message that named it.
    QDateTime lastSeen;
};

/// By their keys, in the order in which they were found.
using DlnaDevices = std::vector<DlnaDevice>;
