#pragma once

#include <QString>

/// -1 when a is the older version, 1 when it is the newer one, else 0: 1.9 < 1.10, 4.3 = 4.3.0,
/// 4.3.2 < 4.3.2+2048.
int compareVersions(const QString& a, const QString& b);
