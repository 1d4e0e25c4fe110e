#pragma once

#include "platform/preferences/preferences.h"

#include <QSizeF>

/// The size of the window when the program starts, from the part of the screen that windows may use and
/// the size it had last time. Logical pixels.
QSizeF computeInitialWindowSize(QSizeF screen, std::optional<QSizeF> saved);

/// None unless both sides are stored.
std::optional<QSizeF> loadSavedWindowSize(const Preferences& preferences);
void storeWindowSize(Preferences& preferences, QSizeF size);
