#pragma once

class AppContext;

/// Adds what is downloaded to be watched without a network. Below the player, which plays it in the place of
/// what is far away.
void addDownloads(AppContext& context);
