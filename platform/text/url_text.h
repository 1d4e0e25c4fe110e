#pragma once

#include <QString>

/// Addresses as text. QUrl rewrites what it reads (it lower-cases hosts, decodes letters, keeps "/../"),
/// so addresses are built and compared here.

/// Scheme, host and port: "https://example.org:443". Two addresses with the same origin reach the same
/// server. Empty for anything but a valid http or https address.
QString urlOrigin(const QString& url);
/// The host in lower case, without brackets around an IPv6 address; empty like urlOrigin.
QString urlHost(const QString& url);
/// True for "localhost" and the addresses of this machine's own loopback.
bool isLoopbackHost(const QString& host);
/// The address that a link found in the document at `base` leads to, its spaces and foreign letters
/// encoded; without a base, the link itself. Empty when that is no http or https address.
QString resolveUrl(const QString& base, const QString& link);

/// A name or value of a form or a query, as browsers encode it: a space becomes "+".
QString formValue(const QString& text);
