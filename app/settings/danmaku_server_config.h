#pragma once

#include <QString>

/// The server that comments over the video come from.
struct DanmakuServerConfig {
    QString baseUrl;
    QString token;

    /// The client's own server with the client's own token.
    static DanmakuServerConfig byDefault();
    bool isDefault() const { return *this == byDefault(); }

    bool operator==(const DanmakuServerConfig&) const = default;
};
