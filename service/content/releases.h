#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"

/// The released versions of the client, one for each system that it runs on. Administrators write them; a
/// client asks for the latest of its system.
class Releases {
public:
    Releases(HttpServer& server, Database& database, Sessions& sessions);

    /// Gives its id. What is missing is left empty, or as an ordinary release of Windows has it.
    qint64 publish(const QJsonObject& release);
    /// Some for each system, none newer than this very version.
    void addDemo();

private:
    Reply list(Request request);
    Reply latest(Request request);
    Reply add(Request request);
    Reply change(Request request);
    Reply remove(Request request);

    Database& database_;
};
