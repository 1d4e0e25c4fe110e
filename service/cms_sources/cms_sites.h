#pragma once

#include "service/common/http_server.h"

/// Plays three sources of videos as people add them, each under /cms/ and its name, and the list of them that
/// a friend would send: /cms/sources.json. "lake" has thousands of films, "express" series with so many
/// episodes that a page of them takes 3 MB, "night" a few dozen.
class CmsSites {
public:
    explicit CmsSites(HttpServer& server);

    /// Whether the address is of one of them.
    static QString siteOf(const QString& address);
    /// What a source finds; `origin` is where its pictures and episodes are.
    static QJsonArray search(const QString& site, const QString& keyword, const QString& origin);
    static QString addressOf(const QString& site, const QString& origin);

private:
    Reply answer(Request request);
    Reply sources(Request request);
};
