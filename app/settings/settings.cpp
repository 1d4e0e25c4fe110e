/*
 * Registers the settings stores in the application context, passing along the services their
 * constructors take.
 */
#include "app/settings/settings.h"

#include "app/settings/app_store_mode.h"
#include "app/settings/home_appearance.h"
#include "app/settings/home_settings_provider.h"
#include "app/settings/loading_animation_provider.h"
#include "app/settings/player_settings_provider.h"
#include "app/settings/plugin_settings.h"
#include "app/settings/theme_provider.h"

void addSettings(AppContext& context) {
    // One Preferences object is shared by all the stores added here, so their keys lie side by
    // side in it and a new store must not reuse a key of another.
    auto& preferences = context.get<Preferences>();
    context.add<ThemeProvider>(context.get<Clock>(), preferences);
    context.add<HomeSettingsProvider>(preferences, context.get<AppConfigProvider>(),
                                      context.get<Navigator>());
    context.add<HomeAppearance>(preferences);
    context.add<PlayerSettingsProvider>(preferences, context.get<Secrets>());
    context.add<LoadingAnimationProvider>(preferences);
    context.add<PluginSettings>(preferences);
    context.add<AppStoreMode>(preferences, context.get<Notices>());
}
