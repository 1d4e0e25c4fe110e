/*
 * Fills the lists of the classic profile tab from the table of destinations and opens the person's
 * own profile, to look at or to edit. readDestinations() runs once at the start and again after
 * news about configuration, language or updates, and its changed() makes the view read every
 * property anew. The two profile actions take the user from AuthSession at the time of the call.
 */
#include "app/shell/me_page.h"

#include "app/core/app_config_provider.h"
#include "app/core/navigator.h"
#include "app/core/notices.h"
#include "app/me/check_in.h"
#include "app/server_content/announcements/announcements.h"
#include "app/social/social_request.h"
#include "app/ui/overlays/operation_dialog.h"
#include "app/update/app_update.h"

void MePage::opened() {
    // hasProfile() reads the session directly, so passing the signal on is enough and the lists
    // stay as they are.
    connect(&app<AuthSession>(), &AuthSession::changed, this, &MePage::changed);
    connect(&app<AppConfigProvider>(), &AppConfigProvider::changed, this, &MePage::readDestinations);
    connect(&app<LocaleNotifier>(), &LocaleNotifier::changed, this, &MePage::readDestinations);
    connect(&app<AppUpdate>(), &AppUpdate::newerChanged, this, &MePage::readDestinations);
    readDestinations();
    app<Announcements>().refresh();
    app<AppUpdate>().lookForNewer();
    app<CheckIn>().refresh();
    app<AppConfigProvider>().fetchFromServer();
}

void MePage::readDestinations() {
    shortcuts_ = offeredDestinations(context(), ShellPlace::profileShortcut);
    rows_ = offeredDestinations(context(), ShellPlace::profileRow);
    highlights_ = offeredDestinations(context(), ShellPlace::profileHighlight);
    emit changed();
}

bool MePage::hasMessages() const {
    return app<Navigator>().knows("ChatListPage") && app<AppConfigProvider>().isFeatureEnabled("social");
}

bool MePage::hasProfile() const {
    const auto& session = app<AuthSession>();
    return session.userId() != 0 && !session.username().isEmpty() &&
           app<Navigator>().knows("UserProfilePage") && app<AppConfigProvider>().isFeatureEnabled("social");
}

void MePage::openOwnProfile() {
    const auto& session = app<AuthSession>();
    if (hasProfile())
        app<Navigator>().show("UserProfilePage",
                              {{"userId", session.userId()}, {"username", session.username()}});
}

// Does not ask hasProfile(): with the social feature off, a profile can still be edited although
// it cannot be opened. A user id of 0 ends it without a word.
Task<> MePage::editProfile() {
    const qint64 userId = app<AuthSession>().userId();
    if (userId == 0)
        co_return;
    const QString problem = QStringLiteral("加载个人资料失败");
    Json profile;
    try {
        // Lives until the try block is left, so its end comes before the editor is shown.
        const OperationDialog progress(app<Navigator>(),
                                       inLanguage({"正在加载个人资料…", "Loading your profile…"}));
        const HttpReply reply = co_await askAboutPeople(
            app<AuthSession>(), QStringLiteral("/api/social/users/%1/profile").arg(userId));
        if (reply.status != 200)
            co_return app<Notices>().showErrorToast(problem);
        profile = profileIn(reply);
    } catch (const Failure& failure) {
        co_return app<Notices>().showErrorToast(problem + ": " + failure.message());
    }
    app<Navigator>().show("ProfileEditPage", {{"profile", jsonToVariant(profile)}});
}

void MePage::reloadUser() { app<AuthSession>().refreshUserInfo(); }
