#include "app/sources/webdav/webdav_account_editor_page.h"

#include "app/core/notices.h"
#include "app/sources/webdav/webdav_addresses.h"
#include "app/sources/webdav/webdav_service.h"
#include "platform/text/url_text.h"

WebDavAccountEditorPage::WebDavAccountEditorPage()
    : server_(FormField::needs(QStringLiteral("请输入服务器地址")))
    , username_(FormField::needs(QStringLiteral("请输入用户名")))
    , password_(FormField::needs(QStringLiteral("请输入密码"))) {}

void WebDavAccountEditorPage::prefill() {
    auto& service = app<WebDavService>();
    const bool isEdit = !accountId_.isEmpty();
    const std::optional<WebDavAccount> account = isEdit ? service.find(accountId_) : service.currentAccount();
    if (addNew_ || !account)
        return;
    const TypedServer typed = TypedServer::split(account->server);
    server_.setText(typed.address);
    path_.setText(typed.path);
    username_.setText(account->username);
    serverType_ = account->serverType;
    if (isEdit) {
        password_.setText(account->password);
        if (typed.path.isEmpty())
            applyPathPreset();
    } else {
        problem_ = service.lastError();
    }
    emit changed();
}

void WebDavAccountEditorPage::chooseServerType(const QString& name) {
    serverType_ = serverKindOf(name).type;
    applyPathPreset();
    emit changed();
}

void WebDavAccountEditorPage::applyPathPreset() {
    if (const QString& preset = serverKindOf(serverType_).path; !preset.isEmpty())
        path_.setText(preset);
}

void WebDavAccountEditorPage::giveUp() { app<WebDavService>().dropTyped(); }

Task<> WebDavAccountEditorPage::save() {
    if (isBusy_ || !FormField::checkAll({&server_, &username_, &password_}))
        co_return;
    const QString address = TypedServer{server_.text(), path_.text()}.joined();
    WebDavAccount account{.id = accountId_,
                          .name = urlHost(address),
                          .server = address,
                          .username = username_.text().trimmed(),
                          .password = password_.text().trimmed(),
                          .serverType = serverType_};
    auto& notices = app<Notices>();
    auto& service = app<WebDavService>();
    isBusy_ = true;
    problem_.clear();
    emit changed();
    notices.showSnackBar(QStringLiteral("正在连接到WebDAV服务器..."), 1000);
    const Task<bool> connecting =
        addNew_ ? service.addAccount(std::move(account)) : service.connect(std::move(account));
    const Finally done(this, [this] {
        isBusy_ = false;
        emit changed();
    });
    const bool isThere = co_await connecting;
    if (isThere) {
        notices.showSuccessToast(QStringLiteral("连接成功"));
        emit saved();
        co_return;
    }
    problem_ = service.lastError();
    notices.showErrorToast(problem_);
}
