/*
 * Loads a page in a web view without a window and gathers the video addresses it gives away. They
 * come from the view's own signals and from messages of the injected script, and meet in take(),
 * which reports each once per search and sets the end of the search. start() numbers its runs, so
 * that one overtaken while it waits can tell. A view that has shown a page is replaced, not used
 * again.
 */
#include "app/web_pages/windows_video_controller.h"

#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QFile>

namespace {
constexpr milliseconds longestSearch = 20s;
/// Some pages name several addresses, one right after the other.
constexpr milliseconds timeForMore = 500ms;
const QString videoPrefix = QStringLiteral("kivoraVideo:");
const QString logPrefix = QStringLiteral("kivoraLog:");

QString sniffingScript() {
    QFile file(QStringLiteral(":/qt/qml/Kivora/WebPages/sniffing_script.js"));
    return file.open(QIODevice::ReadOnly) ? QString::fromUtf8(file.readAll()) : QString();
}
} // namespace

WindowsVideoController::WindowsVideoController(Clock& clock, QObject* parent)
    : QObject(parent)
    , timeout_(clock, [this] { onTimeout(); })
    , end_(clock, [this] { finish(); }) {}

WindowsVideoController::~WindowsVideoController() = default;

void WindowsVideoController::makeView() {
    view_ = std::make_unique<HeadlessWebview>();
    const auto takeSource = [this](const WebSource& source) { take(source.url); };
    connect(view_.get(), &WebView::m3uSourceLoaded, this, takeSource);
    connect(view_.get(), &WebView::videoSourceLoaded, this, takeSource);
    connect(view_.get(), &WebView::webMessageReceived, this, &WindowsVideoController::readMessage);
    connect(view_.get(), &WebView::loadingStateChanged, this, [this](WebView::LoadingState state) {
        // Each navigation brings a new document without the script, so a page that leads on to
        // another gets it again.
        if (isRunning_ && state == WebView::LoadingState::NavigationCompleted)
            inject();
    });
    connect(view_.get(), &WebView::loadFailed, this, &WindowsVideoController::onLoadFailed);
}

Task<> WindowsVideoController::openView() {
    if (!view_)
        makeView();
    co_await view_->create();
    co_await view_->setPopupWindowPolicy();
}

Task<> WindowsVideoController::ensureInitialized() {
    // A view whose browser has ended still exists but does not run, and is created anew.
    if (view_ && view_->isRunning())
        co_return;
    co_await openView();
    emit messageAdded(QStringLiteral("Windows Headless WebView 已初始化"));
}

Task<> WindowsVideoController::start(QString pageAddress) {
    // Compared with run_ after each wait. If a second start() makes run_ 2 while the first still
    // holds 1, the first throws and leaves the state to the newer one.
    const int run = ++run_;
    unload();
    co_await ensureInitialized();
    if (run != run_)
        throw Cancelled();
    reported_.clear();
    setBusy(true);
    emit messageAdded(QStringLiteral("Windows Headless WebView 开始嗅探: ") + pageAddress);
    // Set before the load, because the page may name its video while loadUrl() is still awaited,
    // and take() ignores addresses when this is false.
    isRunning_ = true;
    timeout_.once(longestSearch);
    std::exception_ptr failure;
    try {
        co_await view_->loadUrl(pageAddress);
    } catch (const Failure&) {
        failure = std::current_exception();
    }
    // Checked before the failure is dealt with, since finish() would close the page of the newer
    // run.
    if (run != run_)
        throw Cancelled();
    if (!failure)
        co_return;
    finish();
    std::rethrow_exception(failure);
}

void WindowsVideoController::unload() {
    timeout_.stop();
    end_.stop();
    // A view that was only prepared has nothing to close and is kept for the search to come. The
    // flag falls first, so late signals find no search.
    if (std::exchange(isRunning_, false))
        closePage();
}

/// What it plays would go on behind the film. The next view comes first, since the browser ends with its
/// last.
Task<> WindowsVideoController::closePage() {
    view_->disconnect(this);
    // It may be telling something right now.
    const std::unique_ptr<HeadlessWebview, QScopedPointerDeleteLater> old(view_.release());
    // view_ is empty by now, so openView() makes a new one. The old view is held until this
    // coroutine ends and is then deleted through the event loop.
    try {
        co_await openView();
    } catch (const Failure& error) {
        logLine(QStringLiteral("WindowsVideoController unload skipped: ") + error.message());
    }
}

void WindowsVideoController::finish() {
    unload();
    setBusy(false);
}

void WindowsVideoController::setBusy(bool isBusy) {
    // Listeners hear only of changes, so finish() may follow onTimeout() without a second false.
    if (std::exchange(isBusy_, isBusy) != isBusy)
        emit busyChanged(isBusy);
}

void WindowsVideoController::readMessage(const Json& message) {
    const QString text = message.is_string() ? message.get<QString>() : jsonText(message);
    if (text.startsWith(videoPrefix))
        take(QString(text).remove(videoPrefix));
    else if (isRunning_ && text.startsWith(logPrefix))
        emit messageAdded(QString(text).remove(logPrefix));
}

void WindowsVideoController::take(const QString& url) {
    // Passes over what comes outside a search, has no origin or was reported before.
    if (!isRunning_ || urlOrigin(url).isEmpty() || reported_.contains(url))
        return;
    reported_.insert(url);
    timeout_.stop();
    // Counts from the first address and is not set back by later ones: with addresses at 0, 300
    // and 450 ms the search still ends at 500.
    if (!end_.isActive())
        end_.once(timeForMore);
    emit messageAdded(QStringLiteral("Windows Headless 发现视频源: ") + url);
    emit urlFound(url);
}

Task<> WindowsVideoController::inject() {
    emit messageAdded(QStringLiteral("页面加载完成，注入视频嗅探脚本"));
    try {
        co_await view_->executeScript(sniffingScript());
    } catch (const Failure& error) {
        // The view's own signals may still find the video, so the search goes on without the
        // script.
        logLine(QStringLiteral("WindowsVideoController fallback injection failed: ") + error.message());
    }
}

void WindowsVideoController::onLoadFailed(WebView::WebErrorStatus status) {
    using enum WebView::WebErrorStatus;
    // A newer load has taken its place, or the site has sent a page with its refusal, which may go on to the
    // right one.
    const auto goesOn = {OperationCanceled, ErrorHttpInvalidServerResponse,
                         ValidAuthenticationCredentialsRequired, ValidProxyAuthenticationRequired};
    // A page that has already named a video does not count as failed either.
    if (!isRunning_ || !reported_.isEmpty() || std::ranges::find(goesOn, status) != goesOn.end())
        return;
    emit messageAdded(QStringLiteral("网页无法打开"));
    // Closed before pageFailed is emitted, so a listener that starts the next search at once does
    // not have it ended here.
    finish();
    emit pageFailed();
}

void WindowsVideoController::onTimeout() {
    // The page stays: callers with more patience still hear of what it plays later.
    emit messageAdded(QStringLiteral("解析视频资源超时"));
    emit messageAdded(QStringLiteral("请切换到其他播放列表或视频源"));
    // isRunning_ stays true, so take() still accepts addresses until the next unload().
    setBusy(false);
}
