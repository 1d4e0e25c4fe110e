/*
 * Builds the member list from one room record: the owner from the room's own fields, the others
 * from its online users. The panel fetches that record on each load and takes both the summary and
 * the rows from it.
 */
#include "app/room/lobby/sharing/room_members_panel.h"

#include "app/room/record/room_api.h"
#include "app/room/record/room_readers.h"

std::vector<RoomMember> roomMembers(const Json& room) {
    std::vector<RoomMember> members{{.userId = intAt(room, "owner_id"),
                                     .name = roomText(room, "owner_username"),
                                     .picture = roomText(room, "owner_avatar_url"),
                                     .isOwner = true,
                                     .isOnline = false}};
    for (const Json& user : listAt(room, "online_users")) {
        const QString name = roomText(user, "username");
        // The owner is recognised by name and only marked as online, not listed again: owner li
        // with li and na online gives two rows.
        if (name == members.front().name)
            members.front().isOnline = true;
        else
            members.push_back(
                {.userId = intAt(user, "id"), .name = name, .picture = roomText(user, "avatar_url")});
    }
    return members;
}

Task<PagedList<RoomMember>::Page> RoomMembersPanel::load() {
    const Json room = co_await app<RoomApi>().fetchRoom(roomCode_);
    summary_ = QStringLiteral("%1 人在线 · 共 %2 位成员")
                   .arg(listAt(room, "online_users").size())
                   .arg(intAt(room, "current_members"));
    emit changed();
    co_return PagedList<RoomMember>::Page{roomMembers(room), true};
}
