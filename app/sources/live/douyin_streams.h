#pragma once

#include "platform/text/json.h"

#include <QMap>

/// Where a room of Douyin can be watched, in the several forms in which the site says so.

/// By the quality's name: "蓝光". Addresses that a file plays from come before those of playlists.
using DouyinStreamMap = QMap<QString, QStringList>;

/// From what the site answers about a room, or from its stream object. Empty when there is nothing to watch.
DouyinStreamMap extractStreams(const Json& details);
/// The stream object that lies in the text of a room's page; null when there is none.
Json streamObjectFromPage(const QString& page);
/// The best quality, as "flv" or "hls" where it exists so. Fails when there is none.
QString pickStreamUrl(const DouyinStreamMap& streams, const QString& format);

/// The number or name of a room in one of the site's addresses; empty when it has none.
QString douyinRoomIn(const QString& address);
