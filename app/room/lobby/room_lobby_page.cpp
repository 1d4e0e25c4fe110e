/*
 * Shows a few rooms of each kind and keeps the whole lists for the count and the full page.
 * Opening, a bumped refresh token and a retry all lead to loadRooms(), which fills lists_ first
 * and then the two card models from it.
 */
#include "app/room/lobby/room_lobby_page.h"

#include "app/core/app_config_provider.h"
#include "app/core/home_tabs.h"
#include "app/core/navigator.h"
#include "app/room/lobby/room_order.h"
#include "app/room/making/room_entry.h"
#include "app/room/record/public_rooms.h"

namespace {

Json firstOf(const Json& rooms, size_t most) {
    Json first = sortedLobbyRooms(rooms);
    // Cut only after sorting, so that the three or twelve that stay are the first in the lobby's
    // order.
    if (first.size() > most)
        first.erase(first.begin() + qsizetype(most), first.end());
    return first;
}

} // namespace

void RoomLobbyPage::opened() {
    connect(&app<HomeTabs>(), &HomeTabs::roomListRefreshTokenChanged, this, &RoomLobbyPage::refresh);
    // hasPublicRooms() depends on the configuration too, so its change is passed on for the view
    // to read it again.
    connect(&app<AppConfigProvider>(), &AppConfigProvider::changed, this, &RoomLobbyPage::changed);
    loadRooms();
}

bool RoomLobbyPage::hasPublicRooms() const {
    return !lists_.publicRooms.empty() && isPublicRoomsEnabled(app<AppConfigProvider>());
}

Task<> RoomLobbyPage::loadRooms() {
    isRefreshing_ = true;
    emit changed();
    try {
        // A newer load goes through the same latest_, which lets the refresh token and retry()
        // start one while another runs.
        Task<RoomApi::Lists> loading = latest_(app<RoomApi>().listRooms());
        lists_ = co_await loading;
        errorText_.clear();
        myRooms_.show(roomCards(context(), firstOf(lists_.myRooms, 3)));
        publicRooms_.show(roomCards(context(), firstOf(lists_.publicRooms, 12)));
    } catch (const HttpTimeoutError&) {
        errorText_ = QStringLiteral("加载超时，请检查网络后重试");
    } catch (const Failure& failure) {
        errorText_ = failure.message();
    }
    // Only retry() sets this again, so later refreshes show as isRefreshing alone.
    isLoading_ = false;
    isRefreshing_ = false;
    emit changed();
}

void RoomLobbyPage::retry() {
    isLoading_ = true;
    errorText_.clear();
    loadRooms();
}

void RoomLobbyPage::joinByCode(const QString& code) { joinRoomByCode(context(), code); }

void RoomLobbyPage::openRoomList(bool isPublic, const QString& preselectedCode) {
    app<Navigator>().show("MyRoomsPage",
                          {{"title", isPublic ? QStringLiteral("大家在看") : QStringLiteral("我的房间")},
                           {"rooms", jsonToVariant(isPublic ? lists_.publicRooms : lists_.myRooms)},
                           {"isPublic", isPublic},
                           {"preselectedCode", preselectedCode}});
}
