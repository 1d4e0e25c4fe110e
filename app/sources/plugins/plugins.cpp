#include "app/sources/plugins/plugins.h"

#include "app/sources/plugins/plugin_manager.h"

void addPlugins(AppContext& context) {
    // Pages that lead to the rules tell how many there are.
    context.add<PluginManager>(context).ensureLoaded();
}
