#pragma once

#include <QString>

/// True when the address is that of a media file or playlist already, so that no page has to be searched.
bool isDirectVideoUrl(const QString& address);
/// An address as players take it: with its scheme, and a query that is encoded as forms are.
QString normalizeMediaUrl(QString address);
QString normalizeUrlQuery(const QString& address);
