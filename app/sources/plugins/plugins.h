#pragma once

class AppContext;

/// Adds the PluginManager.
void addPlugins(AppContext& context);
