#include "app/admin/accounts/admin_users_page.h"

#include "app/admin/accounts/user_form.h"
#include "app/admin/console/admin_dialogs.h"
#include "app/core/notices.h"
#include "app/core/process_settings.h"
#include "platform/text/url_text.h"

namespace {

constexpr int pageSize = 10;

}

Task<AdminUsersPage::Users::Page> AdminUsersPage::loadUsers() {
    const int page = pager_.wantedPage();
    QString path = QStringLiteral("/admin/users?page=%1&page_size=%2").arg(page).arg(pageSize);
    if (searched_)
        path += QStringLiteral("&search=") + queryComponent(*searched_);
    const AdminRequest request{.path = path, .refusedText = QStringLiteral("加载用户列表失败: ")};
    Task<Json> asking = pager_.newest(sendAdminRequest(context(), request));
    const Json reply = co_await asking;
    Users::Page loaded{.isLast = true};
    for (const Json& record : requiredList(reply, "data"))
        loaded.items.push_back(readAdminUser(record));
    pager_.arriveAt(page, (intAt(reply, "total") + pageSize - 1) / pageSize);
    co_return loaded;
}

void AdminUsersPage::search(const QString& text) {
    searched_ = text;
    pager_.turnTo(1);
}

void AdminUsersPage::showDetails(const AdminUser& user) {
    app<Navigator>().show(QStringLiteral("AdminUserSheet"),
                          {{"userId", user.userId}, {"username", user.name()}});
}

Task<> AdminUsersPage::editUser(AdminUser user) {
    const QVariantMap arguments{{"userId", user.userId}, {"username", user.username}, {"email", user.email}};
    const bool isSaved =
        co_await openAdminEditor(context(), "EditUserSheet", arguments, QStringLiteral("更新成功"));
    if (!isSaved)
        co_return;
    // Under a new name the account may be none of those that were searched for.
    searched_.reset();
    emit searchEnded();
    pager_.reload();
}

Task<> AdminUsersPage::disableUser(AdminUser user) {
    const QVariantMap arguments{{"userId", user.userId}, {"username", user.name()}};
    const QVariant answer = co_await app<Navigator>().open(QStringLiteral("DisableUserDialog"), arguments);
    if (answer == perhapsSaved)
        pager_.reload();
    if (answer.typeId() != QMetaType::QVariantMap)
        co_return;
    showActive(user, false);
    const QVariantMap outcome = answer.toMap();
    showRecord(variantToJson(outcome["record"]));
    QString news = QStringLiteral("已禁用用户");
    if (outcome["bansDevice"].toBool())
        news += QStringLiteral("，并封禁了该用户的设备");
    app<Notices>().showSnackBar(news);
}

Task<> AdminUsersPage::enableUser(AdminUser user) {
    showActive(user, true);
    try {
        const Json changes{{"is_active", true}};
        const AdminRequest request = activeChange(user.userId, changes);
        const Json record = co_await sendAdminRequest(context(), request);
        showRecord(record);
        app<Notices>().showSnackBar(QStringLiteral("已启用用户"));
    } catch (const Failure& failure) {
        showActive(user, false);
        app<Notices>().showErrorToast(QStringLiteral("错误: ") + failure.message());
    }
}

Task<> AdminUsersPage::resetPasswordOf(AdminUser user) {
    try {
        const AdminRequest request{.path = QStringLiteral("/admin/users/%1/reset-password").arg(user.userId),
                                   .method = QStringLiteral("POST"),
                                   .statusText = QStringLiteral("重置密码失败")};
        co_await sendAdminRequest(context(), request);
        const QString& password = app<ProcessSettings>().resetPassword;
        app<Notices>().showSnackBar(password.isEmpty() ? QStringLiteral("密码已重置")
                                                       : QStringLiteral("密码已重置为: ") + password);
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(QStringLiteral("错误: ") + failure.message());
    }
}

void AdminUsersPage::showActive(const AdminUser& user, bool isActive) {
    const int row = users_.rowOf(user.key());
    if (row < 0)
        return;
    AdminUser shown = users_.at(row);
    shown.isActive = isActive;
    users_.put(shown);
}

void AdminUsersPage::showRecord(const Json& record) {
    const AdminUser user = readAdminUser(record);
    if (users_.rowOf(user.key()) >= 0)
        users_.put(user);
}
