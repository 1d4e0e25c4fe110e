import QtQuick
import QtQuick.Layouts
import Kivora.Quark
import Kivora.QuarkPieces
import Kivora.Ui

/// A file or folder in a list. The screen decides what a tap and the second action (`menuRequested`) do.
///
/// While things are being chosen (`isSelecting`), rows that cannot be are paler, and folders lose their menu.
TileInk {
    id: row

    required property var entry
    property string query
    property bool hasMenu: false
    property bool isSelecting: false
    property bool isSelected: false
    property bool isSelectable: true
    property bool isHighlighted: false

    readonly property Component picture: QuarkVideoPicture {
        implicitWidth: 104
        implicitHeight: 58
        radius: 9
        entry: row.entry
    }
    readonly property Component sign: Rectangle {
        implicitWidth: 38
        implicitHeight: 38
        radius: 11
        color: row.entry.isFolder ? Theme.primaryContainer : Tones.chip

        Icon {
            anchors.centerIn: parent
            name: row.entry.iconName
            size: 21
            color: row.entry.isFolder ? Theme.onPrimaryContainer : Theme.onSurfaceVariant
        }
    }

    signal menuRequested(point position)

    text: entry.title
    isTappable: !isSelecting || isSelectable
    radius: 12
    horizontalPadding: 12
    verticalPadding: 8
    opacity: isSelecting && !isSelectable ? 0.4 : 1
    Accessible.description: entry.meta
    Accessible.checkable: isSelecting && isSelectable
    Accessible.checked: isSelected

    data: [
        LongPress { onRequested: point => row.menuRequested(point) },
        Rectangle {
            anchors.fill: parent
            z: -1
            visible: row.isHighlighted || row.isSelecting && row.isSelected
            radius: 12
            color: row.isSelecting && row.isSelected ? Qt.alpha(Theme.primaryContainer, 0.35)
                                                     : Qt.alpha(Theme.primary, 0.08)
        }
    ]

    contentItem: RowLayout {
        spacing: 12

        QuarkSelectCircle {
            visible: row.isSelecting && row.isSelectable
            isSelected: row.isSelected
        }
        Loader {
            sourceComponent: row.entry.isVideo ? row.picture : row.sign
        }
        ColumnLayout {
            Layout.fillWidth: true
            spacing: 3

            RowLayout {
                spacing: 6

                QueryHighlightText {
                    Layout.fillWidth: true
                    Layout.maximumWidth: implicitWidth + 1
                    content: row.entry.title
                    query: row.query
                    maximumLineCount: row.entry.isVideo ? 2 : 1
                    font.pixelSize: 14
                    font.weight: row.entry.isFolder ? Font.DemiBold : Font.Medium
                }
                PillBadge {
                    visible: text !== ""
                    text: row.entry.countLabel
                    color: Theme.secondaryContainer
                    textColor: Theme.onSecondaryContainer
                }
            }
            AppText {
                Layout.fillWidth: true
                visible: text !== ""
                text: row.entry.meta
                color: Theme.onSurfaceVariant
                font.pixelSize: 12
            }
        }
        IconButton {
            id: menuButton

            visible: row.entry.isFolder && row.hasMenu && !row.isSelecting
            iconName: "more_vert"
            text: "更多操作"
            onClicked: row.menuRequested(mapToItem(row, width / 2, height / 2))
        }
        Icon {
            visible: row.entry.isFolder && !menuButton.visible
            name: "chevron_right"
            color: Theme.onSurfaceVariant
        }
    }
}
