#pragma once

#include <QObject>
#include <QString>

/// What this process is told from outside: which service it speaks to and where it keeps its data.
struct ProcessSettings : QObject {
    /// "https://host" or, on this machine's own loopback only, "http://127.0.0.1:port".
    QString apiOrigin;
    /// Preferences, logs and caches, so that two profiles run side by side on one machine.
    QString dataFolder;
    QStringList arguments;

    /// Reads KIVORA_API_ORIGIN and KIVORA_DATA_DIR. An origin that would send passwords in the clear is
    /// refused with a log line, and the usual one holds.
    static std::unique_ptr<ProcessSettings> fromEnvironment(const QStringList& arguments);
};

/// None when the text is no origin that the client may speak to.
QString acceptedApiOrigin(const QString& text);
