#include "app/core/core.h"

#include "app/core/app_config_provider.h"
#include "app/core/auth_session.h"
#include "app/core/crash_log_service.h"
#include "app/core/deep_link_router.h"
#include "app/core/home_tabs.h"
#include "app/core/locale_notifier.h"
#include "app/core/notices.h"
#include "app/core/process_settings.h"
#include "app/core/quiet_moments.h"

void addCore(AppContext& context) {
    const auto& process = context.get<ProcessSettings>();
    auto& clock = context.get<Clock>();
    auto& http = context.add<HttpClient>(clock);
    auto& preferences = context.add<Preferences>(process.dataFolder + QStringLiteral("/preferences.json"));
    auto& secrets = context.add<Secrets>(preferences, process.secretsKey);
    context.add<CrashLogService>(clock, process.dataFolder);
    auto& api = context.add<ApiClient>(http, clock, process.apiOrigin);
    auto& navigator = context.add<Navigator>(clock);
    auto& notices = context.add<Notices>(clock, navigator);
    context.add<QuietMoments>(api, clock, navigator);
    auto& session = context.add<AuthSession>(api, preferences, secrets, context.add<PendingWork>());
    QObject::connect(&session, &AuthSession::signedOut, &navigator, &Navigator::closeAll);
    context.add<AppConfigProvider>(api, clock, preferences);
    context.add<LocaleNotifier>(preferences);
    context.add<DeepLinkRouter>(api, session, notices);
    context.add<HomeTabs>();
}
