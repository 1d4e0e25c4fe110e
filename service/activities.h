#pragma once

#include "service/common/database.h"
#include "service/common/http_server.h"

/// Screens that the client draws as they are described here: the banner of its lobby, and pages for
/// activities.
class Activities {
public:
    Activities(HttpServer& server, Database& database);

    /// A banner, and behind it a page with every kind of block and action.
    void addDemo();

private:
    void add(const QString& key, const QString& name, const QByteArray& body);
    Reply slot(Request request);

    Database& database_;
};
