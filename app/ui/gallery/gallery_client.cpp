/*
 * Sets up the app's context with a clock and settings in a temporary folder, registers the sample
 * pages, and prepares a QML engine whose files come from the source tree where they exist there.
 */
#include "app/ui/gallery/gallery_client.h"

#include "app/core/core.h"
#include "app/core/navigator.h"
#include "app/core/process_settings.h"
#include "app/settings/settings.h"
#include "app/ui/ui.h"

#include <QDir>
#include <QFileInfo>

GalleryClient::GalleryClient() {
    context.adopt<Clock>(std::make_unique<SystemClock>());
    context.adopt(ProcessSettings::fromEnvironment({}, folder_.path()));
    addCore(context);
    addSettings(context);
    addUi(context);
    const PagesOf samples(context.get<Navigator>(), "Kivora/Gallery");
    samples.add("SamplePage", "SamplePage");
    samples.add("SampleSheet", "SampleSheet", Route::Sheet);
    samples.add("SampleEditor", "SampleEditor", Route::Sheet);
    samples.add("SampleFilm", "SampleFilm");
    samples.add("BrokenSample", "NoSuchPage");

    engine.addImportPath("qrc:/qt/qml");
    // The engine keeps only the pointer. sources_ is declared before the engine and so outlives
    // it.
    engine.addUrlInterceptor(&sources_);
    context.serve(engine);
}

QStringList GalleryClient::sections() {
    // The question mark asks for at least one character, so a bare Section.qml would not become an
    // empty name.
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
    // Only QML documents are redirected; scripts, qmldir files and other URLs stay as they are.
    if (type != QmlFile || url.scheme() != "qrc")
        return url;
    for (const auto& [module, folder] : modules) {
        // In the Gallery module, /qt/qml/Kivora/Gallery/SamplePage.qml becomes
        // app/ui/gallery/SamplePage.qml below KIVORA_SOURCE. If no such file exists, the resource
        // is used.
        const QString file = folder + url.path().mid(module.size());
        if (url.path().startsWith(module) && QFileInfo::exists(file))
            return QUrl::fromLocalFile(file);
    }
    return url;
}
