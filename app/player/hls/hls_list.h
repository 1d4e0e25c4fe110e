#pragma once

#include <QStringList>

/// The texts that describe a film in HLS. `address` is where one was found.

/// Sites put other films into a film, each with a time of its own that begins anew at a border. These are the
/// lists of what lies between the borders, each whole by itself. Empty for a live stream, and for a list of
/// the web that names anything else.
QStringList partsBetweenBorders(const QString& list, const QString& address);
