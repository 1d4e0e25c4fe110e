#include "app/settings/pages/settings_pages.h"

#include "app/core/navigator.h"

void addSettingsPages(Navigator& navigator) {
    for (const char* name : {"LoadingAnimationSettingsPage", "StarterGuidePage"})
        navigator.add(name, QUrl(QStringLiteral("qrc:/qt/qml/Kivora/SettingsPages/%1View.qml").arg(name)));
}
