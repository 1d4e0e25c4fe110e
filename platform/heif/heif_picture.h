#pragma once

#include <QImage>

/// Photographs as phones take them (HEIC, HEIF, AVIF). Any thread may read them.
bool isHeifPicture(const QByteArray& bytes);
/// The main picture, turned as it was taken; null when it cannot be read or has more pixels than that.
QImage readHeifPicture(const QByteArray& bytes, qint64 mostPixels);
