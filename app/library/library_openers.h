#pragma once

#include "app/core/app_context.h"
#include "app/library/library_item.h"
#include "platform/async/task.h"

/// Opens a favourite or an entry of the history, in the way of its source (VideoSource::Records::open); done
/// when its page is closed again, or after a message.
Task<> openLibraryItem(AppContext& context, LibraryItem item);
