#pragma once

#include "app/core/app_context.h"
#include "app/update/update_installer.h"

/// The newest version: AppUpdate, and the sheet that offers it.
void addUpdate(AppContext& context);
/// With other ways to the system, for tests.
void addUpdate(AppContext& context, InstallerSystem system);
