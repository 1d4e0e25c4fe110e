import QtQuick
import Kivora.Ui

/// The server's libraries, each with its picture.
Column {
    id: row

    required property var libraries
    property real sideMargin: 0

    signal chosen(int index)

    spacing: 12

    AccentLabel {
        x: row.sideMargin
        width: row.width - 2 * row.sideMargin
        label: "媒体库"
    }
    SideRow {
        id: list

        width: row.width
        height: 124
        sideMargin: row.sideMargin
        model: row.libraries

        delegate: PressableCard {
            id: card

            required property int index
            required property var modelData

            width: 220
            height: 124
            radius: Theme.radiusMedium
            pressedRadius: Theme.radiusMedium
            padding: 0
            accessibleName: modelData.name
            onClicked: row.chosen(index)

            Item {
                id: cover

                readonly property color textColour: picture.isShown ? "white" : Theme.onSecondaryContainer

                RemoteImage {
                    id: picture

                    anchors.fill: parent
                    source: card.modelData.picture
                    Accessible.ignored: true
                    errorView: Rectangle { color: Theme.secondaryContainer }
                    placeholder: errorView
                }
                // Dark in every theme: it lies on a picture.
                Rectangle {
                    anchors.fill: parent
                    visible: picture.isShown
                    gradient: Gradient {
                        GradientStop { position: 0; color: "#33000000" }
                        GradientStop { position: 1; color: "#b3000000" }
                    }
                }
                Icon {
                    anchors { left: parent.left; top: parent.top; margins: 14 }
                    name: card.modelData.icon
                    color: cover.textColour
                }
                AppText {
                    anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 14 }
                    text: card.modelData.name
                    font: Theme.titleMedium
                    color: cover.textColour
                    Accessible.ignored: true
                }
            }
        }
    }
}
