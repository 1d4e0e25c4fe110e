#pragma once

#include <cstdint>

/// Opens the system's own menu of a top-level window (move, minimise, close …). Takes the window's native
/// id and a place on the screen in pixels. Does nothing where the system has no such menu.
void openSystemMenu(uintptr_t window, int x, int y);
