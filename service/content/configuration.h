#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"

/// What clients learn about themselves at their start. Administrators edit it, and it is kept as they wrote
/// it.
class Configuration : public QObject {
    Q_OBJECT

public:
    Configuration(HttpServer& server, Database& database, Sessions& sessions);

    /// What "/api/config" tells everybody.
    const Json& published() const { return published_; }
    /// Replaces members of it until the service ends; objects are merged, null removes. What belongs to this
    /// run, such as its own address, comes in this way.
    void change(const Json& changes) { published_.merge_patch(changes); }
    void moveMedia(const QString& oldOrigin, const QString& newOrigin);

    /// One of the values that stand for themselves, such as "points_per_check_in".
    QString value(const char* key) const;

    /// Leads the client to a stand-in of an outside service, which lies under that path here. `name` is that
    /// of its OutsideHost.
    void addStandIn(const char* name, const char* path) { standIns_.insert(name, path); }

signals:
    /// An administrator has changed what is published.
    void edited();

private:
    Reply configuration(Request request);
    Reply entries(Request request);
    Reply replace(Request request);
    Reply setValue(Request request);
    void keep(const QString& key, const QString& value);

    Database& database_;
    Json published_;
    QMap<QString, QString> standIns_;
};
