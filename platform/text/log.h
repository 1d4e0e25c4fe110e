#pragma once

#include <QLoggingCategory>
#include <QString>

#ifndef KIVORA_LOG_CATEGORY
#define KIVORA_LOG_CATEGORY "kivora"
#endif

/// One line of the debug log, which developers read and users never see. Addresses go through
/// redactTokens first; a secret is never part of a line.
///
/// Each library writes under its own name: QT_LOGGING_RULES="kivora.*=false;kivora.room*=true" listens to the
/// room alone.
static inline void logLine(const QString& line) {
    static const QLoggingCategory category(KIVORA_LOG_CATEGORY);
    qCInfo(category).noquote() << line;
}
