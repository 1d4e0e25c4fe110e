#pragma once

#include "app/core/app_context.h"
#include "app/sources/netdisk/share_files.h"
#include "platform/async/task.h"

/// The videos of a share of drive 123, in natural order of their names. Needs no sign-in, and ends with
/// `asker`.
Task<DriveShareListing> listPan123Share(QObject& asker, AppContext& context, QString link, QString passcode);
