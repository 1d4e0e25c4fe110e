#pragma once

#include <QByteArray>

#include <vector>

/// How long each frame of a GIF or an animated WebP is shown, in milliseconds, without unpacking a single
/// one. Empty for other files.
std::vector<int> frameDelays(const QByteArray& file);
