#pragma once

#include "app/core/app_context.h"
#include "platform/async/task.h"

/// Asks first, and signs out only when the person means it.
Task<> confirmLogout(const AppContext& context);
