#include "app/account/account_dialogs.h"

#include "app/account/account_checks.h"
#include "app/account/sign_in.h"

namespace {

const TextPair emailMissing{"请输入邮箱", "Enter your e-mail first"};
const TextPair codeSent{"验证码已发送", "The code is on its way"};

} // namespace

Task<> MailedCodeDialog::confirmLeaving() {
    Notices::Question question{
        .title = inLanguage({"不继续了？", "Leave without finishing?"}),
        .message = inLanguage({"验证码已经发到你的邮箱。", "The code is already in your mailbox."}),
        .confirmLabel = inLanguage({"放弃", "Leave"}),
        .isDestructive = true};
    if (co_await app<Notices>().confirm(std::move(question)))
        emit left();
}

Task<> ResetPasswordDialog::requestResetCode() {
    const QString email = email_.text().trimmed();
    if (email.isEmpty()) {
        showMessage(emailMissing);
        emit email_.focusWanted();
        co_return;
    }
    const Json body{{"email", email}};
    const Task<> request =
        post("/reset-password-request", body, {"验证码发送失败", "The code could not be sent"});
    if (!co_await sendCode(request))
        co_return;
    showMessage(codeSent, SnackTone::success);
    emit code_.focusWanted();
}

Task<> ResetPasswordDialog::confirmPasswordReset() {
    if (isBusy())
        co_return;
    for (FormField* field : {&email_, &code_, &newPassword_}) {
        if (!field->text().isEmpty())
            continue;
        showMessage({"请填写所有字段", "Fill in all the fields"});
        emit field->focusWanted();
        co_return;
    }
    if (const TextPair problem = checkNewPassword(newPassword_.text()); !problem.isEmpty()) {
        showMessage(problem);
        emit newPassword_.focusWanted();
        co_return;
    }
    const QString email = email_.text().trimmed();
    const Json body{
        {"email", email}, {"verification_code", code_.text()}, {"new_password", newPassword_.text()}};
    const Task<> request =
        post("/reset-password", body, {"密码重置失败", "The password could not be changed"});
    if (co_await submit(request))
        emit done(email);
}

Task<> CodeLoginDialog::requestCodeLoginCode() {
    const QString email = email_.text().trimmed();
    if (email.isEmpty()) {
        showMessage(emailMissing);
        emit email_.focusWanted();
        co_return;
    }
    const Task<> request = app<AuthSession>().requestLoginCode(email);
    if (!co_await sendCode(request))
        co_return;
    showMessage(codeSent, SnackTone::success);
    emit code_.focusWanted();
}

Task<> CodeLoginDialog::submitCodeLogin() {
    if (isBusy())
        co_return;
    if (email_.text().isEmpty() || code_.text().isEmpty()) {
        showMessage({"请填写邮箱和验证码", "Fill in your e-mail and the code"});
        emit(email_.text().isEmpty() ? email_ : code_).focusWanted();
        co_return;
    }
    const Task<> login = app<SignIn>().loginWithCode(this, email_.text().trimmed(), code_.text().trimmed());
    if (!co_await submit(login))
        emit code_.focusWanted();
}
