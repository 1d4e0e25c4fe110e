#include "app/core/json_path.h"

const Json& valueAtPath(const Json& document, const QString& path) {
    const Json* value = &document;
    for (const QString& key : path.split('.'))
        value = &valueAt(*value, key.toUtf8());
    return *value;
}

void setAtPath(Json& document, const QString& path, Json value) {
    Json* place = &document;
    for (const QString& key : path.split('.')) {
        if (!place->is_object())
            *place = Json::object();
        place = &(*place)[key.toStdString()];
    }
    *place = std::move(value);
}
