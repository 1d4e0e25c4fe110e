#pragma once

#include "platform/text/json.h"

/// A value that some write as a text and others as a number: both as the same text. Empty for null.
inline QString textForm(const Json& value) {
    return value.is_string() ? value.get<QString>() : value.is_null() ? QString() : jsonText(value);
}
