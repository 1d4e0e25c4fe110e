#pragma once

#include "app/account/account_form.h"

/// What the dialogs of the account screen have in common: an address, and the code that is mailed to it. Who
/// has asked for one is asked before they leave, since the click that brings the window back from the mail
/// may land beside the dialog.
class MailedCodeDialog : public AccountForm {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("The base of the dialogs")
    Q_PROPERTY(FormField* email READ email CONSTANT)
    Q_PROPERTY(FormField* code READ code CONSTANT)

public:
    FormField* email() { return &email_; }
    FormField* code() { return &code_; }

    Q_INVOKABLE virtual void askForCode() = 0;
    Q_INVOKABLE virtual void submitForm() = 0;
    /// Emits left() unless the person wants to stay.
    Q_INVOKABLE void leave() { confirmLeaving(); }

signals:
    void left();

protected:
    FormField email_, code_;

private:
    Task<> confirmLeaving();
};

/// A new password for somebody who has forgotten the old one. Owned by its view.
class ResetPasswordDialog : public MailedCodeDialog {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(FormField* newPassword READ newPassword CONSTANT)

public:
    FormField* newPassword() { return &newPassword_; }

    void askForCode() override { requestResetCode(); }
    void submitForm() override { confirmPasswordReset(); }
    Task<> requestResetCode();
    Task<> confirmPasswordReset();

signals:
    /// The password is changed; the view closes with the address.
    void done(const QString& email);

private:
    FormField newPassword_;
};

/// Signing in with a mailed code in place of the password. Owned by its view; the sign-in itself closes it.
class CodeLoginDialog : public MailedCodeDialog {
    Q_OBJECT
    QML_ELEMENT

public:
    void askForCode() override { requestCodeLoginCode(); }
    void submitForm() override { submitCodeLogin(); }
    Task<> requestCodeLoginCode();
    Task<> submitCodeLogin();
};
