/*
 * Stores the look of the loading animation, lists the animations in the bundled resources and
 * turns an asset name into a URL that QML can load.
 */
#include "app/settings/loading_animation_provider.h"

#include <QDir>

namespace {
/// The kit brings the files, under their asset names.
const QString root = QStringLiteral("/qt/qml/Kivora/Ui/");
const QString folder = QStringLiteral("assets/loading_animations/");
} // namespace

void LoadingAnimationProvider::restoreDefaults() {
    setAssetPath(defaultAsset);
    setShowText(true);
    setText(defaultText);
}

QStringList LoadingAnimationProvider::loadingAnimationCatalogue() {
    QStringList names = QDir(':' + root + folder).entryList({"*.json"}, QDir::Files, QDir::Name);
    // entryList() gives bare file names; with the folder in front they have the form that
    // assetPath stores and assetUrl() expects.
    for (QString& name : names)
        name.prepend(folder);
    return names;
}

QUrl LoadingAnimationProvider::assetUrl(const QString& assetName) {
    QUrl url;
    url.setScheme("qrc");
    url.setPath(root + assetName);
    return url;
}
