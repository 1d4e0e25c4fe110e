#pragma once

class AppContext;

/// Everybody who reads or makes rooms needs this one.
void addRoomRecord(AppContext& context);
