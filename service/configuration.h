#pragma once

#include "service/common/http_server.h"

/// What the client asks about itself at its start: configuration and feature flags.
class Configuration {
public:
    explicit Configuration(HttpServer& server);

    /// Replaces members of the configuration; objects are merged, null removes.
    void change(const QJsonObject& changes) { merge(configuration_, changes); }

    /// Leads the client to a stand-in of an outside service, which lies under that path here. `name` is that
    /// of its OutsideHost.
    void addStandIn(const char* name, const char* path) { standIns_.insert(name, path); }

private:
    static void merge(QJsonObject& into, const QJsonObject& changes);

    Reply configuration(Request request);

    QJsonObject configuration_;
    QMap<QString, QString> standIns_;
};
