#pragma once

#include "app/core/screen.h"
#include "app/social/people/user_summary.h"
#include "app/ui/lists/paged_list.h"

/// Somebody on the person's blacklist. Without an id nothing can be done about them.
struct BlockedUser {
    Q_GADGET
    QML_VALUE_TYPE(blockedUser)
    Q_PROPERTY(UserSummary user MEMBER user CONSTANT)
    Q_PROPERTY(QString reason MEMBER reason CONSTANT)

public:
    UserSummary user;
    QString reason;
};

/// State of the list of those whom the person has blocked. Owned by its view.
class BlacklistPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* users READ users CONSTANT)

public:
    PagedListModel* users() { return &users_; }

    Q_INVOKABLE void remove(qint64 userId, const QString& name) { unblock(userId, name); }
    Task<> unblock(qint64 userId, QString name);

protected:
    void opened() override;

private:
    using Users = PagedList<BlockedUser>;

    Task<Users::Page> load(int page);
    Task<std::vector<BlockedUser>> fetch(int page);
    void drop(qint64 userId);

    /// Since the list began anew: so many have moved up on the service's pages.
    int removed_ = 0;
    Users users_{[this](int page) { return load(page); },
                 [](const BlockedUser& entry) { return QString::number(entry.user.userId); }};
};
