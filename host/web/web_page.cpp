/*
 * Runs one browser page in a QML window with an off-the-record profile of its own, carries out
 * method calls and reports what happens through happened(). Calls enter by call(), which answers
 * at once except for scripts: their replies wait in scripts_ until onScriptDone(), a crash or the
 * destructor. The other on...() methods turn what the browser tells into events. A shown page
 * passes calls it does not know to ShownPage; an unseen one is kept going by a timer that draws
 * it.
 */
#include "host/web/web_page.h"

#include "host/web/load_errors.h"
#include "host/web/request_watch.h"
#include "host/web/shown_page.h"

#include <QFile>
#include <QQmlComponent>
#include <QQuickWebEngineProfile>
#include <QRegularExpression>
#include <QWebEngineLoadingInfo>

#include <stdexcept>

namespace {
// In milliseconds: an unseen page is drawn about five times a second.
constexpr int drawingPause = 200;
}

WebPage::WebPage(QQmlEngine& engine, bool isShown)
    : isShown_(isShown) {
    profile_ = std::make_unique<QQuickWebEngineProfile>();
    profile_->setOffTheRecord(true);
    profile_->setHttpAcceptLanguage(QStringLiteral("zh-CN,zh;q=0.9,en;q=0.6"));
    // Many sites turn away a browser whose name they do not know.
    static const QRegularExpression ownName(QStringLiteral("(QtWebEngine|kivora-web)/\\S+ "));
    profile_->setHttpUserAgent(profile_->httpUserAgent().remove(ownName));
    // The class declares this before the profile, so it is destroyed after the profile that calls
    // it.
    requests_ = std::make_unique<RequestWatch>();
    connect(requests_.get(), &RequestWatch::asked, this, &WebPage::hasAsked);
    connect(requests_.get(), &RequestWatch::sourceLoaded, this, &WebPage::happened);
    profile_->setUrlRequestInterceptor(requests_.get());
    cookies_ = std::make_unique<CookieJar>(*profile_->cookieStore());

    QQmlComponent component(&engine, QUrl(QStringLiteral("qrc:/kivora/web/WebPage.qml")));
    window_.reset(qobject_cast<QQuickWindow*>(component.createWithInitialProperties(
        {{"page", QVariant::fromValue<QObject*>(this)}, {"profile", QVariant::fromValue(profile_.get())}})));
    if (!window_)
        throw std::runtime_error(component.errorString().toStdString());
    if (isShown_) {
        shown_ = std::make_unique<ShownPage>(*window_);
        connect(shown_.get(), &ShownPage::happened, this, &WebPage::happened);
    }
    // The image is thrown away; grabbing it is what makes the window render.
    connect(&drawing_, &QTimer::timeout, this, [this] { window_->grabWindow(); });
}

WebPage::~WebPage() {
    drawing_.stop();
    // The page goes before the profile that it uses.
    shown_.reset();
    // ShownPage holds a reference to this window and so had to go first.
    window_.reset();
    // Scripts still running can no longer report, so their callers get an empty success here.
    endScripts();
}

QString WebPage::script() {
    // Read once and shared by all pages; if the resource cannot be opened, the script is empty.
    static const QString text = [] {
        QFile file(QStringLiteral(":/kivora/web/page_script.js"));
        return file.open(QIODevice::ReadOnly) ? QString::fromUtf8(file.readAll()) : QString();
    }();
    return text;
}

void WebPage::warmUp() {
    // Blocking comes first: the request still reaches the interceptor, which emits asked(), but
    // goes no further.
    requests_->block();
    load(QStringLiteral("http://warm-up.invalid/"));
}

void WebPage::call(const MethodCall& call, const Reply& reply) {
    const MessageValue& argument = call.argument;
    // Evaluated only in the branches that need a string, since get() throws for an argument of
    // another type. Such exceptions leave call() before a reply was given, and the caller has to
    // answer them.
    const auto text = [&] { return QString::fromStdString(argument.get<std::string>()); };
    if (call.method == "executeScript") {
        runScript(text(), reply);
        return;
    }
    MessageValue result;
    if (call.method == "loadUrl") {
        load(text());
    } else if (call.method == "showPage") {
        const auto member = [&](const char* name) {
            return QString::fromStdString(argument.at(name).get<std::string>());
        };
        QMetaObject::invokeMethod(window_.get(), "show", Q_ARG(QString, member("html")),
                                  Q_ARG(QString, member("address")));
    } else if (call.method == "setPopupWindowPolicy") {
        // There is only one policy for pages that nobody sees: no windows.
    } else if (call.method == "getCookies") {
        result = cookies_->cookiesFor(QUrl(text())).toStdString();
    } else if (call.method == "clearCookies") {
        cookies_->clear();
    } else if (call.method == "setUserAgent") {
        profile_->setHttpUserAgent(text());
    } else if (!shown_ || !shown_->take(call)) {
        reply(MethodReply::notImplemented());
        return;
    }
    reply(MethodReply::success(std::move(result)));
}

