#pragma once

#include "platform/http/http_message.h"

/// The request that follows a redirecting reply, none when the reply is the result. Throws
/// HttpRefusedUrlError when it leads away from http and https.
std::optional<HttpRequest> redirected(const HttpRequest& request, const HttpReply& reply);

/// Whether the other address still is the server that `url` names, so that the user's password may go there:
/// the same host, and no way back from https to http.
bool isSameHost(const QString& url, const QString& other);
