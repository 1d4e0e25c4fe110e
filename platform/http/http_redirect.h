#pragma once

#include "platform/http/http_message.h"

/// The request that follows a redirecting reply, none when the reply is the result. Throws
/// HttpRefusedUrlError when it leads away from http and https.
std::optional<HttpRequest> redirected(const HttpRequest& request, const HttpReply& reply);
