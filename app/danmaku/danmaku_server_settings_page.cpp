/*
 * Fills the fields from the stored server, tries out what they hold, and stores it. Testing and
 * storing both take their server from chosen(), so a test concerns what the fields say now, stored
 * or not.
 */
#include "app/danmaku/danmaku_server_settings_page.h"

#include "app/core/notices.h"
#include "app/danmaku/danmaku_api.h"
#include "app/settings/player_settings_provider.h"
#include "platform/text/url_text.h"

void DanmakuServerSettingsPage::opened() { read(); }

Task<> DanmakuServerSettingsPage::read() {
    auto& settings = app<PlayerSettingsProvider>();
    co_await settings.whenLoaded();
    const DanmakuServerConfig& server = settings.danmakuServer();
    usesDefault_ = server.isDefault();
    // For the default server the fields stay as they are, and its address is not shown in them.
    if (!usesDefault_) {
        address_ = server.baseUrl;
        token_ = server.token;
    }
    emit changed();
}

std::optional<DanmakuServerConfig> DanmakuServerSettingsPage::chosen() const {
    if (usesDefault_)
        return DanmakuServerConfig::byDefault();
    const QString address = address_.trimmed();
    if (!urlOrigin(address).isEmpty())
        return DanmakuServerConfig{address, token_.trimmed()};
    app<Notices>().showWarningToast(QStringLiteral("请输入以 http:// 或 https:// 开头的地址"));
    return {};
}

void DanmakuServerSettingsPage::setTesting(bool isTesting) {
    isTesting_ = isTesting;
    emit changed();
}

Task<> DanmakuServerSettingsPage::test() {
    const auto server = chosen();
    if (!server || isTesting_)
        co_return;
    setTesting(true);
    // Runs when the coroutine ends, after a failure as well; otherwise isTesting_ would stay true
    // and turn every later test away.
    const Finally done(this, [this] { setTesting(false); });
    const CancelSource cancel;
    DanmakuApi api(app<HttpClient>(), danmakuServerInUse(context(), *server));
    // The works found are dropped: even an empty answer proves the connection, and only a Failure
    // counts against it.
    const Task<std::vector<DanmakuWork>> search = api.searchAnime(QStringLiteral("1"), cancel.token());
    try {
        co_await search;
        app<Notices>().showSuccessToast(QStringLiteral("连接成功"));
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(QStringLiteral("连接失败: ") + failure.message());
    }
}

Task<> DanmakuServerSettingsPage::store() {
    const auto server = chosen();
    if (!server)
        co_return;
    const Task<> storing = app<PlayerSettingsProvider>().setDanmakuServer(*server);
    co_await storing;
    // Reached only once storing has ended, so saved() does not come before the setting is written.
    app<Notices>().showSuccessToast(QStringLiteral("弹幕服务器已保存"));
    emit saved();
}
