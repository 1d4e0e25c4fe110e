#pragma once

#include <QString>

/// How the editor names a whole list anew.
enum class RenameFormat { episode, ep, number, custom };

/// "第3集", "EP03", "03", or the custom text followed by the number. Numbers are as wide as the last one
/// needs.
QString episodeNameIn(RenameFormat format, int number, int count, const QString& custom = {});
