#pragma once

#include "platform/text/json.h"

/// The value at a path such as "features.android.room"; null when there is none.
const Json& valueAtPath(const Json& document, const QString& path);

/// Puts it there. Whatever is in the way and no object becomes one; all else stays as and where it is.
void setAtPath(Json& document, const QString& path, Json value);
