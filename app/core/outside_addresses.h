#pragma once

#include <QString>

/// The outside addresses that the client uses unless a setting names others.
namespace OutsideAddresses {

inline const QString apiOrigin = QStringLiteral("https://api.kivora.example");
inline const QString tmdbProxyHost = QStringLiteral("https://tmdb-proxy.kivora.example");

} // namespace OutsideAddresses
