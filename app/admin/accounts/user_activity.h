#pragma once

#include "app/core/screen.h"
#include "app/ui/lists/paged_list.h"
#include "platform/text/json.h"

/// A room that somebody made, or something that they said there.
struct UserActivity {
    Q_GADGET
    QML_VALUE_TYPE(userActivity)
    Q_PROPERTY(QString title MEMBER title CONSTANT)
    Q_PROPERTY(QString details MEMBER details CONSTANT)
    /// At the other end of the row.
    Q_PROPERTY(QString figures MEMBER figures CONSTANT)
    Q_PROPERTY(bool isSystem MEMBER isSystem CONSTANT)

public:
    QString title, details, figures;
    bool isSystem = false;
    QString key;
};

UserActivity readCreatedRoom(const Json& record);
UserActivity readSentMessage(const Json& record);

/// What an account did, for its administrator: one tab of its details, with the newest entries only.
class UserActivityTab : public Screen {
    Q_OBJECT
    QML_ANONYMOUS
    Q_PROPERTY(double userId MEMBER userId_)
    Q_PROPERTY(PagedListModel* entries READ entries CONSTANT)

public:
    PagedListModel* entries() { return &entries_; }

protected:
    struct Source {
        QString path;
        QString refusedText;
        UserActivity (*read)(const Json& record);
    };
    explicit UserActivityTab(Source source)
        : source_(std::move(source)) {}

private:
    using Entries = PagedList<UserActivity>;

    Task<Entries::Page> load();

    Source source_;
    double userId_ = 0;
    Entries entries_{[this](int) { return load(); }, &UserActivity::key, this};
};

class AdminUserRoomsPage : public UserActivityTab {
    Q_OBJECT
    QML_ELEMENT

public:
    AdminUserRoomsPage();
};

class AdminUserMessagesPage : public UserActivityTab {
    Q_OBJECT
    QML_ELEMENT

public:
    AdminUserMessagesPage();
};
