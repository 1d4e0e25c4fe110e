#pragma once

#include "app/core/app_config_provider.h"
#include "app/core/auth_session.h"
#include "app/core/deep_link_router.h"
#include "service/test_service.h"
#include "tests/support/wait_for.h"

#include <QTemporaryDir>

/// The lower half of a client on a profile of its own, speaking to one service. A second one on the same
/// folder is the client after a restart.
struct CoreClient {
    CoreClient(const TestService& service, const QString& folder, Clock& clock)
        : http(clock)
        , preferences(folder + "/preferences.json")
        , secrets(preferences, [] { return QByteArray(32, 'k'); })
        , api(http, clock, service.origin())
        , session(api, http, preferences, secrets, pendingWork)
        , config(api, clock, preferences)
        , navigator(clock)
        , notices(clock, navigator)
        , links(api, session, navigator, notices) {}

    HttpClient http;
    Preferences preferences;
    Secrets secrets;
    ApiClient api;
    PendingWork pendingWork;
    AuthSession session;
    AppConfigProvider config;
    Navigator navigator;
    Notices notices;
    DeepLinkRouter links;
};
