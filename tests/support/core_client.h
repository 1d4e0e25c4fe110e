#pragma once

#include "app/core/app_config_provider.h"
#include "app/core/auth_session.h"
#include "app/core/core.h"
#include "app/core/deep_link_router.h"
#include "app/core/process_settings.h"

#include <QTemporaryDir>

/// The lower half of a client on a profile of its own, speaking to one service. A second one on the same
/// folder is the client after a restart.
class CoreClient {
public:
    CoreClient(const QString& apiOrigin, const QString& folder, std::unique_ptr<Clock> clock)
        : clock(context.adopt<Clock>(std::move(clock)))
        , http(addLowerHalf(apiOrigin, folder)) {}
    CoreClient(const QString& apiOrigin, const QString& folder)
        : CoreClient(apiOrigin, folder, std::make_unique<SystemClock>()) {}

    AppContext context;
    Clock& clock;
    HttpClient& http;
    Preferences& preferences = context.get<Preferences>();
    Secrets& secrets = context.get<Secrets>();
    ApiClient& api = context.get<ApiClient>();
    AuthSession& session = context.get<AuthSession>();
    AppConfigProvider& config = context.get<AppConfigProvider>();
    Navigator& navigator = context.get<Navigator>();
    Notices& notices = context.get<Notices>();
    DeepLinkRouter& links = context.get<DeepLinkRouter>();

private:
    HttpClient& addLowerHalf(const QString& apiOrigin, const QString& folder) {
        auto& process = context.add<ProcessSettings>();
        process.apiOrigin = apiOrigin;
        process.dataFolder = folder;
        process.secretsKey = [] { return QByteArray(32, 'k'); };
        addCore(context);
        return context.get<HttpClient>();
    }
};
