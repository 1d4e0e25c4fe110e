#include "app/shell/app_root.h"

#include "app/account/sign_in.h"
#include "app/core/deep_link_router.h"
#include "app/core/process_values.h"

void AppRoot::componentComplete() {
    const AppContext& context = AppContext::of(this);
    connect(&context.get<AuthSession>(), &AuthSession::changed, this, &AppRoot::followSession);
    connect(&context.get<SignIn>(), &SignIn::isRunningChanged, this, &AppRoot::followSession);
    context.get<AppConfigProvider>().ensureInitialized();
    followSession();
}

QUrl AppRoot::choosePage() const {
    const AppContext& context = AppContext::of(this);
    const auto& session = context.get<AuthSession>();
    const auto& navigator = context.get<Navigator>();
    if (!session.isInitialised())
        return QUrl(QStringLiteral("qrc:/qt/qml/Kivora/Shell/SplashPage.qml"));
    if (context.get<ProcessValues>().isAppStoreMode() && navigator.knows("/emby_home"))
        return navigator.viewOf("/emby_home");
    return navigator.viewOf(session.isSignedIn() ? "/home" : "/login");
}

void AppRoot::followSession() {
    const AppContext& context = AppContext::of(this);
    // While somebody signs in, the page stays as it is: a refusal finds it as it was left.
    if (!page_.isEmpty() && context.get<SignIn>().isRunning())
        return;
    const QUrl page = choosePage();
    if (page == page_)
        return;
    page_ = page;
    emit pageChanged();
    auto& links = context.get<DeepLinkRouter>();
    if (page == context.get<Navigator>().viewOf("/home"))
        QMetaObject::invokeMethod(&links, &DeepLinkRouter::processPending, Qt::QueuedConnection);
}
