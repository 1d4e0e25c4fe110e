import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// The years to choose from, three in a row.
GridView {
    id: grid

    required property int year
    required property int earliest
    required property int latest

    signal picked(year: int)

    clip: true
    cellWidth: Math.floor(width / 3)
    cellHeight: 48
    boundsBehavior: Flickable.StopAtBounds
    T.ScrollBar.vertical: AppScrollBar {}
    model: latest - earliest + 1
    onVisibleChanged: if (visible) positionViewAtIndex(year - earliest, GridView.Center)

    delegate: Item {
        id: cell

        required property int index
        readonly property int year: grid.earliest + index
        readonly property bool isChosen: year === grid.year

        width: grid.cellWidth
        height: grid.cellHeight
        Accessible.role: Accessible.Button
        Accessible.name: String(year)
        Accessible.onPressAction: grid.picked(year)

        Rectangle {
            anchors.centerIn: parent
            width: 76
            height: 36
            radius: 18
            color: cell.isChosen ? Theme.primary : area.containsMouse ? Theme.surfaceContainerHighest : "transparent"
        }
        AppText {
            anchors.centerIn: parent
            text: cell.year
            font: Theme.bodyLarge
            color: cell.isChosen ? Theme.onPrimary : Theme.onSurface
        }
        MouseArea {
            id: area
            anchors.fill: parent
            hoverEnabled: true
            onClicked: grid.picked(cell.year)
        }
    }
}
