#pragma once

class AppContext;

/// Sending videos to televisions: the sheets "CastDeviceDialog" (arguments `url`, `title`) and
/// "RoomCastDialog"
/// (`room`: its record, `playingUrl`).
void addCast(AppContext& context);
