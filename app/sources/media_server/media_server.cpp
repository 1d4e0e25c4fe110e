/*
 * Creates the parts of the media server and puts them into the app context. The order matters: the
 * service takes the accounts, the provider takes both, and the account changes take all three.
 */
#include "app/sources/media_server/media_server.h"

#include "app/core/app_context.h"
#include "app/core/process_settings.h"
#include "app/sources/media_server/emby_account_changes.h"

void addMediaServer(AppContext& context) {
    auto& preferences = context.get<Preferences>();
    auto& secrets = context.get<Secrets>();
    auto& clock = context.get<Clock>();
    auto& accounts = context.add<EmbyAccountStore>(preferences, secrets, clock);
    auto& service = context.add<EmbyService>(context.get<HttpClient>(), preferences, secrets, accounts,
                                             context.get<PendingWork>());
    const QString cacheFile =
        context.get<ProcessSettings>().dataFolder + QStringLiteral("/media_server.json");
    auto& provider = context.add<EmbyProvider>(service, accounts, preferences, clock, cacheFile);
    context.add<EmbyAccountChanges>(accounts, service, provider, preferences, clock);
    // Started last, so that whatever it sets off finds the other parts in the context already.
    provider.initialize();
}
