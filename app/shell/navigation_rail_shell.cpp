#include "app/shell/navigation_rail_shell.h"

#include "app/core/home_requests.h"

void NavigationRailShell::componentComplete() {
    connect(&AppContext::of(this).get<HomeRequests>(), &HomeRequests::homeTabRequested, this,
            &NavigationRailShell::selectSection);
}

void NavigationRailShell::selectSection(int index) {
    if (index == current_)
        return;
    if (index == HomeRequests::Room)
        AppContext::of(this).get<HomeRequests>().bumpRoomListRefreshToken();
    previous_ = std::exchange(current_, index);
    emit currentChanged();
}
