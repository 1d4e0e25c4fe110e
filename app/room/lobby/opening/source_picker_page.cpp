/*
 * Fills three lists of sources and works out the search caption from two app-wide objects: the
 * configuration, which switches features on, and VideoSources, which knows how many rules are
 * installed and whether a media server is connected. A change in either runs update(), which
 * refills the lists and then emits one signal for the remaining properties.
 */
#include "app/room/lobby/opening/source_picker_page.h"

#include "app/core/app_config_provider.h"
#include "app/core/navigator.h"
#include "app/library/video_sources.h"

namespace {

// Replaces the subtitle from the table. Does nothing when the page is not among the options, as
// when its feature is off.
void describe(QList<SourceOption>& options, const char* page, const QString& subtitle) {
    for (SourceOption& option : options)
        if (option.page == QLatin1String(page))
            option.subtitle = subtitle;
}

} // namespace

void SourcePickerPage::opened() {
    connect(&app<AppConfigProvider>(), &AppConfigProvider::changed, this, &SourcePickerPage::update);
    connect(&app<VideoSources>(), &VideoSources::stateChanged, this, &SourcePickerPage::update);
    update();
}

// The rows are filled before changed() is emitted, because isEmpty() counts them when the view
// reads it again.
void SourcePickerPage::update() {
    const auto show = [](SteadyRows<SourceOption>& rows, const QList<SourceOption>& options) {
        rows.show({options.begin(), options.end()});
    };
    show(linkTools_, listLinkTools(context()));
    show(library_, listLibrary());
    show(animeTools_, listAnimeTools());
    emit changed();
}

bool SourcePickerPage::isOn(const char* feature) const {
    return app<AppConfigProvider>().isFeatureEnabled(QLatin1String(feature));
}

bool SourcePickerPage::canSearch() const {
    return app<Navigator>().knows("VideoSearchPage") && (isOn("anime_search") || isOn("pan_search"));
}

// The rule count is optional, and an unset one also differs from 0. Unknown names the rules
// without a number, 0 leaves them out, and 3 with the drive search on gives "同时搜 3 个动漫规则源 + 网盘搜索".
QString SourcePickerPage::searchCaption() const {
    QStringList parts;
    const auto plugins = app<VideoSources>().state("anime").ruleCount;
    if (isOn("anime_search") && plugins != 0)
        parts.append(plugins ? QStringLiteral("%1 个动漫规则源").arg(*plugins)
                             : QStringLiteral("动漫规则源"));
    if (isOn("pan_search"))
        parts.append(QStringLiteral("网盘搜索"));
    return parts.isEmpty() ? QString() : QStringLiteral("同时搜 ") + parts.join(" + ");
}

QList<SourceOption> SourcePickerPage::listLibrary() const {
    QList<SourceOption> options = sourceOptions(context(), SourceGroup::ownLibrary);
    if (isMediaServerConnected())
        describe(options, "EmbyHomePage", QStringLiteral("已连接，继续看你的媒体库"));
    return options;
}

QList<SourceOption> SourcePickerPage::listAnimeTools() const {
    // The schedule has a feature of its own in the table, so this check is what hides it when
    // anime search is off.
    if (!isOn("anime_search"))
        return {};
    QList<SourceOption> options = sourceOptions(context(), SourceGroup::animeTool);
    const auto plugins = app<VideoSources>().state("anime").ruleCount;
    // Until the count is known the subtitle of the table stays.
    if (plugins)
        describe(options, "PluginMarketPage",
                 *plugins > 0 ? QStringLiteral("已装 %1 个").arg(*plugins)
                              : QStringLiteral("还没装，装几个才能搜动漫"));
    return options;
}

bool SourcePickerPage::isEmpty() const {
    return !canSearch() && linkTools_.rowCount() + library_.rowCount() + animeTools_.rowCount() == 0;
}

bool SourcePickerPage::isMediaServerConnected() const {
    return app<VideoSources>().state("emby").isConnected;
}
