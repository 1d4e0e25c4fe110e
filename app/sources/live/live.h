#pragma once

class AppContext;

/// Adds the page "LiveParsePage", which finds live streams, and their place among the sources.
void addLive(AppContext& context);
