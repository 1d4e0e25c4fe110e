#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"

/// The pictures that people send: of themselves, and in what they write. A person's own keep their address
/// when they change, so each is served with a tag to compare.
class Pictures {
public:
    Pictures(HttpServer& server, Database& database, Sessions& sessions);

    /// Keeps the part "file" of a form under that name, or one of its own, and gives its address.
    QString keep(const Request& request, QString name = {});

private:
    Reply avatar(Request request);
    Reply background(Request request);
    Reply reviewPicture(Request request);
    Reply picture(Request request);

    Database& database_;
    Sessions& sessions_;
};
