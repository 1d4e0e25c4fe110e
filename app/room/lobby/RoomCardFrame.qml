import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.RoomLobby
import Kivora.Ui

/// The ticket that a room is shown as: its cover as the stub, and to the right of it its name over whatever rows the
/// list wants to add.
T.AbstractButton {
    id: frame

    /// A RoomCard.
    required property var card
    /// Says of a room that everybody can find it.
    property bool marksPublic: false
    /// Says at its edge that somebody is in it.
    property bool marksOnline: false
    /// Several rooms are being chosen, and whether this is one of them.
    property bool isSelecting: false
    property bool isSelected: false
    /// Stands for a cover that is not there.
    property Component drawnCover: RoomCardCover {
        // A name that is only an episode stands below its source.
        title: frame.card.title === frame.card.subtitle ? frame.card.sourceLabel : frame.card.title
        detail: frame.card.subtitle
        sourceLabel: frame.card.sourceLabel
        tone: frame.card.tone
        zoom: 0.72
        radius: 16
        rightRadius: 0
    }
    default property alias rows: column.data

    signal menuRequested(point position)

    implicitWidth: 360
    implicitHeight: Math.max(118, column.implicitHeight + 24)
    hoverEnabled: true
    focusPolicy: Qt.StrongFocus
    Accessible.role: Accessible.Button

    EnterPresses {}
    HandCursor {}
    LongPress { onRequested: point => frame.menuRequested(point) }

    // Over the cover, which would hide half of the ring.
    InkOverlay {
        anchors.fill: parent
        z: 1
        radius: 16
        isPressed: frame.down
        isHovered: frame.hovered
        isFocused: frame.visualFocus
    }

    background: Item {
        SoftShadow {
            radius: 16
            blur: frame.card.isOnline ? 12 : 6
            drop: frame.card.isOnline ? 3 : 1
            strength: 0.18
        }
        RoundedBox {
            anchors.fill: parent
            radius: 16
            color: Tones.card
        }
        RoomCardBackdrop {
            anchors.fill: parent
            visible: frame.card.cover !== ""
            cover: frame.card.cover
            radius: 16
        }
    }
    contentItem: Item {
        Item {
            id: stub

            width: 88
            height: parent.height

            RemoteImage {
                anchors.fill: parent
                radius: 16
                rightRadius: 0
                source: frame.card.cover
                placeholder: frame.drawnCover
                errorView: frame.drawnCover
                Accessible.ignored: true
            }
            // Somebody is in there now.
            Item {
                width: 4
                height: parent.height
                visible: frame.marksOnline && frame.card.isOnline
                clip: true

                RoundedBox {
                    width: 2 * radius
                    height: parent.height
                    radius: 16
                    color: Theme.primary
                }
            }
        }
        DashedLinePainter {
            id: edge

            anchors.left: stub.right
            width: 9
            height: parent.height
            isVertical: true
            color: Theme.outlineVariant
        }
        ColumnLayout {
            id: column

            anchors { left: edge.right; leftMargin: 8; right: parent.right; rightMargin: 12; top: parent.top; topMargin: 12 }
            height: parent.height - 24
            spacing: 4

            RowLayout {
                Layout.fillWidth: true
                spacing: 6

                AppText {
                    Layout.fillWidth: true
                    text: frame.text
                    wrapMode: Text.Wrap
                    maximumLineCount: 2
                    font.pixelSize: 15
                    font.weight: Font.Bold
                    lineHeight: 1.15
                    Accessible.ignored: true
                }
                RoomCardPublicBadge {
                    Layout.alignment: Qt.AlignTop
                    visible: frame.marksPublic && frame.card.isPublic
                }
            }
        }
        Rectangle {
            x: 8
            y: 8
            width: 24
            height: 24
            radius: 12
            visible: frame.isSelecting
            color: frame.isSelected ? Theme.primary : "#66000000"
            border.width: frame.isSelected ? 0 : 2
            border.color: "white"

            Icon {
                anchors.centerIn: parent
                visible: frame.isSelected
                name: "check"
                size: 16
                color: Theme.onPrimary
            }
        }
        Rectangle {
            anchors.fill: parent
            radius: 16
            visible: opacity > 0
            opacity: frame.isSelected ? 1 : 0
            color: "transparent"
            border.width: 2
            border.color: Theme.primary

            Behavior on opacity { NumberAnimation { duration: Theme.durationMedium } }
        }
    }
}