void WebPage::load(const QString& address) {
    const QUrl url = QUrl::fromUserInput(address);
    // Pages of the web only: a link could name a file of this machine.
    if (url.scheme() != QLatin1String("http") && url.scheme() != QLatin1String("https"))
        throw std::invalid_argument("这不是网页地址");
    QMetaObject::invokeMethod(window_.get(), "load", Q_ARG(QString, url.toString(QUrl::FullyEncoded)));
    // A page goes on to its next picture only once the last was drawn, and until then nothing new comes into
    // its view: a player that waits for that would stay silent.
    if (!isShown_)
        drawing_.start(drawingPause);
}

void WebPage::runScript(const QString& source, const Reply& reply) {
    // The reply is stored before the script starts, so that it is found however soon the result
    // comes. The number ties the two together.
    scripts_[++lastScript_] = reply;
    QMetaObject::invokeMethod(window_.get(), "run", Q_ARG(QString, source), Q_ARG(int, lastScript_));
}

void WebPage::onScriptDone(int run, const QString& result) {
    // Taking the entry out makes sure that a reply is called once. A number that is no longer
    // there, as after endScripts(), is ignored.
    if (const auto script = scripts_.extract(run))
        script.mapped()(MethodReply::success(result.toStdString()));
}

void WebPage::endScripts() {
    // The map is emptied before the first reply is called, so a reply that starts another script
    // does not disturb the loop.
    for (const auto& [run, reply] : std::exchange(scripts_, {}))
        reply(MethodReply::success());
}

void WebPage::onAddress(const QString& address) {
    address_ = address;
    // A blank page has nothing to keep going; load() starts the timer again.
    if (address == QLatin1String("about:blank"))
        drawing_.stop();
    emit happened("urlChanged", address.toStdString());
}

void WebPage::onLoading(int status, int errorDomain, int errorCode) {
    // The client gets the numbers: 1 when a load starts, 2 for any other status, failed and
    // stopped ones included.
    enum LoadingState { None, Loading, NavigationCompleted };
    if (status == QWebEngineLoadingInfo::LoadFailedStatus)
        emit happened("onLoadError", loadError(errorDomain, errorCode));
    const bool isLoading = status == QWebEngineLoadingInfo::LoadStartedStatus;
    emit happened("loadingStateChanged", isLoading ? Loading : NavigationCompleted);
    // Judged by the address that onAddress() stored last.
    if (status == QWebEngineLoadingInfo::LoadSucceededStatus)
        emit happened("securityStateChanged", address_.startsWith(u"https:") ? "secure" : "insecure");
}

void WebPage::onTitle(const QString& title) { emit happened("titleChanged", title.toStdString()); }

void WebPage::onHistory(bool canGoBack, bool canGoForward) {
    emit happened("historyChanged", {{"canGoBack", canGoBack}, {"canGoForward", canGoForward}});
}

void WebPage::onConsole(const QString& text) {
    static const QString prefix = QStringLiteral("kivora-host:");
    if (!text.startsWith(prefix))
        return;
    // With exceptions turned off, broken JSON gives a discarded value, which is no object and ends
    // at the next check.
    const MessageValue message = MessageValue::parse(text.mid(prefix.size()).toStdString(), nullptr, false);
    if (!message.is_object() || !message.contains("type") || !message.contains("value"))
        return;
    // The page could write such a line itself, and may only tell what the script does.
    const MessageValue& value = message["value"];
    if (message["type"] == "webMessageReceived" && value.is_string())
        emit happened("webMessageReceived", value);
    for (const char* type : {"onM3USourceLoaded", "onVideoSourceLoaded"})
        if (message["type"] == type && value.is_object())
            emit happened(type, value);
    if (message["type"] == "escapeIgnored")
        onKeyIgnored(Qt::Key_Escape, Qt::NoModifier);
}

void WebPage::onFullScreen(bool isFullScreen) {
    emit happened("containsFullScreenElementChanged", isFullScreen);
}

void WebPage::onCrash() {
    // The crashed page will not finish its scripts, and their callers would wait forever.
    endScripts();
    emit happened("onLoadError", unexpectedError);
}

void WebPage::onFocusLeft(bool isForward) {
    if (shown_)
        emit happened("focusLeft", isForward);
}

void WebPage::onKeyIgnored(int key, int modifiers) {
    emit happened("keyIgnored", {{"key", key}, {"modifiers", modifiers}});
}
