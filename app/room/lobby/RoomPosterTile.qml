import QtQuick
import QtQuick.Templates as T
import Kivora.RoomLobby
import Kivora.Ui

/// A room as a poster, for strips of them. A press joins it.
T.AbstractButton {
    id: tile

    /// A RoomCard.
    required property var card

    readonly property Component drawn: RoomCardCover {
        // A name that is only an episode stands below its source.
        title: tile.card.title === tile.card.subtitle ? tile.card.sourceLabel : tile.card.title
        detail: tile.card.subtitle
        sourceLabel: tile.card.sourceLabel
        tone: tile.card.tone
        radius: 14
        bottomInset: tile.card.isOnline ? 28 : 0
    }

    readonly property string onlineText: !card.isOnline ? "" : card.onlineCount > 0 ? `放映中 · ${card.onlineCount} 人` : "放映中"

    text: card.title
    implicitWidth: 124
    implicitHeight: 168 + 8 + 18
    hoverEnabled: true
    focusPolicy: Qt.StrongFocus
    scale: down ? 0.97 : 1
    Accessible.role: Accessible.Button
    Accessible.name: text
    Accessible.description: onlineText
    onClicked: RoomDoor.join(card.code)

    Behavior on scale { NumberAnimation { duration: Motion.duration(150); easing: Theme.curveOut } }

    EnterPresses {}
    HandCursor {}

    contentItem: Item {
        Item {
            id: poster

            width: 124
            height: 168

            SoftShadow {
                radius: 14
                blur: tile.card.isOnline ? 16 : 6
                drop: tile.card.isOnline ? 4 : 1
                strength: tile.card.isOnline ? 0.35 : 0.2
                color: tile.card.isOnline ? Theme.primary : Theme.shadow
            }
            RemoteImage {
                anchors.fill: parent
                radius: 14
                source: tile.card.cover
                placeholder: tile.drawn
                errorView: tile.drawn
                Accessible.ignored: true
            }
            Loader {
                anchors.fill: parent
                active: tile.card.isOnline
                sourceComponent: Item {
                    RoundedBox {
                        anchors.bottom: parent.bottom
                        width: parent.width
                        height: 28
                        bottomLeftRadius: 14
                        bottomRightRadius: 14
                        color: Theme.primary

                        Row {
                            anchors.centerIn: parent

                            WaveBarsIndicator {
                                anchors.verticalCenter: parent.verticalCenter
                                size: 12
                                color: Theme.onPrimary
                            }
                            AppText {
                                anchors.verticalCenter: parent.verticalCenter
                                text: tile.onlineText
                                color: Theme.onPrimary
                                font.pixelSize: 12
                                font.weight: Font.Bold
                                Accessible.ignored: true
                            }
                        }
                    }
                    Rectangle {
                        anchors.fill: parent
                        radius: 14
                        color: "transparent"
                        border.width: 2.5
                        border.color: Theme.primary
                    }
                }
            }
            InkOverlay {
                anchors.fill: parent
                radius: 14
                isPressed: tile.down
                isHovered: tile.hovered
            }
            // Apart from the frame of a room where something is on, which has nearly its colour.
            FocusRing {
                control: tile
                anchors.margins: -5
                radius: 19
            }
        }
        AppText {
            anchors { top: poster.bottom; topMargin: 8 }
            width: parent.width
            text: tile.card.title
            font.pixelSize: 13
            font.weight: Font.Bold
            Accessible.ignored: true
        }
    }
}
