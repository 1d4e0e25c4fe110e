import QtQuick
import Kivora.Chat
import Kivora.Messaging
import Kivora.Ui

/// The messages of a private chat and the line that is being written. In a wide window they stand in its middle.
FocusScope {
    id: area

    required property PrivateChat chat
    property bool isGoing: false

    readonly property alias messages: timeline

    signal stickersWanted
    signal mentioned(string name)
    signal roomWanted(string code)

    /// Near an end of what is held, more is fetched.
    function reachOut(): void {
        if (isGoing || !chat.historyLoaded)
            return
        timeline.forceLayout()
        if (timeline.contentY - timeline.originY <= 100)
            chat.loadOlderMessages()
        else if (timeline.distance <= 100)
            chat.loadNewerMessages()
    }

    focus: true
    Component.onCompleted: input.takeFocus()
    Component.onDestruction: isGoing = true

    ChatColours { id: colours }

    Connections {
        target: area.chat

        function onSent(): void {
            timeline.glideToNewest()
            input.takeFocus()
        }
        function onNewestShown(): void {
            Qt.callLater(timeline.toNewest)
        }
        function onExtending(): void {
            timeline.readRow = timeline.indexAt(timeline.rowWidth / 2, timeline.contentY + timeline.height / 2)
            timeline.readAt = (timeline.itemAtIndex(timeline.readRow)?.y ?? 0) - timeline.contentY
        }
        function onExtended(): void {
            const row = timeline.readRow
            timeline.readRow = -1
            if (row < 0)
                return
            timeline.positionViewAtIndex(row, ListView.Center)
            timeline.contentY = timeline.itemAtIndex(row).y - timeline.readAt
        }
        function onMessageWaits(): void {
            ++timeline.newCount
        }
        function onHistoryChanged(): void {
            Qt.callLater(area.reachOut)
        }
    }

    Connections {
        target: area.chat.timeline

        function onRowsInserted(parent: var, first: int, last: int): void {
            if (first <= timeline.readRow)
                timeline.readRow += last - first + 1
        }
    }

    ChatTimelineList {
        id: timeline

        /// The row in the middle while the model changes, and where it stands there.
        property int readRow: -1
        property real readAt: 0

        anchors { top: parent.top; bottom: unsent.top; left: parent.left; right: parent.right }
        cacheBuffer: 1000
        timeline: area.chat.timeline
        colours: colours
        hasNewer: area.chat.hasNewer
        followRange: hasNewer ? -1 : 120
        look: ChatLook {
            widestPart: 0.68
            animationSize: 180
            gifSize: Qt.size(120, 90)
            hasNames: false
            hasReadMarks: true
        }
        onMentioned: name => area.mentioned(name)
        onRoomWanted: code => area.roomWanted(code)
        onNewestWanted: area.chat.showNewest()
        onContentYChanged: Qt.callLater(area.reachOut)
        onHeightChanged: Qt.callLater(area.reachOut)
    }
    LoadingSpinner {
        anchors.centerIn: timeline
        visible: !area.chat.historyLoaded && timeline.count === 0
    }
    EmptyStateView {
        anchors.centerIn: timeline
        visible: area.chat.historyLoaded && timeline.count === 0
        iconName: "chat_bubble_outline"
        title: "开始聊天吧！"
    }
    Rectangle {
        anchors { top: timeline.top; topMargin: 8; horizontalCenter: parent.horizontalCenter }
        visible: area.chat.loadingOlder
        width: row.width + 24
        height: 32
        radius: 16
        color: colours.card

        SoftShadow { radius: parent.radius }
        Row {
            id: row

            anchors.centerIn: parent
            spacing: 8

            ProgressRing {
                anchors.verticalCenter: parent.verticalCenter
                size: 16
            }
            AppText {
                text: "加载历史消息..."
                font.pixelSize: 12
                color: colours.quietText
            }
        }
    }
    UnsentMessages {
        id: unsent

        anchors { bottom: input.top; bottomMargin: 8; horizontalCenter: parent.horizontalCenter }
        width: timeline.rowWidth
        texts: area.chat.unsent
        colours: colours
    }
    RoomChatInput {
        id: input

        anchors { bottom: parent.bottom; bottomMargin: 12; horizontalCenter: parent.horizontalCenter }
        width: timeline.rowWidth
        draft: area.chat.draft
        colours: colours
        hint: "发消息…"
        hasClearButton: false
        canSend: area.chat.isConnected && text.trim() !== "" && text.length <= 100
        onStickersWanted: area.stickersWanted()
        onEntered: timeline.glideToNewest()
    }
    Item {
        anchors { top: input.top; bottom: parent.bottom }
        width: parent.width

        ToastFloor {}
    }
}
