/*
 * Draws pictures in two rounds: each section in a window made for that one picture, then each
 * overlay sample in a single window that is used again. For every subject inEachLook goes through
 * 3 looks, 2 sizes and 2 locales, so up to 12 files. Theme and language belong to the shared
 * client, which is why one picture must be finished before the next look is set. The client has to
 * outlive the whole run.
 */
#include "app/ui/gallery/gallery_shots.h"

#include "app/core/locale_notifier.h"
#include "app/core/notices.h"
#include "app/settings/theme_provider.h"
#include "app/ui/window/desktop_window.h"

#include <QDir>
#include <QQuickItem>
#include <QQuickItemGrabResult>
#include <QQuickView>

namespace {

// One appearance to draw in. Black is no mode of its own, but Dark with a flag.
struct Look {
    const char* name;
    AppThemeMode::Mode mode;
    bool isBlack;
};
const Look looks[] = {{"light", AppThemeMode::Light, false},
                      {"dark", AppThemeMode::Dark, false},
                      {"black", AppThemeMode::Dark, true}};
const QSize sizes[] = {{1280, 820}, {420, 820}};

/// Each picture has a window of its own, so that nothing of the last one is left in it.
Task<> draw(GalleryClient* client, QString section, QSize size, QString file) {
    QQuickView view(&client->engine, nullptr);
    // The window does not force its size on the page, which may later grow higher than `size`.
    view.setResizeMode(QQuickView::SizeViewToRootObject);
    // Has to come before setSource, which creates the page.
    view.setInitialProperties({{"section", section}});
    view.setSource(QUrl("qrc:/qt/qml/Kivora/Gallery/SectionPage.qml"));
    if (!view.rootObject())
        throw Failure(QStringLiteral("%1 cannot be shown").arg(section));
    view.rootObject()->setSize(size);
    view.resize(size);
    view.show();
    view.requestActivate();
    // Texts are laid out and pictures loaded after a few frames.
    for (int frame = 0; frame < 4; ++frame) {
        // A scene at rest draws no new frame by itself, and the wait below would not end.
        view.update();
        co_await nextSignal(&view, &QQuickWindow::frameSwapped);
    }
    QQuickItem* page = view.rootObject();
    // At 420 x 820, a needed height of 1900 makes the page 1900 high, while 500, or no such
    // property, leaves it at 820.
    page->setHeight(std::max<double>(size.height(), page->property("neededHeight").toDouble()));
    view.resize(page->size().toSize());
    view.update();
    co_await nextSignal(&view, &QQuickWindow::frameSwapped);
    // Open menus lie over the page, not in it.
    const auto picture = view.contentItem()->grabToImage();
    if (!picture)
        throw Failure(QStringLiteral("%1 cannot be drawn").arg(section));
    // The grab is only scheduled so far; the image is there once `ready` is sent.
    co_await nextSignal(picture.data(), &QQuickItemGrabResult::ready);
    if (!picture->image().save(file))
        throw Failure(QStringLiteral("%1 cannot be written").arg(file));
}

/// Calls draw(size, file) in each look, for the pictures whose name contains `only`.
Task<> inEachLook(GalleryClient* client, QDir folder, QString only, QString subject,
                  std::function<Task<>(QSize, QString)> draw) {
    auto& appearance = client->context.get<ThemeProvider>();
    auto& language = client->context.get<LocaleNotifier>();
    for (const Look& look : looks)
        for (const QSize& size : sizes)
            for (const char* locale : {"zh_CN", "en_US"}) {
                // The Buttons section in light, wide and Chinese becomes
                // buttons-light-1280-zh.png.
                const auto name = QStringLiteral("%1-%2-%3-%4.png")
                                      .arg(subject.toLower(), look.name)
                                      .arg(size.width())
                                      .arg(QString(locale).left(2));
                // An empty `only` is part of every name and lets all through. Case counts:
                // "buttons" finds that section, "Buttons" does not.
                if (!name.contains(only))
                    continue;
                appearance.setThemeMode(look.mode);
                appearance.setUseBlackBackground(look.isBlack);
                language.setLocale(locale);
                const QString file = folder.filePath(name);
                co_await draw(size, file);
            }
}

/// One thing that opens over a page, in a window with its title bar.
Task<> drawOverlay(GalleryClient* client, QQuickView* view, int sample, QSize size, QString file) {
    view->resize(size);
    view->show();
    QQuickItem* page = view->rootObject();
    // A QML function with untyped parameters takes each argument as a QVariant.
    QMetaObject::invokeMethod(page, "show", Q_ARG(QVariant, sample));
    co_await client->context.get<Clock>().wait(250ms);
    const auto picture = page->grabToImage();
    co_await nextSignal(picture.data(), &QQuickItemGrabResult::ready);
    picture->image().save(file);
    // The next sample uses the same window, so what was opened is closed and gets time to go away.
    client->context.get<Navigator>().closeAll();
    client->context.get<Notices>().dismiss();
    co_await client->context.get<Clock>().wait(400ms);
}

} // namespace

Task<> drawGallery(GalleryClient* client, QString folder, QString only) {
    QDir().mkpath(folder);
    for (const QString& section : GalleryClient::sections()) {
        // The lambda refers to locals of this coroutine; they stay in its frame while it waits for
        // inEachLook.
        std::function<Task<>(QSize, QString)> drawSection = [&](QSize size, QString file) {
            return draw(client, section, size, file);
        };
        co_await inEachLook(client, folder, only, section, drawSection);
    }

    QQuickView window(&client->engine, nullptr);
    client->context.get<DesktopWindow>().manage(&window);
    // The other way round from draw(): here the page follows the window, which drawOverlay resizes
    // for each picture.
    window.setResizeMode(QQuickView::SizeRootObjectToView);
    window.setSource(QUrl("qrc:/qt/qml/Kivora/Gallery/OverlayPage.qml"));
    const QStringList samples = window.rootObject()->property("names").toStringList();
    // A sample is known by its place in `names`: the index goes to the page's show(), the name
    // into the file name.
    for (int sample = 0; sample < samples.size(); ++sample) {
        std::function<Task<>(QSize, QString)> drawSample = [&](QSize size, QString file) {
            return drawOverlay(client, &window, sample, size, file);
        };
        co_await inEachLook(client, folder, only, samples[sample], drawSample);
    }
}
