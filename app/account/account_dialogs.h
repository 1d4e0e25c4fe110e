#pragma once

#include "app/account/account_form.h"

/// A new password for somebody who has forgotten the old one. Owned by its view.
class ResetPasswordDialog : public AccountForm {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(FormField* email READ email CONSTANT)
    Q_PROPERTY(FormField* code READ code CONSTANT)
    Q_PROPERTY(FormField* newPassword READ newPassword CONSTANT)

public:
    FormField* email() { return &email_; }
    FormField* code() { return &code_; }
    FormField* newPassword() { return &newPassword_; }

    Q_INVOKABLE void askForCode() { requestResetCode(); }
    Q_INVOKABLE void submitForm() { confirmPasswordReset(); }
    Task<> requestResetCode();
    Task<> confirmPasswordReset();

signals:
    /// The password is changed; the view closes with the address.
    void done(const QString& email);

private:
    FormField email_, code_, newPassword_;
};

/// Signing in with a mailed code in place of the password. Owned by its view; the sign-in itself closes it.
class CodeLoginDialog : public AccountForm {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(FormField* email READ email CONSTANT)
    Q_PROPERTY(FormField* code READ code CONSTANT)

public:
    FormField* email() { return &email_; }
    FormField* code() { return &code_; }

    Q_INVOKABLE void askForCode() { requestCodeLoginCode(); }
    Q_INVOKABLE void submitForm() { submitCodeLogin(); }
    Task<> requestCodeLoginCode();
    Task<> submitCodeLogin();

private:
    FormField email_, code_;
};
