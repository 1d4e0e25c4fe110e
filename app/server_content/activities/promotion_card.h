#pragma once

#include "app/core/navigator.h"
#include "app/server_content/activities/dynamic_ui.h"

/// Does what a tap asks for. The person hears of what goes wrong. A wish to dismiss is the business of
/// whoever shows the block.
Task<> openPromotionCard(AppContext& context, DynamicUiAction action);

/// What the blocks' views draw, one map for each: texts in the present language, and only what leads
/// somewhere in this client.
QVariantList drawnBlocks(const AppContext& context, const QList<DynamicUiBlock>& blocks);
