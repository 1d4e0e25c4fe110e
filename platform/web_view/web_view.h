#pragma once

#include "platform/async/task.h"
#include "platform/text/json.h"

#include <QObject>

class HostChannel;
class OpenedWebView;
struct WebViewKind;

/// A media address that a page has asked for.
struct WebSource {
    QString url;
    QString method;
    QString responseBody; ///< of playlists
    QString contentType;  ///< of everything else
};

/// What the two kinds of web view have in common. The page itself lives in another program, so that a page
/// that crashes takes nothing with it. UI thread.
class WebView : public QObject {
    Q_OBJECT
    Q_PROPERTY(bool isRunning READ isRunning NOTIFY isRunningChanged)

public:
    enum class LoadingState { None, Loading, NavigationCompleted };
    Q_ENUM(LoadingState)
    enum class WebErrorStatus {
        Unknown,
        CertificateCommonNameIsIncorrect,
        CertificateExpired,
        ClientCertificateContainsErrors,
        CertificateRevoked,
        CertificateIsInvalid,
        ServerUnreachable,
        Timeout,
        ErrorHttpInvalidServerResponse,
        ConnectionAborted,
        ConnectionReset,
        Disconnected,
        CannotConnect,
        HostNameNotResolved,
        OperationCanceled,
        RedirectFailed,
        UnexpectedError,
        ValidAuthenticationCredentialsRequired,
        ValidProxyAuthenticationRequired,
    };
    Q_ENUM(WebErrorStatus)

    ~WebView() override;

    /// False before the view is created, once it is disposed, and when its program has ended.
    bool isRunning() const { return opened_ != nullptr; }
    /// Ends the view for good; a new one is made instead. Destroying it does the same.
    void dispose();

signals:
    void isRunningChanged();
    void addressChanged(const QString& address);
    void loadFailed(WebView::WebErrorStatus status);
    void loadingStateChanged(WebView::LoadingState state);
    void titleChanged(const QString& title);
    void securityStateChanged(const QString& state);
    void webMessageReceived(const Json& message);
    void m3uSourceLoaded(const WebSource& source);
    void videoSourceLoaded(const WebSource& source);
    void otherSourceLoaded(const WebSource& source);

protected:
    WebView(const WebViewKind& kind, QObject* parent);

    /// Creates the page in its program, once; fails with what stood in the way, and can be tried again.
    Task<> open();
    bool isDisposed() const { return isDisposed_; }
    Task<Json> call(QString method, Json argument = nullptr);
    virtual void receive(const std::string& type, const Json& value);

private:
    Task<> openNow();
    void receiveEvent(const Json& event);
    void close();

    const WebViewKind& kind_;
    std::unique_ptr<OpenedWebView> opened_;
    std::unique_ptr<HostChannel> methods_;
    std::unique_ptr<HostChannel> events_;
    std::optional<Task<>> opening_;
    bool isDisposed_ = false;
};
