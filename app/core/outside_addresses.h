#pragma once

#include <QString>
#include <QStringList>

/// The outside addresses that the client uses unless a setting names others.
namespace OutsideAddresses {

inline const QString apiOrigin = QStringLiteral("https://api.kivora.example");
/// The terms of use and the privacy policy stand there.
inline const QString webSite = QStringLiteral("https://www.kivora.example");
/// Where people get the client, unless the service names another page.
inline const QString downloadPage = QStringLiteral("https://www.kivora.example/download");
/// Accounts that are deleted keep an address there; it is the service's own choice.
inline const QString deletedAccountDomain = QStringLiteral("deleted.kivora.example");
/// Where people write to when something is wrong or missing.
inline const QString contactEmail = QStringLiteral("contact@kivora.example");
inline const QString tmdbProxyHost = QStringLiteral("https://tmdb-proxy.kivora.example");
/// Tells a machine behind a router its address when the service names no server for that.
inline const QString stunServer = QStringLiteral("stun:stun.kivora.example:3478");
/// Where people share rules that search video sites.
inline constexpr char ruleRepository[] = "https://rules.kivora.example";
/// Fetches them for those whom that host is too slow for.
inline constexpr char ruleMirror[] = "https://mirror.kivora.example";
/// Comments over the video, with the token that this client has there.
inline const QString danmakuServer = QStringLiteral("https://danmaku.kivora.example");
inline const QString danmakuToken = QStringLiteral("3b8e07d2a6f14c95e2b7d0a83f6c1e54");
/// The web pages of the Quark drive, whose hosts ask where a request comes from.
inline constexpr char quarkWebOrigin[] = "https://pan.quark.cn";
/// Two mirrors of the sticker service.
inline const QStringList stickerSources{QStringLiteral("https://stickers.kivora.example"),
                                        QStringLiteral("https://stickers-2.kivora.example")};

} // namespace OutsideAddresses
