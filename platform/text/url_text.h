#pragma once

#include <QString>

class QHostAddress;

/// Addresses as text. QUrl rewrites what it reads (it lower-cases hosts, decodes letters, keeps "/../"),
/// so addresses are built and compared here.

/// Scheme, host and port: "https://example.org:443". Two addresses with the same origin reach the same
/// server. Empty for anything but a valid http or https address.
QString urlOrigin(const QString& url);
/// The host in lower case, without brackets around an IPv6 address; empty like urlOrigin.
QString urlHost(const QString& url);
/// True for "localhost" and the addresses of this machine's own loopback.
bool isLoopbackHost(const QString& host);
/// Whether it is one of this machine's. What was opened on another network is dead, and nobody says so.
bool isOwnAddress(const QHostAddress& address);
/// True for the domain itself and every host below it: "www.example.org" belongs to "example.org".
bool hostMatchesDomain(const QString& host, const QString& domain);
/// The address that a link found in the document at `base` leads to, its spaces and foreign letters
/// encoded; without a base, the link itself. Empty when that is no http or https address.
QString resolveUrl(const QString& base, const QString& link);

/// True when both are valid and reach the same server by the same scheme.
bool isSameOrigin(const QString& url, const QString& other);

/// One segment of a path. Refuses with a Failure what would lead elsewhere: "", "." and "..".
QString pathSegment(const QString& text);
/// A name or value in a query.
QString queryComponent(const QString& text);
/// A name or value of a form, as browsers encode it: a space becomes "+".
QString formValue(const QString& text);

/// For the log: masks the value of every query parameter called "token" in a text with addresses.
QString redactTokens(const QString& text);
/// The same for addresses of media: masks also user names with their passwords, and each parameter
/// whose name looks like a key, a token, a signature or a password.
QString redactAddress(const QString& text);
