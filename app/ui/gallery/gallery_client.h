#pragma once

#include "app/core/app_context.h"

#include <QQmlAbstractUrlInterceptor>
#include <QQmlEngine>
#include <QTemporaryDir>

/// The app-wide objects that the kit needs, with settings that end with the program. Its QML files are read
/// from the source tree: a change is there after a restart, without a build.
class GalleryClient {
public:
    GalleryClient();

    /// The names of the sections, as in "Buttons" for ButtonsSection.qml.
    static QStringList sections();

private:
    struct SourceTree : QQmlAbstractUrlInterceptor {
        QUrl intercept(const QUrl& url, DataType type) override;
    };

    QTemporaryDir folder_;
    SourceTree sources_;

public:
    AppContext context;
    QQmlEngine engine;
};
