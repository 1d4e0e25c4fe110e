#pragma once

#include "platform/socket/socket.h"

/// What all sockets of the service have in common. Each decides for itself when it tries again.

/// A line that says nothing for this long is asked for a sign of life.
constexpr milliseconds longSilence = 15s;

/// "wss://host/path?token=…" for the service at "https://host"; a path begins with "/".
QString serviceSocketUrl(const QString& serviceUrl, const QString& path, const QString& token);

/// Whether a connection failed or ended because the service does not take the access token.
bool isTokenRefusal(const Failure& reason);
