#pragma once

#include "platform/web_view/web_view.h"

/// A web page that nobody sees: it loads and plays as if it were shown, and tells what it loads. Each has
/// cookies and a cache of its own, and tells only once of a file in it.
class HeadlessWebview : public WebView {
    Q_OBJECT

public:
    explicit HeadlessWebview(QObject* parent = nullptr);

    /// Fails when the browser cannot start, and can be called again.
    Task<> create() { return open(); }

    // These fail while the view is not running.
    /// The page may open no windows.
    Task<> setPopupWindowPolicy();
    Task<> loadUrl(QString address);
    /// Runs a script in the page, and gives its value.
    Task<Json> executeScript(QString source);
};
