#pragma once

#include "service/common/http_server.h"

/// What the client asks about itself at its start: configuration and feature flags, and the newest version.
class Configuration {
public:
    explicit Configuration(HttpServer& server);

    /// Replaces members of the configuration (or the manifest); objects are merged, null removes.
    void change(const QJsonObject& changes) { merge(configuration_, changes); }
    void changeManifest(const QJsonObject& changes) { merge(manifest_, changes); }

    /// Leads the client to a stand-in of an outside service, which lies under that path here. `name` is that
    /// of its OutsideHost.
    void addStandIn(const char* name, const char* path) { standIns_.insert(name, path); }

private:
    static void merge(QJsonObject& into, const QJsonObject& changes);

    Reply configuration(Request request);
    Reply manifest(Request) { return manifest_; }

    QJsonObject configuration_;
    QJsonObject manifest_;
    QMap<QString, QString> standIns_;
};
