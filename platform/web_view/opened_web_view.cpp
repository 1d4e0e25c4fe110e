/*
 * Ties a view in the browser to the life of an object, and counts these objects. Opening counts
 * first, then asks for the view on the channel of its kind and keeps the id from the answer. The
 * destructor counts down and ends either this one view or, after the last, the whole environment.
 */
#include "platform/web_view/opened_web_view.h"

#include "platform/host_channel/host_channel.h"
#include "platform/text/log.h"
#include "platform/web_view/web_program.h"

namespace {
/// Whether the browser hears it or has ended already makes no difference.
void tell(const QString& channel, const QString& method, const Json& argument = nullptr) {
    HostChannel(channel).invoke(method, argument);
}
} // namespace

void WebViewInstanceTracker::registerView() {
    ++count_;
    logLine(QStringLiteral("WebViewInstanceTracker: register, active instances: %1").arg(count_));
}

bool WebViewInstanceTracker::unregisterView() {
    if (count_ == 0)
        return false;
    --count_;
    logLine(QStringLiteral("WebViewInstanceTracker: unregister, active instances: %1").arg(count_));
    if (count_ > 0)
        return false;
    logLine(QStringLiteral("WebViewInstanceTracker: all instances disposed, resetting environment"));
    disposeEnvironment();
    return true;
}

void WebViewInstanceTracker::disposeEnvironment() {
    tell(WebProgram::visibleChannel, QStringLiteral("disposeEnvironment"));
}

OpenedWebView::OpenedWebView(const WebViewKind& kind)
    : kind_(kind) {
    WebProgram::serveChannels();
    // Before the browser is asked: else the end of another view could end it under this one.
    WebViewInstanceTracker::registerView();
}

Task<std::unique_ptr<OpenedWebView>> OpenedWebView::open(const WebViewKind& kind) {
    // Exists before the browser is asked, so that a failure on the way destroys it and takes it
    // out of the count again.
    std::unique_ptr<OpenedWebView> view(new OpenedWebView(kind));
    HostChannel browser(kind.channel);
    const Json reply = co_await browser.invoke(kind.createMethod);
    const Json& id = valueAt(reply, kind.idKey);
    if (!id.is_number_integer() && !id.is_string())
        throw Failure(QStringLiteral("浏览器没有返回网页视图"));
    // The dumped form keeps the type, 7 or "7", so that the destructor can parse it back into the
    // same value.
    view->id_ = id.dump();
    co_return view;
}

OpenedWebView::~OpenedWebView() {
    // Unregistering stands first because it must run in any case, also for a view that never got
    // an id.
    if (!WebViewInstanceTracker::unregisterView() && !id_.empty())
        tell(kind_.channel, kind_.disposeMethod, Json::parse(id_));
}

QString OpenedWebView::channel() const {
    return kind_.channel + u'/' + QString::fromStdString(id_).remove(u'"');
}
