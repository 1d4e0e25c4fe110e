#pragma once

#include <QDebug>
#include <QString>

/// One line of the debug log, which developers read and users never see. Addresses go through
/// redactTokens first; a secret is never part of a line.
inline void logLine(const QString& line) { qInfo().noquote() << line; }
