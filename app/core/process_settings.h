#pragma once

#include "platform/secrets/secrets.h"

/// What this process is told from outside: which service it speaks to and where it keeps its data.
struct ProcessSettings : QObject {
    /// "https://host" or, on this machine's own loopback only, "http://127.0.0.1:port".
    QString apiOrigin;
    /// Preferences, logs and caches, so that two profiles run side by side on one machine.
    QString dataFolder;
    QStringList arguments;
    /// What an account gets whose password an administrator resets. It is the service's choice; empty while
    /// this client has not been told.
    QString resetPassword;
    /// Gives the key that the person's secrets are encrypted with. Without one they last for the run.
    Secrets::KeySource secretsKey;

    /// Reads KIVORA_API_ORIGIN, KIVORA_RESET_PASSWORD and, where no folder is given, KIVORA_DATA_DIR. An
    /// origin that would send passwords in the clear is refused with a log line, and the usual one holds.
    static std::unique_ptr<ProcessSettings> fromEnvironment(const QStringList& arguments,
                                                            const QString& dataFolder = {});
};

/// None when the text is no origin that the client may speak to.
QString acceptedApiOrigin(const QString& text);
