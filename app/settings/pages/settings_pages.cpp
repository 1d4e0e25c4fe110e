#include "app/settings/pages/settings_pages.h"

#include "app/core/navigator.h"

void addSettingsPages(Navigator& navigator) {
    const auto add = [&navigator](const char* name, const char* view, Route::Kind kind = Route::Page) {
        navigator.add(name, QUrl(QStringLiteral("qrc:/qt/qml/Kivora/SettingsPages/%1.qml").arg(view)), kind);
    };
    add("SettingsPage", "SettingsPageView");
    add("ThemeSettingsPage", "ThemeSettingsPageView");
    add("LanguageSettingsPage", "LanguageSettingsPageView");
    add("AboutPage", "AboutPageView");
    add("CrashLogPage", "CrashLogPageView");
    add("/crash-logs", "CrashLogPageView");
    add("LoadingAnimationSettingsPage", "LoadingAnimationSettingsPageView");
    add("StarterGuidePage", "StarterGuidePageView");
    add("HomeTitleStyleSheet", "HomeTitleStyleSheet", Route::Sheet);
    add("ContactSheet", "ContactSheet", Route::Sheet);
}
