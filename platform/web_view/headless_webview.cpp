/*
 * Sends what is asked of an unseen page as calls on the headless channel, and unpacks the value
 * that a script gives back.
 */
#include "platform/web_view/headless_webview.h"

#include "platform/web_view/opened_web_view.h"
#include "platform/web_view/web_program.h"

namespace {
const WebViewKind headless{WebProgram::headlessChannel, QStringLiteral("createHeadless"), "webviewId",
                           QStringLiteral("disposeHeadless")};
constexpr int noPopupWindows = 1;
} // namespace

HeadlessWebview::HeadlessWebview(QObject* parent)
    : WebView(headless, parent) {}

Task<> HeadlessWebview::setPopupWindowPolicy() {
    co_await call(QStringLiteral("setPopupWindowPolicy"), noPopupWindows);
}

Task<> HeadlessWebview::loadUrl(QString address) { co_await call(QStringLiteral("loadUrl"), address); }

Task<Json> HeadlessWebview::executeScript(QString source) {
    Json result = co_await call(QStringLiteral("executeScript"), source);
    // Text may itself hold JSON, as when a script ends in JSON.stringify: "[1,2]" then becomes an
    // array. Text that does not parse is given as it is.
    if (result.is_string())
        if (const auto value = parseJson(result.get<QString>()))
            co_return *value;
    co_return result;
}
