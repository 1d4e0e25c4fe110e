import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.RoomMaking
import Kivora.Ui

/// The names of many episodes, four in a row; a click chooses one or leaves it out.
GridView {
    id: grid

    required property EpisodeChoice choice
    property real mostHeight: 320

    height: Math.min(contentHeight, mostHeight)
    // Where it scrolls its bar stands beside the tiles.
    cellWidth: (width - (Math.ceil(choice.names.length / 4) * 72 > mostHeight ? 12 : 0)) / 4
    cellHeight: Math.min(72, cellWidth / 1.5)
    model: choice.names
    clip: true
    boundsBehavior: Flickable.StopAtBounds
    T.ScrollBar.vertical: AppScrollBar {}

    delegate: Item {
        id: cell

        required property int index
        required property string modelData
        readonly property string name: modelData || `第${index + 1}集`
        readonly property bool isChosen: grid.choice.chosen.includes(index)
        readonly property bool isCurrent: grid.choice.current === index

        width: grid.cellWidth
        height: grid.cellHeight

        TileInk {
            anchors { fill: parent; margins: 4 }
            radius: 12
            horizontalPadding: 8
            text: cell.name
            Accessible.checkable: true
            Accessible.checked: cell.isChosen
            onClicked: grid.choice.toggle(cell.index)

            Item {
                Rectangle {
                    anchors { fill: parent; leftMargin: -8; rightMargin: -8 }
                    radius: 12
                    color: cell.isChosen ? Qt.alpha(Theme.primary, 0.12) : "transparent"
                    border.width: cell.isChosen || cell.isCurrent ? 2 : 1
                    border.color: cell.isChosen ? Theme.primary : cell.isCurrent ? Theme.tertiary : Theme.outlineVariant
                }
                RowLayout {
                    anchors.fill: parent
                    spacing: 4

                    Icon {
                        visible: cell.isChosen
                        name: "check_circle"
                        size: 16
                        color: Theme.primary
                    }
                    AppText {
                        Layout.fillWidth: true
                        text: cell.name
                        font.pixelSize: 12
                        font.weight: cell.isChosen ? Font.Bold : Font.Normal
                        horizontalAlignment: cell.isChosen ? Text.AlignLeft : Text.AlignHCenter
                        Accessible.ignored: true
                    }
                }
            }
        }
    }
}
