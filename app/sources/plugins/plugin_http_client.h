#pragma once

#include "platform/http/http_client.h"

/// Asks the sites of rules and the repository, and gives the text of their pages in its own charset. Fails
/// for any answer but a good one, and for a site that sends too much or too slowly.
class PluginHttpClient {
public:
    explicit PluginHttpClient(HttpClient& http)
        : http_(http) {}

    Task<QString> text(HttpRequest request);

private:
    HttpClient& http_;
};
