#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"

/// What the client asks about itself at its start: configuration and feature flags, and the usage
/// report.
class Configuration {
public:
    Configuration(HttpServer& server, Database& database, Sessions& sessions);

    /// Replaces members of the configuration; objects are merged, null removes.
    void change(const QJsonObject& changes) { merge(configuration_, changes); }

    /// Leads the client to a stand-in of an outside service, which lies under that path here. `name` is that
    /// of its OutsideHost.
    void addStandIn(const char* name, const char* path) { standIns_.insert(name, path); }

private:
    static void merge(QJsonObject& into, const QJsonObject& changes);

    Reply configuration(Request request);
    Reply recordUsage(Request request);

    Database& database_;
    Sessions& sessions_;
    QJsonObject configuration_;
    QMap<QString, QString> standIns_;
};
