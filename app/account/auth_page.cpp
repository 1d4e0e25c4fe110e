#include "app/account/auth_page.h"

#include "app/account/sign_in.h"
#include "app/core/browser.h"
#include "app/core/outside_addresses.h"

AuthPage::AuthPage()
    : identifier_(checkIdentifier)
    , password_(checkSignInPassword)
    , username_(checkUsername)
    , email_(checkEmail)
    , code_(checkCode)
    , newPassword_(checkNewPassword) {}

void AuthPage::setMode(AuthMode mode) {
    if (mode == mode_)
        return;
    mode_ = mode;
    emit modeChanged();
}

void AuthPage::switchMode(AuthMode mode) {
    if (!isBusy())
        setMode(mode);
}

void AuthPage::submitForm() {
    if (isBusy())
        return;
    if (mode_ == AuthMode::login)
        signIn();
    else
        registerAccount();
}

bool AuthPage::checkTerms() {
    if (hasAcceptedTerms_)
        return true;
    showMessage(
        {"请阅读并同意用户协议和隐私政策", "Please read and accept the terms and the privacy policy"});
    emit consentWanted();
    return false;
}

Task<> AuthPage::signIn() {
    if (!FormField::checkAll({&identifier_, &password_}) || !checkTerms())
        co_return;
    const Task<> login = app<SignIn>().login(this, identifier_.text(), password_.text());
    if (!co_await submit(login))
        emit password_.focusWanted();
}

Task<> AuthPage::sendRegisterCode() {
    const QString email = email_.text().trimmed();
    if (!isEmailAddress(email)) {
        showMessage(email.isEmpty() ? TextPair{"请输入邮箱", "Enter your e-mail first"}
                                    : TextPair{"请输入正确的邮箱", "That is not a valid e-mail address"});
        emit email_.focusWanted();
        co_return;
    }
    const Json body{{"email", email}};
    const Task<> request = post("/send-verify-code", body, {"验证码发送失败", "The code could not be sent"});
    if (!co_await sendCode(request))
        co_return;
    showMessage({"验证码已发送", "The code is on its way"}, SnackTone::success);
    emit code_.focusWanted();
}

Task<> AuthPage::registerAccount() {
    if (!FormField::checkAll({&username_, &email_, &code_, &newPassword_}))
        co_return;
    if (!hasSentCode()) {
        showMessage({"请先获取验证码", "Ask for a code first"});
        co_return;
    }
    if (!checkTerms())
        co_return;
    const QString email = email_.text().trimmed();
    const QString inviteCode = inviteCode_.text();
    const Json body{{"username", username_.text()},
                    {"email", email},
                    {"password", newPassword_.text()},
                    {"verification_code", code_.text()},
                    {"invite_code", inviteCode.isEmpty() ? Json() : Json(inviteCode)}};
    const Task<> request = post("/register", body, {"注册失败", "The account could not be created"});
    if (!co_await submit(request))
        co_return;
    forgetCode();
    identifier_.setText(email);
    setMode(AuthMode::login);
    showMessage({"注册成功！请登录", "Your account is ready. Sign in!"}, SnackTone::success);
    emit password_.focusWanted();
}

QVariantMap AuthPage::typedEmail() const {
    const QString text = identifier_.text().trimmed();
    return {{"email", isEmailAddress(text) ? text : QString()}};
}

Task<> AuthPage::showResetPasswordDialog() {
    const Task<QVariant> answer = app<Navigator>().open("ResetPasswordDialog", typedEmail());
    const QVariant email = co_await answer;
    if (!email.isValid())
        co_return;
    identifier_.setText(email.toString());
    password_.setText({});
    showMessage({"密码重置成功，请使用新密码登录", "Your password is changed. Sign in with the new one"},
                SnackTone::success);
    emit password_.focusWanted();
}

Task<> AuthPage::openLegalLink(QString path) {
    const QString site = app<Preferences>().text("web_site").value_or(OutsideAddresses::webSite);
    const QString url = site + path;
    try {
        co_await openInBrowser(url);
    } catch (const Failure&) {
        showMessage({QStringLiteral("无法打开链接: ") + url,
                     QStringLiteral("This link could not be opened: ") + url});
    }
}

void AuthPage::showPendingSignInError() {
    if (const auto error = app<SignIn>().takePendingError())
        app<Notices>().showErrorToast(*error);
}
