#pragma once

class AppContext;

/// Adds the screens of drive shares, and the drives among the sources of videos.
void addNetdiskPages(AppContext& context);
