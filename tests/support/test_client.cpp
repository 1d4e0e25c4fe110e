/*
 * Registers the wanted features in the context before the QML engine is served from it, then
 * builds objects from QML text on that engine.
 */
#include "tests/support/test_client.h"

#include <gtest/gtest.h>

TestClient::TestClient(const QString& apiOrigin, std::initializer_list<FrontDoor> features)
    : core_(apiOrigin, folder.path(), std::make_unique<TestClock>()) {
    for (const FrontDoor& addFeature : features)
        addFeature(context);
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
