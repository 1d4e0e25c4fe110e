#pragma once

#include "engine/message_codec.h"
#include "host/web/cookie_jar.h"

#include <QQmlEngine>
#include <QQuickWindow>
#include <QTimer>

#include <map>

class QQuickWebEngineProfile;
class RequestWatch;
class ShownPage;

/// One page of the client, with cookies and a cache of its own. The window of an unseen one is never shown,
/// but it must be in one and have a size, since players wait to be seen.
class WebPage : public QObject {
    Q_OBJECT
    Q_PROPERTY(bool isShown MEMBER isShown_ CONSTANT)
    Q_PROPERTY(QString script READ script CONSTANT)

public:
    using Reply = std::function<void(const MethodReply&)>;

    WebPage(QQmlEngine& engine, bool isShown);
    ~WebPage() override;

    /// Asks for an address that nobody hears of.
    void warmUp();
    void call(const MethodCall& call, const Reply& reply);

    // What the page's browser tells.
    Q_INVOKABLE void onAddress(const QString& address);
    Q_INVOKABLE void onLoading(int status, int errorDomain, int errorCode);
    Q_INVOKABLE void onTitle(const QString& title);
    Q_INVOKABLE void onHistory(bool canGoBack, bool canGoForward);
    Q_INVOKABLE void onConsole(const QString& text);
    Q_INVOKABLE void onFullScreen(bool isFullScreen);
    Q_INVOKABLE void onCrash();
    Q_INVOKABLE void onScriptDone(int run, const QString& result);
    Q_INVOKABLE void onFocusLeft(bool isForward);
    Q_INVOKABLE void onKeyIgnored(int key, int modifiers);

signals:
    void happened(const char* type, const MessageValue& value);
    /// The first request went out.
    void hasAsked();

private:
    static QString script();
    void load(const QString& address);
    void runScript(const QString& source, const Reply& reply);
    void endScripts();

    bool isShown_;
    std::unique_ptr<RequestWatch> requests_;
    std::unique_ptr<QQuickWebEngineProfile> profile_;
    std::unique_ptr<CookieJar> cookies_;
    std::unique_ptr<QQuickWindow> window_;
    std::unique_ptr<ShownPage> shown_;
    QTimer drawing_;
    QString address_;
    std::map<int, Reply> scripts_;
    int lastScript_ = 0;
};
