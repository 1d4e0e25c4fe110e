#pragma once

#include "app/core/app_context.h"
#include "app/settings/setting.h"

#include <QUrl>

/// Which animation and which line of text people see wherever the client loads: LoadingAnimationView follows
/// it. App-wide. An animation is kept by its asset name, "assets/loading_animations/Dragon.json".
class LoadingAnimationProvider : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(LoadingAnimationProvider)
    Preferences& preferences_;

    SETTING(QString, assetPath, setAssetPath, "loading_lottie_asset_path", defaultAsset)
    SETTING(bool, showText, setShowText, "loading_show_text", true)
    SETTING(QString, text, setText, "loading_text", defaultText)

public:
    explicit LoadingAnimationProvider(Preferences& preferences)
        : preferences_(preferences) {}

    Q_INVOKABLE void restoreDefaults();

    /// The asset names of the animations that come with the client, by name.
    Q_INVOKABLE static QStringList loadingAnimationCatalogue();
    /// Where the file of an asset is.
    Q_INVOKABLE static QUrl assetUrl(const QString& assetName);

    inline static const QString defaultAsset = QStringLiteral("assets/loading_animations/Dragon.json");
    inline static const QString defaultText = QStringLiteral("加载中...");

signals:
    void changed();
};
