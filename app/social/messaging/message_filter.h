#pragma once

#include <QString>

/// Whether a text may not be said here: it has one of a few words in it, shouts in Latin capitals, or holds
/// down a key.
bool isInappropriateMessage(const QString& text);
/// More than 20 times the same character in a row.
bool hasLongCharacterRun(const QString& text);
