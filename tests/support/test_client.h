#pragma once

#include "app/core/locale_notifier.h"
#include "app/settings/settings.h"
#include "app/settings/theme_provider.h"
#include "app/ui/media/picture_store.h"
#include "app/ui/theme.h"
#include "app/ui/ui.h"
#include "app/ui/window/desktop_window.h"
#include "tests/support/core_client.h"

#include <QQmlComponent>
#include <QQmlEngine>

/// A client for tests of screens and pieces, with a clock to wind and a profile of its own. Core, settings
/// and the kit are always there; a test names the front doors of what else it needs:
///
///     TestClient client{addAccount, addRoomLobby};
///     TestClient client{service.origin(), {addAccount}};
class TestClient {
public:
    using FrontDoor = void (*)(AppContext&);

    TestClient(std::initializer_list<FrontDoor> features = {})
        : TestClient(nowhere, features) {}
    TestClient(const QString& apiOrigin, std::initializer_list<FrontDoor> features);

    /// Creates an object from QML text; the imports of the kit are there. Fails the test with the QML
    /// errors when it cannot.
    std::unique_ptr<QObject> create(const QByteArray& qml);
    /// A screen as its view makes it: client.create<SettingsPage>("Kivora.SettingsPages").
    template <class Screen> std::unique_ptr<Screen> create(const QByteArray& module) {
        const QByteArray type = Screen::staticMetaObject.className();
        return std::unique_ptr<Screen>(
            qobject_cast<Screen*>(create("import " + module + "\n" + type + " {}").release()));
    }

    /// Nobody listens there.
    static inline const QString nowhere = QStringLiteral("http://127.0.0.1:9");

    QTemporaryDir folder;

private:
    CoreClient core_;

public:
    AppContext& context = core_.context;
    TestClock& clock = static_cast<TestClock&>(core_.clock);
    Preferences& preferences = core_.preferences;
    Navigator& navigator = core_.navigator;
    Notices& notices = core_.notices;
    HttpClient& http = core_.http;
    AuthSession& session = core_.session;
    LocaleNotifier& language = context.get<LocaleNotifier>();
    ThemeProvider& appearance = (addSettings(context), context.get<ThemeProvider>());
    Theme& theme = (addUi(context), context.get<Theme>());
    DesktopWindow& desktop = context.get<DesktopWindow>();
    PictureStore& pictures = context.get<PictureStore>();
    QQmlEngine engine;
};
