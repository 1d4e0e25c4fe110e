#include "tests/support/test_client.h"

#include "app/settings/home_values.h"
#include "app/settings/loading_animation_provider.h"

#include <gtest/gtest.h>

TestClient::TestClient()
    : clock(static_cast<TestClock&>(context.adopt<Clock>(std::make_unique<TestClock>())))
    , preferences(context.add<Preferences>(folder.filePath("preferences.json")))
    , navigator(context.add<Navigator>(clock))
    , notices(context.add<Notices>(clock, navigator))
    , language(context.add<LocaleNotifier>(preferences))
    , appearance(context.add<ThemeProvider>(clock, preferences))
    , theme(context.add<Theme>(appearance))
    , desktop(context.add<DesktopWindow>(clock, preferences))
    , http(context.add<HttpClient>(clock))
    , pictures(context.add<PictureStore>(http, folder.filePath("pictures"))) {
    context.add<HomeValues>(preferences);
    context.add<LoadingAnimationProvider>(preferences);
    engine.addImportPath("qrc:/qt/qml");
    context.serve(engine);
}

std::unique_ptr<QObject> TestClient::create(const QByteArray& qml) {
    QQmlComponent component(&engine);
    component.setData("import QtQuick\nimport Kivora.Core\nimport Kivora.Settings\nimport Kivora.Ui\n" + qml,
                      {});
    std::unique_ptr<QObject> object(component.create());
    EXPECT_TRUE(object) << component.errorString().toStdString();
    return object;
}
