/*
 * Keeps the life of a view and turns its events into signals. open shares one running attempt
 * among its callers; openNow sets up a channel for calls and one for events, then sets opened_, by
 * which isRunning tells the state. Events pass through receiveEvent to the virtual receive, where
 * a subclass can take its own types first. dispose is final, while a view closed by viewGone can
 * be opened again.
 */
#include "platform/web_view/web_view.h"

#include "platform/host_channel/host_channel.h"
#include "platform/text/log.h"
#include "platform/web_view/opened_web_view.h"

#include <stdexcept>

namespace {
// Fits only enumerations that count up from 0 without gaps. With NavigationCompleted as last, 0 to
// 2 pass and 3 throws.
template <class Enumeration> Enumeration enumerator(const Json& index, Enumeration last) {
    const int value = index.get<int>();
    if (value < 0 || value > int(last))
        throw std::invalid_argument("网页视图事件的值无效: " + index.dump());
    return Enumeration(value);
}

WebSource sourceFrom(const Json& value) {
    if (!value.is_object())
        throw std::invalid_argument("网页视图事件没有地址");
    return {textAt(value, "url"), textAt(value, "method"), textAt(value, "responseBody"),
            textAt(value, "contentType")};
}
} // namespace

WebView::WebView(const WebViewKind& kind, QObject* parent)
    : QObject(parent)
    , kind_(kind) {}

// Defined here because the header only declares HostChannel and OpenedWebView, and unique_ptr
// needs the complete types to delete them.
WebView::~WebView() = default;

Task<> WebView::open() {
    if (isDisposed_ || isRunning())
        co_return;
    // One that failed is done too, and the next try is a new one.
    if (!opening_ || opening_->isDone())
        opening_ = openNow();
    // Copied, so that the awaited task stays alive when a later call replaces opening_.
    const Task<> opening = *opening_;
    co_await opening;
}

Task<> WebView::openNow() {
    std::unique_ptr<OpenedWebView> opened = co_await OpenedWebView::open(kind_);
    // Disposed while the browser was still creating the view: opened goes out of scope, and its
    // destructor ends the page.
    if (isDisposed_)
        co_return;
    methods_ = std::make_unique<HostChannel>(opened->channel());
    events_ = std::make_unique<HostChannel>(opened->channel() + QStringLiteral("/events"));
    // receive throws on values that it cannot use, so it runs inside guardCallback.
    connect(events_.get(), &HostChannel::called, this,
            [this](const QString&, const Json& event) { guardCallback([&] { receiveEvent(event); }); });
    // Set last, because isRunning turns true with it and call then relies on methods_.
    opened_ = std::move(opened);
    emit isRunningChanged();
}

void WebView::dispose() {
    // Set before closing, so that a listener to isRunningChanged cannot open the view again.
    isDisposed_ = true;
    close();
}

void WebView::close() {
    if (!opened_)
        return;
    // The channels stay until the next openNow replaces them: viewGone arrives through events_,
    // which must not be deleted within its own signal.
    opened_.reset();
    emit isRunningChanged();
}

Task<Json> WebView::call(QString method, Json argument) {
    if (!isRunning())
        throw Failure(QStringLiteral("%1 is not running").arg(QLatin1String(metaObject()->className())));
    co_return co_await methods_->invoke(std::move(method), std::move(argument));
}

void WebView::receiveEvent(const Json& event) {
    if (!isRunning())
        return;
    const std::string type = textAt(event, "type").toStdString();
    if (type == "viewGone")
        close();
    else
        receive(type, valueAt(event, "value"));
}

void WebView::receive(const std::string& type, const Json& value) {
    if (type == "urlChanged") {
        emit addressChanged(value.get<QString>());
    } else if (type == "onLoadError") {
        emit loadFailed(enumerator(value, WebErrorStatus::ValidProxyAuthenticationRequired));
    } else if (type == "loadingStateChanged") {
        emit loadingStateChanged(enumerator(value, LoadingState::NavigationCompleted));
    } else if (type == "securityStateChanged") {
        emit securityStateChanged(value.get<QString>());
    } else if (type == "titleChanged") {
        emit titleChanged(value.get<QString>());
    } else if (type == "webMessageReceived") {
        // Written by a page, so that anything may stand there.
        if (const auto message = parseJson(value.get<QString>()))
            emit webMessageReceived(*message);
        else
            logLine(QStringLiteral("A page sent a message that is no JSON"));
    } else if (type == "onM3USourceLoaded") {
        emit m3uSourceLoaded(sourceFrom(value));
    } else if (type == "onVideoSourceLoaded") {
        emit videoSourceLoaded(sourceFrom(value));
    } else if (type == "onSourceLoaded") {
        emit otherSourceLoaded(sourceFrom(value));
    }
}
