#pragma once

#include "app/core/notices.h"
#include "app/settings/locale_notifier.h"
#include "app/settings/theme_provider.h"
#include "app/ui/media/picture_store.h"
#include "app/ui/theme.h"
#include "app/ui/window/desktop_window.h"
#include "platform/clock/clock.h"

#include <QQmlComponent>
#include <QQmlEngine>
#include <QTemporaryDir>

/// A small client for tests of screens and pieces: a clock to wind, preferences in a folder of its own
/// and the app-wide objects that the kit needs. A test adds what else its feature asks for.
class TestClient {
public:
    TestClient();

    /// Creates an object from QML text; the imports of the kit are there. Fails the test with the QML
    /// errors when it cannot.
    std::unique_ptr<QObject> create(const QByteArray& qml);

    QTemporaryDir folder;
    AppContext context;
    TestClock& clock;
    Preferences& preferences;
    Navigator& navigator;
    Notices& notices;
    LocaleNotifier& language;
    ThemeProvider& appearance;
    Theme& theme;
    DesktopWindow& desktop;
    HttpClient& http;
    PictureStore& pictures;
    QQmlEngine engine;
};
