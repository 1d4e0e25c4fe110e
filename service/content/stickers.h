#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"

/// The stickers of the chats: the store that administrators keep, and a stand-in for the outside services
/// that a client searches, with a few creatures in every mood.
class Stickers {
public:
    Stickers(HttpServer& server, Database& database, Sessions& sessions);

    /// Fills an empty store.
    void addDemo();

private:
    Reply store(Request request);
    Reply add(Request request);
    Reply change(Request request);
    Reply remove(Request request);

    Reply random(Request request);
    Reply search(Request request);
    Reply album(Request request);
    Reply picture(Request request);

    Database& database_;
    Sessions& sessions_;
};
