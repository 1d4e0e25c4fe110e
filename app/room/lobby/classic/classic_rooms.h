#pragma once

class AppContext;

/// The room tab of the classic home.
void addClassicRooms(AppContext& context);
