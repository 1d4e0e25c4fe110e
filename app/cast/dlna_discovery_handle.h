#pragma once

#include "app/cast/dlna_cast_service.h"

/// The one search for televisions of the whole client. It runs as long as somebody holds it.
class DlnaDiscoveryHandle : public QObject {
    Q_OBJECT

public:
    DlnaDiscoveryHandle(HttpClient& http, Clock& clock)
        : http_(http)
        , clock_(clock) {}

    /// Fails when the network cannot be searched; the caller does not hold it then.
    Task<> acquire();
    /// Once for each time that it was acquired.
    void release();

    const DlnaDevices& devices() const { return devices_; }
    bool isRunning() const { return service_ != nullptr; }

signals:
    void changed();

private:
    void start();
    void stop();

    HttpClient& http_;
    Clock& clock_;
    std::unique_ptr<DlnaCastService> service_;
    int holders_ = 0;
    DlnaDevices devices_;
};
