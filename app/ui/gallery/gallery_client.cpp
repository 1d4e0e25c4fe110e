#include "app/ui/gallery/gallery_client.h"

#include "app/core/notices.h"
#include "app/settings/home_values.h"
#include "app/settings/loading_animation_provider.h"
#include "app/settings/locale_notifier.h"
#include "app/settings/theme_provider.h"
#include "app/ui/media/picture_store.h"
#include "app/ui/overlays/kit_views.h"
#include "app/ui/theme.h"
#include "app/ui/window/desktop_window.h"

#include <QDir>
#include <QFileInfo>

GalleryClient::GalleryClient() {
    auto& clock = context.adopt<Clock>(std::make_unique<SystemClock>());
    auto& preferences = context.add<Preferences>(folder_.filePath("preferences.json"));
    auto& navigator = context.add<Navigator>(clock);
    context.add<Notices>(clock, navigator);
    context.add<HomeValues>(preferences);
    context.add<LoadingAnimationProvider>(preferences);
    context.add<LocaleNotifier>(preferences);
    context.add<Theme>(context.add<ThemeProvider>(clock, preferences));
    context.add<DesktopWindow>(clock, preferences);
    context.add<PictureStore>(context.add<HttpClient>(clock), folder_.filePath("pictures"));
    addKitViews(navigator);
    const QString samples = "qrc:/qt/qml/Kivora/Gallery/";
    navigator.add("SamplePage", QUrl(samples + "SamplePage.qml"));
    navigator.add("SampleSheet", QUrl(samples + "SampleSheet.qml"), Route::Sheet);
    navigator.add("SampleEditor", QUrl(samples + "SampleEditor.qml"), Route::Sheet);
    navigator.add("SampleFilm", QUrl(samples + "SampleFilm.qml"));
    navigator.add("BrokenSample", QUrl(samples + "NoSuchPage.qml"));

    engine.addImportPath("qrc:/qt/qml");
    engine.addUrlInterceptor(&sources_);
    context.serve(engine);
}

QStringList GalleryClient::sections() {
    QStringList names = QDir(":/qt/qml/Kivora/Gallery").entryList({"?*Section.qml"}, QDir::Files, QDir::Name);
    for (QString& name : names)
        name.chop(int(strlen("Section.qml")));
    return names;
}

QUrl GalleryClient::SourceTree::intercept(const QUrl& url, DataType type) {
    static const std::pair<QString, QString> modules[] = {
        {"/qt/qml/Kivora/Ui/", KIVORA_SOURCE "/app/ui/"},
        {"/qt/qml/Kivora/Gallery/", KIVORA_SOURCE "/app/ui/gallery/"},
    };
    if (type != QmlFile || url.scheme() != "qrc")
        return url;
    for (const auto& [module, folder] : modules) {
        const QString file = folder + url.path().mid(module.size());
        if (url.path().startsWith(module) && QFileInfo::exists(file))
            return QUrl::fromLocalFile(file);
    }
    return url;
}
