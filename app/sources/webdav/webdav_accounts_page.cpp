/*
 * Shows the saved accounts and passes on what the person does with them. The WebDavService holds
 * the accounts; the page turns them into rows, and builds all rows anew each time the service
 * reports a change. Adding and editing open the editor page, while deleting and switching run here
 * and end in a notice.
 */
#include "app/sources/webdav/webdav_accounts_page.h"

#include "app/core/navigator.h"
#include "app/core/notices.h"
#include "app/sources/webdav/webdav_service.h"

void WebDavAccountsPage::opened() {
    auto& service = app<WebDavService>();
    // Connected before open(), so that a change reported while the service opens reaches the list.
    connect(&service, &WebDavService::changed, this, &WebDavAccountsPage::show);
    show();
    service.open();
}

void WebDavAccountsPage::show() {
    const auto& service = app<WebDavService>();
    std::vector<ListedWebDavAccount> listed;
    for (const WebDavAccount& account : service.accounts()) {
        const ServerKind& kind = serverKindOf(account.serverType);
        listed.push_back({account.id, account.name, account.server, account.username, kind.label, kind.icon,
                          account.id == service.currentAccountId()});
    }
    accounts_.show(std::move(listed));
    emit changed();
}

void WebDavAccountsPage::addAccount() {
    app<Navigator>().show(QStringLiteral("WebDavAccountEditorPage"), {{"addNew", true}});
}

void WebDavAccountsPage::editAccount(const QString& id) {
    app<Navigator>().show(QStringLiteral("WebDavAccountEditorPage"), {{"accountId", id}});
}

Task<> WebDavAccountsPage::deleteAccount(QString id) {
    const bool isSure = co_await app<Notices>().confirmDeleting(
        QStringLiteral("删除账号"), QStringLiteral("确定要删除此账号吗？此操作不可恢复。"));
    if (!isSure)
        co_return;
    app<WebDavService>().deleteAccount(id);
    app<Notices>().showSnackBar(QStringLiteral("账号已删除"));
}

Task<> WebDavAccountsPage::switchAccount(QString id) {
    auto& service = app<WebDavService>();
    // A second choice during a switch is dropped, and so is the account that is current already:
    // neither brings a notice or switched().
    if (isBusy_ || id == service.currentAccountId())
        co_return;
    isBusy_ = true;
    emit changed();
    // Lowers the flag on both ways out below, the failed one too; otherwise no later switch would
    // get past the check above.
    const Finally done(this, [this] {
        isBusy_ = false;
        emit changed();
    });
    const bool isThere = co_await service.switchAccount(id);
    if (!isThere)
        co_return app<Notices>().showErrorToast(service.lastError().isEmpty() ? QStringLiteral("账号切换失败")
                                                                              : service.lastError());
    app<Notices>().showSuccessToast(QStringLiteral("账号切换成功"));
    emit switched();
}
