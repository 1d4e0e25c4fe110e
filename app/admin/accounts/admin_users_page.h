#pragma once

#include "app/admin/accounts/admin_user.h"
#include "app/admin/accounts/page_turner.h"
#include "app/core/screen.h"
#include "app/ui/lists/paged_list.h"

/// State of the page on which an administrator finds an account, changes it or shuts it out. Owned by its
/// view.
class AdminUsersPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* users READ users CONSTANT)
    Q_PROPERTY(PageTurner* pager READ pager CONSTANT)

public:
    PagedListModel* users() { return &users_; }
    PageTurner* pager() { return &pager_; }

    Q_INVOKABLE void search(const QString& text);
    Q_INVOKABLE void showDetails(const AdminUser& user);
    Q_INVOKABLE void edit(const AdminUser& user) { editUser(user); }
    Q_INVOKABLE void disable(const AdminUser& user) { disableUser(user); }
    Q_INVOKABLE void enable(const AdminUser& user) { enableUser(user); }
    Q_INVOKABLE void resetPassword(const AdminUser& user) { resetPasswordOf(user); }

signals:
    /// The list is that of everybody again, whatever is in the search field.
    void searchEnded();

private:
    using Users = PagedList<AdminUser>;

    Task<Users::Page> loadUsers();
    Task<> editUser(AdminUser user);
    Task<> disableUser(AdminUser user);
    Task<> enableUser(AdminUser user);
    Task<> resetPasswordOf(AdminUser user);
    /// In the user's row, if it is still there.
    void showActive(const AdminUser& user, bool isActive);
    void showRecord(const Json& record);

    std::optional<QString> searched_;
    Users users_{[this](int) { return loadUsers(); }, &AdminUser::key, this};
    PageTurner pager_{users_};
};
