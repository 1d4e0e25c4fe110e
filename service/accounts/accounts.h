#pragma once

#include "service/accounts/mailed_codes.h"
#include "service/accounts/sessions.h"
#include "service/accounts/wrong_tries.h"
#include "service/common/http_server.h"

/// Gives the ids of accounts whose people are gone. The client knows them by this address, too.
inline const QString selectDeleted =
    QStringLiteral("SELECT id FROM users WHERE email LIKE 'deleted\\_%@deleted.kivora.example' ESCAPE '\\'");

/// Registering, signing in and out, and what a user changes about the account.
class Accounts {
public:
    Accounts(HttpServer& server, Database& database, Sessions& sessions, MailedCodes& codes);

    /// Creates an account with an already hashed password; gives its id.
    qint64 add(const QString& username, const QString& email, const QByteArray& passwordHash,
               const QVariant& invitedBy = {});
    /// Takes "username" and "email" from an administrator, who needs no mailed code for them.
    void rename(qint64 userId, const QJsonObject& names);
    void setPassword(qint64 userId, const QByteArray& passwordHash);
    /// Whoever is disabled is signed out everywhere, and cannot come back until enabled.
    void setActive(qint64 userId, bool isActive);
    /// The pictures of people keep the full address of this service, which changes with the port.
    void movePictures(const QString& oldOrigin, const QString& newOrigin);

    /// Without it anybody may register.
    std::function<bool()> isOpenToNewcomers = [] { return true; };

private:
    Reply sendRegisterCode(Request request);
    Task<Reply> registerUser(Request request);
    Task<Reply> signIn(Request request);
    Reply sendLoginCode(Request request);
    Reply signInWithCode(Request request);
    Reply sendResetCode(Request request);
    Task<Reply> resetPassword(Request request);
    Reply refresh(Request request);
    Reply signOut(Request request);
    Reply me(Request request);
    Reply changeProfile(Request request);
    Reply invitations(Request request);
    Task<Reply> sendEmailChangeCode(Request request);
    Reply changeEmail(Request request);

    /// Refuses where too many wrong ones were tried. Without a user it takes as long as with one.
    Task<bool> isPassword(qint64 userId, QByteArray hash, QString password);
    /// The user with this e-mail address; refuses when there is none.
    QVariantMap userWithEmail(const QString& email) const;
    /// The id of the user whose invitation code was given; nothing without a code.
    QVariant inviterIn(const QJsonObject& body) const;
    void refuseWhileClosed() const;
    void refuseTaken(const QString& username, const QString& email) const;

    Database& database_;
    Sessions& sessions_;
    MailedCodes& codes_;
    WrongTries wrongPasswords_;
};
