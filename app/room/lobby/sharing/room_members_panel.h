#pragma once

#include "app/core/screen.h"
#include "app/ui/lists/paged_list.h"
#include "platform/text/json.h"

/// Somebody in a room.
class RoomMember {
    Q_GADGET
    QML_ANONYMOUS
    /// 0 when the room does not tell.
    Q_PROPERTY(qint64 userId MEMBER userId CONSTANT)
    Q_PROPERTY(QString name MEMBER name CONSTANT)
    Q_PROPERTY(QString picture MEMBER picture CONSTANT)
    Q_PROPERTY(bool isOwner MEMBER isOwner CONSTANT)
    Q_PROPERTY(bool isOnline MEMBER isOnline CONSTANT)

public:
    qint64 userId = 0;
    QString name, picture;
    bool isOwner = false, isOnline = true;
};

/// The owner first, there or not, then those who are in the room.
std::vector<RoomMember> roomMembers(const Json& room);

/// Who is in a room at this moment. Owned by its view.
class RoomMembersPanel : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString roomCode MEMBER roomCode_)
    Q_PROPERTY(PagedListModel* members READ members CONSTANT)
    /// "3 人在线 · 共 5 位成员".
    Q_PROPERTY(QString summary READ summary NOTIFY changed)

public:
    PagedListModel* members() { return &members_; }
    const QString& summary() const { return summary_; }

signals:
    void changed();

private:
    Task<PagedList<RoomMember>::Page> load();

    PagedList<RoomMember> members_{[this](int) { return load(); },
                                   [](const RoomMember& member) { return member.name; }, this};
    QString roomCode_;
    QString summary_;
};
