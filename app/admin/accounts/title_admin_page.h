#pragma once

#include "app/admin/accounts/admin_user.h"
#include "app/core/screen.h"
#include "app/ui/lists/paged_list.h"

/// State of the page on which an administrator gives people their titles. Owned by its view.
class TitleAdminPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* titledUsers READ titledUsers CONSTANT)
    /// What the last search found, as adminUser: one at most.
    Q_PROPERTY(QVariantList searchResults READ searchResults NOTIFY changed)
    /// Without an id nobody is selected.
    Q_PROPERTY(AdminUser selectedUser READ selectedUser NOTIFY changed)
    Q_PROPERTY(bool isSearching READ isSearching NOTIFY changed)
    Q_PROPERTY(bool isAssigning READ isAssigning NOTIFY changed)

public:
    PagedListModel* titledUsers() { return &titledUsers_; }
    QVariantList searchResults() const;
    const AdminUser& selectedUser() const { return selectedUser_; }
    bool isSearching() const { return isSearching_; }
    bool isAssigning() const { return isAssigning_; }

    Q_INVOKABLE void search(const QString& email) { searchByEmail(email.trimmed()); }
    Q_INVOKABLE void select(const AdminUser& user);
    Q_INVOKABLE void assign(const QString& title) { assignTitle(selectedUser_, title.trimmed()); }
    Q_INVOKABLE void refresh();
    /// The next page of the titled, or again the one that did not come.
    Q_INVOKABLE void loadMore();

signals:
    void changed();
    /// The title to edit is another.
    void titleChosen(const QString& title);

private:
    using Users = PagedList<AdminUser>;

    Task<Users::Page> loadTitles(int page);
    Task<> searchByEmail(QString email);
    Task<> assignTitle(AdminUser user, QString title);

    std::optional<AdminUser> found_;
    AdminUser selectedUser_;
    bool isSearching_ = false;
    bool isAssigning_ = false;
    Users titledUsers_{[this](int page) { return loadTitles(page); }, &AdminUser::key, this};
};
