#pragma once

#include "platform/text/json.h"

/// Where a configuration lies on the service. Fails for "." and "..", which name none.
QString dynamicUiPath(const QString& key);

/// What a new configuration begins with.
QString newDynamicUiDocument();

/// What a person has written; fails with the line that keeps it from being JSON.
Json readWrittenJson(const QString& text);

/// The document under its new name. All else that it says of itself stays.
Json namedDynamicUiDocument(Json document, const QString& name, const QString& description);
