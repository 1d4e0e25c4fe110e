#pragma once

class HttpClient;

/// Trusts the root certificates that ship with the client, for systems too old to know them. False, with a
/// log line, when they are not the ones that shipped or cannot be added; start-up goes on.
bool installRootCertificateSupplement(HttpClient& http);
