import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// What one tab of a profile lists. Its upper end lies below the profile's head, which folds up by as much as the
/// list is scrolled.
AppListView {
    id: list

    required property PagedListModel pages
    required property real headRoom
    property alias emptyIcon: states.emptyIcon
    property alias emptyTitle: states.emptyTitle
    readonly property real scrolled: contentY - originY
    readonly property real folded: Math.max(0, Math.min(headRoom, scrolled))

    /// Scrolls until the head is folded by so much; what is scrolled further stays there under a bar.
    function fold(amount: real): void {
        forceLayout()
        if (amount < headRoom || folded < headRoom)
            contentY = originY + Math.max(0, Math.min(amount, contentHeight - height))
    }

    sideMargin: 16
    model: pages
    clip: false
    header: Item {
        width: list.rowWidth
        height: list.headRoom + 8
    }
    // Without rows the head can still be folded up, which a low window needs. No bar promises more there.
    T.ScrollBar.vertical: AppScrollBar { policy: list.count > 0 ? T.ScrollBar.AsNeeded : T.ScrollBar.AlwaysOff }
    footer: Item {
        width: list.rowWidth
        height: list.count > 0 ? 24 : list.height - 8
    }

    PagedStates {
        id: states

        parent: list
        anchors { fill: parent; topMargin: list.headRoom - list.folded }
        view: list
        pages: list.pages
    }
}
