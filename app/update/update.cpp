/*
 * Adds the update services and the sheet's page to a context. What they are built from must
 * already be there.
 */
#include "app/update/update.h"

#include "app/core/process_settings.h"
#include "app/update/app_update.h"

void addUpdate(AppContext& context) { addUpdate(context, {}); }

void addUpdate(AppContext& context, InstallerSystem system) {
    auto& preferences = context.get<Preferences>();
    auto& navigator = context.get<Navigator>();
    // Comes before AppUpdate, which is given this installer. The overload without a system passes
    // {}, which stands for the defaults in InstallerSystem.
    auto& installer =
        context.add<UpdateInstaller>(context.get<HttpClient>(), context.get<Clock>(), preferences,
                                     context.get<ProcessSettings>().dataFolder, std::move(system));
    context.add<AppUpdate>(context.get<ApiClient>(), context.get<AuthSession>(), preferences, navigator,
                           context.get<QuietMoments>(), installer);
    PagesOf(navigator, "Kivora/Update").add("UpdateSheet", "UpdateSheetView", Route::Sheet);
}
