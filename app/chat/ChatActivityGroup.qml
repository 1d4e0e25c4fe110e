import QtQuick
import QtQuick.Templates as T
import Kivora.Chat
import Kivora.Ui

/// What happened in a room between two messages, in one line that unfolds.
Item {
    id: group

    required property chatRow row
    required property ChatColours colours
    readonly property bool canExpand: row.activityCount > 1

    signal toggled

    implicitHeight: card.height + 12

    Rectangle {
        id: card

        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 4 }
        width: Math.min(340, group.width, group.canExpand ? 340 : head.implicitWidth)
        height: head.height + lines.height
        radius: Theme.radiusMedium
        color: group.colours.tint
        clip: true

        T.AbstractButton {
            id: head

            width: parent.width
            implicitWidth: 12 + 16 + 8 + summary.implicitWidth + 12
            implicitHeight: Math.max(36, summary.implicitHeight + 16)
            enabled: group.canExpand
            // The list brings the keyboard here.
            focusPolicy: Qt.NoFocus
            hoverEnabled: true
            Accessible.role: group.canExpand ? Accessible.Button : Accessible.StaticText
            Accessible.name: group.row.text
            onClicked: group.toggled()

            HandCursor {}
            background: Item {
                StateLayer {
                    control: head
                    radius: Theme.radiusMedium
                    color: group.colours.text
                }
            }

            Icon {
                id: icon

                x: 12
                anchors.verticalCenter: parent.verticalCenter
                name: group.row.iconName
                isOutlined: true
                size: 16
                color: group.colours.quietText
            }
            AppText {
                id: summary

                anchors { left: icon.right; leftMargin: 8; right: fold.left; verticalCenter: parent.verticalCenter }
                text: group.row.text
                font: Theme.bodySmall
                color: group.colours.quietText
                wrapMode: Text.Wrap
                maximumLineCount: 2
                Accessible.ignored: true
            }
            Row {
                id: fold

                anchors { right: parent.right; rightMargin: 8; verticalCenter: parent.verticalCenter }
                width: group.canExpand ? implicitWidth : 4
                visible: group.canExpand
                leftPadding: 8
                spacing: 2

                Rectangle {
                    anchors.verticalCenter: parent.verticalCenter
                    width: Math.max(20, count.implicitWidth + 10)
                    height: 18
                    radius: 9
                    color: group.colours.tint

                    AppText {
                        id: count

                        anchors.centerIn: parent
                        text: group.row.activityCount
                        font.pixelSize: 11
                        color: group.colours.quietText
                    }
                }
                Icon {
                    name: "expand_more"
                    size: 20
                    color: group.colours.quietText
                    rotation: group.row.isExpanded ? 180 : 0

                    Behavior on rotation { NumberAnimation { duration: Motion.duration(180); easing: Theme.curveOut } }
                }
            }
        }

        Column {
            id: lines

            anchors.top: head.bottom
            width: parent.width
            height: group.row.isExpanded ? implicitHeight : 0
            bottomPadding: 8
            clip: true

            Behavior on height { NumberAnimation { duration: Motion.duration(180); easing: Theme.curveOut } }

            Repeater {
                model: group.row.activities

                Item {
                    id: line

                    required property string modelData
                    required property int index

                    width: lines.width
                    height: what.height + 6

                    AppText {
                        id: what

                        anchors.verticalCenter: parent.verticalCenter
                        x: 36
                        width: when.x - x - 8
                        text: line.modelData
                        font: Theme.bodySmall
                        color: group.colours.text
                        wrapMode: Text.Wrap
                        maximumLineCount: 2
                    }
                    AppText {
                        id: when

                        anchors { right: parent.right; rightMargin: 12; baseline: what.baseline }
                        text: group.row.activityTimes[line.index]
                        font.pixelSize: 11
                        color: group.colours.quietText
                    }
                }
            }
        }
    }
}
