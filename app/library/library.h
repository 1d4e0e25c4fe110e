#pragma once

class AppContext;

/// Adds the stores of the library and what is known of every source. Below every source of videos.
void addLibrary(AppContext& context);
