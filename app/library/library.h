#pragma once

class AppContext;

/// Adds the stores of the library and the ways to open their records. Below every source of videos.
void addLibrary(AppContext& context);
