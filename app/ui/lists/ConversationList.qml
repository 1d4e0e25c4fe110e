import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// A conversation, its newest line below. The model has the newest first, so that neither older pages nor new
/// lines move what is being read:
///
///     ConversationList {
///         model: page.messages
///         delegate: MessageRow { required property var item; width: ListView.view.rowWidth }
///     }
///
/// It follows new lines while the reader is near the end and does not scroll away from there. From further up a button
/// leads back, which says how many have come since. With `pages: page.messages` (a PagedList) older pages load when one
/// scrolls up.
AppListView {
    id: list

    property PagedListModel pages: null
    /// So near to the end it follows, in pixels.
    property real followRange: 120
    /// For those who bring a button of their own.
    property bool hasReturnButton: true
    /// What came since the reader left the end.
    property int newCount: 0
    readonly property real distance: originY + contentHeight - contentY - height
    readonly property bool isAwayFromEnd: distance > 56
    readonly property bool isHeld: dragging || T.ScrollBar.vertical.pressed

    /// How many of these rows are messages. Lists that show something else too bring their own.
    function countNew(first: int, last: int): int {
        return last - first + 1
    }
    /// A list that showed its end still does when it has another size, or its lines have: a picture has come,
    /// a text is broken elsewhere. To new lines it glides.
    function settle(): void {
        const size = Qt.size(width, height)
        // In a narrow window the chat may be left without room, and has it again later.
        if (height <= 0) {
            settled.size = size
            return
        }
        const hasGrown = contentY === settled.contentY && count === settled.count
        if (settled.distance < 1 && (size !== settled.size || hasGrown))
            positionViewAtBeginning()
        settled.size = size
        settled.contentY = contentY
        settled.count = count
        settled.distance = distance
    }
    /// However fast others write, who scrolls up gets away from the end.
    function leaveEnd(): void {
        glide.stop()
        leaving.restart()
    }
    function followNewest(): void {
        if (!leaving.running && !isHeld)
            glideToNewest()
    }
    function toNewest(): void {
        glide.stop()
        cancelFlick()
        positionViewAtBeginning()
        newCount = 0
    }
    function glideToNewest(): void {
        // From far away the way would only flicker by.
        if (distance > 3 * height)
            positionViewAtIndex(Math.min(count - 1, 20), ListView.Center)
        glide.to = contentY + distance
        glide.restart()
        newCount = 0
    }

    model: pages
    verticalLayoutDirection: ListView.BottomToTop
    spacing: 4
    topMargin: 12
    // No margin, which would be a second end below the one where a view is put.
    header: Item { height: 12 }
    footer: (older.item as PagedStates)?.footer ?? null
    onIsAwayFromEndChanged: if (!isAwayFromEnd) newCount = 0
    onIsHeldChanged: leaveEnd()
    onWidthChanged: Qt.callLater(settle)
    onHeightChanged: Qt.callLater(settle)
    onDistanceChanged: Qt.callLater(settle)

    QtObject {
        id: settled

        property size size
        property real contentY: 0
        property int count: 0
        property real distance: 0
    }
    Connections {
        target: list.model
        ignoreUnknownSignals: true

        function onRowsInserted(parent: var, first: int, last: int): void {
            if (first > 0 || list.count === last - first + 1)
                return
            if (list.distance <= list.followRange && !leaving.running && !list.isHeld)
                Qt.callLater(list.followNewest)
            else
                list.newCount += list.countNew(first, last)
        }
        function onModelReset(): void { Qt.callLater(list.toNewest) }
    }
    Timer {
        id: leaving

        interval: 1000
    }
    WheelHandler {
        target: null
        blocking: false
        onWheel: event => {
            if (event.angleDelta.y > 0)
                list.leaveEnd()
        }
    }
    NumberAnimation {
        id: glide

        target: list
        property: "contentY"
        duration: Motion.duration(200)
        easing: Theme.curveOut
        // What has grown meanwhile.
        onFinished: list.positionViewAtBeginning()
    }
    Loader {
        id: older

        parent: list
        anchors.fill: parent
        active: list.pages !== null
        sourceComponent: PagedStates {
            view: list
            pages: list.pages
            canRefresh: false
            emptyIcon: "chat_bubble_outline"
            emptyTitle: "还没有消息"
        }
    }
    TonalButton {
        parent: list
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 12 }
        visible: opacity > 0
        opacity: list.hasReturnButton && list.isAwayFromEnd ? 1 : 0
        iconName: "arrow_downward"
        text: list.newCount > 0 ? `${list.newCount} 条新消息` : "回到最新"
        onClicked: list.glideToNewest()

        Behavior on opacity { NumberAnimation { duration: Theme.durationMedium } }
    }
}
