#pragma once

#include "app/core/screen.h"
#include "app/social/people/user_summary.h"
#include "app/ui/lists/paged_list.h"

/// Somebody who follows, or is followed.
struct FollowedUser {
    Q_GADGET
    QML_VALUE_TYPE(followedUser)
    Q_PROPERTY(UserSummary user MEMBER user CONSTANT)
    Q_PROPERTY(QString since MEMBER since CONSTANT)
    Q_PROPERTY(bool isSelf MEMBER isSelf CONSTANT)
    /// How the person stands to them: "互相关注", "已关注" or nothing.
    Q_PROPERTY(QString relation MEMBER relation CONSTANT)

public:
    UserSummary user;
    QString since;
    bool isSelf = false;
    QString relation;
};

/// State of the list of those who follow somebody (kind "followers") or whom somebody follows ("following").
/// Owned by its view.
class FollowListPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(double userId MEMBER userId_ NOTIFY changed)
    Q_PROPERTY(QString username MEMBER username_ NOTIFY changed)
    Q_PROPERTY(QString kind MEMBER kind_ NOTIFY changed)
    Q_PROPERTY(bool isFollowers READ isFollowers NOTIFY changed)
    /// Whose list it is, and how long.
    Q_PROPERTY(QString summary READ summary NOTIFY changed)
    Q_PROPERTY(PagedListModel* users READ users CONSTANT)

public:
    bool isFollowers() const { return kind_ == QLatin1String("followers"); }
    QString summary() const;
    PagedListModel* users() { return &users_; }

    Q_INVOKABLE void open(qint64 userId, const QString& username) { openProfile(userId, username); }
    Task<> openProfile(qint64 userId, QString username);

signals:
    void changed();

private:
    using Users = PagedList<FollowedUser>;

    Task<Users::Page> load(int page);
    QString relationTo(const Json& user) const;

    double userId_ = 0;
    QString username_;
    QString kind_;
    std::optional<qint64> total_;
    Users users_{[this](int page) { return load(page); },
                 [](const FollowedUser& entry) { return QString::number(entry.user.userId); }};
};
