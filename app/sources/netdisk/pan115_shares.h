#pragma once

#include "app/core/app_context.h"
#include "app/sources/netdisk/share_files.h"
#include "platform/async/task.h"

/// The videos of a share of drive 115, by name. Needs no sign-in, and ends with `asker`.
Task<DriveShareListing> listPan115Share(QObject& asker, AppContext& context, QString link, QString passcode);
