#pragma once

#include "app/account/account_checks.h"
#include "app/account/account_form.h"

/// The two forms of the account screen, in the order of their tabs.
enum class AuthMode { login, register_ };

/// State and operations of the screen of somebody who is signed out: signing in and creating an account.
/// Owned by its view.
class AuthPage : public AccountForm {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isRegistering READ isRegistering NOTIFY modeChanged)
    Q_PROPERTY(bool hasAcceptedTerms MEMBER hasAcceptedTerms_ NOTIFY hasAcceptedTermsChanged)
    Q_PROPERTY(FormField* identifier READ identifier CONSTANT)
    Q_PROPERTY(FormField* password READ password CONSTANT)
    Q_PROPERTY(FormField* username READ username CONSTANT)
    Q_PROPERTY(FormField* email READ email CONSTANT)
    Q_PROPERTY(FormField* code READ code CONSTANT)
    Q_PROPERTY(FormField* newPassword READ newPassword CONSTANT)
    Q_PROPERTY(FormField* inviteCode READ inviteCode CONSTANT)

public:
    AuthPage();

    AuthMode mode() const { return mode_; }
    bool isRegistering() const { return mode_ == AuthMode::register_; }
    FormField* identifier() { return &identifier_; }
    FormField* password() { return &password_; }
    FormField* username() { return &username_; }
    FormField* email() { return &email_; }
    FormField* code() { return &code_; }
    FormField* newPassword() { return &newPassword_; }
    FormField* inviteCode() { return &inviteCode_; }

    /// Does nothing while a request runs.
    void switchMode(AuthMode mode);
    Q_INVOKABLE void showForm(int tab) { switchMode(AuthMode(tab)); }
    Q_INVOKABLE QString codeInInvitation(const QString& text) const { return invitationCodeIn(text); }
    Q_INVOKABLE void submitForm();
    Task<> signIn();
    Task<> registerAccount();
    Q_INVOKABLE void askForRegisterCode() { sendRegisterCode(); }
    Task<> sendRegisterCode();
    Q_INVOKABLE void openTerms() { openLegalLink(QStringLiteral("/terms/")); }
    Q_INVOKABLE void openPrivacy() { openLegalLink(QStringLiteral("/privacy/")); }
    Q_INVOKABLE void openResetPassword() { showResetPasswordDialog(); }
    Q_INVOKABLE void showCodeLoginDialog() { app<Navigator>().show("CodeLoginDialog", typedEmail()); }
    /// Once the screen is there: what the last sign-in could not tell any more.
    Q_INVOKABLE void showPendingSignInError();

signals:
    void modeChanged();
    void hasAcceptedTermsChanged();
    /// The person goes on with the box that is still empty.
    void consentWanted();

private:
    void setMode(AuthMode mode);
    bool checkTerms();
    /// For the dialogs, so that nobody types an address twice.
    QVariantMap typedEmail() const;
    Task<> showResetPasswordDialog();
    Task<> openLegalLink(QString path);

    AuthMode mode_ = AuthMode::login;
    bool hasAcceptedTerms_ = false;
    FormField identifier_, password_;
    FormField username_, email_, code_, newPassword_, inviteCode_;
};
