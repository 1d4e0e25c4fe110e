#pragma once

#include "platform/async/task.h"

#include <QByteArray>
#include <QString>

/// Slow on purpose, about a tenth of a second and 64 MB each, and done on another thread.
Task<QByteArray> hashPassword(const QString& password);
Task<bool> passwordFits(const QByteArray& hash, const QString& password);
