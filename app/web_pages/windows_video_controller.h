#pragma once

#include "platform/clock/clock.h"
#include "platform/web_view/headless_webview.h"

#include <QSet>

/// Finds out what a web page plays: loads it where nobody sees it, and listens to what the page asks for.
/// Each run replaces the one before. Owned by a VideoSniffSession.
class WindowsVideoController : public QObject {
    Q_OBJECT

public:
    explicit WindowsVideoController(Clock& clock, QObject* parent = nullptr);
    ~WindowsVideoController() override;

    /// Starts the browser for the next run, unless it is there.
    Task<> ensureInitialized();
    /// Begins with a page; done once the page is asked for. Cancelled when another run began meanwhile.
    Task<> start(QString pageAddress);
    /// Ends the run and closes its page.
    void finish();

signals:
    void messageAdded(const QString& message);
    void busyChanged(bool isBusy);
    void urlFound(const QString& url);
    /// The page cannot be opened, and the run has ended.
    void pageFailed();

private:
    void makeView();
    Task<> openView();
    void readMessage(const Json& message);
    void take(const QString& url);
    Task<> inject();
    Task<> closePage();
    void onLoadFailed(WebView::WebErrorStatus status);
    void onTimeout();
    void unload();
    void setBusy(bool isBusy);

    /// A new one for each run: a browser tells only once of a file that it keeps.
    std::unique_ptr<HeadlessWebview> view_;
    QSet<QString> reported_;
    Timer timeout_;
    Timer end_;
    int run_ = 0;
    bool isRunning_ = false;
    bool isBusy_ = false;
};
