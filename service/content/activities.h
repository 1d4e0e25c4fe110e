#pragma once

#include "service/accounts/admin_routes.h"

/// Screens that the client draws as they are described here: the banner of its lobby, and pages for
/// activities. Administrators write them.
class Activities {
public:
    Activities(HttpServer& server, Database& database, Sessions& sessions);

    /// A banner, and behind it a page with every kind of block and action.
    void addDemo();

private:
    void add(const QString& key, const QString& name, const QString& description, const QByteArray& body);
    /// 404 when there is none.
    QVariantMap find(const Request& request) const;
    Reply slot(Request request);
    Reply list(Request request);
    Reply save(Request request);
    Reply setEnabled(Request request);
    Reply remove(Request request);

    Database& database_;
};
