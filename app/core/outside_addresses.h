#pragma once

#include <QString>

/// The outside addresses that the client uses unless a setting names others.
namespace OutsideAddresses {

inline const QString apiOrigin = QStringLiteral("https://api.kivora.example");
/// The terms of use and the privacy policy stand there.
inline const QString webSite = QStringLiteral("https://www.kivora.example");
inline const QString tmdbProxyHost = QStringLiteral("https://tmdb-proxy.kivora.example");

} // namespace OutsideAddresses
