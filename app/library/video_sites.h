#pragma once

#include <QStringList>

/// The video sites that people know by name, whether or not a source of the client plays them.

/// Those of its own pages and of its short links.
QStringList bilibiliDomains();

/// The platform of a plain video's address, as short as a badge: "B站", "腾讯视频", "直链". Empty for any
/// other.
QString platformLabelForUrl(const QString& address);
/// The site that a link belongs to, in a sentence: "哔哩哔哩", "视频平台".
QString videoPlatformLabel(const QString& link, bool isChinese);
/// Whether the classic form takes a link for the address of a video: a video site's own pages never are.
bool isDirectVideoLink(const QString& link);
