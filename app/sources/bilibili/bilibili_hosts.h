#pragma once

#include "app/core/outside_host.h"

/// The outside addresses of bilibili. Those that are asked may be stand-ins; links always name the real site.
namespace BilibiliHosts {

inline const QString webOrigin = QStringLiteral("https://www.bilibili.com");
inline const QString searchOrigin = QStringLiteral("https://search.bilibili.com");
inline constexpr OutsideHost api{"bilibili_api", "https://api.bilibili.com"};
inline constexpr OutsideHost passport{"bilibili_passport", "https://passport.bilibili.com"};
/// Leads from the short links that people send each other to what they mean.
inline constexpr OutsideHost shortLinks{"bilibili_short", "https://b23.tv"};
inline constexpr OutsideHost live{"bilibili_live", "https://api.live.bilibili.com"};

} // namespace BilibiliHosts
