/*
 * Passes what is asked of a room card on to the code that does it: reading codes, joining and
 * departing go to free functions, the two ways of sharing to Navigator by page name.
 */
#include "app/room/lobby/room_door.h"

#include "app/core/navigator.h"
#include "app/room/lobby/room_departure.h"
#include "app/room/making/room_entry.h"
#include "app/room/record/room_readers.h"

QString RoomDoor::codeIn(const QString& text) { return roomCodeIn(text); }

void RoomDoor::join(const QString& code) { joinRoomByCode(context_, code); }

void RoomDoor::leaveOrDelete(const QVariantMap& room) { leaveOrDeleteRoom(context_, variantToJson(room)); }

void RoomDoor::share(const QVariantMap& room) {
    context_.get<Navigator>().show("RoomSharePanel", {{"room", room}});
}

void RoomDoor::sendToFriends(const QVariantMap& room) {
    context_.get<Navigator>().show("ShareToFriendsSheet", {{"room", room}});
}
