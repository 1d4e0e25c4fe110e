#pragma once

#include <QStringList>

class AppContext;

/// Where the drive is reached.
struct QuarkHosts {
    static QuarkHosts of(const AppContext& context);

    QString api;
    /// The drive's web pages, where people sign in.
    QString web;
    /// Takes the order to save a share.
    QString save;
    QString signIn;
    /// What the code to scan leads to.
    QString code;

    /// What links to shares begin with: people send each other those of the real drive, also where another
    /// host stands in for it.
    QStringList linkOrigins() const;
    /// Whose requests the drive's other hosts answer.
    QString referer() const { return web + '/'; }
    /// Encrypted, or on this machine: a cookie may go there.
    static bool isSafe(const QString& url);
    /// Whether an address belongs to the drive itself, and is safe.
    bool isOwnAddress(const QString& url) const;
};
