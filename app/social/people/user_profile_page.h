#pragma once

#include "app/core/screen.h"
#include "app/social/people/profile_room.h"
#include "app/social/people/user_profile.h"
#include "app/social/reviews/reviews.h"
#include "app/ui/lists/loading.h"
#include "app/ui/lists/paged_list.h"

/// State of somebody's profile: what they show, their public rooms, what they wrote about films, and all that
/// one can do with each other.
/// Owned by its view.
class UserProfilePage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    // QML knows no larger whole numbers.
    Q_PROPERTY(double userId MEMBER userId_ NOTIFY changed)
    /// As far as it is known before the profile is there.
    Q_PROPERTY(QString username MEMBER username_ NOTIFY changed)
    Q_PROPERTY(Loading* loading READ loading CONSTANT)
    Q_PROPERTY(UserProfile profile READ profile NOTIFY changed)
    Q_PROPERTY(QString displayName READ displayName NOTIFY changed)
    Q_PROPERTY(QColor avatarColor READ avatarColor NOTIFY changed)
    Q_PROPERTY(QString lastActive READ lastActive NOTIFY changed)
    Q_PROPERTY(bool isSelf READ isSelf NOTIFY changed)
    Q_PROPERTY(bool isDeveloper READ isDeveloper NOTIFY changed)
    Q_PROPERTY(bool iBlockedThem READ iBlockedThem NOTIFY changed)
    Q_PROPERTY(bool canBlock READ canBlock NOTIFY changed)
    Q_PROPERTY(bool canFollow READ canFollow NOTIFY changed)
    Q_PROPERTY(bool canChat READ canChat NOTIFY changed)
    Q_PROPERTY(bool isFollowBusy READ isFollowBusy NOTIFY changed)
    Q_PROPERTY(bool isChatBusy READ isChatBusy NOTIFY changed)
    Q_PROPERTY(PagedListModel* rooms READ rooms CONSTANT)
    /// Those that the person may see.
    Q_PROPERTY(PagedListModel* reviews READ reviews CONSTANT)

public:
    Loading* loading() { return &loading_; }
    const UserProfile& profile() const { return profile_; }
    QString displayName() const;
    QColor avatarColor() const { return ::avatarColor(profile_.username); }
    QString lastActive() const;
    bool isSelf() const;
    bool isDeveloper() const { return userId_ == 2; }
    bool iBlockedThem() const;
    bool canBlock() const;
    bool canFollow() const;
    bool canChat() const;
    bool isFollowBusy() const { return isFollowBusy_; }
    bool isChatBusy() const { return isChatBusy_; }
    PagedListModel* rooms() { return &rooms_; }
    PagedListModel* reviews() { return &reviews_; }

    Q_INVOKABLE void loadProfile();

    Q_INVOKABLE void follow() { toggleFollow(); }
    Task<> toggleFollow();
    Q_INVOKABLE void chat() { startChat(); }
    Task<> startChat();
    Q_INVOKABLE void block() { blockUser(); }
    Task<> blockUser();
    Q_INVOKABLE void unblock() { unblockUser(); }
    Task<> unblockUser();
    Q_INVOKABLE void report() { reportUser(); }
    Task<> reportUser();
    Q_INVOKABLE void edit();
    Q_INVOKABLE void openFollowers();
    Q_INVOKABLE void openFollowing();

signals:
    void changed();

protected:
    void opened() override;

private:
    using Rooms = PagedList<ProfileRoom>;
    using ReviewList = PagedList<Review*>;

    qint64 id() const { return qint64(userId_); }
    bool isBlocked() const;
    /// How questions call somebody.
    QString nameInQuestions() const;
    QString pathOf(const char* part) const;
    Task<Json> fetchProfile();
    Task<Rooms::Page> loadRooms();
    Task<ReviewList::Page> loadReviews();
    void openFollowList(const QString& kind, bool isPublic);

    Loading loading_;
    double userId_ = 0;
    QString username_;
    Json record_;
    UserProfile profile_;
    bool isFollowBusy_ = false;
    bool isChatBusy_ = false;
    Rooms rooms_{[this](int) { return loadRooms(); }, [](const ProfileRoom& room) { return room.code; }};
    ReviewList reviews_{[this](int) { return loadReviews(); }, [](Review* review) { return review->key(); }};
};
