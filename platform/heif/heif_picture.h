#pragma once

#include <QImage>

/// Photographs as phones take them (HEIC, HEIF, AVIF). Any thread may read them.
bool isHeifPicture(const QByteArray& bytes);
/// The main picture, turned as it was taken; null when it cannot be read or a side is longer than that.
QImage readHeifPicture(const QByteArray& bytes, int longestSide);
