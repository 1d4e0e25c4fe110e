#pragma once

#include "app/core/app_context.h"
#include "app/sources/netdisk/share_files.h"
#include "platform/async/task.h"

/// The videos of a share of the Tianyi drive, in the drive's order. Needs no sign-in, and ends with `asker`.
Task<DriveShareListing> listTianyiShare(QObject& asker, AppContext& context, QString link,
                                        QString accessCode);
