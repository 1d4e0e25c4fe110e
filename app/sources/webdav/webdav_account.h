#pragma once

#include "platform/text/json.h"
#include "platform/webdav/webdav_client.h"

enum class ServerType { standard, alist, nextcloud, seafile, custom };

/// What the client knows of each kind of server.
struct ServerKind {
    ServerType type;
    /// In what is stored.
    QString name;
    QString label;
    /// Where such servers keep their files; empty when that differs.
    QString path;
    QString icon;
};
const ServerKind& serverKindOf(ServerType type);
/// "standard" for a name that nobody knows.
const ServerKind& serverKindOf(const QString& name);

/// One user on one server.
struct WebDavAccount {
    QString id;
    QString name;
    /// With its path, and without a "/" at its end.
    QString server;
    QString username;
    QString password;
    ServerType serverType = ServerType::standard;
    /// Opens the server's AList interface; empty when there is none.
    QString alistToken;

    WebDavServer files() const { return {server, {username, password}}; }
    /// Tokens and listings belong to both of them.
    bool isSameUser(const WebDavAccount& other) const {
        return server == other.server && username == other.username;
    }

    Json toMap() const;
    /// None when a member is missing.
    static std::optional<WebDavAccount> fromMap(const Json& record);
};
