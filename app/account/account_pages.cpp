#include "app/account/account_pages.h"

#include "app/core/navigator.h"

void addAccountPages(Navigator& navigator) {
    const auto view = [](const char* file) {
        return QUrl(QStringLiteral("qrc:/qt/qml/Kivora/Account/") + QLatin1String(file));
    };
    navigator.add("/login", view("AuthPageView.qml"));
    navigator.add("/register", view("AuthPageView.qml"));
    navigator.add("ChangeEmailPage", view("ChangeEmailPageView.qml"));
    navigator.add("ResetPasswordDialog", view("ResetPasswordDialogView.qml"), Route::Dialog);
    navigator.add("CodeLoginDialog", view("CodeLoginDialogView.qml"), Route::Dialog);
}
