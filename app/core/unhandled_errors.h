#pragma once

#include "app/core/crash_log_service.h"

/// Makes one "Zone错误" record of every error that nothing else handled: of a task that nobody awaited, of a
/// callback, and at the last moment of the one that ends the program. App-wide; goes before the crash log.
class UnhandledErrors : public QObject {
    Q_OBJECT

public:
    explicit UnhandledErrors(CrashLogService& crashLog);
    ~UnhandledErrors() override;
};
