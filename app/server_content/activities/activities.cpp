#include "app/server_content/activities/activities.h"

#include "app/core/deep_link_router.h"
#include "app/server_content/activities/dynamic_ui_service.h"

void addActivities(AppContext& context) {
    context.add<DynamicUiService>(context.get<ApiClient>(), context.get<Clock>(), context.get<Preferences>());
    auto& navigator = context.get<Navigator>();
    const PagesOf activities(navigator, "Kivora/Activities");
    activities.add("HomePromoBanner", "HomePromoBannerView");
    activities.add("ActivityPage", "ActivityPageView");
    context.get<DeepLinkRouter>().add("dynamic", [&navigator](const QString& key) {
        navigator.show("ActivityPage", {{"configKey", key}});
    });
}
