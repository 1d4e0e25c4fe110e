#include "app/core/unhandled_errors.h"

#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <atomic>
#include <exception>

namespace {

const QString title = QStringLiteral("Zone错误");

/// The end may come on any thread.
std::atomic<const CrashLogService*> lastLog;

[[noreturn]] void recordTheEnd() {
    const std::exception_ptr error = std::current_exception();
    if (const CrashLogService* log = lastLog.exchange(nullptr))
        log->logLastError(title, error ? errorText(error) : QStringLiteral("terminate"));
    std::abort();
}

} // namespace

UnhandledErrors::UnhandledErrors(CrashLogService& crashLog) {
    setUnobservedErrorHandler([&crashLog](const std::exception_ptr& error) {
        logLine(title + QStringLiteral(": ") + redactAddress(errorText(error)));
        crashLog.logError(title, errorText(error));
    });
    lastLog = &crashLog;
    std::set_terminate(&recordTheEnd);
}

UnhandledErrors::~UnhandledErrors() {
    lastLog = nullptr;
    setUnobservedErrorHandler({});
}
