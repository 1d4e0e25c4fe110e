#include "app/account/change_email_page.h"

#include "app/account/account_checks.h"
#include "app/core/auth_session.h"

ChangeEmailPage::ChangeEmailPage()
    : newEmail_([this](const QString& text) { return checkReplacementEmail(text, currentEmail()); })
    , password_(checkCurrentPassword)
    , code_(checkCode) {}

QString ChangeEmailPage::currentEmail() const {
    return givenEmail_.isEmpty() ? app<AuthSession>().email() : givenEmail_;
}

Task<> ChangeEmailPage::sendCodeToNewEmail() {
    if (isBusy())
        co_return;
    for (FormField* field : {&newEmail_, &password_}) {
        if (field->check())
            continue;
        showMessage(field->problem());
        emit field->focusWanted();
        co_return;
    }
    const QString email = newEmail_.text().trimmed();
    const Task<> request = app<AuthSession>().requestEmailChange(email, password_.text());
    if (!co_await sendCode(request))
        co_return;
    codeTarget_ = email;
    showMessage(
        {QStringLiteral("验证码已发送至 ") + email, QStringLiteral("A code is on its way to ") + email},
        SnackTone::success);
    emit code_.focusWanted();
}

Task<> ChangeEmailPage::confirmNewEmail() {
    if (isSubmitting() || !FormField::checkAll({&newEmail_, &password_, &code_}))
        co_return;
    const QString email = newEmail_.text().trimmed();
    if (codeTarget_.isEmpty()) {
        showMessage({"请先获取验证码", "Ask for a code first"});
        co_return;
    }
    if (codeTarget_.compare(email, Qt::CaseInsensitive) != 0) {
        showMessage({"邮箱已修改，请重新获取验证码", "The address has changed. Ask for a new code"});
        co_return;
    }
    const Task<> request = app<AuthSession>().confirmEmailChange(email, code_.text().trimmed());
    if (!co_await submit(request))
        co_return;
    forgetCode();
    showMessage({"邮箱换绑成功，以后请使用新邮箱登录",
                 "Your e-mail is changed. Sign in with the new one from now on"},
                SnackTone::success);
    emit done();
}
