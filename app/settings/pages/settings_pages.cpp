/*
 * Registers the routes of the settings with the navigator, pairing a route's name with the QML
 * type that shows it.
 */
#include "app/settings/pages/settings_pages.h"

#include "app/core/navigator.h"

void addSettingsPages(AppContext& context) {
    const PagesOf settings(context.get<Navigator>(), "Kivora/SettingsPages");
    settings.add("SettingsPage", "SettingsPageView");
    settings.add("ThemeSettingsPage", "ThemeSettingsPageView");
    settings.add("LanguageSettingsPage", "LanguageSettingsPageView");
    settings.add("AboutPage", "AboutPageView");
    settings.add("CrashLogPage", "CrashLogPageView");
    // A second name for the log's screen, so both routes lead to the same view.
    settings.add("/crash-logs", "CrashLogPageView");
    settings.add("LoadingAnimationSettingsPage", "LoadingAnimationSettingsPageView");
    settings.add("PlayerSettingsPage", "PlayerSettingsPageView");
    // Without Route::Sheet this would be registered in the same way as the pages above.
    settings.add("SettingChoiceSheet", "SettingChoiceSheet", Route::Sheet);
    settings.add("StarterGuidePage", "StarterGuidePageView");
    settings.add("HomeTitleStyleSheet", "HomeTitleStyleSheet", Route::Sheet);
    settings.add("ContactSheet", "ContactSheet", Route::Sheet);
}
