import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// A film, a series or anything else that has a cover, with its name below: see PagedGridView.
///
/// `badge` stands on the cover ("8.7", "更新至 12 集"), `progress` from 0 to 1 says how much was watched. A
/// right click, a long press or the menu key emit `menuRequested`.
T.AbstractButton {
    id: card

    required property string title
    property string subtitle
    property string cover
    /// Width by height.
    property real coverRatio: 2 / 3
    property string badge
    property real progress: 0
    /// What stands for a cover that is not there.
    property string iconName: "movie"
    /// Request headers of the cover, where its host asks for some.
    property var coverHeaders: ({})

    readonly property bool isPressed: enabled && down

    signal menuRequested(point position)

    implicitWidth: 132
    implicitHeight: width / coverRatio + 48
    hoverEnabled: true
    focusPolicy: Qt.StrongFocus
    scale: isPressed ? 0.97 : 1
    Accessible.role: Accessible.Button
    Accessible.name: title
    Accessible.description: subtitle

    Behavior on scale {
        NumberAnimation {
            duration: Motion.duration(card.isPressed ? 150 : 300)
            easing: card.isPressed ? Theme.curveOut : Theme.curveOvershoot
        }
    }

    EnterPresses {}
    HandCursor {}
    LongPress { onRequested: point => card.menuRequested(point) }

    contentItem: Item {
        RemoteImage {
            id: picture

            readonly property Component sign: Rectangle {
                radius: Theme.radiusMedium
                color: Tones.chip

                Icon {
                    anchors.centerIn: parent
                    name: card.iconName
                    isOutlined: true
                    size: Math.min(40, parent.width / 3)
                    opacity: 0.6
                }
            }

            width: parent.width
            height: width / card.coverRatio
            radius: Theme.radiusMedium
            source: card.cover
            headers: card.coverHeaders
            placeholder: sign
            errorView: sign
            Accessible.ignored: true

            InkOverlay {
                anchors.fill: parent
                radius: picture.radius
                isPressed: card.isPressed
                isHovered: card.hovered
                isFocused: card.visualFocus
            }
            // Dark in every theme: it lies on a picture.
            Rectangle {
                anchors { top: parent.top; right: parent.right; margins: 6 }
                visible: card.badge !== ""
                width: Math.min(label.implicitWidth + 12, parent.width - 12)
                height: 20
                radius: 6
                color: "#99000000"

                AppText {
                    id: label

                    anchors { fill: parent; leftMargin: 6; rightMargin: 6 }
                    text: card.badge
                    color: "white"
                    font.pixelSize: 11
                    font.weight: Font.DemiBold
                    verticalAlignment: Text.AlignVCenter
                }
            }
            Rectangle {
                anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 8 }
                visible: card.progress > 0
                height: 4
                radius: 2
                color: "#66000000"

                Rectangle {
                    width: parent.width * Math.min(1, card.progress)
                    height: parent.height
                    radius: 2
                    color: Theme.isDark ? Theme.primary : Theme.inversePrimary
                }
            }
        }
        AppText {
            id: name

            anchors { top: picture.bottom; topMargin: 6 }
            width: parent.width
            text: card.title
            font.pixelSize: 14
            font.weight: Font.Medium
            Accessible.ignored: true
        }
        AppText {
            anchors.top: name.bottom
            width: parent.width
            text: card.subtitle
            font.pixelSize: 12
            color: Theme.onSurfaceVariant
            Accessible.ignored: true
        }
    }
}
