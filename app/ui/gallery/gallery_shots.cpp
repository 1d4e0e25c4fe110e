#include "app/ui/gallery/gallery_shots.h"

#include "app/settings/locale_notifier.h"
#include "app/settings/theme_provider.h"

#include <QDir>
#include <QQuickItem>
#include <QQuickItemGrabResult>
#include <QQuickView>

namespace {

struct Look {
    const char* name;
    AppThemeMode::Mode mode;
    bool isBlack;
};
const Look looks[] = {{"light", AppThemeMode::Light, false},
                      {"dark", AppThemeMode::Dark, false},
                      {"black", AppThemeMode::Dark, true}};
const QSize sizes[] = {{1280, 820}, {420, 820}};

Task<> draw(QQuickView* view, QString section, QSize size, QString file) {
    view->setInitialProperties({{"section", section}});
    view->setSource(QUrl("qrc:/qt/qml/Kivora/Gallery/SectionPage.qml"));
    if (!view->rootObject())
        throw Failure(QStringLiteral("%1 cannot be shown").arg(section));
    view->rootObject()->setSize(size);
    view->resize(size);
    view->show();
    view->requestActivate();
    // Texts are laid out and pictures loaded after a few frames.
    for (int frame = 0; frame < 4; ++frame) {
        view->update();
        co_await nextSignal(view, &QQuickWindow::frameSwapped);
    }
    QQuickItem* page = view->rootObject();
    page->setHeight(std::max<double>(size.height(), page->property("neededHeight").toDouble()));
    const auto picture = page->grabToImage();
    if (!picture)
        throw Failure(QStringLiteral("%1 cannot be drawn").arg(section));
    co_await nextSignal(picture.data(), &QQuickItemGrabResult::ready);
    if (!picture->image().save(file))
        throw Failure(QStringLiteral("%1 cannot be written").arg(file));
}

} // namespace

Task<> drawGallery(GalleryClient* client, QString folder, QString only) {
    QDir().mkpath(folder);
    auto& appearance = client->context.get<ThemeProvider>();
    auto& language = client->context.get<LocaleNotifier>();
    QQuickView view(&client->engine, nullptr);
    view.setResizeMode(QQuickView::SizeViewToRootObject);
    for (const QString& section : GalleryClient::sections())
        for (const Look& look : looks)
            for (const QSize& size : sizes)
                for (const char* locale : {"zh_CN", "en_US"}) {
                    const auto name = QStringLiteral("%1-%2-%3-%4.png")
                                          .arg(section.toLower(), look.name)
                                          .arg(size.width())
                                          .arg(QString(locale).left(2));
                    if (!name.contains(only))
                        continue;
                    appearance.setThemeMode(look.mode);
                    appearance.setUseBlackBackground(look.isBlack);
                    language.setLocale(locale);
                    const QString file = QDir(folder).filePath(name);
                    co_await draw(&view, section, size, file);
                }
}
