#pragma once

#include <QString>
#include <QStringList>

/// The outside addresses that the client uses unless a setting names others.
namespace OutsideAddresses {

inline const QString apiOrigin = QStringLiteral("https://api.kivora.example");
/// The terms of use and the privacy policy stand there.
inline const QString webSite = QStringLiteral("https://www.kivora.example");
/// Where people write to when something is wrong or missing.
inline const QString contactEmail = QStringLiteral("contact@kivora.example");
inline const QString tmdbProxyHost = QStringLiteral("https://tmdb-proxy.kivora.example");
/// Tells a machine behind a router its address when the service names no server for that.
inline const QString stunServer = QStringLiteral("stun:stun.kivora.example:3478");
/// Comments over the video, with the token that this client has there.
inline const QString danmakuServer = QStringLiteral("https://danmaku.kivora.example");
inline const QString danmakuToken = QStringLiteral("3b8e07d2a6f14c95e2b7d0a83f6c1e54");
/// The web pages of the Quark drive, whose hosts ask where a request comes from.
inline const QString quarkWebOrigin = QStringLiteral("https://pan.quark.cn");
inline const QString quarkApiOrigin = QStringLiteral("https://drive-pc.quark.cn");
inline const QString quarkSaveOrigin = QStringLiteral("https://drive.quark.cn");
/// Signing in with a code, and what that code leads a phone to.
inline const QString quarkSignInOrigin = QStringLiteral("https://uop.quark.cn");
inline const QString quarkCodeOrigin = QStringLiteral("https://su.quark.cn");
/// Two mirrors of the sticker service.
inline const QStringList stickerSources{QStringLiteral("https://stickers.kivora.example"),
                                        QStringLiteral("https://stickers-2.kivora.example")};
/// What tells the video sites apart in a link that somebody pasted.
inline const QString bilibiliDomain = QStringLiteral("bilibili.example");
inline const QString bilibiliShortDomain = QStringLiteral("bilibili-link.example");
inline const QString douyinDomain = QStringLiteral("douyin.example");
inline const QString kuaishouDomain = QStringLiteral("kuaishou.example");
inline const QString youtubeDomain = QStringLiteral("youtube.example");
inline const QString youtubeShortDomain = QStringLiteral("youtube-link.example");
inline const QStringList liveDomains{QStringLiteral("live.bilibili.example"), QStringLiteral("douyu.example"),
                                     QStringLiteral("huya.example"), QStringLiteral("live.douyin.example"),
                                     QStringLiteral("cc.netease.example")};

} // namespace OutsideAddresses
