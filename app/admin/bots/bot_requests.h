#pragma once

#include "app/admin/console/admin_request.h"

/// Asks below "/api/admin/room-bot" and gives the "data" of the reply.
Task<Json> askRoomBots(AppContext& context, QString path, QString method = QStringLiteral("GET"),
                       ApiBody body = {});

/// The same for lists; one that is none is a Failure with that text.
Task<Json> listRoomBots(AppContext& context, QString path, QString brokenText);
