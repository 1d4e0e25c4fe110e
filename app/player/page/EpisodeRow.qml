import QtQuick
import Kivora.Player
import Kivora.Ui

/// One episode in the player's list.
PlayerButton {
    id: root

    property int number: 1
    property string note
    property bool isCurrent: false
    property bool isPending: false

    implicitHeight: Math.max(52, words.implicitHeight + 16)
    fill: isCurrent ? PlayerColours.chosen : "transparent"

    contentItem: Item {
        Rectangle {
            id: badge
            anchors { left: parent.left; leftMargin: 8; verticalCenter: parent.verticalCenter }
            width: 28
            height: 28
            radius: 8
            color: root.isCurrent ? PlayerColours.accent : Qt.alpha(PlayerColours.content, 0.08)
            AppText {
                anchors.centerIn: parent
                visible: !root.isPending
                text: root.number
                color: root.isCurrent ? PlayerColours.onAccent : Qt.alpha(PlayerColours.content, 0.8)
                font.pixelSize: 12
                font.weight: Font.DemiBold
            }
            ProgressRing {
                anchors.centerIn: parent
                visible: root.isPending
                size: 14
                color: PlayerColours.content
            }
        }
        Column {
            id: words
            anchors { left: badge.right; leftMargin: 12; right: root.isCurrent ? mark.left : parent.right; rightMargin: 8; verticalCenter: parent.verticalCenter }
            spacing: 2
            AppText {
                width: parent.width
                text: root.text
                color: root.isCurrent ? PlayerColours.content : Qt.alpha(PlayerColours.content, 0.78)
                font.pixelSize: 14
                font.weight: root.isCurrent ? Font.DemiBold : Font.Normal
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
            }
            AppText {
                width: parent.width
                visible: text !== ""
                text: root.note
                color: PlayerColours.quietContent
                font.pixelSize: 12
                elide: Text.ElideRight
            }
        }
        AppText {
            id: mark
            anchors { right: parent.right; rightMargin: 12; verticalCenter: parent.verticalCenter }
            visible: root.isCurrent
            text: AppStrings.text("播放中", "Playing")
            color: PlayerColours.accent
            font.pixelSize: 12
        }
    }
}
