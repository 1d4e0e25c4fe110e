#pragma once

#include "app/account/account_form.h"

/// Replaces the e-mail address of the account: a code goes to the new address and confirms it. Owned by
/// its view, which closes when it is done.
class ChangeEmailPage : public AccountForm {
    Q_OBJECT
    QML_ELEMENT
    /// The address that the opener gave; without one, that of the session.
    Q_PROPERTY(QString givenEmail MEMBER givenEmail_ NOTIFY currentEmailChanged)
    Q_PROPERTY(QString currentEmail READ currentEmail NOTIFY currentEmailChanged)
    Q_PROPERTY(bool hasSentCode READ hasSentCode NOTIFY countdownChanged)
    Q_PROPERTY(FormField* newEmail READ newEmail CONSTANT)
    Q_PROPERTY(FormField* password READ password CONSTANT)
    Q_PROPERTY(FormField* code READ code CONSTANT)

public:
    ChangeEmailPage();

    QString currentEmail() const;
    bool hasSentCode() const { return !codeTarget_.isEmpty(); }
    FormField* newEmail() { return &newEmail_; }
    FormField* password() { return &password_; }
    FormField* code() { return &code_; }

    Q_INVOKABLE void askForCode() { sendCodeToNewEmail(); }
    Q_INVOKABLE void submitForm() { confirmNewEmail(); }
    Task<> sendCodeToNewEmail();
    Task<> confirmNewEmail();

signals:
    void currentEmailChanged();
    void done();

private:
    QString givenEmail_;
    /// Where the last code went.
    QString codeTarget_;
    FormField newEmail_, password_, code_;
};
