#pragma once

#include "app/core/app_context.h"
#include "platform/async/task.h"

/// What several pages do with the person's sources. It goes on when the page closes meanwhile.

/// Opens an editor, "SourceEditorSheet" or "SearchEngineDialog", for a source, or for a new one with the id
/// 0.
Task<> editSource(AppContext& context, QString editor, int id);
/// Asks first; true when they are gone.
Task<bool> removeSources(AppContext& context, QList<int> ids, QString question);
/// Adds the sources of a list that somebody has sent, or that lies behind this link, and says how many.
Task<> importSources(AppContext& context, QString text);
/// After each change: tells the person when the list cannot be written; true when it could.
Task<bool> saveSources(AppContext& context);

/// The page of our web site that tells where sources come from.
Task<> openImportGuide(AppContext& context);
