#pragma once

#include "app/core/app_context.h"
#include "platform/clock/clock.h"
#include "platform/web_view/visible_webview.h"

/// Signs in on the drive's own web page, which is shown inside the client. Belongs to the sign-in page.
class QuarkWebSignIn : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of the sign-in page")
    /// Null until `start`, and where this machine cannot show web pages.
    Q_PROPERTY(VisibleWebview* webview READ webview NOTIFY changed)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    Q_PROPERTY(QString status READ status NOTIFY changed)

public:
    QuarkWebSignIn(AppContext& context, QObject* parent);

    VisibleWebview* webview() const { return isShown_ ? webview_.get() : nullptr; }
    bool isLoading() const { return isLoading_; }
    const QString& status() const { return status_; }

    /// When the page is first wanted: showing it takes a program of its own.
    Q_INVOKABLE void start();
    /// Hands over what the page has, for those who would rather paste it.
    Q_INVOKABLE void captureCookies() { capture(); }

signals:
    void changed();
    void signedIn();
    void captured(const QString& cookie);
    void failed();

private:
    Task<> open();
    Task<> checkCookies();
    Task<> capture();
    /// Empty when the page has none, and when it is gone.
    Task<QString> cookies();
    void giveUp(const Failure& failure);
    void show(const QString& status);

    AppContext& context_;
    std::unique_ptr<VisibleWebview> webview_;
    Timer watch_;
    QString status_ = QStringLiteral("等待登录...");
    /// The drive did not take it.
    QString refused_;
    bool isLoading_ = true;
    bool isShown_ = false;
    bool isChecking_ = false;
};
