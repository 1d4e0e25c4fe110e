#include "app/shell/app_root.h"

#include "app/account/sign_in.h"
#include "app/core/deep_link_router.h"
#include "app/settings/app_store_mode.h"

void AppRoot::opened() {
    connect(&app<AuthSession>(), &AuthSession::changed, this, &AppRoot::followSession);
    connect(&app<SignIn>(), &SignIn::isRunningChanged, this, &AppRoot::followSession);
    app<AppConfigProvider>().ensureInitialized();
    followSession();
}

QUrl AppRoot::choosePage() const {
    const auto& session = app<AuthSession>();
    const auto& navigator = app<Navigator>();
    if (!session.isInitialised())
        return QUrl(QStringLiteral("qrc:/qt/qml/Kivora/Shell/SplashPage.qml"));
    if (app<AppStoreMode>().isOn() && navigator.knows("/emby_home"))
        return navigator.viewOf("/emby_home");
    return navigator.viewOf(session.isSignedIn() ? "/home" : "/login");
}

void AppRoot::followSession() {
    // While somebody signs in, the page stays as it is: a refusal finds it as it was left.
    if (!page_.isEmpty() && app<SignIn>().isRunning())
        return;
    const QUrl page = choosePage();
    if (page == page_)
        return;
    page_ = page;
    emit pageChanged();
    if (page == app<Navigator>().viewOf("/home"))
        QMetaObject::invokeMethod(&app<DeepLinkRouter>(), &DeepLinkRouter::processPending,
                                  Qt::QueuedConnection);
}
