/*
 * Switches sections on request from HomeTabs or the view; choosing the current one does nothing,
 * and entering Room asks for a fresh room list.
 */
#include "app/shell/navigation_rail_shell.h"

#include "app/core/home_tabs.h"

void NavigationRailShell::opened() {
    connect(&app<HomeTabs>(), &HomeTabs::homeTabRequested, this, &NavigationRailShell::selectSection);
}

void NavigationRailShell::selectSection(int index) {
    if (index == current_)
        return;
    if (index == HomeTabs::Room)
        app<HomeTabs>().bumpRoomListRefreshToken();
    previous_ = std::exchange(current_, index);
    emit currentChanged();
}
