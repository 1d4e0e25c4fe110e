/*
 * Builds the list of tool categories, and builds it anew whenever the language or the app's
 * configuration reports a change. A pass asks which tools are offered for four fixed places,
 * leaves out the places with none, and announces the result if it differs from the list held so
 * far.
 */
#include "app/shell/tools_center_page.h"

#include "app/core/app_config_provider.h"
#include "app/core/locale_notifier.h"

void ToolsCenterPage::opened() {
    connect(&app<LocaleNotifier>(), &LocaleNotifier::changed, this, &ToolsCenterPage::loadTools);
    connect(&app<AppConfigProvider>(), &AppConfigProvider::changed, this, &ToolsCenterPage::loadTools);
    loadTools();
}

void ToolsCenterPage::loadTools() {
    const struct {
        ShellPlace place;
        QString title;
        QString englishTitle;
    } places[] = {{ShellPlace::cloudStorage, "云存储", "Cloud Storage"},
                  {ShellPlace::video, "视频", "Video"},
                  {ShellPlace::resources, "资源", "Resources"},
                  {ShellPlace::social, "社交", "Social"}};
    QVariantList categories;
    toolCount_ = 0;
    for (const auto& [place, title, englishTitle] : places) {
        const ShellDestinations tools = offeredDestinations(context(), place);
        if (tools.isEmpty())
            continue;
        toolCount_ += int(tools.size());
        categories.append(QVariantMap{{"title", app<LocaleNotifier>().text(title, englishTitle)},
                                      {"tools", asModel(tools)}});
    }
    // The titles are part of what is compared, so a changed title alone is enough to notify, while
    // a signal that alters nothing does not disturb the view.
    if (categories == categories_)
        return;
    categories_ = categories;
    emit categoriesChanged();
}
