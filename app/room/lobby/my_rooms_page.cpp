/*
 * Shows one list of rooms, sorted and filtered by a search. all_ holds the rooms unfiltered, and
 * show() builds the cards anew from it after a search or a load. The page begins with the rooms it
 * was given and loads by itself only when there were none; initialRooms and isPublic therefore
 * have to be set before opened().
 */
#include "app/room/lobby/my_rooms_page.h"

#include "app/core/home_tabs.h"
#include "app/room/lobby/room_departure.h"
#include "app/room/lobby/room_order.h"
#include "app/room/record/room_api.h"
#include "platform/text/log.h"

void MyRoomsPage::opened() {
    all_ = variantToJson(initialRooms_);
    show();
    connect(&app<HomeTabs>(), &HomeTabs::roomListRefreshTokenChanged, this, &MyRoomsPage::refresh);
    if (all_.empty())
        load();
}

void MyRoomsPage::setQuery(const QString& query) {
    query_ = query;
    show();
}

void MyRoomsPage::show() {
    const QString wanted = query_.trimmed().toLower();
    Json found = Json::array();
    for (const Json& room : sortedLobbyRooms(all_))
        for (const char* key : {"name", "owner_username", "room_code"})
            if (roomText(room, key).toLower().contains(wanted)) {
                // Leaves the inner loop at the first match, so a room whose name and code both
                // match is listed once.
                found.push_back(room);
                break;
            }
    rooms_.show(roomCards(context(), found));
    emit changed();
}

QStringList MyRoomsPage::codes() const {
    QStringList codes;
    for (const RoomCard& card : rooms_.cards())
        codes.append(card.code);
    return codes;
}

Task<> MyRoomsPage::load() {
    isLoading_ = true;
    emit changed();
    try {
        Task<RoomApi::Lists> loading = latest_(app<RoomApi>().listRooms());
        const RoomApi::Lists lists = co_await loading;
        all_ = isPublic_ ? lists.publicRooms : lists.myRooms;
        errorText_.clear();
    } catch (const Failure& failure) {
        // all_ is untouched here, so show() below brings back the rooms from before.
        errorText_ = failure.message();
        logLine(QStringLiteral("房间列表刷新失败: ") + failure.message());
    }
    isLoading_ = false;
    show();
}

// Looks the codes up in all_, not among the cards: a chosen room that a later search hides is
// still included, and a code that has gone meanwhile is skipped.
Task<> MyRoomsPage::askToDelete(QStringList codes) {
    Json chosen = Json::array();
    for (const Json& room : sortedLobbyRooms(all_))
        if (codes.contains(roomCodeOf(room)))
            chosen.push_back(room);
    if (co_await leaveOrDeleteRooms(context(), chosen))
        emit selectionDone();
}
