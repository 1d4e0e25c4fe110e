#pragma once

#include <QString>

class AppConfigProvider;

/// Where the drive is reached. The service's configuration may name one address in place of all of them.
struct QuarkHosts {
    static QuarkHosts of(const AppConfigProvider& configuration);

    QString api;
    /// The drive's web pages: where people sign in, and what links to shares begin with.
    QString web;
    /// Takes the order to save a share.
    QString save;
    QString signIn;
    /// What the code to scan leads to.
    QString code;

    /// Whose requests the drive's other hosts answer.
    QString referer() const { return web + '/'; }
    /// Encrypted, or on this machine: a cookie may go there.
    static bool isSafe(const QString& url);
    /// Whether an address belongs to the drive itself, and is safe.
    bool isOwnAddress(const QString& url) const;
};
