#pragma once

#include "app/admin/console/admin_request.h"

inline const QString announcementsPath = QStringLiteral("/admin/announcements/");
/// How a refusal reads that gives no reason.
inline const QString failedStatus = QStringLiteral("请求失败 (%1)");
