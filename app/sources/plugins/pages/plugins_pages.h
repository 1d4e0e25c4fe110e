#pragma once

class AppContext;

/// Adds the pages "AnimePlayerPage", "PluginMarketPage" and "PluginEditorPage", and opens the library's
/// "anime" records.
void addPluginsPages(AppContext& context);
