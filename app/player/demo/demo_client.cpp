#include "app/player/demo/demo_client.h"

#include "app/core/notices.h"
#include "app/player/page/player_pages.h"
#include "app/settings/loading_animation_provider.h"
#include "app/settings/locale_notifier.h"
#include "app/settings/player_settings_provider.h"
#include "app/settings/theme_provider.h"
#include "app/ui/overlays/kit_views.h"
#include "app/ui/theme.h"
#include "app/ui/window/desktop_window.h"

#include <QGuiApplication>

DemoClient::DemoClient() {
    auto& clock = context.adopt<Clock>(std::make_unique<SystemClock>());
    auto& preferences = context.add<Preferences>(folder_.filePath("preferences.json"));
    auto& secrets = context.add<Secrets>(preferences, [] { return std::optional(QByteArray(32, 'k')); });
    auto& navigator = context.add<Navigator>(clock);
    context.add<Notices>(clock, navigator);
    context.add<DesktopWindow>(clock, preferences);
    context.add<PlayerSettingsProvider>(preferences, secrets);
    context.add<LoadingAnimationProvider>(preferences);
    context.add<LocaleNotifier>(preferences);
    const auto& theme = context.add<Theme>(context.add<ThemeProvider>(clock, preferences));
    QFont font = QGuiApplication::font();
    font.setFamilies(theme.bodyMedium().families());
    QGuiApplication::setFont(font);
    addKitViews(navigator);
    addPlayerPages(navigator);
    engine.addImportPath("qrc:/qt/qml");
    context.serve(engine);
}
