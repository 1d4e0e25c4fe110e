import QtQuick
import Kivora.AdminAccounts
import Kivora.Ui

/// A tab of somebody's details: their rooms, or what they said.
PagedListView {
    id: list

    sideMargin: 16
    topMargin: 12
    bottomMargin: 24
    spacing: 8
    emptyView: EmptyStateView {
        isCompact: true
        iconName: list.emptyIcon
        title: list.emptyTitle
    }
    delegate: UserActivityCard {
        required property userActivity item

        width: list.rowWidth
        activity: item
    }
}
