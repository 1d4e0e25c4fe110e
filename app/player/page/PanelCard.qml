import QtQuick
import Kivora.Player
import Kivora.Ui

/// Rows that belong together, under their name.
Column {
    id: root

    property string title
    default property alias rows: rows.data

    spacing: 8

    AppText {
        leftPadding: 4
        visible: text !== ""
        text: root.title
        color: PlayerColours.quietContent
        font.pixelSize: 12
    }
    Rectangle {
        width: parent.width
        height: rows.implicitHeight + 8
        radius: Theme.radiusMedium
        color: PlayerColours.card
        border.color: PlayerColours.line
        Column {
            id: rows
            anchors { left: parent.left; right: parent.right; top: parent.top; margins: 4 }
            spacing: 2
        }
    }
}
