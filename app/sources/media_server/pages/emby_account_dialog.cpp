/*
 * Checks what was typed, has EmbyAccountChanges add or update the account, and tells the person
 * how it went. isBusy_ keeps a second save out while one is running.
 */
#include "app/sources/media_server/pages/emby_account_dialog.h"

#include "app/core/notices.h"
#include "app/sources/media_server/emby_account_changes.h"

Task<> EmbyAccountDialog::save(QString serverUrl, QString username, QString password, QString serverName) {
    auto& notices = app<Notices>();
    // The password is taken as typed, since a blank at its end may belong to it.
    const EmbyAccountChanges::Entered entered{serverUrl.trimmed(), username.trimmed(), password,
                                              serverName.trimmed()};
    if (entered.serverUrl.isEmpty() || entered.username.isEmpty())
        co_return notices.showSnackBar(QStringLiteral("服务器地址和用户名不能为空"));
    if (isBusy_)
        co_return;
    // Settled before the wait, because the view can set accountId while the save is running.
    const bool isNew = accountId_.isEmpty();
    auto& changes = app<EmbyAccountChanges>();
    isBusy_ = true;
    emit changed();
    try {
        const Task<> saving =
            isNew ? changes.addAccount(entered) : changes.updateAccount(accountId_, entered);
        co_await saving;
        notices.showSuccessToast(isNew ? QStringLiteral("账号添加成功") : QStringLiteral("保存成功"));
        emit saved();
    } catch (const Failure& failure) {
        notices.showErrorToast((isNew ? QStringLiteral("添加失败: ") : QStringLiteral("保存失败: ")) +
                               failure.message());
    }
    // Reached after success and after a Failure, which ends in the toast above.
    isBusy_ = false;
    emit changed();
}
