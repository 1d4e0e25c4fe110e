import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// What the posters of the drive's walls have in common: a wide picture with a title and a line below. The
/// second action (a right click, a long press or the menu key) emits `menuRequested`.
T.AbstractButton {
    id: poster

    required property Item picture
    property string title
    property string meta
    property int titleLines: 1
    property bool isHighlighted: false

    signal menuRequested(point position)

    implicitWidth: 200
    implicitHeight: width * 9 / 16 + 8 + 20 * titleLines + 20
    hoverEnabled: true
    focusPolicy: Qt.StrongFocus
    Accessible.role: Accessible.Button
    Accessible.name: title
    Accessible.description: meta

    EnterPresses {}
    HandCursor {}
    LongPress { onRequested: point => poster.menuRequested(point) }

    contentItem: Item {
        Item {
            id: frame

            width: parent.width
            height: width * 9 / 16

            Item {
                anchors.fill: parent
                children: [poster.picture]
            }
            InkOverlay {
                anchors.fill: parent
                radius: 12
                isPressed: poster.down
                isHovered: poster.hovered
                isFocused: poster.visualFocus
            }
            Rectangle {
                anchors.fill: parent
                visible: poster.isHighlighted
                radius: 12
                color: "transparent"
                border { width: 3; color: Theme.primary }
            }
        }
        AppText {
            id: name

            anchors { top: frame.bottom; topMargin: 8 }
            width: parent.width
            text: poster.title
            font.pixelSize: 14
            font.weight: Font.DemiBold
            wrapMode: poster.titleLines > 1 ? Text.Wrap : Text.NoWrap
            maximumLineCount: poster.titleLines
            Accessible.ignored: true
        }
        AppText {
            anchors.top: name.bottom
            width: parent.width
            text: poster.meta
            font.pixelSize: 12
            color: Theme.onSurfaceVariant
            Accessible.ignored: true
        }
    }
}
