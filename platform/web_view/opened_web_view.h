#pragma once

#include "platform/async/task.h"

/// How one of the two kinds of view is created and ended.
struct WebViewKind {
    QString channel;
    QString createMethod;
    const char* idKey; ///< of the view's name in the answer
    QString disposeMethod;
};

/// Counts the live views of the process. The browser behind them takes 200 MB, so it ends with the last one.
class WebViewInstanceTracker {
public:
    static void registerView();
    /// True when it was the last one, whose browser ends as a whole.
    static bool unregisterView();
    static void disposeEnvironment();

private:
    static inline int count_ = 0;
};

/// A view that exists in the browser, until it is destroyed: also when whoever wanted it has gone before it
/// was there.
class OpenedWebView {
public:
    static Task<std::unique_ptr<OpenedWebView>> open(const WebViewKind& kind);
    ~OpenedWebView();
    Q_DISABLE_COPY_MOVE(OpenedWebView)

    /// Where it takes its calls; its events come on the same name with "/events" behind it.
    QString channel() const;

private:
    explicit OpenedWebView(const WebViewKind& kind);

    const WebViewKind& kind_;
    std::string id_; ///< as it stands in messages: a number, or a text in quotes
};
