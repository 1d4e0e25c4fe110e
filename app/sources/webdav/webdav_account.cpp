#include "app/sources/webdav/webdav_account.h"

#include <array>

namespace {

const std::array<ServerKind, 5>& kinds() {
    static const std::array<ServerKind, 5> all{{
        {ServerType::standard, "standard", "标准WebDAV", "", "cloud"},
        {ServerType::alist, "alist", "AList", "/dav", "storage"},
        {ServerType::nextcloud, "nextcloud", "NextCloud", "/remote.php/webdav", "cloud_circle"},
        {ServerType::seafile, "seafile", "Seafile", "/seafdav", "set_meal"},
        {ServerType::custom, "custom", "自定义", "", "tune"},
    }};
    return all;
}

} // namespace

const ServerKind& serverKindOf(ServerType type) {
    return *std::ranges::find(kinds(), type, &ServerKind::type);
}

const ServerKind& serverKindOf(const QString& name) {
    const auto found = std::ranges::find(kinds(), name, &ServerKind::name);
    return found == kinds().end() ? kinds().front() : *found;
}

Json WebDavAccount::toMap() const {
    return {{"id", id},
            {"name", name},
            {"server", server},
            {"username", username},
            {"password", password},
            {"serverType", serverKindOf(serverType).name},
            {"alistToken", alistToken.isEmpty() ? Json() : Json(alistToken)}};
}

std::optional<WebDavAccount> WebDavAccount::fromMap(const Json& record) {
    for (const char* key : {"id", "name", "server", "username", "password", "serverType"})
        if (!valueAt(record, key).is_string())
            return std::nullopt;
    return WebDavAccount{.id = textAt(record, "id"),
                         .name = textAt(record, "name"),
                         .server = textAt(record, "server"),
                         .username = textAt(record, "username"),
                         .password = textAt(record, "password"),
                         .serverType = serverKindOf(textAt(record, "serverType")).type,
                         .alistToken = textAt(record, "alistToken")};
}
