import QtQuick
import QtQuick.Templates as T
import Kivora.Chat
import Kivora.Ui

/// The rows of a chat. A button leads back to the newest one and says how many a reader has missed. By keyboard
/// the arrows go from row to row, and Enter offers what can be done with it.
ConversationList {
    id: list

    required property ChatTimelineModel timeline
    required property ChatColours colours
    property ChatLook look: ChatLook {}
    /// The newest messages are not in the timeline: its reader is far back.
    property bool hasNewer: false

    signal mentioned(string name)
    /// Anywhere, also on what answers the press itself.
    signal pressed
    signal roomWanted(string code)
    /// With hasNewer, instead of the way back.
    signal newestWanted

    function countNew(first: int, last: int): int {
        if (hasNewer)
            return 0
        let count = 0
        for (let row = first; row <= last; ++row)
            count += timeline.rowAt(row).isMessage
        return count
    }
    function actOnCurrent(): void {
        if (!currentItem)
            return
        const row = timeline.rowAt(currentIndex)
        if (row.activityCount > 1)
            timeline.toggleExpanded(currentIndex)
        if (!row.isMessage)
            return
        menu.message = row.message
        menu.isOwn = row.isOwn
        menu.popup(currentItem, row.isOwn ? currentItem.width : 0, currentItem.height)
    }

    objectName: "chat-list"
    model: timeline
    spacing: 0
    sideMargin: 12
    hasReturnButton: false
    activeFocusOnTab: list.count > 0
    highlightMoveDuration: Motion.duration(120)
    highlightResizeDuration: 0
    highlight: Item {
        visible: list.activeFocus

        Rectangle {
            x: -6
            width: parent.width + 12
            height: parent.height
            radius: Theme.radiusMedium
            color: "transparent"
            border.width: 2
            border.color: list.colours.accent
        }
    }
    Keys.onReturnPressed: actOnCurrent()
    Keys.onEnterPressed: actOnCurrent()
    Keys.onMenuPressed: actOnCurrent()
    currentIndex: -1
    onActiveFocusChanged: {
        if (activeFocus && currentIndex < 0)
            currentIndex = Math.max(0, indexAt(rowWidth / 2, contentY + height - 24))
        else if (!activeFocus && !menu.visible)
            currentIndex = -1
    }

    delegate: Loader {
        id: cell

        required property chatRow row
        required property int index

        width: list.rowWidth
        sourceComponent: row.isMessage ? message : row.isActivity ? activity : time

        Component {
            id: message

            ChatMessageItem {
                message: cell.row.message
                isOwn: cell.row.isOwn
                avatarUrl: cell.row.avatarUrl
                firstOfRun: cell.row.firstOfRun
                lastOfRun: cell.row.lastOfRun
                colours: list.colours
                look: list.look
                onMentioned: name => list.mentioned(name)
                onRoomWanted: code => list.roomWanted(code)
            }
        }
        Component {
            id: activity

            ChatActivityGroup {
                row: cell.row
                colours: list.colours
                onToggled: list.timeline.toggleExpanded(cell.index)
            }
        }
        Component {
            id: time

            ChatTimeSeparator {
                text: cell.row.text
                colours: list.colours
            }
        }
    }

    Item {
        parent: list
        anchors.fill: parent
        z: 1

        // A TapHandler would take the click from what lies below.
        PointHandler { onActiveChanged: if (active) list.pressed() }
    }
    ChatMessageMenu {
        id: menu

        onMentioned: name => list.mentioned(name)
        onRoomWanted: code => list.roomWanted(code)
    }
    T.AbstractButton {
        id: back

        parent: list
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 12 }
        implicitWidth: label.implicitWidth + 28
        implicitHeight: 36
        hoverEnabled: true
        focusPolicy: Qt.TabFocus
        opacity: enabled ? 1 : 0
        visible: opacity > 0
        enabled: list.isAwayFromEnd || list.hasNewer
        Accessible.role: Accessible.Button
        Accessible.name: "回到最新"
        onClicked: {
            if (list.hasNewer)
                list.newestWanted()
            else
                list.glideToNewest()
        }

        Behavior on opacity { NumberAnimation { duration: Motion.duration(200) } }
        EnterPresses {}
        HandCursor {}
        background: Rectangle {
            radius: 18
            color: list.colours.card

            SoftShadow { radius: parent.radius }
            StateLayer {
                control: back
                radius: parent.radius
                color: list.colours.accent
            }
            FocusRing {
                control: back
                radius: parent.radius + 3
            }
        }
        contentItem: Item {
            Row {
                id: label

                anchors.centerIn: parent
                spacing: 6

                Icon {
                    anchors.verticalCenter: parent.verticalCenter
                    name: "arrow_downward"
                    size: 16
                    color: list.colours.accent
                }
                AppText {
                    anchors.verticalCenter: parent.verticalCenter
                    text: "回到最新"
                    font: Theme.labelLarge
                    color: list.colours.accent
                }
                Rectangle {
                    anchors.verticalCenter: parent.verticalCenter
                    visible: list.newCount > 0
                    width: Math.max(20, count.implicitWidth + 10)
                    height: 20
                    radius: 10
                    color: list.colours.accent

                    AppText {
                        id: count

                        anchors.centerIn: parent
                        text: list.newCount > 99 ? "99+" : list.newCount
                        font.pixelSize: 12
                        font.weight: Font.DemiBold
                        color: list.colours.onAccent
                    }
                }
            }
        }
    }
}
