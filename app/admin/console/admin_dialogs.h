#pragma once

#include "app/core/app_context.h"
#include "platform/async/task.h"

/// Opens an editor. Once something was saved there it shows the news, if there are any, and gives true; also
/// when nobody knows whether it was, so that the list is loaded anew.
Task<bool> openAdminEditor(AppContext& context, QString editor, QVariantMap arguments, QString news);

/// Says that changes to a long page, left unsaved by an earlier visit, are there again: most of them are out of
/// sight, and would be saved with whatever is changed next.
void sayChangesAreBack(AppContext& context);
