import QtQuick
import QtQuick.Templates as T
import Kivora.Player
import Kivora.Ui

/// One episode in the player's list.
T.Button {
    id: root

    property int number: 1
    property string note
    property bool isCurrent: false
    property bool isPending: false

    implicitHeight: Math.max(52, words.implicitHeight + 16)
    hoverEnabled: true
    focusPolicy: Qt.TabFocus
    Accessible.name: text

    background: Rectangle {
        radius: Theme.radiusSmall
        color: root.isCurrent ? PlayerColours.chosen : "transparent"
        Behavior on color { ColorAnimation { duration: Theme.durationMedium } }
        StateLayer {
            control: root
            radius: parent.radius
            color: PlayerColours.content
        }
    }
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
            anchors { left: badge.right; leftMargin: 12; right: mark.left; rightMargin: 8; verticalCenter: parent.verticalCenter }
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
            width: root.isCurrent ? implicitWidth : 0
            visible: root.isCurrent
            text: AppStrings.text("播放中", "Playing")
            color: PlayerColours.accent
            font.pixelSize: 12
        }
    }
}
