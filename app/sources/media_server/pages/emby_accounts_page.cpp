/*
 * Lists the saved accounts and lets the person add, switch, delete and refresh them. The changes
 * themselves are left to EmbyAccountChanges; the provider's changed signal is passed on as this
 * page's own, which makes the view read accounts() again.
 */
#include "app/sources/media_server/pages/emby_accounts_page.h"

#include "app/core/notices.h"
#include "app/settings/app_store_mode.h"
#include "app/sources/media_server/emby_account_changes.h"
#include "app/ui/overlays/operation_dialog.h"

void EmbyAccountsPage::opened() {
    connect(&provider(), &EmbyProvider::changed, this, &EmbyAccountsPage::changed);
    app<EmbyAccountChanges>().refreshServerNames(false);
}

QVariantList EmbyAccountsPage::accounts() const {
    auto& store = app<EmbyAccountStore>();
    const QString current = store.currentAccountId();
    QVariantList list;
    for (const EmbyAccount& account : store.loadAccounts())
        list.append(QVariantMap{{"id", account.id},
                                {"name", account.displayName()},
                                {"username", account.username},
                                {"server", account.serverUrl},
                                {"logo", brandingLogoUrl(account.serverUrl)},
                                {"isCurrent", account.id == current}});
    return list;
}

void EmbyAccountsPage::releaseAdd() {
    // A release without a press counts from now, which comes to about zero and opens the dialog.
    const milliseconds held = app<Clock>().elapsed() - pressedAt_.value_or(app<Clock>().elapsed());
    pressedAt_.reset();
    // Exactly 3 s is long enough; 2.9 s still opens the dialog.
    if (held >= 3s)
        app<AppStoreMode>().toggleAppStoreMode();
    else
        app<Navigator>().show(QStringLiteral("EmbyAccountDialog"), {});
}

// The id comes by value because choose() has only a reference, which may be gone once this waits.
Task<> EmbyAccountsPage::switchAccount(QString id) {
    if (id == provider().accountId())
        co_return;
    auto& notices = app<Notices>();
    try {
        // Lives inside the try alone, so it is destroyed before either toast is shown.
        const OperationDialog progress(app<Navigator>(), QStringLiteral("正在切换账号..."));
        co_await app<EmbyAccountChanges>().switchToAccount(id);
    } catch (const Failure& failure) {
        co_return notices.showErrorToast(QStringLiteral("切换失败: ") + failure.message());
    }
    // Looked up after the switch, for the name. If the account has gone meanwhile, no toast
    // appears.
    if (const auto account = app<EmbyAccountStore>().find(id))
        notices.showSuccessToast(QStringLiteral("已切换到 ") + account->displayName());
}

Task<> EmbyAccountsPage::deleteAccount(QString id) {
    const auto account = app<EmbyAccountStore>().find(id);
    if (!account)
        co_return;
    auto& notices = app<Notices>();
    const bool isSure = co_await notices.confirmDeleting(
        QStringLiteral("删除账号"), QStringLiteral("确定要删除账号 \"%1\" 吗？").arg(account->displayName()));
    if (!isSure)
        co_return;
    // Not reached without a clear yes; until then nothing has been changed.
    co_await app<EmbyAccountChanges>().deleteAccount(id);
    notices.showSuccessToast(QStringLiteral("账号已删除"));
}

Task<> EmbyAccountsPage::refresh() {
    co_await app<EmbyAccountChanges>().refreshServerNames(true);
    app<Notices>().showSnackBar(QStringLiteral("刷新成功"), 1000);
}
