#pragma once

#include "platform/text/json.h"

/// For people who read and edit it: each level two blanks further in.
inline QString indentedJson(const Json& json) {
    return QString::fromStdString(json.dump(2, ' ', false, Json::error_handler_t::replace));
}
