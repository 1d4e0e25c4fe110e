#include "app/shell/app_root.h"

#include "app/account/sign_in.h"
#include "app/core/deep_link_router.h"
#include "app/settings/app_store_mode.h"

namespace {
/// The window stays closed meanwhile; usually the session is there before.
constexpr milliseconds patience = 200ms;
} // namespace

void AppRoot::opened() {
    connect(&app<AuthSession>(), &AuthSession::changed, this, &AppRoot::followSession);
    connect(&app<SignIn>(), &SignIn::isRunningChanged, this, &AppRoot::followSession);
    app<AppConfigProvider>().ensureInitialized();
    splash_ = std::make_unique<Timer>(app<Clock>(), [this] {
        if (page_.isEmpty())
            show(QUrl(QStringLiteral("qrc:/qt/qml/Kivora/Shell/SplashPage.qml")));
    });
    splash_->once(patience);
    followSession();
}

QUrl AppRoot::choosePage() const {
    const auto& session = app<AuthSession>();
    const auto& navigator = app<Navigator>();
    if (app<AppStoreMode>().isOn() && navigator.knows("/emby_home"))
        return navigator.viewOf("/emby_home");
    return navigator.viewOf(session.isSignedIn() ? "/home" : "/login");
}

void AppRoot::followSession() {
    // While somebody signs in, the page stays as it is: a refusal finds it as it was left.
    if (!app<AuthSession>().isInitialised() || (!page_.isEmpty() && app<SignIn>().isRunning()))
        return;
    const QUrl page = choosePage();
    if (page == page_)
        return;
    show(page);
    if (page == app<Navigator>().viewOf("/home"))
        QMetaObject::invokeMethod(&app<DeepLinkRouter>(), &DeepLinkRouter::processPending,
                                  Qt::QueuedConnection);
}

void AppRoot::show(const QUrl& page) {
    page_ = page;
    emit pageChanged();
}
