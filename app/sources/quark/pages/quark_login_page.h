#pragma once

#include "app/core/screen.h"
#include "app/sources/quark/pages/quark_qr_sign_in.h"
#include "app/sources/quark/pages/quark_web_sign_in.h"

/// Signs in to the drive: with a code for its phone app, on its own web page, or with a cookie from a
/// browser. Whichever is done first closes the page with true.
class QuarkLoginPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QuarkQrSignIn* qr READ qr NOTIFY changed)
    Q_PROPERTY(QuarkWebSignIn* web READ web NOTIFY changed)
    Q_PROPERTY(QString webHost READ webHost CONSTANT)
    Q_PROPERTY(QString cookieProblem READ cookieProblem NOTIFY changed)
    Q_PROPERTY(bool isCheckingCookie READ isCheckingCookie NOTIFY changed)

public:
    QuarkQrSignIn* qr() const { return qr_; }
    QuarkWebSignIn* web() const { return web_; }
    QString webHost() const;
    const QString& cookieProblem() const { return cookieProblem_; }
    bool isCheckingCookie() const { return isCheckingCookie_; }

    Q_INVOKABLE void loginWithCookie(const QString& cookie) { checkCookie(cookie); }
    Q_INVOKABLE void showCookieHelp();

signals:
    void changed();
    void signedIn();
    /// The person is better off with pasting a cookie: this one, where the drive's page had one.
    void pastingWanted(const QString& cookie);

private:
    void opened() override;
    Task<> checkCookie(QString cookie);
    void takeCaptured(const QString& cookie);

    QuarkQrSignIn* qr_ = nullptr;
    QuarkWebSignIn* web_ = nullptr;
    QString cookieProblem_;
    bool isCheckingCookie_ = false;
};
