#include "app/account/account.h"

#include "app/account/sign_in.h"

void addAccount(AppContext& context) {
    auto& navigator = context.get<Navigator>();
    context.add<SignIn>(context.get<AuthSession>(), context.get<AppConfigProvider>(), navigator,
                        context.get<Clock>(), context.get<Preferences>());
    const PagesOf account(navigator, "Kivora/Account");
    account.add("/login", "AuthPageView");
    account.add("/register", "AuthPageView");
    account.add("ChangeEmailPage", "ChangeEmailPageView");
    account.add("ResetPasswordDialog", "ResetPasswordDialogView", Route::Dialog);
    account.add("CodeLoginDialog", "CodeLoginDialogView", Route::Dialog);
}
