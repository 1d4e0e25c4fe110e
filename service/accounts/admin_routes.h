#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"

/// Addresses that only administrators may ask; everybody else gets 403. An area names all of its own here, so
/// that no handler can forget to ask:
///
///     const AdminRoutes administration(server, sessions);
///     administration.add("GET", "/admin/users", this, &Accounts::list);
class AdminRoutes {
public:
    AdminRoutes(HttpServer& server, Sessions& sessions)
        : server_(server)
        , sessions_(sessions) {}

    template <class Area, class Result>
    void add(const char* method, const char* path, Area* area, Result (Area::*handler)(Request)) const {
        server_.route(
            method, path,
            [&sessions = sessions_, answer = HttpServer::handlerOf(area, handler)](Request request) {
                if (!sessions.user(request).isAdmin)
                    throw Refusal(403, QStringLiteral("需要管理员权限"));
                return answer(std::move(request));
            });
    }

private:
    HttpServer& server_;
    Sessions& sessions_;
};
