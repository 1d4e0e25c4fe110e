/*
 * Makes the activity screens reachable: it registers the service that fetches them, the two views,
 * and a "dynamic" deep link whose key becomes the page's configKey.
 */
#include "app/server_content/activities/activities.h"

#include "app/core/deep_link_router.h"
#include "app/server_content/activities/dynamic_ui_service.h"

namespace {

/// Done when the person leaves it.
Task<> visitActivity(Navigator& navigator, QString key) {
    co_await navigator.open(QStringLiteral("ActivityPage"), {{"configKey", key}});
}

} // namespace

void addActivities(AppContext& context) {
    context.add<DynamicUiService>(context.get<ApiClient>(), context.get<Clock>(), context.get<Preferences>());
    auto& navigator = context.get<Navigator>();
    const PagesOf activities(navigator, "Kivora/Activities");
    activities.add("HomePromoBanner", "HomePromoBannerView");
    activities.add("ActivityPage", "ActivityPageView");
    // The handler keeps only a reference, so the navigator must outlive this entry in the router.
    context.get<DeepLinkRouter>().add(
        "dynamic", [&navigator](const QString& key) { return visitActivity(navigator, key); });
}
