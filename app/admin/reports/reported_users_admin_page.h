#pragma once

#include "app/core/screen.h"
#include "app/ui/lists/paged_list.h"
#include "platform/text/json.h"

/// Somebody whom others have reported.
class ReportedUser {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(qint64 userId MEMBER userId CONSTANT)
    Q_PROPERTY(QString name MEMBER name CONSTANT)
    Q_PROPERTY(qint64 reportCount MEMBER reportCount CONSTANT)
    Q_PROPERTY(QString lastReportTime MEMBER lastReportTime CONSTANT)
    Q_PROPERTY(bool isBanned MEMBER isBanned CONSTANT)

public:
    qint64 userId = 0;
    QString name;
    qint64 reportCount = 0;
    QString lastReportTime;
    bool isBanned = false;
};

ReportedUser readReportedUser(const Json& record);

/// Bans those who have been reported, and lets them in again. Owned by its view.
class ReportedUsersAdminPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PagedListModel* users READ users CONSTANT)
    /// What the list says to those who are no administrators.
    Q_PROPERTY(QString noRight READ noRight CONSTANT)

public:
    PagedListModel* users() { return &users_; }
    static QString noRight() { return QStringLiteral("无权限"); }
    Q_INVOKABLE void ban(const ReportedUser& user) { banUser(user); }
    Q_INVOKABLE void unban(const ReportedUser& user) { unbanUser(user); }

private:
    Task<PagedList<ReportedUser>::Page> loadReportedUsers();
    Task<> banUser(ReportedUser user);
    Task<> unbanUser(ReportedUser user);
    /// The service may need a while until its list tells of the ban.
    void showBan(ReportedUser user, bool isBanned);

    QSet<qint64> bannedIds_;
    PagedList<ReportedUser> users_{[this](int) { return loadReportedUsers(); },
                                   [](const ReportedUser& user) { return QString::number(user.userId); },
                                   this};
};
