#pragma once

#include "platform/web_view/web_view.h"

#include <QImage>

/// A web page that a person sees and uses: WebviewSurface shows it inside the client's window.
///
///     co_await webview_.initialize();
///     webview_.setUserAgent(desktopBrowser);
///     webview_.clearCookies();
///     webview_.loadUrl(address);
///     const QString cookies = co_await webview_.getCookies(address);
///
/// Cookies and everything else that pages store go with the view.
class VisibleWebview : public WebView {
    Q_OBJECT

public:
    explicit VisibleWebview(QObject* parent = nullptr);

    /// Fails when the page's program cannot start, and can be called again.
    Task<> initialize() { return open(); }

    // These do nothing before the view is there and once it is disposed.
    void loadUrl(const QString& address);
    /// A page that is there already, as if it came from that address. For pages that are told who the person
    /// is: the engine would tell every host that it is redirected to.
    void showPage(const QString& html, const QString& address);
    void clearCookies();
    void setUserAgent(const QString& userAgent);
    /// The cookies that a request to that address carries: "a=1; b=2". Empty when there are none.
    Task<QString> getCookies(QString origin);

    /// For WebviewSurface: what a person does, and the newest picture.
    void send(const QString& method, Json argument = nullptr);
    QImage takePicture();

signals:
    void historyChanged(bool canGoBack, bool canGoForward);
    void cursorChanged(Qt::CursorShape shape);
    void fullScreenElementChanged(bool isFullScreen);
    void pictureChanged();
    /// The page lets go of the keyboard: Tab has passed its last field, or its first one backwards.
    void focusLeft(bool isForward);
    /// A key that the page had no use for.
    void keyIgnored(int key, Qt::KeyboardModifiers modifiers);
    /// Where the page writes, in its own coordinates; empty while it does not. The hints tell a password.
    void textCursorChanged(const QRectF& cursor, Qt::InputMethodHints hints);
    void textCopied(const QString& text);

protected:
    void receive(const std::string& type, const Json& value) override;

private:
    QString pictureFile_;
    QSize pictureSize_;
    qreal pictureScale_ = 1;
};
