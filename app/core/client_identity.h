#pragma once

#include "platform/async/task.h"

/// What the service is told about this computer and program, read once a run.
struct ClientIdentity {
    std::optional<QString> deviceId;
    QString platform;
    QString computerName;
    QString osText;
    QString appVersion;

    /// The one reading of this run; a failed one is tried again at the next call.
    static Task<ClientIdentity> current();
    QString userAgent() const;
};
